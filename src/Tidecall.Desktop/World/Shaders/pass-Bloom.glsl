#include screen
#ifndef VERTEX
uniform sampler2D _Bloom;
uniform vec4 _Threshold, _GaussAmount, _Intensity;

void main() {
#if PASS == 0
    vec3 color = texture(source, uv).rgb;
    pixel = vec4(color * smoothstep(_Threshold.x, 1.0, dot(color, vec3(0.3, 0.55, 0.15))), 1.0);
#elif PASS == 1
    pixel = blurred(_GaussAmount.x);
#else
    pixel = texture(source, uv) + vec4(texture(_Bloom, uv).rgb * _Intensity.x, 0.0);
#endif
}
#endif
