layout(location = 0) in vec3 position;
layout(location = 1) in vec2 corner;
layout(location = 2) in vec4 paint;
layout(location = 3) in vec2 glyph;
out vec2 uv, edge;
out vec4 color;

void main() {
    uv = corner;
    edge = glyph;
    color = paint;
    gl_Position = viewProjection * vec4(curved(vec3(position.x, position.y * HEIGHT, position.z)), 1.0);
}
