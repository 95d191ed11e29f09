// One colour without light.

#pragma default _Color 1 1 1 1
#pragma tag RenderType=Opaque
#include "Common/Flat.glsl"
