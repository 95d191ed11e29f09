// Draws things into the sun's shadow map. Those whose RenderType has no pass here cast no shadow.

#pragma pass Opaque color=off RenderType=Opaque
#pragma pass Dissolving color=off RenderType=Dissolving
#pragma pass Puffs color=off RenderType=Puffs
#include "Common/Copies.glsl"
#include "Common/Dissolve.glsl"

#ifdef PASS_Dissolving
varying vec3 grain;
#endif

#ifdef VERTEX
void main() {
#ifdef PASS_Dissolving
    grain = position;
#endif
#ifdef PASS_Puffs
    gl_Position = _ObjectToClip * vec4(PlaceInCopy(), 1);
#else
    gl_Position = _ObjectToClip * vec4(position, 1);
#endif
}
#else
void main() {
#ifdef PASS_Dissolving
    if (SinceAppearing(grain) <= 0.0) discard;
#endif
}
#endif
