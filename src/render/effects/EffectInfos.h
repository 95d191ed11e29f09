#pragma once

#include <string>
#include <string_view>

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

namespace Utility::Effect {

struct EffectInfo : Engine::Record {
    Engine::Field<std::string> effectPath{this, "effectPath"};  ///< the short name
    Engine::Field<float> duration{this, "duration"};            ///< in seconds
};

/// The effects that can be played, and how long each of them lasts by itself.
class EffectInfos : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr std::string_view Path = "Assets/PublicAssets/Effects/";
    static constexpr std::string_view FileNameWithExtension = "EffectInfos.asset";

    /// The first record of this short name, or null.
    const EffectInfo* Find(std::string_view effectPath) const;

    Engine::FieldList<EffectInfo> effectInfos{this, "effectInfos"};
};

/// The designers' order of drawing; the game does not read it.
class EffectParticleOrderTable : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr std::string_view FileNameWithExtension = "EffectParticleOrderTable.asset";
    static constexpr int layerRange = 1000;

    Engine::Field<std::vector<std::string>> data{this, "data"};
};

}  // namespace Utility::Effect
