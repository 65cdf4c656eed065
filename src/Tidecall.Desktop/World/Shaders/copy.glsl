#include screen
#ifndef VERTEX
void main() { pixel = texture(source, uv); }
#endif
