#include screen
#ifndef VERTEX
uniform vec4 _Amount;

void main() {
    float aside = uv.x * 2.0 - 1.0, wrapped = mix(aside, asin(clamp(aside, -1.0, 1.0)) / 1.5708, _Amount.x);
    pixel = textureLod(source, vec2(wrapped * 0.5 + 0.5, uv.y), _Amount.x * abs(aside) * 2.0);
}
#endif
