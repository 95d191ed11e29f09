// Glass and polished metal.

#pragma tag RenderType=Opaque
#define GLOSS 0.45
#include "Common/Model.glsl"
