/*
 * Fills the notice window of an activity from two sources: the server's record gives the join
 * period, the ActivitySettings table the name, text and icon. OnShow takes the ActivityListInfo
 * from InitData and leaves the drawing to OnReloaded, which can run again for the same activity. A
 * status event closes the window or, when a parent activity enters preparation, replaces it with
 * NestedActivityUI.
 */
#include "events_and_quests/screens/scores/ActivityPremotionUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/time/WireDate.h"
#include "tables/player/ActivitySettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/windows/UIManager.h"

using Wire::EClientActivityStatus;

ENGINE_COMPONENT(ActivityPremotionUI);

namespace {

/// To the nearest minute: to a device whose clock is a moment behind the server's, midnight is still the day before.
std::string JoinTimeText(int wireTime) {
    constexpr int HalfMinute = 30;
    // The format drops the seconds, so adding 30 rounds: 23:59:58 becomes 00:00:28 and shows 00:00
    // of the next day, while 23:59:20 stays 23:59.
    return Utility::Time::LocalTimeOf(wireTime).AddSeconds(HalfMinute).ToString("MM/dd/yyyy HH:mm");
}

}  // namespace

void ActivityPremotionUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener(&ActivityPremotionUI::OnRecvUpdateStatus);
}

void ActivityPremotionUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _listInfo = std::dynamic_pointer_cast<ActivityListInfo>(InitData());
    // The cast gives null for missing data and for data of another type.
    if (!_listInfo) return Debug::LogError("initData AcitivityListItemInfo doesn't exist!");
    OnReloaded();
}

void ActivityPremotionUI::OnReloaded() {
    HOTFIX(OnReloaded);
    if (!_listInfo) return;
    // The record and the setting are both looked up before the first text is set, so a failure
    // never leaves the window half filled.
    const auto record = NeedSubsystem<ActivitySystem>().ActivityInfo().Get(_listInfo->Id);
    if (!record) return Debug::LogError("initData AcitivityClientInfo doesn't exist!");
    const auto* const setting = TableManager::ActivitySettings::Get(_listInfo->Id);
    if (!setting) return Debug::LogErrorFormat("ActivitySetting ID:{0} doesn't exist!", _listInfo->Id);

    ActivityDuration->SetStringKey("{UI_Event_ActivityTime}", {JoinTimeText(record->joinPeriodStartTime),
                                                               JoinTimeText(record->joinPeriodEndTime)});
    ActivityName->SetStringKey(setting->Name);
    ActivityContent->SetStringKey(setting->NoticeInfo);
    ImageLoader::LoadByIconResourceId(setting->IconResources, ActivityIcon);
}

void ActivityPremotionUI::OnRecvUpdateStatus(const ActivityStatusChangeEvent& event) {
    HOTFIX(OnRecvUpdateStatus, event);
    if (!IsActiveAndEnabled() || !IsVisible() || !_listInfo || event.ActivityId != _listInfo->Id) return;
    if (event.Status == EClientActivityStatus::eCLOSE) return DestroyUI();
    if (event.Status != EClientActivityStatus::ePREPARATION || !_listInfo->IsParentActivity) return;
    // The info takes the new status first, so that NestedActivityUI opens with the current phase.
    _listInfo->UpdateStatus(event.Status);
    DestroyUI();
    UIManager::Instance()->Show(UIName::NestedActivityUI, _listInfo);
}
