#define LEVEL _OceanHeight
#include "Ocean/GroundView.glsl"
