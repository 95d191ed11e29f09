#pragma once

#include "core/types/EnumNames.h"

/// The ways to draw the sea; each has its manager.
NAMED_ENUM(WaterType, SimpleWater = 0, PlaneWater = 1, VertexWater = 2, FFTWater = 3, GLES2Water = 4);

/// The further views of the scene that a sea may read.
NAMED_ENUM(RTTType, DepthRefractionCaster = 0, ReflectionCaster = 1, OceanDecalCaster = 2, FFTDepthRefractionCaster = 3,
           SimpleDepthRefractionCaster = 4, RTTNullType = 999);
