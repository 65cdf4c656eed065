uniform vec4 look;

// angles: to the sun, to the rim, to the highlight. Two steps of light with a soft edge, a rim on upward faces, a hard spot of gloss.
vec3 lit(vec4 color, vec3 angles, float upward, float downward, float gloss) {
    vec3 light = mix(shade, sunlight, smoothstep(-0.28, 0.20, angles.x)) + bounce * downward + smoothstep(0.55, 0.95, angles.x) * 0.10;
    vec3 result = color.rgb * light + (color.rgb * 0.7 + 0.22) * rimLight * (smoothstep(0.60, 0.84, angles.y) * upward);
    result += sunlight * (gloss * smoothstep(0.915, 0.965, angles.z));
    return mix(mix(result, color.rgb * 1.12, color.a), hazeColor, look.w);
}
