// Draws over the stairs of a picture's edges, and leaves all other pixels alone.
#include screen
#ifndef VERTEX
vec4 near(vec2 texels) { return textureLod(source, uv + texels * texel, 0.0); }

float tone(vec2 texels) { return dot(near(texels), vec4(0.30, 0.59, 0.11, cover)); }

void main() {
    // Pixels are drawn in blocks of two by two. Each reads its outer corner, so one read tells whether an edge crosses the block.
    vec2 outwards = fract(gl_FragCoord.xy * 0.5) * 2.0 - 1.0;
    float outer = tone(outwards);
    if (fwidth(outer) < 0.07)
        discard;

    // The four corners of a pixel tell which way the edge runs. The flatter its stairs, the farther it is blurred along it.
    vec2 aside = vec2(-outwards.x, outwards.y);
    vec2 slope = (outer - tone(-outwards)) * outwards * 2.0 + (tone(aside) - tone(-aside)) * aside * 2.0;
    vec2 size = abs(slope);
    vec2 along = clamp(vec2(slope.y, -slope.x) / (min(size.x, size.y) + 0.04), -2.6, 2.6) * smoothstep(0.04, 0.12, size.x + size.y);
    pixel = (near(along * -0.33) + near(along * 0.33)) * 0.5;
}
#endif
