// Draws things into the sun's shadow map. Those whose RenderType has no pass here cast no shadow.

#pragma pass Opaque color=off RenderType=Opaque
#pragma pass Dissolving color=off RenderType=Dissolving
#include "Common/Dissolve.glsl"

#ifdef PASS_Dissolving
varying vec3 grain;
#endif

#ifdef VERTEX
void main() {
#ifdef PASS_Dissolving
    grain = position;
#endif
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
void main() {
#ifdef PASS_Dissolving
    if (SinceAppearing(grain) <= 0.0) discard;
#endif
}
#endif
