#pragma once

#include <algorithm>
#include <array>
#include <span>
#include <string_view>

#include "engine/object/NameId.h"

/// Names of shaders, and of the values that they read.
struct QdrShaderDefine {
    static constexpr std::array<std::string_view, 2> BuildingShaderName{"CustomShader/EnvEmissionGlass",
                                                                        "CustomShader/DiffuseSpecEmissionMap"};

    static bool IsBuildingShader(std::string_view shaderName) { return FindNameInList(shaderName, BuildingShaderName); }
    static bool FindNameInList(std::string_view name, std::span<const std::string_view> list) {
        return std::ranges::find(list, name) != list.end();
    }

    // Of buildings, and of their dissolving.
    static const Engine::NameId RimPower, RimColor, Edge, EdgeAround, EdgeAroundPower, EdgeAroundHDR, EdgeDistortion;
    static const Engine::NameId MainTex, MetalTex, BumpTex;
    // Of the sea: numbers, a colour and textures.
    static const Engine::NameId F__ReciprocalDepthLimit, F_WaterHeight, F_OceanHeight, F_ARAlphat, F__WaveAmplitude;
    static const Engine::NameId C_DeepWaterColor;
    static const Engine::NameId T_RefractionMap, T_OceanHeightDepthMap, T_AlphaNormalMap, T_DecalMap;
    static const Engine::NameId T_WaterHeightDepthMap, T_ReflectionMap;
};
