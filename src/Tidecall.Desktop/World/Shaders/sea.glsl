// The sea's second step: the waving grid takes the painted colour and adds what must be sharp, flecks of foam and glitter.
#ifdef VERTEX
#include sea-grid
uniform vec4 foamColor; // a: glitter
out vec3 painted;
out vec2 uv;
out vec4 foam;          // its colour in the haze, and how well the water mirrors the light

void main() {
    swell();
    painted = (viewProjection * vec4(curved(place), 1.0)).xyw;
    place.y = height / (1.0 + max(0.0, position.z - 70.0) * 0.02);
    gl_Position = viewProjection * vec4(curved(place), 1.0);

    // The light that glitters always stands low and straight ahead, so a bright path leads the fleet.
    vec3 mirrored = reflect(normalize(place - eye.xyz), normalize(facing + vec3(0.0, 0.6, 0.0)));
    float shine = smoothstep(0.978, 1.0, dot(mirrored, normalize(vec3(heading.x + sun.x * 0.35, 0.26, heading.y))));
    foam = vec4(mix(foamColor.rgb, hazeColor, hazeAt(distance(place, eye.xyz))), shine * foamColor.a);
    uv = drifted() * 0.19 - clock.x / 60.0;
}
#else
uniform sampler2D pattern, paint;
in vec3 painted;
in vec2 uv;
in vec4 foam;
out vec4 pixel;

void main() {
    vec4 color = texture(paint, painted.xy / painted.z * 0.5 + 0.5), dots = texture(pattern, uv);
    float fleck = smoothstep(0.02, 0.14, color.a * 1.12 - (1.0 - dots.b) * 0.92);
    float glitter = foam.a * smoothstep(0.86, 1.0, dots.b * (0.55 + dots.g));
    pixel = vec4(mix(color.rgb, foam.rgb, fleck) + sunlight * glitter, max(glitter * 0.6, cover));
}
#endif
