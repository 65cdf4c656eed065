// What lies on the water, drawn flat and small with the game's camera. Red: foam, green: shadow, blue: shallows.
#ifdef VERTEX
#define HEIGHT 0.0
#include quad
#else
in vec2 uv;
in vec4 color; // kind, strength
out vec4 pixel;

float inside(float outer, float inner, float value) { return 1.0 - smoothstep(inner, outer, value); }

// uv.y runs from 0 at the stern to 1 at the end.
vec3 wake() {
    float aside = abs(uv.x), width = 0.20 + 0.62 * uv.y, left = 1.0 - uv.y;
    float foam = max(inside(0.24, 0.02, abs(aside - width)) * 0.95, inside(width + 0.05, width * 0.3, aside) * left * 0.9);
    return vec3(foam, 0.0, 0.45 * inside(width + 0.25, 0.0, aside)) * left;
}

vec3 shore(float radius) {
    float wobble = 0.045 * (sin(uv.x * 5.0 + 1.0) + cos(uv.y * 4.3)), line = radius + wobble + 0.02 * sin(clock.x * 9.0 * PER_MINUTE);
    float inner = inside(0.74, 0.62, line) * smoothstep(0.46, 0.60, line) * 0.92;
    float outer = inside(0.90, 0.82, line + wobble) * smoothstep(0.74, 0.82, line + wobble) * 0.46;
    return vec3(max(inner, outer), 0.0, inside(1.0, 0.40, radius));
}

void main() {
    float kind = color.x * 255.0, radius = length(uv);
    vec3 mark;
    if (kind < 0.5) mark = vec3(inside(1.0, 0.62, radius), 0.0, 0.0);
    else if (kind < 1.5) mark = wake();
    else if (kind < 2.5) mark = shore(radius);
    else if (kind < 3.5) mark = vec3(0.0, inside(1.0, 0.55, radius), 0.0);
    else mark = vec3(0.0, 0.0, inside(1.0, 0.2, radius));
    pixel = vec4(mark * color.y, 1.0);
}
#endif
