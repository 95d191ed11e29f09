#define LEVEL _WaterHeight
#include "Ocean/GroundView.glsl"
