/*
 * Connects the client's activities, periodic quests, wonders, member scores and scrolling texts
 * with the server. OnConnected sends the first requests; answers and notices come in through
 * OnReceiveMessage, which routes them to the handlers registered in OnAttached. A handler
 * typically checks the message, updates the held state and then sends an event, so that listeners
 * who query the system find the new state. _activityInfo is the common store behind lists, hints
 * and chests, and RecountActivityHintsCount sums the open rewards into one property.
 */
#include "events_and_quests/activities/ActivitySystem.h"

#include <algorithm>

#include "alliance/model/DetailGuildInfo.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/properties/PropertyManager.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivityInfoBind.h"
#include "events_and_quests/activities/PeriodicQuestList.h"
#include "events_and_quests/activities/SevenDaysInfo.h"
#include "net/messages/Message.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/HomeBase.h"
#include "tables/player/QuestSettings.h"
#include "ui/text/MarqueeManager.h"

using Wire::EClientActivityStatus;

REGISTER_SUBSYSTEM(ActivitySystem);

namespace {

/// For an event, which is delivered after the message has gone.
template <class Message>
std::shared_ptr<const Message> KeptCopyOf(const Message& message) {
    return std::make_shared<Message>(message);
}

}  // namespace

// Handle takes the member function alone, so a handler's parameter type must tell which message it
// is for.
void ActivitySystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&ActivitySystem::OnRecvActivityResponse);
    Handle(&ActivitySystem::OnRecvStatusChangeNotify);
    Handle(&ActivitySystem::OnRecvUpdatePersonalScoreNotify);
    Handle(&ActivitySystem::OnRecvNewActivityNotify);
    Handle(&ActivitySystem::OnRecvBuildWonderRankResponse);
    Handle(&ActivitySystem::OnRecvMemberRankResponse);
    Handle(&ActivitySystem::OnRecvWonderListResponse);
    Handle(&ActivitySystem::OnRecvWonderCompleteNotify);
    Handle(&ActivitySystem::OnRecvActivityRankResponse);
    Handle(&ActivitySystem::OnTimerRewardInfoResponse);
    Handle(&ActivitySystem::OnTimerRewardNotify);
    Handle(&ActivitySystem::OnGetTimerRewardResponse);
    Handle(&ActivitySystem::OnScrollingTextInfo);
    Handle(&ActivitySystem::OnScrollingTextNotify);
    Handle(&ActivitySystem::OnRecvSevenDaysInfoResponse);
    Handle(&ActivitySystem::OnRecvSevenDaysRewardGiftResponse);
    Handle(&ActivitySystem::OnRecvSevenDaysRewardEventResponse);
    Handle(&ActivitySystem::OnRecvSevenDayInstantFinishResponse);
    Handle(&ActivitySystem::OnRecvSevenDayUpdateNotify);
    Handle(&ActivitySystem::OnRecvSevenDayClearAllNotify);
    // Publishes the counter that RecountActivityHintsCount sets. The key speaks of seven days, but
    // the value also covers periodic quests and nested activities.
    usedPropertyManager().AddProperty(PropertyKey::SevenDayNotify, _sevenDaysCount);
    Handle(&ActivitySystem::OnRecvPeriodicQuestInfoResponse);
    Handle(&ActivitySystem::OnRecvPeriodicQuestRewardResponse);
    Handle(&ActivitySystem::OnRecvPeriodicUpdateNotify);
    Handle(&ActivitySystem::OnActivityGetRewardResponse);
    Handle(&ActivitySystem::OnActivityGetRankRewardResponse);
    // Fetched in OnConnected, so there is nothing to enable before the first connection.
    if (_usedMarquee) _usedMarquee->SetEnabled(true);
}

void ActivitySystem::OnDetached() {
    HOTFIX(OnDetached);
    _timerReward = nullptr;
    if (_usedMarquee) _usedMarquee->SetEnabled(false);
    // Pairs with the AddProperty in OnAttached; keep both in step.
    usedPropertyManager().RemoveProperty(PropertyKey::SevenDayNotify);
}

