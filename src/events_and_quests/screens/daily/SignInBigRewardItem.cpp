/*
 * Shows one page of the calendar as a tab and reports to its callback when the tab is switched on.
 * Init sets the reward, the title and the first selection; OnValueChange then follows the toggle.
 */
#include "events_and_quests/screens/daily/SignInBigRewardItem.h"

#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"
#include "render/effects/EffectAnimatorPlayer.h"
#include "services/localisation/LanguageSwitcher.h"
#include "store/SignInRewardInfo.h"
#include "tables/items/ItemSettings.h"

ENGINE_COMPONENT(SignInBigRewardItem);

void SignInBigRewardItem::Init(int tabIndex, int progressIndex, const SignInRewardInfo& info,
                               PageChosen onValueChange) {
    HOTFIX(Init, tabIndex, progressIndex, info, onValueChange);
    _onValueChange = std::move(onValueChange);
    _tabIndex = tabIndex;
    // Tab 1 gives (1 + 1) * 7 = 14: the title says day 14, and the reward is entry 13, as entries
    // count from 0.
    const int lastDay = (tabIndex + 1) * BigRewardToDays;
    if (const auto* const item = SetItemView(lastDay - 1, info.RewardId)) ItemName->SetStringKey(item->FullName());
    TitleText->SetStringKey("CashFlow_10041", {lastDay});
    SelecteVFX->GetObject().SetActive(false);
    // Stored before the toggle is set, so that a change it reports back finds the same value and
    // plays no effect.
    _selected = tabIndex == progressIndex;
    SelectedEvent.Raise(_selected);
    Toggle->SetOn(_selected);
}

void SignInBigRewardItem::OnValueChange(bool value) {
    HOTFIX(OnValueChange, value);
    if (value != _selected) {
        _selected = value;
        SelecteVFX->GetObject().SetActive(value);
        if (value) SelecteVFX->Play();
    }
    SelectedEvent.Raise(value);
    if (value) _onValueChange(_tabIndex);
}
