#ifdef VERTEX
#define HEIGHT 1.0
#include quad
#else
uniform sampler2D picture;
in vec2 uv, edge; // edge: where a glyph's distance field ends (0 for a sprite), and how softly
in vec4 color;
out vec4 pixel;

void main() {
    vec4 texel = texture(picture, uv);
    float blur = fwidth(texel.r) * 0.7 + edge.y + 1e-4;
    pixel = edge.x > 0.0 ? color * smoothstep(edge.x - blur, edge.x + blur, texel.r) : color * texel;
}
#endif
