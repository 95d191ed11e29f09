#pragma once

#include "defences/towers/PowerTowerTypes.h"
#include "engine/template/Field.h"

class UITextHandler;

/// The level of a power tower in numerals.
class PowerTowerLevelText : public Engine::Component {
public:
    void SetLevel(int level, PowerTowerType towerType);
    void Clear();

private:
    /// The text on the own object, unless a template names another one.
    UITextHandler& Target();

    Engine::Field<UITextHandler> targetText{this, "targetText", Engine::Unset::StaysEmpty};
    int _lastLevel = -1;
    PowerTowerType _lastTowerType = PowerTowerType::Max;
};
