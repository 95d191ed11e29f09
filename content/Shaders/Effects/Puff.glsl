// Smoke, fire and spray: opaque, faceted particles, lit softly. The alpha of a particle's colour says how much it takes
// the light; without any it glows by itself.

#pragma tag RenderType=Puffs
#include "Common/Copies.glsl"
#include "Common/DepthNormal.glsl"

varying vec3 shown;
varying vec3 depthNormal;

#ifdef VERTEX
void main() {
    vec3 world = PlaceInCopy(), facing = NormalInCopy();
    vec3 own = ToLinear(copyColor.rgb);
    vec3 light = _SunColor * (0.26 + 0.32 * dot(facing, _SunDirection)) + Ambient(facing) + 0.13;
    // Fire is hottest where the eye looks deepest into it.
    float depth = max(dot(facing, normalize(_Eye - world)), 0.0);
    vec3 glow = own * mix(vec3(1.0, 0.6, 0.45), vec3(1.6), depth * depth);
    shown = ToScreen(Fogged(mix(glow, own * light, copyColor.a), world));
    depthNormal = DepthNormalOf(world, facing);
    gl_Position = _ObjectToClip * vec4(world, 1);
}
#else
layout(location = 0) out vec4 result;
layout(location = 1) out vec4 second;

void main() {
    result = vec4(shown, 1);
    second = PackDepthNormal(depthNormal);
}
#endif
