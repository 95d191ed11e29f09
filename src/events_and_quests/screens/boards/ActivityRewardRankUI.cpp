/*
 * Shows the rewards for the places of an activity, with the time left while it runs. OnShow takes
 * the record, swaps it for the current one and fills the list from that; status events later renew
 * the time or close the window.
 */
#include "events_and_quests/screens/boards/ActivityRewardRankUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/screens/boards/RewardRankListContentFiller.h"
#include "ui/time/Countdown.h"

using Wire::EClientActivityStatus;

ENGINE_COMPONENT(ActivityRewardRankUI);

void ActivityRewardRankUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    // Registered once on creation and so before any data is there, which is why the handler tests
    // _activityInfo for null.
    RegisterListener(&ActivityRewardRankUI::OnRecvUpdateStatus);
}

void ActivityRewardRankUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _activityInfo = std::dynamic_pointer_cast<Wire::ClientActivityInfo>(InitData());
    if (!_activityInfo) return Debug::LogError("ActivityRewardRankUI initData AcitivityListItemInfo doesn't exist!");
    // Comes before the list is filled, because it may replace _activityInfo with a newer record.
    UpdateRemainTime();
    ListContentFiller->Set(*_activityInfo);
}

void ActivityRewardRankUI::UpdateRemainTime() {
    HOTFIX(UpdateRemainTime);
    // A new connection brings new records.
    if (const auto record = NeedSubsystem<ActivitySystem>().ActivityInfo().Get(_activityInfo->id))
        _activityInfo = record;
    const bool isRunning = _activityInfo->status == EClientActivityStatus::eEXECUTION;
    // The end time belongs to the current phase, so outside the running phase it would not tell
    // when the activity ends.
    TimeRoot->SetActive(isRunning);
    if (isRunning) RemainTime->SetEndTime(_activityInfo->endStatusTime);
}

void ActivityRewardRankUI::OnRecvUpdateStatus(const ActivityStatusChangeEvent& event) {
    HOTFIX(OnRecvUpdateStatus, event);
    if (!_activityInfo || event.ActivityId != _activityInfo->id) return;
    // The list is left alone: only the record and the time are renewed.
    if (event.Status == EClientActivityStatus::eEXECUTION) UpdateRemainTime();
    if (event.Status == EClientActivityStatus::eCLOSE) DestroyUI();
}
