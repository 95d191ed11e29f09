// A see-through picture without light, such as a flag on the world map.

#pragma queue Transparent
#pragma default _Color 1 1 1 1
#pragma tag RenderType=Transparent
#pragma pass Main blend=alpha depth=test cull=off
#include "Common/Tinted.glsl"