void ActivitySystem::OnConnected() {
    HOTFIX(OnConnected);
    // Marks each held quest list as old, so that the next ReqeustPeriodicQuest for it goes to the
    // server instead of answering from memory.
    for (const auto& [activityId, quests] : _periodicQuests) _oldPeriodicQuests.insert(activityId);
    RequestSevenDaysInfo();
    RequestActivity();
    RequestWonderList();
    RequestTimerRewardInfo();
    RequestScrollingTextInfo();
    _usedMarquee = MarqueeManager::Instance();
    // The requests are out by now, so without a marquee only the scrolling texts are lost.
    if (!_usedMarquee) return;
    _usedMarquee->Initialize();
    _usedMarquee->SetEnabled(true);  // the subsystem of an earlier login has stopped it
}

void ActivitySystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

// For requests in which nothing but the activity's id has to be set.
template <class Request>
void ActivitySystem::RequestAbout(int activityId) {
    const auto request = std::make_shared<Request>();
    request->activityId = activityId;
    SendAndShowLoadingMask(request);
}

// The activities.

void ActivitySystem::RequestActivity() {
    HOTFIX(RequestActivity);
    Load<Wire::MSG_CL2GS_ACTIVITY_LOAD_ACTIVITY_LIST_REQUEST>();
}

void ActivitySystem::OnRecvActivityResponse(const Wire::MSG_GS2CL_ACTIVITY_LOAD_ACTIVITY_LIST_RESPONSE& response) {
    HOTFIX(OnRecvActivityResponse, response);
    // Comes before the check, so that a failed answer also makes the system ready, only without
    // new activities.
    SetReady(true);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // A copy of the map, as Load empties the original. Load stores the response's own records
    // rather than writing into these, so they keep the earlier phases for the comparison below.
    const auto before = _activityInfo->All();
    _activityInfo->Load(response);
    usedEventSystem().SendEvent(ActivityListUpdateEvent::Allocate(_activityInfo));
    // After the load, because AnnounceMissedPhase looks up the present state. Activities that are
    // new in this response are not covered, since the loop knows only the earlier ones.
    for (const auto& [id, activity] : before) AnnounceMissedPhase(*activity);
    // Follows the loop above, which drops the quests of ended rounds; ReqeustPeriodicQuest then
    // finds no list and asks the server for the new round's.
    for (const auto& activity : response.infos)
        if (activity->status == EClientActivityStatus::eEXECUTION && activity->type == EActivityType::eDAILY_QUEST)
            ReqeustPeriodicQuest(activity->id);
}

// Compares an earlier record with the current one and, if the phase has moved on without a notice,
// sends the event that a notice would have caused.
void ActivitySystem::AnnounceMissedPhase(const Wire::ClientActivityInfo& before) {
    const auto present = _activityInfo->Get(before.id);
    // A different joinPeriodStartTime under the same id counts as a new round: with 100 before and
    // 200 now, the earlier round is reported as closed, whatever phase the new one is in.
    const bool isOver = !present || present->joinPeriodStartTime != before.joinPeriodStartTime;
    if (!isOver && present->status == before.status) return;
    if (isOver) _periodicQuests.erase(before.id);
    Wire::MSG_GS2CL_ACTIVITY_STATUS_CHANGED_NOTIFY notice;
    // Works on a copy, so the eCLOSE set below touches neither the stored record nor the earlier
    // one.
    notice.info = std::make_shared<Wire::ClientActivityInfo>(isOver ? before : *present);
    if (isOver) notice.info->status = EClientActivityStatus::eCLOSE;
    usedEventSystem().SendEvent(ActivityStatusChangeEvent::Allocate(notice));
}

void ActivitySystem::OnRecvStatusChangeNotify(const Wire::MSG_GS2CL_ACTIVITY_STATUS_CHANGED_NOTIFY& notify) {
    HOTFIX(OnRecvStatusChangeNotify, notify);
    if (!notify.info) return Debug::LogError("A notice of an activity's phase names none");
    const Wire::ClientActivityInfo& activity = *notify.info;
    if (ActivityInfos::IsTooNew(activity)) return;
    // Fetched before Load, which removes the record when the notice closes the activity.
    const auto held = _activityInfo->Get(activity.id);  // the notice may leave out what kind it is
    _activityInfo->Load(notify);
    if (activity.status == EClientActivityStatus::eCLOSE) {
        _memberRankDic.erase(activity.id);
        // The notice's own type serves only when the activity was not held. Closing one contest
        // clears the whole list of wonders under construction.
        if ((held ? held->type : activity.type) == EActivityType::eWONDER) _constructingWonder.clear();
        _periodicQuests.erase(activity.id);
    }
    // After the load and the erasing, so that the sum rests on the new phases; before the event,
    // so that listeners read the new sum.
    RecountActivityHintsCount();
    const auto event = ActivityStatusChangeEvent::Allocate(notify);
    // A notice may leave out what stays as it is.
    if (const auto stored = _activityInfo->Get(activity.id)) {
        // A closed activity has no stored record any more, so its event goes out as Allocate made
        // it.
        event->Status = stored->status;
        event->EndStatusTime = stored->endStatusTime;
    }
    usedEventSystem().SendEvent(event);
}

