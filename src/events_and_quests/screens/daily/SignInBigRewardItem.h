#pragma once

#include "events_and_quests/screens/daily/SignInRewardItem.h"
#include "ui/binding/InvokeEvents.h"

class EffectAnimatorPlayer;
class LanguageSwitcher;
class SignInRewardInfo;

namespace Engine {
class Toggle;
}

/// A page of the sign-in calendar as a tab. It shows the reward of the page's last day.
class SignInBigRewardItem : public SignInRewardItem {
public:
    static constexpr int BigRewardToDays = 7;  ///< the days of a page
    using PageChosen = Engine::Callback<void(int page)>;

    /// `progressIndex` is the page that is chosen at first.
    void Init(int tabIndex, int progressIndex, const SignInRewardInfo& info, PageChosen onValueChange);
    void OnValueChange(bool value);

private:
    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText"};
    Engine::Field<LanguageSwitcher> ItemName{this, "ItemName"};
    BoolInvokeEvent SelectedEvent{this, "SelectedEvent"};
    Engine::Field<EffectAnimatorPlayer> SelecteVFX{this, "SelecteVFX"};
    Engine::Field<Engine::Toggle> Toggle{this, "Toggle"};

    PageChosen _onValueChange;
    int _tabIndex = 0;
    bool _selected = false;
};
