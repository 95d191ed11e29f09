/*
 * Shows how alliances rank in building one wonder and keeps that ranking fresh while the window is
 * open. OnShow takes the building id, asks for the ranking and schedules the same request; the
 * answer comes back as an event to OnRecvRankResponse, which fills the list and the player's own
 * row. The activity record fetched by TakeActivity supplies the status handed to the rows, so it
 * is read before the first request. A status change of that activity updates the header, or closes
 * the window at eCLOSE.
 */
#include "events_and_quests/screens/boards/ActivityWonderRankUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/screens/boards/ActivityStatusView.h"
#include "events_and_quests/screens/boards/WonderGuildRankListContentFiller.h"
#include "events_and_quests/screens/boards/WonderGuildRankListItem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/world/WorldBuildingSettings.h"

using Wire::EClientActivityStatus;

ENGINE_COMPONENT(ActivityWonderRankUI);

void ActivityWonderRankUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Hidden until an answer brings selfRankInfo, so a reopened window does not start with the row
    // of an earlier wonder.
    SelfGuildItem->GetObject().SetActive(false);
    const int* const buildingId = Engine::DataAs<int>(InitData());
    if (!buildingId) return Debug::LogError("InitActivityWonderRankUI Fail, InitData is null");
    _buildingId = *buildingId;
    UpdateActivityStatusText();
    // When the tables lack the building, the title keeps its present text and the ranking is still
    // requested.
    if (const auto* const wonder = TableManager::WorldBuildingSettings::Get(_buildingId))
        TitleText->SetStringKey(wonder->Name);
    RequestWonderRank();
    RegisterListener(&ActivityWonderRankUI::OnRecvRankResponse);
    RegisterListener(&ActivityWonderRankUI::OnRecvUpdateStatus);
    // RefreshTime is 600 seconds unless set otherwise. The id is kept because OnHide needs it to
    // cancel the schedule.
    _scheduleId = Schedule(float(RefreshTime), &ActivityWonderRankUI::RequestWonderRank);
}

void ActivityWonderRankUI::OnReloaded() {
    HOTFIX(OnReloaded);
    UpdateActivityStatusText();
    RequestWonderRank();
}

void ActivityWonderRankUI::OnHide() {
    HOTFIX(OnHide);
    ContentFiller->Clear();
    UnregisterAllEvent();
    // Zero means that nothing is scheduled, as when OnShow returned early for want of a building
    // id.
    if (_scheduleId != 0) Unschedule(_scheduleId);
    _scheduleId = 0;
}

void ActivityWonderRankUI::TakeActivity() {
    std::vector<ActivityInfos::Record> contests;
    NeedSubsystem<ActivitySystem>().ActivityInfo().Get(contests, EActivityType::eWONDER);
    // The first wonder activity counts. With none the record becomes null, which Status reports as
    // eCLOSE.
    _clientActivityInfo = contests.empty() ? nullptr : contests.front();
}

EClientActivityStatus ActivityWonderRankUI::Status() const {
    return _clientActivityInfo ? _clientActivityInfo->status.Value() : EClientActivityStatus::eCLOSE;
}

void ActivityWonderRankUI::UpdateActivityStatusText() {
    HOTFIX(UpdateActivityStatusText);
    TakeActivity();
    StatusView->GetObject().SetActive(_clientActivityInfo != nullptr);
    if (_clientActivityInfo) StatusView->Set(Status(), _clientActivityInfo->endStatusTime);
}

void ActivityWonderRankUI::RequestWonderRank() {
    HOTFIX(RequestWonderRank);
    NeedSubsystem<ActivitySystem>().RequestWonderRank(_buildingId);
}

void ActivityWonderRankUI::OnRecvRankResponse(const WonderRankResponseEvent& event) {
    HOTFIX(OnRecvRankResponse, event);
    // Must come before front(), which is undefined on an empty vector.
    if (event.response->wonderRankGroup.empty()) return ContentFiller->SetNothing();
    const Wire::WonderRankGroup& group = *event.response->wonderRankGroup.front();
    if (group.worldBuildingId != _buildingId) return;  // asked for by an earlier window
    ContentFiller->SetData(_buildingId, group.rankList, Status());
    // The row dereferences its rank info, so it is filled only when the answer has one and hidden
    // otherwise.
    SelfGuildItem->GetObject().SetActive(group.selfRankInfo != nullptr);
    if (group.selfRankInfo) SelfGuildItem->SetData({group.selfRank, group.selfRankInfo, _buildingId, Status()});
}

void ActivityWonderRankUI::OnRecvUpdateStatus(const ActivityStatusChangeEvent& event) {
    HOTFIX(OnRecvUpdateStatus, event);
    // Changes of other activities arrive here too, hence the comparison of ids.
    if (!_clientActivityInfo || event.ActivityId != _clientActivityInfo->id) return;
    if (event.Status == EClientActivityStatus::eCLOSE) return DestroyUI();
    UpdateActivityStatusText();
    SelfGuildItem->UpdateButtonView();
    ContentFiller->UpdateButtonView();
}