void ActivitySystem::OnRecvUpdatePersonalScoreNotify(
    const Wire::MSG_GS2CL_ACTIVITY_UPDATE_PERSONAL_SCORE_NOTIFY& notify) {
    HOTFIX(OnRecvUpdatePersonalScoreNotify, notify);
    // Updates the records and their binds, so listeners to the event below find both with the new
    // scores.
    _activityInfo->Load(notify);
    usedEventSystem().SendEvent(ActivityUpdateScoreEvent::Allocate(KeptCopyOf(notify)));
}

void ActivitySystem::OnRecvNewActivityNotify(const Wire::MSG_GS2CL_ACTIVITY_NEW_ACTIVITY_NOTIFY& notify) {
    HOTFIX(OnRecvNewActivityNotify, notify);
    _activityInfo->Load(notify);
    usedEventSystem().SendEvent(ActivityNewActivityEvent::Allocate(_activityInfo));
}

bool ActivitySystem::GetActivityList(ActivityInfos::Rows& list, std::optional<EClientActivityStatus> status) const {
    HOTFIX(GetActivityList, list, status);
    // Cleared here because ActivityInfos::GetActivityList only appends. Its answer is ignored, as
    // the row of the seven days can still be added.
    list.clear();
    _activityInfo->GetActivityList(list, status);
    // Put last, and whatever status was asked for, as long as its time has not expired.
    if (_sevenDaysInfo && !::SevenDaysInfo::IsExpired(_sevenDaysInfo->StartTime()))
        list.push_back(_sevenDaysInfo->ListItemInfo());
    return !list.empty();
}

// Their chests.

void ActivitySystem::RequestGetActivityReward(int activityId, int level) {
    HOTFIX(RequestGetActivityReward, activityId, level);
    const auto request = std::make_shared<Wire::MSG_CL2GS_ACTIVITY_GET_REWARD_REQUEST>();
    request->activityId = activityId;
    request->sequence = level;
    SendAndShowLoadingMask(request);
}

void ActivitySystem::RequestGetActivityRankReward(int activityId) {
    HOTFIX(RequestGetActivityRankReward, activityId);
    RequestAbout<Wire::MSG_CL2GS_ACTIVITY_GET_RANK_REWARD_REQUEST>(activityId);
}

void ActivitySystem::OnActivityGetRewardResponse(const Wire::MSG_GS2CL_ACTIVITY_GET_REWARD_RESPONSE& response) {
    HOTFIX(OnActivityGetRewardResponse, response);
    // A refusal leaves mask, chests and hints as they were.
    if (response.nResult == EErrorCode::eEC_Success) NoteCollected(response.activityId, response.receivingStatus);
}

void ActivitySystem::OnActivityGetRankRewardResponse(
    const Wire::MSG_GS2CL_ACTIVITY_GET_RANK_REWARD_RESPONSE& response) {
    HOTFIX(OnActivityGetRankRewardResponse, response);
    if (response.nResult == EErrorCode::eEC_Success) NoteCollected(response.activityId, response.receivingStatus);
}

// Shared by the answers for level chests and for the rank chest. The steps build on each other:
// the mask goes into the shared record, RefreshCofferInfo rereads it, the recount asks the chests,
// and the event comes last. Without a bind nothing is stored or announced.
void ActivitySystem::NoteCollected(int activityId, int receivingStatus) {
    const auto bind = _activityInfo->TryGetActivityInfoBind(activityId);
    if (!bind) return;
    // The mask replaces the old one instead of being merged with it, so it has to hold the earlier
    // collections too.
    bind->Source()->receivingStatus = receivingStatus;
    bind->RefreshCofferInfo();
    RecountActivityHintsCount();
    usedEventSystem().SendEvent(ActivityReceivedChangeEvent::Allocate(activityId, receivingStatus));
}

