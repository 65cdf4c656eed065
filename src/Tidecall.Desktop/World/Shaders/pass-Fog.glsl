#include screen
#ifndef VERTEX
uniform sampler2D _TerrainDepth;
uniform vec4 _Color, _Start, _End;

void main() {
    vec4 color = texture(source, uv);
    float metres = metresAt(uv), isScene = step(metres, planes.y * 0.99);
    float mist = smoothstep(_Start.x, _End.x, metres) * _Color.a * mix(0.5, 1.0, isScene) * (1.0 - texture(_TerrainDepth, uv).r);
    pixel = vec4(mix(color.rgb, _Color.rgb, mist), color.a);
}
#endif
