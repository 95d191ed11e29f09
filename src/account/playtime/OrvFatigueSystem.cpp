/*
 * Adds the play time recorded by the server to the time since login and works through the day's
 * marks with one timer at a time. ScheduleNext picks the next mark from that sum; from there each
 * warning sets the timer for the one after it, until the last step shows a closing message, cuts
 * the connection and sends an event. Each step first asks ReCheckVerification and ends the chain
 * when that returns false. InitFatigueSystem has to come first, as it supplies the record and
 * starts the timer; _scheduleId holds the timer that a restart or Clear has to cancel.
 */
#include "account/playtime/OrvFatigueSystem.h"

#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SceneManagerUtility.h"
#include "app/subsystems/SystemManager.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/ConnectionEvents.h"
#include "events/catalogue/TimeEvents.h"
#include "services/input/LocalPmCmdEvent.h"
#include "services/input/PmAddMessageEvent.h"
#include "services/time/TimeManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

namespace {

constexpr const char* MessageName = "OrvFatigueSystem";
// 10980 - 3 * 3600 = 180, so the last warning leaves three minutes.
constexpr std::int64_t TimeAfterLastWarning = OrvFatigueSystem::LIMIT_FATIGUE_TIME - 3 * OrvFatigueSystem::ONE_HOUR;

std::int64_t SecondsSinceLogin() {
    return std::int64_t(TimeManager::Instance()->LoginPassTime().TotalSeconds());
}

}  // namespace

void OrvFatigueSystem::InitFatigueSystem(std::int32_t onlinePassTime) {
    HOTFIX(InitFatigueSystem, onlinePassTime);
    // Must not include the time since login, which SecondsSinceLogin adds on top; otherwise that
    // time would count twice.
    _serverRecordOnlineTime = onlinePassTime;
    EventSystem& events = EventSystem::Instance();
    // Without this a second call would leave the listeners below registered twice.
    events.UnregisterAll(this);
    ScheduleNext();
    events.RegisterListenerWithTagAndObject(&OrvFatigueSystem::ReceieveLocalPmCmdEvent, this,
                                            std::string("showonlinetime"));
    events.RegisterListenerWithObject<PassDayEvent>(&OrvFatigueSystem::ReceievePassDay, this);
}

void OrvFatigueSystem::Clear() {
    HOTFIX(Clear);
    CancelTimer();
    EventSystem::Instance().UnregisterAll(this);
}

void OrvFatigueSystem::CancelTimer() {
    HOTFIX(CancelTimer);
    TimeManager* const time = TimeManager::Instance();
    if (_scheduleId > 0 && time) time->Unschedule(_scheduleId);
    // -1 stands for no timer, so a second call finds nothing to cancel.
    _scheduleId = -1;
}

// With a record of 3000 and 120 seconds since login the sum is 3120, so the first warning comes in
// 480 seconds. A sum exactly on a mark still belongs to it: 3600 gives the one-hour warning after
// 0 seconds, while 3601 waits 3599 seconds for the second one. Above 10980 no timer is set for a
// mark and the time-out runs within this call.
void OrvFatigueSystem::ScheduleNext() {
    HOTFIX(ScheduleNext);
    CancelTimer();
    const std::int64_t total = _serverRecordOnlineTime + SecondsSinceLogin();
    if (total <= ONE_HOUR)
        ScheduleIn(ONE_HOUR - total, &OrvFatigueSystem::OnPassOneHour);
    else if (total <= 2 * ONE_HOUR)
        ScheduleIn(2 * ONE_HOUR - total, &OrvFatigueSystem::OnPassTwoHour);
    else if (total <= 3 * ONE_HOUR)
        ScheduleIn(3 * ONE_HOUR - total, &OrvFatigueSystem::OnPassThreeHour);
    else if (total <= LIMIT_FATIGUE_TIME)
        ScheduleIn(LIMIT_FATIGUE_TIME - total, &OrvFatigueSystem::OnFatigueTimeOut);
    else
        OnFatigueTimeOut();
}

// Overwrites _scheduleId without cancelling, so a timer still waiting has to be cancelled before.
// ScheduleNext does so, and the warnings get here when their own timer has fired. Whole seconds of
// this size fit a float exactly.
void OrvFatigueSystem::ScheduleIn(std::int64_t seconds, void (OrvFatigueSystem::*callback)()) {
    HOTFIX(ScheduleIn, seconds, callback);
    _scheduleId = TimeManager::Instance()->Schedule(float(seconds), {this, callback}, true);
}

// The moments of the day.

void OrvFatigueSystem::OnPassOneHour() {
    HOTFIX(OnPassOneHour);
    Warn("{Anti_Addiction_1hr}", ONE_HOUR, &OrvFatigueSystem::OnPassTwoHour);
}

void OrvFatigueSystem::OnPassTwoHour() {
    HOTFIX(OnPassTwoHour);
    Warn("{Anti_Addiction_2hr}", ONE_HOUR, &OrvFatigueSystem::OnPassThreeHour);
}

