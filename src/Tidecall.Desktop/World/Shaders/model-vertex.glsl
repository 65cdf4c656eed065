#include model
out vec3 place, facing;
out vec4 color;
out vec2 finish; // gloss, glow mask

void main() {
    facing = worldNormal();
    place = worldPosition(facing);
    color = surface(1.0 - max(dot(facing, normalize(eye.xyz - place)), 0.0));
    finish = vec2(info.y * 0.6, max(color.a * (1.0 - info.w), cover));
    gl_Position = viewProjection * vec4(place, 1.0);
}
