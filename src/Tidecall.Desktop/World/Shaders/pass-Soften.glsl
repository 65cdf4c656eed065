#include screen
#ifndef VERTEX
uniform sampler2D _OpaqueTexture, _DepthTexture2;
uniform vec4 _Focus;

void main() {
    float far = smoothstep(_Focus.x, _Focus.x * 1.6, texture(_DepthTexture2, uv).r * planes.y);
    pixel = mix(texture(source, uv), textureLod(_OpaqueTexture, uv, far), far);
}
#endif
