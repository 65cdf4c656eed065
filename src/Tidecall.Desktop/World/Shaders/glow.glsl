#include screen
#ifndef VERTEX
// The standard bloom at a sixth of the size. Pass 0 picks what the glow mask marks, pass 1 blurs it.
void main() {
#if PASS == 0
    pixel = vec4(0.0);
    for (int i = 0; i < 4; i++) {
        vec4 color = texture(source, uv + (vec2(i & 1, i >> 1) - 0.5) * 2.0 * texel);
        pixel += vec4(color.rgb * color.a, color.a) * 0.25;
    }
#else
    pixel = blurred(1.35);
#endif
}
#endif
