// Faceted clouds, far away: lit softly, and only tinged by the haze that would hide anything else out there.

#include "Common/Scene.glsl"

varying vec3 shown;

#ifdef VERTEX
void main() {
    vec3 facing = normalize(mat3(_ObjectToWorld) * normal);
    vec3 light = _SunColor * (0.2 + 0.22 * dot(facing, _SunDirection)) + Ambient(facing) * 0.8 + 0.28 + 0.1 * facing.y;
    shown = ToScreen(mix(light, _FogColor, 0.15 * FogAt((_ObjectToWorld * vec4(position, 1)).xyz)));
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
layout(location = 0) out vec4 result;
layout(location = 1) out vec4 second;

void main() {
    result = vec4(shown, 1);
    second = vec4(0.5, 0.5, 1, 0);
}
#endif
