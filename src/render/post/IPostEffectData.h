#pragma once

#include <memory>
#include <string>

#include "core/types/EnumNames.h"
#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

NAMED_ENUM(PostEffectType, NullType = 0, Bloom = 1, StdBloom = 2, ColorGrading = 3, DOF = 4, FXAA = 5, SSAO = 6,
           Distortion = 7);

/// The settings of a full-screen pass. Where any kind of them may stand, data names the kind, followed by the fields or
/// a path: {"FXAA": {"settingData": "Quality"}}.
class IPostEffectData : public Engine::Asset, public Engine::FieldOwner {
public:
    Engine::Field<bool> _effectEnable{this, "_effectEnable"};

    bool EffectEnable() const { return _effectEnable; }
    virtual PostEffectType GetPostEffectType() const = 0;
    /// No kind has a file of a fixed name.
    static std::string GetFileName(PostEffectType) { return {}; }
};

template <>
struct Engine::Convert<std::shared_ptr<IPostEffectData>> {
    static Value To(const std::shared_ptr<IPostEffectData>& data);
    static std::shared_ptr<IPostEffectData> From(const Value& value);
};
