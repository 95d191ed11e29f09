#pragma once

#include <string>

#include "engine/template/Field.h"

class BuildingSpace;

/// Plays the effect of a charge on a space of the port while the power tower that stands there has one. It looks twice
/// a second.
class PowerTowerBuffUpEffectController : public Engine::Component {
public:
    void OnFrame() override;
    void OnDisabled() override;

private:
    /// Empty without a charge.
    std::string EffectPath();

    /// The one on the own object, unless a template names another one.
    Engine::Field<BuildingSpace> buildingSpace{this, "buildingSpace", Engine::Unset::StaysEmpty};
    float _deltaTime = 0;
    int _key = 0;
    std::string _lastEffect;  ///< the path of the one that plays
};