// Sums three sources from scratch: 2 alerts of the seven days, 3 finished periodic quests and 1
// open chest below a parent give 6. As nothing is carried over, it can run after any change.
// Chests of activities without nested ones are not part of it, since the last loop goes over
// parents.
void ActivitySystem::RecountActivityHintsCount() {
    HOTFIX(RecountActivityHintsCount);
    int count = _sevenDaysInfo ? _sevenDaysInfo->GetAlertCount() : 0;
    for (const auto& [activityId, quests] : _periodicQuests) count += GetPeriodicCount(activityId);
    for (const auto& [parentId, children] : _activityInfo->NestedActivities()) count += GetNestectedCount(parentId);
    _sevenDaysCount.SetValue(count);
}

int ActivitySystem::GetNestectedCount(int activityId) const {
    HOTFIX(GetNestectedCount, activityId);
    // Starts with the parent's own bind, which is null if the parent is not held or has no
    // settings; the nested ones are appended behind it. A parent with 1 open chest and children
    // with 2 and 0 yields 3.
    ActivityInfos::Binds binds{_activityInfo->TryGetActivityInfoBind(activityId)};
    if (!binds.front()) return 0;
    _activityInfo->GetNestedActivityList(activityId, binds);
    int count = 0;
    for (const auto& bind : binds) count += bind->AvailableCofferCount();
    return count;
}

// Their boards.

void ActivitySystem::RequestActivityRank(int activityId) {
    HOTFIX(RequestActivityRank, activityId);
    RequestAbout<Wire::MSG_CL2GS_ACTIVITY_LOAD_RANK_REQUEST>(activityId);
}

