#pragma once

#include "engine/template/Field.h"

namespace Engine {
class Slider;
}  // namespace Engine
class AmountText;
class LanguageSwitcher;
class TimeText;

/// The label of an alien on the world map. Its health and its remaining time take turns in one place, at the same
/// moment on all labels.
class AlienInfoUi : public Engine::Component {
public:
    enum class DisplayState { TimeIn, TimeOut, HpIn, HpOut };

    Engine::Field<Engine::Slider> hpSlider{this, "hpSlider"};
    Engine::Field<AmountText> persentageText{this, "persentageText"};
    Engine::Field<TimeText> timeText{this, "timeText"};
    Engine::Field<LanguageSwitcher> nameText{this, "nameText"};
    Engine::Field<AmountText> levelText{this, "levelText"};

    /// Shows the health and not the remaining time, while it changes.
    bool keepHp = false;

    void OnCreated() override;
    void OnFrame() override;
};
