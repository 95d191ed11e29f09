#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

/// A value of the ships with a bar. While a change is on offer it shows only that, in the colour of a gain or a loss.
class EquipStatusCell : public Engine::Component {
public:
    /// The ship's own value, and what its equipment adds.
    void SetValue(float value, float equipValue);
    void ShowNormal(float value);
    void ShowDiffer(float value);

private:
    void CalculateBackColorPosition();
    float ShareOf(float value) const { return MaxValue > 0 ? value / MaxValue : 0; }

    Engine::Field<Engine::Color> SettingAddColor{this, "SettingAddColor", Engine::Color::White()};
    Engine::Field<Engine::Color> SettingReduceColor{this, "SettingReduceColor", Engine::Color::White()};
    Engine::Field<Engine::Color> SettingNormalTextColor{this, "SettingNormalTextColor", Engine::Color::White()};
    Engine::Field<Engine::Image> StatusFrontColor{this, "StatusFrontColor"};  ///< the bar of the value
    Engine::Field<Engine::Image> StatusBackColor{this, "StatusBackColor"};    ///< the bar of the change
    Engine::Field<Engine::Text> StatusText{this, "StatusText"};
    Engine::Field<float> MaxValue{this, "MaxValue"};  ///< of a full bar

    float _currentValue = 0;       ///< the last one without a change
    float _currentEquipValue = 0;  ///< the last one that was set
};
