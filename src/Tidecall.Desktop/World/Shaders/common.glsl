// Colours are worked on as they are seen, without a linear space: it is cheaper, and the palette stays literal.
uniform mat4 viewProjection;
uniform vec4 eye;       // w: how fast the world curves away
uniform vec3 sun, sunlight, shade, bounce, rimLight, hazeColor;
uniform vec2 hazeRange; // start, 1 / length
uniform vec3 clock;     // the water's time, the metres it has slid past, the game's time
uniform float cover;    // 0: alpha is the glow mask, 1: alpha is what the picture covers

// Whatever moves does so in multiples of these, so that time and distance can wrap without a jump.
const float PER_MINUTE = 6.2831853 / 60.0, PER_STRETCH = 6.2831853 / 200.0;

vec3 curved(vec3 place) {
    float beyond = max(0.0, distance(place.xz, eye.xz) - 20.0);
    return place - vec3(0.0, eye.w * beyond * beyond, 0.0);
}

float hazeAt(float range) {
    float share = clamp((range - hazeRange.x) * hazeRange.y, 0.0, 1.0);
    return share * (2.0 - share);
}
