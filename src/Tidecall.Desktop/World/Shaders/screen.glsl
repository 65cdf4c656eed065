// One triangle over the whole target. What follows it is the fragment shader's main function.
#ifdef VERTEX
layout(location = 0) in vec3 position;
out vec2 uv;

void main() {
    uv = position.xy * 0.5 + 0.5;
    gl_Position = vec4(position.xy, 0.0, 1.0);
}
#else
uniform sampler2D source, sceneDepth;
uniform vec2 texel, planes;
in vec2 uv;
out vec4 pixel;

float metresAt(vec2 at) { return planes.x * planes.y / (planes.y - texture(sceneDepth, at).r * (planes.y - planes.x)); }

// Twelve reads on a spiral: wide and round enough for a small picture.
vec4 blurred(float reach) {
    vec4 sum = texture(source, uv);
    float weights = 1.0;
    for (int i = 1; i < 13; i++) {
        float angle = float(i) * 2.399963, weight = 1.0 - float(i) * 0.062;
        sum += texture(source, uv + vec2(cos(angle), sin(angle)) * sqrt(float(i)) * reach * texel) * weight;
        weights += weight;
    }
    return sum / weights;
}
#endif
