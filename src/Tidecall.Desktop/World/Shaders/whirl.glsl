#ifdef VERTEX
#include model
out vec2 disc;

void main() {
    disc = paint.rg * 2.0 - 1.0;
    gl_Position = viewProjection * vec4(placed(vec4(position, 1.0)), 1.0);
}
#else
uniform vec4 look, tint;
in vec2 disc;
out vec4 pixel;

void main() {
    float radius = length(disc), angle = atan(disc.y, disc.x + 1e-6), coil = log(radius + 0.06) * 3.2, turn = clock.z * PER_MINUTE;
    float wide = sin(angle * 2.0 + coil - turn * 15.0 + sin(radius * 9.0 - turn * 10.0) * 0.35) * 0.5 + 0.5;
    float narrow = sin(angle * 3.0 + coil * 2.0 - turn * 25.0) * 0.5 + 0.5;
    vec3 color = mix(vec3(0.24, 0.13, 0.70), vec3(0.10, 0.62, 0.95), smoothstep(0.30, 0.62, wide));
    color = mix(color, vec3(0.98, 0.50, 0.86), smoothstep(0.70, 0.92, narrow) * 0.75 * smoothstep(0.1, 0.4, radius));
    color = mix(color, vec3(1.0, 0.90, 0.74), 1.0 - smoothstep(0.02, 0.34, radius));
    color = mix(color, vec3(0.75, 0.97, 1.0), smoothstep(0.90, 1.0, radius) * 0.8);
    pixel = vec4(mix(color * tint.rgb, hazeColor, look.w), max(0.34, cover));
}
#endif
