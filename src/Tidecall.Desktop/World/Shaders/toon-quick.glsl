// For the game's cameras: the angles are worked out at the corners, a pixel only shapes them into ramps.
#ifdef VERTEX
#include model
out vec4 color, angles;
out vec3 facing;

void main() {
    vec3 n = worldNormal(), place = worldPosition(n), view = normalize(eye.xyz - place);
    float toSun = dot(n, sun), toEye = dot(n, view), grazing = 1.0 - max(toEye, 0.0);
    color = surface(grazing);
    angles = vec4(toSun, grazing, (toSun + toEye) * inversesqrt(2.001 + 2.0 * dot(sun, view)), max(color.a * (1.0 - info.w), cover));
    facing = vec3(0.25 + 0.75 * max(n.y, 0.0), max(0.0, 0.35 - n.y), info.y * 0.6);
    gl_Position = viewProjection * vec4(place, 1.0);
}
#else
#include toon
in vec4 color, angles;
in vec3 facing;
out vec4 pixel;

void main() { pixel = vec4(lit(color, angles.xyz, facing.x, facing.y, facing.z), angles.w); }
#endif
