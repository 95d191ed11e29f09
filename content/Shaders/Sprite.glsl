// For sprites and lines in the scene: like Unlit, but see-through and from both sides.

#pragma queue Transparent
#pragma default _Color 1 1 1 1
#pragma tag RenderType=Transparent
#pragma pass Main blend=alpha depth=test cull=off
#include "Common/Tinted.glsl"
