/*
 * Keeps the government's quests and the quests for gold in step with the server. The Request
 * methods only send; the state changes when a message passes through OnReceiveMessage to one of
 * the handlers registered in OnAttached. Handlers first update the group and, for the government's
 * quests, the uncollected count, and then send an event, so that listeners read the new state. The
 * government's group exists only after a first successful load, while the group of quests for gold
 * is there from the start and can take news at once.
 */
#include "events_and_quests/quests/AchievementSystem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/QuestEvents.h"
#include "events/properties/PropertyManager.h"
#include "events_and_quests/quests/AchievementEvents.h"
#include "events_and_quests/quests/QuestGroup.h"
#include "net/messages/Message.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Store.h"

REGISTER_SUBSYSTEM(AchievementSystem);

// A new kind of message needs its Handle call here, beside its handler.
void AchievementSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&AchievementSystem::OnQuestInfo);
    Handle(&AchievementSystem::OnQuestReward);
    Handle(&AchievementSystem::OnQuestNotify);
    // OnDetached removes the property under the same key, so the two calls belong together.
    usedPropertyManager().AddProperty(PropertyKey::UncollectedQuestCount, _uncollectedQuestCount);
    Handle(&AchievementSystem::OnGoldQuestInfo);
    Handle(&AchievementSystem::OnGoldQuestNotify);
    Handle(&AchievementSystem::OnGoldQuestReward);
    Handle(&AchievementSystem::OnGoldQuestAccept);
    Handle(&AchievementSystem::OnGoldQuestDelete);
    Handle(&AchievementSystem::OnGoldQuestGiveUp);
}

// Only the quests for gold are emptied here. The government's group stays until the next
// successful load replaces it.
void AchievementSystem::OnDetached() {
    HOTFIX(OnDetached);
    _goldenQuestGroup.Clear();
    usedEventSystem().UnregisterAll(this);
    usedPropertyManager().RemoveProperty(PropertyKey::UncollectedQuestCount);
}

// Each connection asks for both kinds anew. The government's load matters most, as its notices and
// rewards are dropped while there is no group.
void AchievementSystem::OnConnected() {
    HOTFIX(OnConnected);
    RequestQuestInfo();
    RequestGoldQuestInfo();
}

void AchievementSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

// Serves any request whose only content is a questId. Nothing is returned: the outcome arrives
// later as a message of its own, in the matching handler.
template <class Request>
void AchievementSystem::RequestAbout(int questId) {
    const auto request = std::make_shared<Request>();
    request->questId = questId;
    SendAndShowLoadingMask(request);
}

// The government's quests.

void AchievementSystem::RequestQuestInfo() {
    HOTFIX(RequestQuestInfo);
    Load<Wire::MSG_CL2GS_QUEST_INFO_REQUEST>();
}

void AchievementSystem::RequestGetReward(int questId) {
    HOTFIX(RequestGetReward, questId);
    RequestAbout<Wire::MSG_CL2GS_QUEST_GET_REWARD_REQUEST>(questId);
}

void AchievementSystem::SetUncollectedQuestCount(int count) {
    HOTFIX(SetUncollectedQuestCount, count);
    _uncollectedQuestCount.SetValue(count);
}

void AchievementSystem::OnQuestInfo(const Wire::MSG_GS2CL_QUEST_INFO_RESPONSE& response) {
    HOTFIX(OnQuestInfo, response);
    // Set before the result is checked, so a failed answer makes the system ready too. Being ready
    // therefore does not promise that QuestGroup() is not null.
    SetReady(true);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // A new group rather than an update of the old one: quests that the answer leaves out
    // disappear, and whoever still holds the former pointer keeps the former quests.
    _questGroup = std::make_shared<::QuestGroup>(response);
    SetUncollectedQuestCount(response.totalfinished);
    usedEventSystem().SendEvent(GetQuestInfoResponseEvent::Allocate());
}

void AchievementSystem::OnQuestNotify(const Wire::MSG_GS2CL_QUEST_INFO_NOTIFY& notify) {
    HOTFIX(OnQuestNotify, notify);
    // A notice carries changes to a loaded list. Without one it is dropped whole, count and event
    // included.
    if (!_questGroup) return;
    _questGroup->Update(notify);
    SetUncollectedQuestCount(notify.totalfinished);
    // The event gets a copy of its own, because the notice is only borrowed for this call and a
    // listener may keep the event's longer.
    usedEventSystem().SendEvent(
        NotifyQuestInfoEvent::Allocate(std::make_shared<Wire::MSG_GS2CL_QUEST_INFO_NOTIFY>(notify)));
}

