#ifdef VERTEX
#include model
out vec4 color;

// glow: light, rim
void main() {
    vec3 n = worldNormal(), place = worldPosition(n);
    float grazing = 1.0 - abs(dot(n, normalize(eye.xyz - place)));
    float opacity = tint.a * (1.0 - normal.w) * (1.0 - look.w) * mix(1.0, 0.08 + grazing * grazing, glow.y);
    color = vec4(mix(paint.rgb * tint.rgb, flash.rgb, flash.a), 1.0 - glow.x) * opacity;
    gl_Position = viewProjection * vec4(place, 1.0);
}
#else
in vec4 color;
out vec4 pixel;

void main() { pixel = color; }
#endif
