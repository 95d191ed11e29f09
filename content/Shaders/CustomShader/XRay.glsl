// The blueprint of a model: its nearest faces as tinted glass, brighter where they turn away.

#pragma queue Transparent
#pragma default _Color 0.16 0.6 1 0.5
#pragma tag RenderType=Transparent
#pragma pass Depth color=off
#pragma pass Main blend=alpha depth=test
#include "Common/Scene.glsl"
#include "Common/Dissolve.glsl"

varying vec3 grain;
varying float turnedAway;

#ifdef VERTEX
invariant gl_Position;

void main() {
    vec3 world = (_ObjectToWorld * vec4(position, 1)).xyz;
    grain = position;
    turnedAway = 1.0 - abs(dot(normalize(mat3(_ObjectToWorld) * normal), normalize(_Eye - world)));
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
uniform vec4 _Color;
out vec4 result;

void main() {
    float rim = pow(clamp(turnedAway, 0.0001, 1.0), _RimPower);
    float lines = 0.06 * sin(grain.y * 60.0 - _Time * 4.0);
    result = vec4(Dissolved(mix(_Color.rgb, _RimColor.rgb, rim * 0.8), grain, turnedAway), mix(_Color.a, 1.0, rim) + lines);
}
#endif
