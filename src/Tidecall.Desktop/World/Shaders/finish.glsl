#include screen
#ifndef VERTEX
// Pass 1 adds the bloom; pass 0 saves that read; pass 2 softens the edges.
uniform sampler2D bloom;
uniform float vignette;

vec4 near(vec2 texels) { return textureLod(source, uv + texels * texel, 0.0); }

float tone(float x, float y) { return dot(near(vec2(x, y)), vec4(0.30, 0.59, 0.11, cover)); }

// The four corners of a pixel tell which way an edge runs through it. The flatter its stairs, the farther it is blurred along it.
vec4 softened() {
    float rising = tone(0.5, 0.5) - tone(-0.5, -0.5), falling = tone(-0.5, 0.5) - tone(0.5, -0.5);
    vec2 along = vec2(rising + falling, falling - rising);
    vec2 size = abs(along);
    along = clamp(along / (min(size.x, size.y) + 0.04), -3.0, 3.0) * smoothstep(0.04, 0.12, size.x + size.y);
    return (near(along * -0.5) + near(along * -0.17) + near(along * 0.17) + near(along * 0.5)) * 0.25;
}

void main() {
#if PASS == 2
    vec4 color = softened();
#else
    vec4 color = texture(source, uv);
#endif
#if PASS == 1
    color.rgb += texture(bloom, uv).rgb * 0.9;
#endif
    vec2 aside = uv - vec2(0.5, 0.45);
    pixel = vec4(color.rgb * (1.0 - vignette * dot(aside, aside)), mix(1.0, color.a, cover));
}
#endif
