// Painted steel, stone and wood.

#pragma tag RenderType=Opaque
#define GLOSS 0.03
#include "Common/Model.glsl"
