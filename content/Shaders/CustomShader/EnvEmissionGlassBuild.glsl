// EnvEmissionGlass while it comes into being.

#pragma queue CutOut
#pragma tag RenderType=Dissolving
#define GLOSS 0.45
#define DISSOLVES
#include "Common/Dissolve.glsl"
#include "Common/Model.glsl"
