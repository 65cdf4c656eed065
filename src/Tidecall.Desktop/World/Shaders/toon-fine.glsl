// For close-ups: the same light for each pixel, which gives rounder highlights.
#ifdef VERTEX
#include model-vertex
#else
#include toon
in vec3 place, facing;
in vec4 color;
in vec2 finish;
out vec4 pixel;

void main() {
    vec3 n = normalize(facing), view = normalize(eye.xyz - place);
    vec3 angles = vec3(dot(n, sun), 1.0 - max(dot(n, view), 0.0), dot(n, normalize(sun + view)));
    pixel = vec4(lit(color, angles, 0.25 + 0.75 * max(n.y, 0.0), max(0.0, 0.35 - n.y), finish.x), finish.y);
}
#endif
