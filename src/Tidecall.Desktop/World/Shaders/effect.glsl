#ifdef VERTEX
#define HEIGHT 1.0
#include quad
#else
uniform sampler2D picture; // red: brightness, alpha: shape
in vec2 uv;
in vec4 color;
out vec4 pixel;

void main() {
    vec4 texel = texture(picture, uv);
    pixel = vec4(color.rgb * texel.r, color.a) * texel.a;
}
#endif
