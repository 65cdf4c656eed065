#include screen
#ifndef VERTEX
uniform vec4 _BlurCenter;

void main() {
    pixel = vec4(0.0);
    for (int i = 0; i < 8; i++) pixel += texture(source, mix(uv, _BlurCenter.xy, float(i) * 0.018)) * 0.125;
}
#endif
