/*
 * Gives each shader value one shared NameId, so that code which sets it need not spell the string
 * itself. A string has to match the property's name in the shader exactly, while the C++ name is
 * free to differ. The language fixes no order of initialisation between source files, so static
 * objects elsewhere should not read these while they are being built.
 */
#include "render/environment/QdrShaderDefine.h"

const Engine::NameId QdrShaderDefine::RimPower = "_RimPower";
const Engine::NameId QdrShaderDefine::RimColor = "_RimColor";
const Engine::NameId QdrShaderDefine::Edge = "_Edge";
const Engine::NameId QdrShaderDefine::EdgeAround = "_EdgeAround";
const Engine::NameId QdrShaderDefine::EdgeAroundPower = "_EdgeAroundPower";
const Engine::NameId QdrShaderDefine::EdgeAroundHDR = "_EdgeAroundHDR";
const Engine::NameId QdrShaderDefine::EdgeDistortion = "_EdgeDistortion";
const Engine::NameId QdrShaderDefine::MainTex = "_MainTex";
// Here and in the next line the constant ends in Tex but the property in Map.
const Engine::NameId QdrShaderDefine::MetalTex = "_MetalMap";
const Engine::NameId QdrShaderDefine::BumpTex = "_BumpMap";

const Engine::NameId QdrShaderDefine::F__ReciprocalDepthLimit = "_ReciprocalDepthLimit";
const Engine::NameId QdrShaderDefine::F_WaterHeight = "_WaterHeight";
const Engine::NameId QdrShaderDefine::F_OceanHeight = "_OceanHeight";
// The property has no t at its end.
const Engine::NameId QdrShaderDefine::F_ARAlphat = "_ARAlpha";
const Engine::NameId QdrShaderDefine::F__WaveAmplitude = "_WaveAmplitude";
const Engine::NameId QdrShaderDefine::C_DeepWaterColor = "_DeepWaterColor";
const Engine::NameId QdrShaderDefine::T_RefractionMap = "_RefractionMap";
const Engine::NameId QdrShaderDefine::T_OceanHeightDepthMap = "_OceanHeightDepthMap";
const Engine::NameId QdrShaderDefine::T_AlphaNormalMap = "_AlphaNormalMap";
const Engine::NameId QdrShaderDefine::T_DecalMap = "_DecalMap";
const Engine::NameId QdrShaderDefine::T_WaterHeightDepthMap = "_WaterHeightDepthMap";
const Engine::NameId QdrShaderDefine::T_ReflectionMap = "_ReflectionMap";
