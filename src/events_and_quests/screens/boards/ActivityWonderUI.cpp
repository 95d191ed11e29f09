/*
 * Runs the window of the wonder activity: a row of wonder slots, the activity's phase and buttons
 * that lead to other windows. OnShow turns the list entry it was opened with into the server's
 * record through TakeActivity, and the event handlers rely on that record being there. An answer
 * to RequestWonderList carries no data into this class; it only makes the slots refresh
 * themselves. Answers, status changes and alliance events lead to UpdateButtonState, which derives
 * the buttons from the record and the player's membership, unless the activity closes and takes
 * the window with it.
 */
#include "events_and_quests/screens/boards/ActivityWonderUI.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/model/InitJoinGuildData.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/screens/boards/ActivityRankInitData.h"
#include "events_and_quests/screens/boards/ActivityStatusView.h"
#include "events_and_quests/screens/boards/WonderListItem.h"
#include "protocol/messages/Alliance.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"

using Wire::EClientActivityStatus;

ENGINE_COMPONENT(ActivityWonderUI);

void ActivityWonderUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // TakeActivity fails in two ways, told apart by _listInfo. Null means there was no usable init
    // data, which has been logged by then; otherwise the entry is fine but its activity has no
    // record any more, so the player is told and the window closes.
    if (!TakeActivity()) {
        if (!_listInfo) return;
        HintManager::PushHintMessage("UI_Event_Finish2");  // it has ended while another window was open
        return DestroyUI();
    }
    RequestWonderList();
    Init();
    // Registered only once TakeActivity has succeeded, because these handlers use _serverInfo
    // without a null check.
    RegisterListener<WonderListResponseEvent>(&ActivityWonderUI::OnRecvWonderList);
    RegisterListener(&ActivityWonderUI::OnRecvUpdateStatus);
    RegisterListener<GuildJoinInfoResponseEvent>(&ActivityWonderUI::UpdateButtonState);
    RegisterListener<LevelGuildEvent>(&ActivityWonderUI::UpdateButtonState);
    // The interval belongs to the status view, not to this window.
    _scheduleId = Schedule(float(ActivityStatusView->RefreshTime), &ActivityWonderUI::RequestWonderList);
}

void ActivityWonderUI::OnReloaded() {
    HOTFIX(OnReloaded);
    // Null when OnShow found no activity; the calls below would dereference it.
    if (!_serverInfo) return;
    RequestWonderList();
    UpdateActivityStatus();
    UpdateButtonState();
}

void ActivityWonderUI::OnHide() {
    HOTFIX(OnHide);
    UnregisterAllEvent();
    // Zero means that nothing is scheduled, as after an OnShow that returned early.
    if (_scheduleId != 0) Unschedule(_scheduleId);
    _scheduleId = 0;
}

bool ActivityWonderUI::TakeActivity() {
    // Cleared first, so that a failure below cannot leave the record of an earlier opening in
    // place.
    _serverInfo = nullptr;
    // The cast gives null both for absent data and for data of another type.
    _listInfo = std::dynamic_pointer_cast<ActivityListInfo>(InitData());
    if (!_listInfo) {
        Debug::LogError("initData AcitivityListItemInfo doesn't exist!");
        return false;
    }
    _serverInfo = NeedSubsystem<ActivitySystem>().ActivityInfo().Get(_listInfo->Id);
    if (!_serverInfo) Debug::LogError("initData AcitivityClientInfo doesn't exist!");
    return _serverInfo != nullptr;
}

void ActivityWonderUI::Init() {
    HOTFIX(Init);
    const auto wonders = TableManager::WorldBuildingSettings::GetByType(int(EWorldBuildingType::eWONDER));
    // Walks the slots of the window, not the entries of the table. With three slots and two
    // wonders, places 0 and 1 are filled and place 2 is disabled; with three slots and four
    // wonders, the fourth is not shown.
    for (std::size_t place = 0; place < WonderList.Size(); ++place) {
        WonderListItem& item = *WonderList[place];
        if (wonders && place < wonders->size()) {
            item.SetData(*(*wonders)[place]);
            item.Refresh();  // until the server answers
        } else {
            item.SetDisable();
            Debug::LogWarningFormat("WorldBuildingSetting is less than {0}", place);
        }
    }
    UpdateActivityStatus();
    UpdateButtonState();
}

// What the server tells.

