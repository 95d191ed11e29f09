// Marks of developers' test scenes: lit bodies of one colour that let the scene through.

#pragma queue Transparent
#pragma default _Color 1 1 1 1
#pragma tag RenderType=Transparent
#pragma pass Main blend=alpha depth=test
#include "Common/Scene.glsl"

varying vec4 tint;

#ifdef VERTEX
uniform vec4 _Color;

void main() {
    vec3 world = (_ObjectToWorld * vec4(position, 1)).xyz;
    vec3 facing = normalize(mat3(_ObjectToWorld) * normal);
    vec3 light = Ambient(facing) + _SunColor * max(dot(facing, _SunDirection), 0.0);
    tint = vec4(ToScreen(ToLinear(_Color.rgb * color.rgb) * light), _Color.a * color.a);
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
out vec4 result;

void main() {
    result = tint;
}
#endif