void ActivitySystem::OnRecvActivityRankResponse(const Wire::MSG_GS2CL_ACTIVITY_LOAD_RANK_RESPONSE& response) {
    HOTFIX(OnRecvActivityRankResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    usedEventSystem().SendEvent(ActivityRankResponseEvent::Allocate(KeptCopyOf(response), response.activityId));
}

void ActivitySystem::RequestMemberRank(int activityId) {
    HOTFIX(RequestMemberRank, activityId);
    // An id of 0 stands for all activities and is refused here, before a request is made.
    if (activityId == 0) return Debug::LogError("Not Implement RequestMemberRank All!");
    RequestAbout<Wire::MSG_CL2GS_ACTIVITY_LOAD_MEMBER_RANK_REQUEST>(activityId);
}

void ActivitySystem::OnRecvMemberRankResponse(const Wire::MSG_GS2CL_ACTIVITY_LOAD_MEMBER_RANK_RESPONSE& response) {
    HOTFIX(OnRecvMemberRankResponse, response);
    // Only an answer with exactly one list is taken, in line with the request, which names one
    // activity.
    if (response.nResult != EErrorCode::eEC_Success || response.scoreList.size() != 1) return;
    const Wire::MemberScoreList& news = *response.scoreList.front();
    auto& list = _memberRankDic[news.activityId];
    // The list object is made once for an activity and then refilled, so holders of the pointer
    // see the new content.
    if (!list) list = std::make_shared<MemberScores>();

    // Told scores overwrite known ones, then the list is rebuilt from the current guild members.
    // With A 10 and B 5 known, B 8 told, and B and C in the guild, the result is B 8 and C 0: A is
    // no longer a member, and operator[] supplies 0 for C.
    std::map<std::uint64_t, int> scores;
    for (const auto& known : *list) scores[known->playerId] = known->score;
    for (const auto& told : news.memberScore) scores[told->playerId] = told->score;
    // Only after the known scores are saved in the map. Without a guild the list stays empty.
    list->clear();
    if (const auto* const guild = GetOtherSystem<GuildSystem>(); guild && guild->GuildInfo())
        for (const auto& member : guild->GuildInfo()->MembersInfo().MemberList) {
            Wire::MemberScore& entry = *list->emplace_back(std::make_shared<Wire::MemberScore>());
            entry.playerId = member->u64PlayerId;
            entry.score = scores[entry.playerId];
        }
    usedEventSystem().SendEvent(ActivityMemberRankResponseEvent::Allocate(news.activityId, list));
}

// Their quests.

std::shared_ptr<PeriodicQuestList> ActivitySystem::GetPeriodicActivity(int activityId) const {
    HOTFIX(GetPeriodicActivity, activityId);
    return _periodicQuests.contains(activityId) ? _periodicQuests.at(activityId) : nullptr;
}

int ActivitySystem::GetPeriodicCount(int activityId) const {
    HOTFIX(GetPeriodicCount, activityId);
    const auto activity = _activityInfo->Get(activityId);
    const auto quests = GetPeriodicActivity(activityId);
    // Quests count only while the activity is running and its list has arrived.
    if (!activity || activity->status != EClientActivityStatus::eEXECUTION || !quests) return 0;
    // Counts what is finished but not yet rewarded; a quest that the tables lack is passed over.
    return int(std::ranges::count_if(quests->QuestList, [](const auto& quest) {
        const auto* const row = TableManager::QuestSettings::Get(quest->QuestId);
        return row && row->IsFinish(quest->Progress) && !quest->IsReward;
    }));
}

void ActivitySystem::ReqeustPeriodicQuest(int activityId) {
    HOTFIX(ReqeustPeriodicQuest, activityId);
    // Those of an earlier connection stay on show until the answer.
    const bool isOld = _oldPeriodicQuests.erase(activityId) > 0;
    // The mark is gone after one call, so a second call before the answer arrives takes this path:
    // it asks nothing and reports what is held.
    if (_periodicQuests.contains(activityId) && !isOld)
        return usedEventSystem().SendEvent(PeriodicQuestInfoResponse::Allocate());
    const auto request = std::make_shared<Wire::MSG_CL2GS_ACTIVITY_PERIOD_QUEST_INFO_REQUEST>();
    request->activityId = activityId;
    Load(request);
}

void ActivitySystem::ReqeustPeriodicQuestReward(int activityId, int questId) {
    HOTFIX(ReqeustPeriodicQuestReward, activityId, questId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_ACTIVITY_REWARD_PERIOD_QUEST_REQUEST>();
    request->activityId = activityId;
    request->questId = questId;
    SendAndShowLoadingMask(request);
}

void ActivitySystem::OnRecvPeriodicQuestInfoResponse(
    const Wire::MSG_GS2CL_ACTIVITY_PERIOD_QUEST_INFO_RESPONSE& response) {
    HOTFIX(OnRecvPeriodicQuestInfoResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // Puts a new object in place of the old, so a PeriodicQuestList fetched earlier is not updated
    // by later messages.
    _periodicQuests[response.activityId] = std::make_shared<PeriodicQuestList>(response.periodQuest);
    usedEventSystem().SendEvent(PeriodicQuestInfoResponse::Allocate());
}

void ActivitySystem::OnRecvPeriodicQuestRewardResponse(
    const Wire::MSG_GS2CL_ACTIVITY_REWARD_PERIOD_QUEST_RESPONSE& response) {
    HOTFIX(OnRecvPeriodicQuestRewardResponse, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    if (const auto quests = GetPeriodicActivity(response.activityId))
        quests->Load(response);
    else
        Debug::LogErrorFormat("OnRecvPeriodicQuestRewardResponse Error cant found activityId:{0}",
                              response.activityId.Value());
    // Sent even if no list was found, so listeners still learn of the reward.
    usedEventSystem().SendEvent(PeriodicQuestRewardResponse::Allocate(KeptCopyOf(response)));
}

void ActivitySystem::OnRecvPeriodicUpdateNotify(const Wire::MSG_GS2CL_ACTIVITY_UPDATE_PERIOD_QUEST_NOTIFY& notify) {
    HOTFIX(OnRecvPeriodicUpdateNotify, notify);
    // Without a list there is nothing to update, yet the event goes out all the same.
    if (const auto quests = GetPeriodicActivity(notify.activityId)) quests->Load(notify);
    usedEventSystem().SendEvent(PeriodicQuestUpdateNotify::Allocate(KeptCopyOf(notify)));
}

// The wonders.

std::shared_ptr<const Wire::WonderRankInfo> ActivitySystem::GetWonderInfo(int buildingId) const {
    HOTFIX(GetWonderInfo, buildingId);
    return _buildingIdToWonderInfo.contains(buildingId) ? _buildingIdToWonderInfo.at(buildingId) : nullptr;
}

bool ActivitySystem::IsConstructingWonder(int buildingId) const {
    HOTFIX(IsConstructingWonder, buildingId);
    return std::ranges::count(_constructingWonder, buildingId) > 0;
}

// Nested contests do not count, because ActivityInfos::Get by type leaves them out. The server's
// phase decides: a contest still in promotion or preparation gives false.
bool ActivitySystem::IsDuringWonderActivity() const {
    HOTFIX(IsDuringWonderActivity);
    std::vector<ActivityInfos::Record> contests;
    _activityInfo->Get(contests, EActivityType::eWONDER);
    return std::ranges::any_of(
        contests, [](const auto& contest) { return contest->status == EClientActivityStatus::eEXECUTION; });
}

void ActivitySystem::RequestWonderList() {
    HOTFIX(RequestWonderList);
    Load<Wire::MSG_CL2GS_WONDER_LOAD_COMPLETE_LIST_REQUEST>();
}

void ActivitySystem::RequestWonderRank(int buildingID) {
    HOTFIX(RequestWonderRank, buildingID);
    if (buildingID == 0) return Debug::LogError("Not Implement RequestWonderRank All!");
    const auto request = std::make_shared<Wire::MSG_CL2GS_WONDER_LOAD_RANK_BOARD_REQUEST>();
    request->worldBuildingId = buildingID;
    SendAndShowLoadingMask(request);
}

void ActivitySystem::OnRecvWonderListResponse(const Wire::MSG_GS2CL_WONDER_LOAD_COMPLETE_LIST_RESPONSE& response) {
    HOTFIX(OnRecvWonderListResponse, response);
    if (response.nResult == EErrorCode::eEC_Success) {
        // The answer is taken as the full list, so wonders absent from it must go.
        _buildingIdToWonderInfo.clear();
        for (const auto& wonder : response.completeList) _buildingIdToWonderInfo[wonder->worldBuildingId] = wonder;
        _constructingWonder = response.constructingWonder;
    } else if (response.nResult != EErrorCode::eEC_General_TaskTimeOut) {
        return;
    }
    // A timeout also gets here, with the earlier data untouched, so those waiting still receive
    // the event; other errors end without one.
    usedEventSystem().SendEvent(WonderListResponseEvent::Allocate());
}

void ActivitySystem::OnRecvBuildWonderRankResponse(const Wire::MSG_GS2CL_WONDER_LOAD_RANK_BOARD_RESPONSE& response) {
    HOTFIX(OnRecvBuildWonderRankResponse, response);
    // One group or none is accepted; more than one is dropped without an event.
    if (response.nResult != EErrorCode::eEC_Success || response.wonderRankGroup.size() > 1) return;
    usedEventSystem().SendEvent(WonderRankResponseEvent::Allocate(KeptCopyOf(response)));
}

void ActivitySystem::OnRecvWonderCompleteNotify(const Wire::MSG_GS2CL_WONDER_COMPLETE_NOTIFY& notify) {
    HOTFIX(OnRecvWonderCompleteNotify, notify);
    if (!notify.complete) return Debug::LogError("A notice of a complete wonder names none");
    // Adds the wonder, or overwrites the entry of the same building, without waiting for the next
    // full list.
    _buildingIdToWonderInfo[notify.complete->worldBuildingId] = notify.complete;
}

// The announcements.

void ActivitySystem::RequestScrollingTextInfo() {
    HOTFIX(RequestScrollingTextInfo);
    Load<Wire::MSG_CL2GS_SCROLLING_TEXT_LOAD_REQUEST>();
}

void ActivitySystem::OnScrollingTextInfo(const Wire::MSG_GS2CL_SCROLLING_TEXT_LOAD_RESPONSE& response) {
    HOTFIX(OnScrollingTextInfo, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    for (const auto& text : response.texts) Scroll(*text);
}

void ActivitySystem::OnScrollingTextNotify(const Wire::MSG_GS2CL_SHOW_SCROLLING_TEXT_NOTIFY& notify) {
    HOTFIX(OnScrollingTextNotify, notify);
    // A notice without a text is ignored.
    if (notify.text) Scroll(*notify.text);
}

void ActivitySystem::Scroll(const Wire::ScrollingText& text) {
    // Without a marquee the text is dropped, not kept for later.
    if (_usedMarquee) _usedMarquee->Add(std::make_shared<MarqueeMessageRequest>(text));
}
