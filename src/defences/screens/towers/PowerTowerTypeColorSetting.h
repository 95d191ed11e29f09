#pragma once

#include "defences/towers/PowerTowerTypes.h"
#include "engine/assets/Asset.h"
#include "engine/maths/Geometry.h"
#include "engine/template/Field.h"

/// The colour of each type of power tower; a settings asset.
class PowerTowerTypeColorSetting : public Engine::Asset, public Engine::FieldOwner {
public:
    struct TypeToColorSetting : Engine::Record {
        Engine::Field<PowerTowerType> type{this, "type", PowerTowerType::Fight};
        Engine::Field<Engine::Color> color{this, "color"};
    };

    Engine::FieldList<TypeToColorSetting> settings{this, "settings"};

    /// White for a type without an entry.
    Engine::Color GetColor(PowerTowerType settingType) const;
};