void ActivityWonderUI::UpdateActivityStatus() {
    HOTFIX(UpdateActivityStatus);
    // A new connection brings new records.
    if (const auto record = NeedSubsystem<ActivitySystem>().ActivityInfo().Get(_serverInfo->id)) _serverInfo = record;
    // If the lookup found nothing, the record held so far is used, so the view keeps its last
    // known status and end time.
    ActivityStatusView->Set(_serverInfo->status, _serverInfo->endStatusTime);
}

void ActivityWonderUI::UpdateButtonState() {
    HOTFIX(UpdateButtonState);
    // Only the phase counts here. A player without an alliance can still press the button during
    // eEXECUTION and learns the reason from OnClickBuildWonder.
    BuildWonderButton->SetInteractable(_serverInfo->status == EClientActivityStatus::eEXECUTION);
    const bool isMember = NeedSubsystem<GuildSystem>().IsJoinGuild();
    // Joining and the member ranking exclude each other, so exactly one of the two buttons is
    // active.
    JoinGuildButton->GetObject().SetActive(!isMember);
    MemberRankButton->GetObject().SetActive(isMember);
}

void ActivityWonderUI::RequestWonderList() {
    HOTFIX(RequestWonderList);
    NeedSubsystem<ActivitySystem>().RequestWonderList();
}

void ActivityWonderUI::OnRecvWonderList() {
    HOTFIX(OnRecvWonderList);
    for (WonderListItem* const wonder : WonderList) wonder->Refresh();
    UpdateButtonState();
}

void ActivityWonderUI::OnRecvUpdateStatus(const ActivityStatusChangeEvent& event) {
    HOTFIX(OnRecvUpdateStatus, event);
    if (event.ActivityId != _serverInfo->id) return;
    if (event.Status == EClientActivityStatus::eCLOSE) return DestroyUI();
    // This phase leaves the window open and adds a hint, whereas eCLOSE above removes the window.
    if (event.Status == EClientActivityStatus::eFINALIZATION) HintManager::PushHintMessage("UI_Event_Finish2");
    UpdateActivityStatus();
    // Runs after UpdateActivityStatus, which may replace the record that the buttons are derived
    // from.
    UpdateButtonState();
}

// The buttons.

void ActivityWonderUI::OnClickReward() {
    HOTFIX(OnClickReward);
    if (_listInfo) UIManager::Instance()->Show(UIName::ActivityDetailUI, _listInfo);
}

void ActivityWonderUI::OnClickMemberRank() {
    HOTFIX(OnClickMemberRank);
    // The ranking window is given the server's record rather than the list entry, so there is
    // nothing to open without one.
    if (_serverInfo)
        UIManager::Instance()->Show(UIName::ActivityRankUI,
                                    std::make_shared<ActivityRankInitData>(_serverInfo, RankType::WonderWithMember));
}

void ActivityWonderUI::OnClickJoinGuild() {
    HOTFIX(OnClickJoinGuild);
    UIManager::Instance()->Show(UIName::CreateAndJoinGuildUI, std::make_shared<InitJoinGuildData>());
}

void ActivityWonderUI::OnClickBuildWonder() {
    HOTFIX(OnClickBuildWonder);
    if (!_serverInfo) return;
    const bool isMember = NeedSubsystem<GuildSystem>().IsJoinGuild();
    // Checked again on the click, since phase or membership may have changed after the last
    // UpdateButtonState. A member outside eEXECUTION gets UI_Event_Finish2; a player without an
    // alliance gets UI_Guild_Audit_2 in any phase. The button stays disabled until the next
    // UpdateButtonState.
    if (!isMember || _serverInfo->status != EClientActivityStatus::eEXECUTION) {
        BuildWonderButton->SetInteractable(false);
        return HintManager::PushHintMessage(isMember ? "UI_Event_Finish2" : "UI_Guild_Audit_2");
    }
    // Building a wonder requires the alliance fort: the tables must define it and
    // GuildBuildingSystem must know one for its id. The null check comes first because the id is
    // read from the setting.
    const auto* const fort = TableManager::WorldBuildingSettings::AllianceFortSetting();
    if (!fort || !NeedSubsystem<GuildBuildingSystem>().GetGuildBuildingInfo(fort->WorldBuildingID))
        return HintManager::PushHintMessage("UI_GuildBuilding_Need");
    WorldSceneUtility::ShowBuildingList(EWorldBuildingType::eWONDER, {}, false);
}
