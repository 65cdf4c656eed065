#include screen
#ifndef VERTEX
uniform sampler2D _OriginalTex;
uniform vec4 _Intensity, _BlurIntensity, _DistortionIntensity, _BlurCenter;

void main() {
    float outward = smoothstep(0.15, 0.65, distance(uv, _BlurCenter.xy)) * _Intensity.x;
    vec2 pulled = mix(uv, _BlurCenter.xy, outward * _DistortionIntensity.x * 0.15);
    pixel = mix(texture(_OriginalTex, pulled), texture(source, pulled), outward * _BlurIntensity.x);
}
#endif
