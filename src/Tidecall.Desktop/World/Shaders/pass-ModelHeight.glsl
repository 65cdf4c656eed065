#ifdef VERTEX
#include model-vertex
#else
uniform vec4 _Range;
in vec3 place;
out vec4 pixel;

void main() {
    float sink = place.y - curved(place).y;
    pixel = vec4(clamp((place.y + sink) / _Range.x, 0.0, 1.0));
}
#endif
