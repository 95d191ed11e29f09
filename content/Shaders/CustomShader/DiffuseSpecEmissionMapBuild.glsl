// DiffuseSpecEmissionMap while it comes into being.

#pragma queue CutOut
#pragma tag RenderType=Dissolving
#define GLOSS 0.03
#define DISSOLVES
#include "Common/Dissolve.glsl"
#include "Common/Model.glsl"
