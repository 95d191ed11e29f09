// Texture times vertex colour times _Color, without light.

#pragma default _Color 1 1 1 1
#pragma tag RenderType=Opaque
#include "Common/Tinted.glsl"
