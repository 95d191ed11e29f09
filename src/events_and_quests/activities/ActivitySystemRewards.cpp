// The rewards that belong to no activity of the server's: the timer reward and the seven-day event.

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/SevenDaysEvents.h"
#include "events/catalogue/TimerRewardEvents.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/activities/SevenDaysInfo.h"
#include "events_and_quests/activities/TimerRewardInfoBind.h"
#include "protocol/messages/ErrorCodes.h"
#include "ui/hints/HintManager.h"

// The timer reward.

void ActivitySystem::RequestTimerRewardInfo() {
    // The answer comes back through OnTimerRewardInfoResponse, and nothing is changed here.
    HOTFIX(RequestTimerRewardInfo);
    Load<Wire::MSG_CL2GS_TIMER_REWARD_INFO_REQUEST>();
}

// Sends a claim only for a known reward that is due. When none is known or left it does nothing,
// and when it is too early it only shows the time that is left.
void ActivitySystem::RequestGetTimerReward() {
    HOTFIX(RequestGetTimerReward);
    // The pointer is null until a first message has brought a reward, so it has to be tested
    // before HasReward is read.
    if (!_timerReward || !_timerReward->HasReward) return;
    if (_timerReward->IsGettable())
        return SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_TIMER_REWARD_RECEIVE_REQUEST>());
    const Core::TimeSpan left = _timerReward->GetRemainingTimeSpan();
    // Minutes and seconds are filled up to two digits each, so 4 minutes and 7 seconds are passed
    // as 04 and 07.
    HintManager::PushHintMessage("{OnlineGift_04}",
                                 {Core::Format("{0:00}", left.Minutes()), Core::Format("{0:00}", left.Seconds())});
}

// Puts a new object in place of the old one instead of changing it, so a pointer taken earlier
// from TimerReward() keeps the earlier state. The event follows the replacement, so that a
// listener who asks again gets the new one. Without a record the old reward stays and no event is
// sent.
bool ActivitySystem::TakeTimerReward(const Wire::TimerRewardInfo* info) {
    if (!info) {
        Debug::LogError("A message about the timer reward names none");
        return false;
    }
    _timerReward = std::make_shared<TimerRewardInfoBind>(*info);
    usedEventSystem().SendEvent(OnTimerRewardInfoUpdated::Allocate());
    return true;
}

void ActivitySystem::OnTimerRewardInfoResponse(const Wire::MSG_GS2CL_TIMER_REWARD_INFO_RESPONSE& response) {
    HOTFIX(OnTimerRewardInfoResponse, response);
    // After a failure the reward known so far stays.
    if (response.nResult == EErrorCode::eEC_Success) TakeTimerReward(response.info.get());
}

void ActivitySystem::OnTimerRewardNotify(const Wire::MSG_GS2CL_TIMER_REWARD_NOTIFY& notify) {
    HOTFIX(OnTimerRewardNotify, notify);
    // The order of the two tests matters: only a true result guarantees that _timerReward is not
    // null. The hint appears when the new record has no reward left.
    if (TakeTimerReward(notify.info.get()) && !_timerReward->HasReward) HintManager::PushHintMessage("{OnlineGift_05}");
}

// Only announces that the claim succeeded. _timerReward stays as it is here, since its next state
// is taken from an info response or a notify.
void ActivitySystem::OnGetTimerRewardResponse(const Wire::MSG_GS2CL_TIMER_REWARD_RECEIVE_RESPONSE& response) {
    HOTFIX(OnGetTimerRewardResponse, response);
    if (response.nResult == EErrorCode::eEC_Success) usedEventSystem().SendEvent(OnGetTimerReward::Allocate());
}

// The seven-day event.

void ActivitySystem::RequestSevenDaysInfo() {
    HOTFIX(RequestSevenDaysInfo);
    Load<Wire::MSG_CL2GS_SEVENDAYS_INFO_REQUEST>();
}

// The box is not marked yet; that waits for the successful answer in
// OnRecvSevenDaysRewardGiftResponse.
void ActivitySystem::RequestSevenDaysGift(int giftLevel) {
    HOTFIX(RequestSevenDaysGift, giftLevel);
    const auto request = std::make_shared<Wire::MSG_CL2GS_SEVENDAYS_REWARD_GIFT_REQUEST>();
    request->giftLevel = giftLevel;
    SendAndShowLoadingMask(request);
}

