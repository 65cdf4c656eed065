#include screen
#ifndef VERTEX
uniform vec4 _Amount;

void main() {
    float reach = _Amount.x * (PASS == 3 ? 0.02 : PASS == 4 ? 0.004 : 0.0);
    pixel = vec4(0.0);
    for (int i = -2; i <= 2; i++) pixel += textureLod(source, uv + vec2(float(i) * reach, 0.0), 0.0) * 0.2;
}
#endif
