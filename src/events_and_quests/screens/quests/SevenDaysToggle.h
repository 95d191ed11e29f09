#pragma once

#include <memory>

#include "engine/ui/Toggle.h"

class LanguageSwitcher;
class SevenDaysInfo;
namespace Engine {
class Text;
}

/// The tab of one day of the seven-day event, with the number of rewards that wait there.
class SevenDaysToggle : public Engine::Component {
public:
    using DayCallback = Engine::Callback<void(int day)>;

    /// Called whenever the player turns to this day.
    void Register(DayCallback onSelected) { _onSelected = std::move(onSelected); }
    /// Tabs count from 0.
    void Set(const std::shared_ptr<SevenDaysInfo>& info, int index);

private:
    void OnValueChanged(bool isOn);

    Engine::Field<LanguageSwitcher> DayText{this, "DayText"};
    Engine::Field<Engine::Toggle> Toggle{this, "Toggle", &SevenDaysToggle::OnValueChanged};
    Engine::Field<Engine::SceneObject> LockIcon{this, "LockIcon"};
    Engine::Field<Engine::Text> AlertText{this, "AlertText"};
    Engine::Field<Engine::SceneObject> AlertGo{this, "AlertGo"};

    DayCallback _onSelected;
    int _day = 1;
};