void ActivitySystem::RequestSevenDaysEvent(int eventId) {
    HOTFIX(RequestSevenDaysEvent, eventId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_SEVENDAYS_REWARD_EVENT_REQUEST>();
    request->eventId = eventId;
    SendAndShowLoadingMask(request);
}

void ActivitySystem::RequestSevenDaysInstantFinishEvent(int eventId) {
    HOTFIX(RequestSevenDaysInstantFinishEvent, eventId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_SEVENDAYS_GOLD_FINISH_REQUEST>();
    request->eventId = eventId;
    SendAndShowLoadingMask(request);
}

void ActivitySystem::OnRecvSevenDaysInfoResponse(const Wire::MSG_GS2CL_SEVENDAYS_INFO_RESPONSE& response) {
    HOTFIX(OnRecvSevenDaysInfoResponse, response);
    // An event that has run out is dropped before anything is created, so it cannot bring an empty
    // _sevenDaysInfo to life.
    if (response.nResult != EErrorCode::eEC_Success || ::SevenDaysInfo::IsExpired(response.startTimeOffset)) return;
    const bool isKnown = _sevenDaysInfo != nullptr;
    if (!isKnown) _sevenDaysInfo = std::make_shared<::SevenDaysInfo>();
    _sevenDaysInfo->Load(response);
    // The refresh goes out only if the information was there before. The first load sends no such
    // event, but the hints are recounted in both cases.
    if (isKnown) usedEventSystem().SendEvent(SevenDaysRefreshAllEvent::Allocate());
    RecountActivityHintsCount();
}

void ActivitySystem::OnRecvSevenDaysRewardGiftResponse(const Wire::MSG_GS2CL_SEVENDAYS_REWARD_GIFT_RESPONSE& response) {
    HOTFIX(OnRecvSevenDaysRewardGiftResponse, response);
    if (response.nResult != EErrorCode::eEC_Success || !_sevenDaysInfo) return;
    // The box is marked before the event and the recount, as both would otherwise meet the state
    // before the claim.
    _sevenDaysInfo->AddRewardedGift(response.giftLevel);
    usedEventSystem().SendEvent(SevenDaysRefreshGiftEvent::Allocate(response.giftLevel));
    RecountActivityHintsCount();
}

void ActivitySystem::OnRecvSevenDaysRewardEventResponse(
    const Wire::MSG_GS2CL_SEVENDAYS_REWARD_EVENT_RESPONSE& response) {
    HOTFIX(OnRecvSevenDaysRewardEventResponse, response);
    if (response.nResult == EErrorCode::eEC_Success) NoteSevenDaysEvent(response.eventId);
}

void ActivitySystem::OnRecvSevenDayInstantFinishResponse(
    const Wire::MSG_GS2CL_SEVENDAYS_GOLD_FINISH_RESPONSE& response) {
    HOTFIX(OnRecvSevenDayInstantFinishResponse, response);
    if (response.nResult == EErrorCode::eEC_Success) NoteSevenDaysEvent(response.eventId);
}

// Common end of a claimed event and of one finished for gold: both count as collected from here
// on. Without seven-day information the answer is dropped.
void ActivitySystem::NoteSevenDaysEvent(int eventId) {
    if (!_sevenDaysInfo) return;
    _sevenDaysInfo->AddRewardedEvent(eventId);
    usedEventSystem().SendEvent(SevenDaysRefreshEventEvent::Allocate(eventId));
    RecountActivityHintsCount();
}

void ActivitySystem::OnRecvSevenDayUpdateNotify(const Wire::MSG_GS2CL_SEVENDAYS_UPDATE_NOTIFY& notify) {
    HOTFIX(OnRecvSevenDayUpdateNotify, notify);
    // A notify only updates information that exists; creating it is left to the info response.
    if (!_sevenDaysInfo) return;
    _sevenDaysInfo->Load(notify);
    usedEventSystem().SendEvent(SevenDaysRefreshAllEvent::Allocate());
    RecountActivityHintsCount();
}

void ActivitySystem::OnRecvSevenDayClearAllNotify(const Wire::MSG_GS2CL_CLEAR_ALL_REWARD_NOTIFY& notify) {
    HOTFIX(OnRecvSevenDayClearAllNotify, notify);
    if (!_sevenDaysInfo) return;
    // The published count drops to 0 first, before the data is cleared and the refresh is sent.
    // The recount comes last, when boxes and events are already reset.
    _sevenDaysCount.SetValue(0);
    _sevenDaysInfo->Clear();
    usedEventSystem().SendEvent(SevenDaysRefreshAllEvent::Allocate());
    RecountActivityHintsCount();
}