void OrvFatigueSystem::OnPassThreeHour() {
    HOTFIX(OnPassThreeHour);
    Warn("{Anti_Addiction_3hr}", TimeAfterLastWarning, &OrvFatigueSystem::OnFatigueTimeOut);
}

// Runs at a mark, so secondsToNext is the full distance between two marks and not a rest worked
// out from the clock. When the check returns false, neither a message nor a further timer follows,
// and the chain stays ended until ScheduleNext runs again.
void OrvFatigueSystem::Warn(const std::string& content, std::int64_t secondsToNext, void (OrvFatigueSystem::*next)()) {
    HOTFIX(Warn, content, secondsToNext, next);
    if (!ReCheckVerification()) return;
    ShowMsgBox(content, false, false, {});
    ScheduleIn(secondsToNext, next);
}

// Reached by the last timer, or straight from ScheduleNext when the sum is already over the limit.
void OrvFatigueSystem::OnFatigueTimeOut() {
    HOTFIX(OnFatigueTimeOut);
    if (!ReCheckVerification()) return;
    // The player goes back to the start when he closes the message, also when this object is gone by then.
    ShowMsgBox("{Anti_Addiction_Disconnected}", true, true, Engine::Callback<void()>::Unowned(&LeaveTheGame));
    _scheduleId = -1;  // a new day does not stop this
    // The returned id is not kept, so neither CancelTimer nor Clear can call this off.
    TimeManager::Instance()->Schedule(0, {this, &OrvFatigueSystem::DoDisconnect}, true);
    EventSystem::Instance().SendEvent(OnFatigueTimeOutEvent::Allocate());
}

void OrvFatigueSystem::DoDisconnect() {
    HOTFIX(DoDisconnect);
    SystemManager& systems = *SystemManager::Instance();
    systems.Disconnect(false);
    SceneManager& scenes = *SceneManager::Instance();
    // With no scene change under way the current scene stays until the player closes the message,
    // which runs LeaveTheGame. A load in progress is stopped here instead, and the subsystems are
    // detached.
    if (!scenes.IsChangingScene()) return;
    scenes.StopLoadSceneProcess();
    systems.DetachAll();
}

void OrvFatigueSystem::LeaveTheGame() {
    HOTFIX_STATIC(OrvFatigueSystem, LeaveTheGame);
    auto& windows = *Utility::UI::UIManager::Instance();
    windows.DestroyUI(UIName::MainUI);
    windows.CloseAllUIScene();
    Utility::Scene::SceneManagerUtility::ForceGoToLevel0(*SceneManager::Instance());
}

bool OrvFatigueSystem::ReCheckVerification() const {
    HOTFIX(ReCheckVerification);
    const auto& verification = OrvSdk::OrvSdkCross::Instance()->LastRealNameVertification();
    // Without a record the other two tests, which read it, are not reached. Only an authorised
    // record of someone who is no minor gives false. It is fetched at each call, so a verification
    // made between two marks counts at the next one.
    return !verification || verification->isMinor ||
           verification->realNameVerificationState !=
               OrvSdk::ORVRealNameVerificationState::ORVRealNameVerificationAuthorized;
}

void OrvFatigueSystem::ShowMsgBox(const std::string& content, bool isCritical, bool isFront,
                                  const Engine::Callback<void()>& doNext) {
    HOTFIX(ShowMsgBox, content, isCritical, isFront, doNext);
    MessageBoxManager& boxes = *MessageBoxManager::Instance();
    boxes.CancelByName(MessageName);
    MessageBoxRequest request = MessageBoxRequest::CreateDefault();
    request.Name = MessageName;
    request.IsCritical = isCritical;
    request.TitleText = MessageBoxRequest::GetMessageBoxText(MessageBoxText::Notify);
    request.ContentText = content;
    request.PositiveText = MessageBoxRequest::GetMessageBoxText(MessageBoxText::Confirm);
    // doNext is copied into the lambda because the box can be closed long after this call has
    // returned. Confirm and cancel both run it, so cancelling the final message leads out of the
    // game just as confirming does.
    const auto close = MessageBoxRequest::Callback::Unowned([doNext](const auto&) { doNext(); });
    request.SetOnPositiveClick(close);
    request.SetOnCancelClick(close);
    boxes.Show(request, isFront);
}

// Events.

void OrvFatigueSystem::ReceievePassDay() {
    HOTFIX(ReceievePassDay);
    ScheduleNext();
}

void OrvFatigueSystem::ReceieveLocalPmCmdEvent(const LocalPmCmdEvent& event) {
    HOTFIX(ReceieveLocalPmCmdEvent, event);
    // The same sum as in ScheduleNext, so the answer shows what the marks are measured against.
    const std::int64_t recorded = _serverRecordOnlineTime, passed = SecondsSinceLogin();
    const auto text = [](std::int64_t seconds) { return ORVUtility::SecondsToRemainingTimeString(seconds); };
    EventSystem::Instance().SendEvent(PmAddMessageEvent::Allocate(Core::Format(
        "Server Record:{0} \n Client Passed:{1} \n Total:{2}", text(recorded), text(passed), text(recorded + passed))));
}
