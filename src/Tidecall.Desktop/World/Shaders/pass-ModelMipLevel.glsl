#ifdef VERTEX
#include model-vertex
#else
in vec3 place;
out vec4 pixel;

void main() { pixel = vec4(max(0.0, log2(max(length(dFdx(place)), length(dFdy(place))) * 64.0)) / 6.0); }
#endif
