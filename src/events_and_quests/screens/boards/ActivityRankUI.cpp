/*
 * Shows the ranking of one activity and asks for it again at a fixed interval. OnShow checks the
 * data it was opened with, requests the ranking and registers the listeners; the answers come back
 * as events and are turned into entries for ContentFiller. The type of ranking decides both which
 * request is sent and which answer is listened to, so the two choices must agree. OnHide ends the
 * listeners and the timer.
 */
#include "events_and_quests/screens/boards/ActivityRankUI.h"

#include <algorithm>
#include <tuple>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/screens/boards/ActivityPlayerRankListContentFiller.h"
#include "events_and_quests/screens/boards/ActivityRankInitData.h"
#include "events_and_quests/screens/boards/ActivityStatusView.h"
#include "player/system/PlayerSystem.h"

ENGINE_COMPONENT(ActivityRankUI);

void ActivityRankUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Takes away the rows of an earlier showing, which would otherwise stay until the answer
    // comes, or for good if the data is missing.
    ContentFiller->Clear();
    _rankInfo = std::dynamic_pointer_cast<ActivityRankInitData>(InitData());
    if (!_rankInfo || !_rankInfo->Info) {
        _rankInfo = nullptr;
        return Debug::LogError("initData AcitivityListItemInfo doesn't exist!");
    }
    UpdateActivityStatus();
    RequestRankInfo();
    Register();
}

void ActivityRankUI::OnReloaded() {
    HOTFIX(OnReloaded);
    // The listeners and the timer of OnShow are still in place, so only the status and the ranking
    // are fetched anew.
    if (!_rankInfo) return;
    UpdateActivityStatus();
    RequestRankInfo();
}

void ActivityRankUI::OnHide() {
    HOTFIX(OnHide);
    UnregisterAllEvent();
    if (_scheduleId != 0) Unschedule(_scheduleId);
    _scheduleId = 0;
}

// Called only after OnShow has checked _rankInfo, which is why the handlers use it without a test.
void ActivityRankUI::Register() {
    HOTFIX(Register);
    if (_rankInfo->Type == RankType::WonderWithMember)
        RegisterListener(&ActivityRankUI::OnRecvMemberRankResponse);
    else
        RegisterListener(&ActivityRankUI::OnRecvRankResponse);
    RegisterListener(&ActivityRankUI::OnRecvUpdateStatus);
    // The same RefreshTime is what the status view tells the player, so the text and the real
    // interval stay in step.
    _scheduleId = Schedule(float(ActivityStatusView->RefreshTime), &ActivityRankUI::RequestRankInfo);
}

void ActivityRankUI::UpdateActivityStatus() {
    HOTFIX(UpdateActivityStatus);
    // A new connection brings new records.
    if (const auto record = NeedSubsystem<ActivitySystem>().ActivityInfo().Get(_rankInfo->Info->id))
        _rankInfo->Info = record;
    ActivityStatusView->Set(_rankInfo->Info->status, _rankInfo->Info->endStatusTime);
}

void ActivityRankUI::RequestRankInfo() {
    HOTFIX(RequestRankInfo);
    auto& activities = NeedSubsystem<ActivitySystem>();
    if (_rankInfo->Type == RankType::WonderWithMember)
        activities.RequestMemberRank(_rankInfo->Info->id);
    else
        activities.RequestActivityRank(_rankInfo->Info->id);
}

void ActivityRankUI::OnRecvRankResponse(const ActivityRankResponseEvent& event) {
    HOTFIX(OnRecvRankResponse, event);
    // Answers for other activities arrive here as well.
    if (event.ActivityId != _rankInfo->Info->id) return;
    ActivityRankItemInfo self;
    self.SetSelf(event.response->selfRank, event.response->selfScore);
    std::vector<ActivityRankItemInfo> ranking;
    for (const auto& entry : event.response->rankBoard) {
        // The board's order is the ranking: the size is read before the entry is added, so the
        // first gets 1.
        const int rank = int(ranking.size()) + 1;
        ranking.emplace_back().Set(*entry, rank);
    }
    ContentFiller->SetData(&self, ranking);
}

void ActivityRankUI::OnRecvMemberRankResponse(const ActivityMemberRankResponseEvent& event) {
    HOTFIX(OnRecvMemberRankResponse, event);
    if (event.ActivityId != _rankInfo->Info->id) return;
    std::vector<ActivityRankItemInfo> ranking;
    // Members who can't be found are dropped before the numbering, so they leave no gap in the
    // ranks.
    for (const auto& member : *event.MemberList)
        if (ActivityRankItemInfo entry; entry.Set(*member)) ranking.push_back(entry);
    // Highest score first, and the lower id first among equals: ids 7, 9 and 3 with scores 50, 80
    // and 80 come out as 3, 9, 7. The score is widened before it is negated, as the smallest int
    // has no positive counterpart.
    std::ranges::sort(ranking, {},
                      [](const auto& entry) { return std::tuple(-std::int64_t(entry.Score), entry.PlayerId); });
    // Numbered by position, so equal scores still get different ranks.
    for (int rank = 0; auto& entry : ranking) entry.Rank = ++rank;
    const auto self =
        std::ranges::find(ranking, NeedSubsystem<PlayerSystem>().PlayerId().Value(), &ActivityRankItemInfo::PlayerId);
    // The pointer leads into the local ranking and is good only during this call.
    ContentFiller->SetData(self == ranking.end() ? nullptr : &*self, ranking);
}

void ActivityRankUI::OnRecvUpdateStatus(const ActivityStatusChangeEvent& event) {
    HOTFIX(OnRecvUpdateStatus, event);
    if (event.ActivityId != _rankInfo->Info->id) return;
    // A new phase brings a new end time. Phases other than these two change nothing here.
    if (event.Status == Wire::EClientActivityStatus::eEXECUTION) UpdateActivityStatus();
    if (event.Status == Wire::EClientActivityStatus::eCLOSE) DestroyUI();
}
