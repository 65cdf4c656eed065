layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal; // w: fade
layout(location = 2) in vec4 paint;  // a: glow, or on the outline half its width
layout(location = 3) in vec4 info;   // part, gloss, sway, is outline
uniform vec4 rows[PARTS * 3];
uniform vec4 look;                   // sway along x and z, outline width, haze
uniform vec4 flash, tint, glow;

vec3 placed(vec4 point) {
#if PARTS == 1
    const int row = 0;
#else
    int row = int(info.x * 255.0 + 0.5) * 3;
#endif
    return vec3(dot(rows[row], point), dot(rows[row + 1], point), dot(rows[row + 2], point));
}

vec3 worldNormal() {
    vec3 turned = placed(vec4(normal.xyz, 0.0));
    return turned * inversesqrt(max(dot(turned, turned), 1e-12)) * step(1e-12, dot(turned, turned));
}

// The outline is a second skin, inside out, that is swollen here.
vec3 worldPosition(vec3 n) {
    return placed(vec4(position, 1.0)) + vec3(look.x, 0.0, look.y) * info.z + n * (look.z * paint.a * info.w);
}

// Alpha is how much it shines by itself. The outline counts as shining, so that no light falls on it.
vec4 surface(float grazing) {
    float shine = glow.a * smoothstep(0.0, 0.7, grazing);
    vec3 color = mix(mix(paint.rgb * tint.rgb, glow.rgb, shine), flash.rgb, flash.a);
    return mix(vec4(color, max(paint.a, shine)), vec4(color * 0.12 + vec3(0.03, 0.045, 0.12), 1.0), info.w);
}
