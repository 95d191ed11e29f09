#pragma once

#include "world/screens/troops/FocusTroopController.h"

class AmountText;
class FocusTroopDetail;
class LanguageSwitcher;
class SpriteSwitcher;
class TimeText;
namespace Engine {
class Slider;
}

/// One troop in a FocusTroopController.
class FocusTroopProgress : public Engine::Component {
public:
    void UpdateView(const FocusTroopController::FocusTroopInfo& info);

    /// Shows its ships and captains.
    void OnButtonClick();
    /// Shows it on the world map.
    void FollowTroop();

    void OnFrame() override;

private:
    Engine::Field<SpriteSwitcher> _iconImage{this, "_iconImage"};  ///< by the troop's type
    Engine::Field<LanguageSwitcher> _nameLanguageSwitcher{this, "_nameLanguageSwitcher"};
    Engine::Field<AmountText> _amountText{this, "_amountText"};
    Engine::Field<TimeText> _timeText{this, "_timeText"};
    Engine::Field<Engine::Slider> _slider{this, "_slider"};
    Engine::Field<FocusTroopDetail> _detail{this, "_detail"};

    std::shared_ptr<Troop> _troop;
    std::shared_ptr<ScheduleInfoBind> _scheduleInfo;
};
