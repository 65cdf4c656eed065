#include screen
#ifndef VERTEX
// Pass 1 adds the bloom; pass 0 saves that read.
uniform sampler2D bloom;
uniform float vignette;

void main() {
    vec4 color = texture(source, uv);
#if PASS == 1
    color.rgb += texture(bloom, uv).rgb * 0.9;
#endif
    vec2 aside = uv - vec2(0.5, 0.45);
    pixel = vec4(color.rgb * (1.0 - vignette * dot(aside, aside)), mix(1.0, color.a, cover));
}
#endif
