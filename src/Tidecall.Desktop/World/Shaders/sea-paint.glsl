// The sea's first step, flat and small: colour, net of light, shallows and shadows. Alpha is the amount of foam.
#ifdef VERTEX
#include sea-grid
uniform vec3 deep, mid, sheen;
out vec3 base, distant, amounts; // amounts: crest, nearness, haze
out vec2 uv;

void main() {
    swell();
    vec3 toEye = eye.xyz - place;
    float range = length(toEye), turn = clock.x * PER_MINUTE;
    float broad = sin(water.x * 0.11 + sin(water.y * 2.0 * PER_STRETCH) * 1.6 + turn)
        * sin(water.y * 3.0 * PER_STRETCH + sin(water.x * 0.05 + 1.0) * 1.9);
    float grazing = 1.0 - clamp(dot(facing, toEye / range), 0.0, 1.0), crest = clamp(height * 1.5 + 0.48 + broad * 0.34, 0.0, 1.0);
    base = mix(mix(deep, mid, crest), sheen, grazing * grazing * grazing * 0.55);
    amounts = vec3(crest, clamp(1.3 - range / 100.0, 0.0, 1.0), hazeAt(range));
    distant = mix(sheen, hazeColor, amounts.z);
    uv = drifted() * 0.06 + vec2(sin(turn), cos(turn)) * 0.08;
    gl_Position = viewProjection * vec4(curved(place), 1.0);
}
#else
uniform sampler2D pattern, marks;
uniform vec2 texel;
uniform vec3 shallow;
in vec3 base, distant, amounts;
in vec2 uv;
out vec4 pixel;

void main() {
    vec2 here = gl_FragCoord.xy * texel, a = texel * vec2(0.9, 0.35), b = texel * vec2(-0.35, 0.9);
    vec3 mark = 0.25 * (texture(marks, here + a) + texture(marks, here + b) + texture(marks, here - a) + texture(marks, here - b)).rgb;
    vec4 net = texture(pattern, uv);
    vec3 color = mix(base + shallow * ((net.g - 0.5) * 0.16), shallow, mark.b * (0.62 + 0.5 * net.g));
    color += shallow * (net.r * (0.05 + 0.24 * smoothstep(0.35, 0.8, amounts.x) + 0.22 * mark.b) * amounts.y);
    color *= vec3(1.0) - vec3(0.46, 0.36, 0.17) * mark.g;
    float whitecap = smoothstep(0.82, 0.97, amounts.x) * smoothstep(0.55, 0.9, net.r) * amounts.y * 0.75;
    pixel = vec4(mix(color, distant, amounts.z), max(mark.r, whitecap));
}
#endif
