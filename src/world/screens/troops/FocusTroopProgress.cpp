/*
 * Shows one troop as a row. UpdateView sets the icon, name and amount once and stores the troop
 * and its schedule; OnFrame then reads the schedule again each frame to move the time and the
 * slider. The two click handlers work on the stored pointers.
 */
#include "world/screens/troops/FocusTroopProgress.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Slider.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/numbers/AmountText.h"
#include "ui/time/TimeText.h"
#include "world/WorldSceneUtility.h"
#include "world/screens/troops/FocusTroopDetail.h"

ENGINE_COMPONENT(FocusTroopProgress);

void FocusTroopProgress::UpdateView(const FocusTroopController::FocusTroopInfo& info) {
    HOTFIX(UpdateView, info);
    // Shared ownership keeps both alive for the later frames and clicks.
    _troop = info.troop;
    _scheduleInfo = info.scheduleInfo;
    _amountText->SetAmount(info.amount);
    _nameLanguageSwitcher->SetStringKey(info.troopContent.StringKey);
    _iconImage->Switch(info.troopContent.IconType);
}

void FocusTroopProgress::OnFrame() {
    HOTFIX(OnFrame);
    if (!_scheduleInfo) return;
    _timeText->SetSeconds(_scheduleInfo->RemainingTime());
    _slider->SetValue(_scheduleInfo->PassedTimeFinalPercantage());
}

void FocusTroopProgress::OnButtonClick() {
    HOTFIX(OnButtonClick);
    if (_troop) _detail->RefreshView(*_troop);
}

void FocusTroopProgress::FollowTroop() {
    HOTFIX(FollowTroop);
    // Needs the schedule as well as the troop, because the map is given the progress reached at
    // the moment of the click.
    if (_troop && _scheduleInfo)
        WorldSceneUtility::FollowTroop(_troop->TroopID, _scheduleInfo->PassedTimeFinalPercantage());
}
