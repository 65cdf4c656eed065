layout(location = 0) in vec3 position; // aside and ahead of the camera
uniform vec4 waves[4];                 // radians a metre along x and z, radians a second, height
uniform vec3 heading;                  // where the camera looks along x and z, and how far the grid is widened

vec3 place, facing;
vec2 water;
float height;

void swell() {
    float aside = position.x * heading.z;
    place = vec3(eye.x + heading.x * position.z + heading.y * aside, 0.0, eye.z + heading.y * position.z - heading.x * aside);
    water = vec2(place.x, place.z + clock.y);
    vec2 slope = vec2(0.0);
    height = 0.0;
    for (int i = 0; i < 4; i++) {
        float phase = dot(waves[i].xy, water) + waves[i].z * clock.x;
        height += waves[i].w * sin(phase);
        slope += waves[i].xy * (waves[i].w * cos(phase));
    }
    facing = normalize(vec3(-slope.x, 1.0, -slope.y));
}

vec2 drifted() {
    float turn = clock.x * 2.0 * PER_MINUTE;
    return water + vec2(sin(water.y * 10.0 * PER_STRETCH + turn), cos(water.x * 0.27 + turn)) * 0.55;
}
