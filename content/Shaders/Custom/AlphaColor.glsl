// One colour that lets through what lies behind it.

#pragma queue Transparent
#pragma default _Color 1 1 1 0.5
#pragma tag RenderType=Transparent
#pragma pass Main blend=alpha depth=test
#include "Common/Flat.glsl"
