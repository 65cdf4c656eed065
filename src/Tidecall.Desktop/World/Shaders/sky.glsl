#ifdef VERTEX
layout(location = 0) in vec3 position;
uniform vec3 ahead, right, up;
out vec3 ray;

void main() {
    ray = ahead + right * position.x + up * position.y;
    gl_Position = vec4(position.xy, 0.999999, 1.0);
}
#else
uniform vec3 lowSky, highSky, sunGlow;
uniform vec4 aurora;
uniform float dip; // how far below eye level the curved sea ends
in vec3 ray;
out vec4 pixel;

void main() {
    vec3 way = normalize(ray);
    float rise = clamp(way.y + dip, 0.0, 1.0), turn = clock.z * PER_MINUTE;
    vec3 color = mix(mix(hazeColor, lowSky, smoothstep(0.0, 0.11, rise)), highSky, smoothstep(0.06, 0.42, rise));

    float toSun = max(dot(way, normalize(vec3(sun.x, 0.22, abs(sun.z)))), 0.0), halo = toSun * toSun * toSun;
    color += sunGlow * (halo * halo * 0.30 + smoothstep(0.9955, 0.9965, toSun) * 0.6);

    float along = way.x / max(way.z, 0.2) * 5.0, fold = sin(along + sin(along * 0.7 + turn * 2.0) * 1.3 + turn) * 0.04;
    float curtain = smoothstep(0.05, 0.07, rise - fold) * (1.0 - smoothstep(0.06, 0.24, rise - fold));
    float glow = curtain * aurora.a * (0.75 + 0.17 * sin(along * 9.0 + turn * 7.0) + 0.08 * sin(along * 23.0 - turn * 5.0));
    pixel = vec4(mix(color, aurora.rgb, glow) + aurora.rgb * glow * 0.25, cover);
}
#endif