void AchievementSystem::OnQuestReward(const Wire::MSG_GS2CL_QUEST_GET_REWARD_RESPONSE& response) {
    HOTFIX(OnQuestReward, response);
    // A refused reward changes neither quests nor count, and no event tells of it.
    if (response.nResult != EErrorCode::eEC_Success || !_questGroup) return;
    _questGroup->Update(response);
    SetUncollectedQuestCount(response.totalfinished);
    usedEventSystem().SendEvent(
        GetQuestRewardResponseEvent::Allocate(std::make_shared<Wire::MSG_GS2CL_QUEST_GET_REWARD_RESPONSE>(response)));
}

// The quests for gold.

void AchievementSystem::RequestGoldQuestInfo() {
    HOTFIX(RequestGoldQuestInfo);
    Load<Wire::MSG_CL2GS_GOLD_QUEST_INFO_REQUEST>();
}

void AchievementSystem::RequestAcceptQuest(int questId) {
    HOTFIX(RequestAcceptQuest, questId);
    RequestAbout<Wire::MSG_CL2GS_GOLD_QUEST_ACCEPT_REQUEST>(questId);
}

void AchievementSystem::RequestGetGoldQuestReward(int questId) {
    HOTFIX(RequestGetGoldQuestReward, questId);
    RequestAbout<Wire::MSG_CL2GS_GOLD_QUEST_GET_REWARD_REQUEST>(questId);
}

void AchievementSystem::RequestDeleteQuest(int questId) {
    HOTFIX(RequestDeleteQuest, questId);
    RequestAbout<Wire::MSG_CL2GS_GOLD_QUEST_DELETE_REQUEST>(questId);
}

void AchievementSystem::RequestGiveUpQuest(int questId) {
    HOTFIX(RequestGiveUpQuest, questId);
    RequestAbout<Wire::MSG_CL2GS_GOLD_QUEST_GIVEUP_REQUEST>(questId);
}

// The caller names the event, and the message type is deduced; it must have inProgress and
// goldQuestState. Both parts of the group are replaced before the event goes out. If UpdateQuests
// throws, the event is not sent, though the current quest has already changed.
template <class Event, class Message>
void AchievementSystem::TakeGoldQuests(const Message& message) {
    _goldenQuestGroup.SetCurrentQuest(message.inProgress.get());
    _goldenQuestGroup.UpdateQuests(message.goldQuestState);
    usedEventSystem().SendEvent(Event::Generate());
}

void AchievementSystem::OnGoldQuestInfo(const Wire::MSG_GS2CL_GOLD_QUEST_INFO_RESPONSE& response) {
    HOTFIX(OnGoldQuestInfo, response);
    // Sends the same event as a notice does, so listeners need not tell a load from later news.
    if (response.nResult == EErrorCode::eEC_Success) TakeGoldQuests<OnGoldenQuestNotify>(response);
}

void AchievementSystem::OnGoldQuestNotify(const Wire::MSG_GS2CL_GOLD_QUEST_INFO_NOTIFY& notify) {
    HOTFIX(OnGoldQuestNotify, notify);
    // A notice is no answer to a request and has no result to check.
    TakeGoldQuests<OnGoldenQuestNotify>(notify);
}

void AchievementSystem::OnGoldQuestReward(const Wire::MSG_GS2CL_GOLD_QUEST_GET_REWARD_RESPONSE& response) {
    HOTFIX(OnGoldQuestReward, response);
    if (response.nResult == EErrorCode::eEC_Success) TakeGoldQuests<OnGoldenQuestReward>(response);
}

void AchievementSystem::OnGoldQuestAccept(const Wire::MSG_GS2CL_GOLD_QUEST_ACCEPT_RESPONSE& response) {
    HOTFIX(OnGoldQuestAccept, response);
    if (response.nResult == EErrorCode::eEC_Success) TakeGoldQuests<OnGoldenQuestAccepted>(response);
}

void AchievementSystem::OnGoldQuestDelete(const Wire::MSG_GS2CL_GOLD_QUEST_DELETE_RESPONSE& response) {
    HOTFIX(OnGoldQuestDelete, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // This answer brings the offers alone; the current quest stays as it is.
    _goldenQuestGroup.UpdateQuests(response.goldQuestState);
    usedEventSystem().SendEvent(OnGoldenQuestDeleted::Generate());
}

void AchievementSystem::OnGoldQuestGiveUp(const Wire::MSG_GS2CL_GOLD_QUEST_GIVEUP_RESPONSE& response) {
    HOTFIX(OnGoldQuestGiveUp, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // The reverse of a deletion: only the current quest is replaced, and the offers stay.
    _goldenQuestGroup.SetCurrentQuest(response.inProgress.get());
    usedEventSystem().SendEvent(OnGoldenQuestGiveUp::Generate());
}
