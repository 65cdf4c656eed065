#include screen
#ifndef VERTEX
void main() { pixel = vec4(metresAt(uv) / planes.y); }
#endif
