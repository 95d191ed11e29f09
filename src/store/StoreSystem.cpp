/*
 * Keeps the store's content in step with the server. A new connection clears the ready flags and
 * the content and then sends the requests; the handlers write the answers and later notices into
 * StoreGroupInfo, RechargeInfo or the sign-in info, and then send an event so that listeners read
 * the new state. Four of the answers also set a ready flag, and DoInitProcess reports true once
 * all four have come. After that, OnUpdate and CheckUpdate watch the clock, for the hourly alien
 * steps and for new hours and days that call for a fresh request.
 */
#include "store/StoreSystem.h"

#include "app/CommonNames.h"
#include "app/commands/PmCmdEvent.h"
#include "app/settings/StaticGameSetting.h"
#include "app/subsystems/SubsystemClasses.h"
#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/StoreEvents.h"
#include "net/messages/Message.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "services/input/LocalPmCmdEvent.h"
#include "services/time/TimeManager.h"
#include "services/time/WireDate.h"
#include "store/RechargeInfo.h"
#include "store/SignInRewardInfo.h"
#include "store/StoreGroup.h"
#include "store/StoreSystemEvents.h"
#include "store/StoreTest.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/StoreSettings.h"
#include "tables/world/AliensSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxRequest.h"

using Core::DateTime;

REGISTER_SUBSYSTEM(StoreSystem);

namespace {

constexpr const char* RewardTakenHint = "{Message_100139}";

// The date counts too: 14:10 today and 14:10 yesterday are different hours.
bool IsSameHour(DateTime a, DateTime b) {
    return a.Date() == b.Date() && a.Hour() == b.Hour();
}

}  // namespace

StoreSystem::StoreSystem()
    : NetworkSubsystemBase(SystemId),
      StoreGroupInfo(std::make_shared<StoreGroup>(Platform())),
      RechargeInfo(std::make_shared<::RechargeInfo>()) {
    // The tables supply NoviceLevel and the package rows, and the building system supplies the
    // headquarters level that DoInitProcess reads.
    AddDependencySubsystemId(SubsystemType::TableSystem);
    AddDependencySubsystemId(SubsystemType::BuildingSystem);
}

int StoreSystem::Platform() {
    HOTFIX_STATIC(StoreSystem, Platform);
    const auto* const setting = Utility::StaticGameSetting::Instance();
    // Without a setting the answer is 1, as for a version outside mainland China.
    return setting && setting->ChinaMainLandVersion() ? 3 : 1;
}

// Life.

void StoreSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&StoreSystem::OnInfo);
    Handle(&StoreSystem::OnInfoNotify);
    Handle(&StoreSystem::OnCircles);
    Handle(&StoreSystem::OnCircleAdded);
    Handle(&StoreSystem::OnCirclesReplaced);
    Handle(&StoreSystem::OnCirclesRecalled);
    Handle(&StoreSystem::OnMonthReward);
    Handle(&StoreSystem::OnSignInInfo);
    Handle(&StoreSystem::OnSignInReward);
    // Registered by its id alone, without a handler in this list. A new piggy state reaches the
    // group through TakeState.
    AddConcentratingMessage(EMsgType::MSG_GS2CL_CASH_FREE_PIGGY_RESPONSE);
    Handle(&StoreSystem::OnRechargeLoad);
    Handle(&StoreSystem::OnRechargeNotify);
    Handle(&StoreSystem::OnRechargeReward);
    Handle(&StoreSystem::OnPopLoad);
    Handle(&StoreSystem::OnPopNotify);
    Handle(&StoreSystem::OnPopSave);
    usedEventSystem().RegisterListenerWithObject(&StoreSystem::OnHeadquarterLevelChanged, this);
    ListenPMCommand();
}

void StoreSystem::OnDetached() {
    HOTFIX(OnDetached);
    // Drops the headquarters listener and both command listeners at once, so the bus holds no
    // callback to this object after it is detached.
    usedEventSystem().UnregisterAll(this);
    EndOpening(nullptr);
}

void StoreSystem::OnConnected() {
    HOTFIX(OnConnected);
    // Cleared before the requests go out, so that only answers from here on set them again.
    _infoReady = _circleReady = _rechargeReady = _popReady = false;
    _forceLimitPackageList.clear();
    _isOpeningUnanswered = false;
    StoreGroupInfo->ResetContent();
    SendInfo();
    // Must be forced: _circleReady was cleared above, and an unforced request would return at
    // once.
    SendCircleRequest(true);
    SendLoadRechargeStep();
    SendSignInInfoRequest();
    SendLoadPopRequest();
}

void StoreSystem::OnDisconnected(NetSystem::DisconnectReason reason) {
    HOTFIX(OnDisconnected, reason);
    EndOpening(nullptr);
}

bool StoreSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    // The exchange lets only the first call read the level from the building system. Later changes
    // arrive through OnHeadquarterLevelChanged.
    if (const auto* const port = GetOtherSystem<BuildingSystem>(); !std::exchange(_initSystem, true) && port)
        SetHeadquarterLevel(port->GetMaxBuildingLevel(ConstantDefine::HeadquarterId));
    return _allReady;
}

void StoreSystem::CheckReady() {
    HOTFIX(CheckReady);
    // SendCircleRequest clears _circleReady without coming here, so the hourly reload does not by
    // itself take _allReady back.
    _allReady = _infoReady && _circleReady && _rechargeReady && _popReady;
}

// Handlers call this for failed answers as well. Otherwise one refused request would keep
// DoInitProcess from ever finishing.
void StoreSystem::NoteAnswer(bool& isReady) {
    isReady = true;
    CheckReady();
}

void StoreSystem::OnUpdate() {
    HOTFIX(OnUpdate);
    UpdateLimitPackages();
    // The wait must be exceeded, not just reached. After a wait of 1500 ms computed at
    // 14:59:58.500, the next check comes at 1501 ms or later, when the new hour has begun.
    if (_alienStoreTimeChecker.Elapsed() / std::chrono::milliseconds(1) <= _alienRemainingCheckStepTime) return;
    // Restarted before the check, because the wait it returns counts from now.
    _alienStoreTimeChecker.Restart();
    _alienRemainingCheckStepTime = CheckUpdateAlienStep();
}

void StoreSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

void StoreSystem::Announce() {
    usedEventSystem().SendEvent(StoreRefreshEvent::Allocate());
}

void StoreSystem::SendStoreRefreshEvent(const MessageBoxRequest& request) {
    HOTFIX(SendStoreRefreshEvent, request);
    Announce();
}

// The store's state.

void StoreSystem::SendInfo() {
    HOTFIX(SendInfo);
    Load<Wire::MSG_CL2GS_CASH_INFO_REQUEST>(false);
}

// Serves both the answer and the notice, which share these fields. A part that the message leaves
// out keeps its present state in the group, so a notice may carry just what changed.
template <class Message>
void StoreSystem::TakeState(const Message& state, bool isNotify) {
    StoreGroup& content = *StoreGroupInfo;
    if (state.growthPackage.Specified())
        content.RefreshGrowPackage(state.growthPackage, StoreInfo::StoreState(state.growthState.Value()),
                                   state.growthEndTime);
    if (state.novicePackage.Specified()) content.RefreshNovicePackage(state.novicePackage);
    if (state.monthPass) content.RefreshMonthPackage(state.monthPass.get());
    if (state.piggy) content.RefreshPiggyPackage(*state.piggy, isNotify, usedEventSystem());
    if (state.goldRecord) content.RefreshBuyGoldRecord(state.goldRecord);
    if (state.purchaseState.Specified()) content.PurchaseState = EPurchaseState(state.purchaseState.Value());
    // The message gives the seconds left, not a date: 7200 received at 10:00:00 makes an end at
    // 12:00:00.
    if (state.returnPackage)
        content.RefreshReturnPackage(
            TimeManager::Instance()->ServerDateTime().AddSeconds(state.returnPackage->leftTime));
    // Unlike the calls above, this one runs whether or not the message has the record, so it may
    // pass null.
    content.RefreshAlienStep(state.partPackage.get());
}

void StoreSystem::OnInfo(const Wire::MSG_GS2CL_CASH_INFO_RESPONSE& response) {
    HOTFIX(OnInfo, response);
    if (response.nResult == EErrorCode::eEC_Success) {
        TakeState(response, false);
        // The steps just taken count for the present hour, so CheckUpdateAlienStep does nothing
        // more until the next one.
        _lastAlienUpdateTime = TimeManager::Instance()->ServerDateTimeWithoutSync();
        // The first answer of a connection is taken silently; a later one, such as CheckUpdate
        // asks for, is announced. NoteAnswer must therefore come after this test.
        if (_infoReady) Announce();
    }
    NoteAnswer(_infoReady);
}

void StoreSystem::OnInfoNotify(const Wire::MSG_GS2CL_CASH_INFO_NOTIFY& notify) {
    HOTFIX(OnInfoNotify, notify);
    TakeState(notify, true);
    if (notify.growthPackage.Specified()) SendLoadPopRequest();  // one of the limited packages may have been bought
    Announce();
}

bool StoreSystem::IsStoreInfoExist(int cashFlowID) const {
    HOTFIX(IsStoreInfoExist, cashFlowID);
    const auto group = TableManager::CashFlowSettings::GetGroupListByCashFlowID(cashFlowID);
    // One package on a page is enough for its whole group. If 11 and 12 form a group and only 12
    // is on a page, asking for 11 gives true. An id without a group gives false.
    return group && std::ranges::any_of(
                        *group, [this](const auto* row) { return StoreGroupInfo->IsPackageExist(row->CashFlowID); });
}

void StoreSystem::OnHeadquarterLevelChanged(const OnSpaceInfoChanged& event) {
    HOTFIX(OnHeadquarterLevelChanged, event);
    // Changes of other buildings are passed over. For the headquarters, AdditionalInfo is taken as
    // the level.
    if (event.SpaceInfo && event.SpaceInfo->BuildingInfo->TableId == ConstantDefine::HeadquarterId)
        SetHeadquarterLevel(event.SpaceInfo->BuildingInfo->AdditionalInfo);
}

void StoreSystem::SetHeadquarterLevel(int level) {
    // The limit itself is already over: with a NoviceLevel of 10, level 9 gives false and level 10
    // true.
    StoreGroupInfo->SetOverLevel(level >= TableManager::ParameterSettings::SingleSetting().NoviceLevel);
}

// New hours and days.

void StoreSystem::CheckUpdate() {
    HOTFIX(CheckUpdate);
    const DateTime now = TimeManager::Instance()->ServerDateTimeWithoutSync();
    // The new time is stored at once, so a second call within the same hour asks for nothing.
    // OnCircles sets the same field when a list arrives.
    const DateTime before = std::exchange(_lastHourUpdateTime, now);
    // Not forced, so nothing is sent while an earlier request is unanswered.
    if (!IsSameHour(now, before)) SendCircleRequest(false);
    const EPurchaseState state = StoreGroupInfo->PurchaseState;
    // Only the two cool-down states are asked for again on a new day. Going from 10:59 to 11:00
    // renews just the rotating packages; going from 23:59 to 00:00 can renew both.
    if (now.Date() != before.Date() && _infoReady &&
        (state == EPurchaseState::eFIRST_PURCHASE_COOL_DOWN || state == EPurchaseState::eSECOND_PURCHASE_COOL_DOWN))
        SendInfo();
}

// Answers the milliseconds that OnUpdate waits before it calls again.
std::int64_t StoreSystem::CheckUpdateAlienStep() {
    HOTFIX(CheckUpdateAlienStep);
    // Before the first answer there are no steps to check, so it tries again after three seconds.
    if (!_infoReady) return 3000;
    const DateTime now = TimeManager::Instance()->ServerDateTimeWithoutSync();
    if (!IsSameHour(now, _lastAlienUpdateTime)) {
        _lastAlienUpdateTime = now;
        const auto* const phase = TableManager::AliensBornSettings::GetNowSetting(Utility::Time::WireTimeNow());
        // CheckAlienStep changes the group as well as answering, and its false for an unchanged
        // row saves a needless event.
        if (phase && StoreGroupInfo->CheckAlienStep(phase->AliensBornID)) Announce();
    }
    // The time to the next full hour. At 14:59:30.250 it is 3,600,000 - (3,540,000 + 30,000 + 250)
    // = 29,750 ms; exactly on the hour it is the full 3,600,000.
    return 3'600'000 - (now.Minute() * 60'000 + now.Second() * 1000 + now.Millisecond());
}

// The rotating packages.

void StoreSystem::SendCircleRequest(bool force) {
    HOTFIX(SendCircleRequest, force);
    // A cleared _circleReady also means that a request is still under way, so the unforced hourly
    // call does not send a second one. NoteAnswer sets it again even after a failure, which lets
    // the next hour ask anew.
    if (!force && !_circleReady) return;
    _circleReady = false;
    Debug::LogFormat("Server Time {0}", TimeManager::Instance()->ServerDateTimeWithoutSync());
    const auto request = std::make_shared<Wire::MSG_CL2GS_CASH_CIRCLE_REQUEST>();
    request->platformType = Platform();
    Load(request, false);
}

void StoreSystem::OnCircles(const Wire::MSG_GS2CL_CASH_CIRCLE_RESPONSE& response) {
    HOTFIX(OnCircles, response);
    if (response.nResult == EErrorCode::eEC_Success) {
        StoreGroupInfo->RefreshCirclePackage(response.circlePackage);
        // The hour in which the list arrived counts as loaded, so CheckUpdate asks again only in
        // another one. After a failure the old list stays.
        _lastHourUpdateTime = TimeManager::Instance()->ServerDateTimeWithoutSync();
        Announce();
    }
    NoteAnswer(_circleReady);
}

void StoreSystem::OnCircleAdded(const Wire::MSG_GS2CL_CASH_CIRCLE_UPDATE_NOTIFY& notify) {
    HOTFIX(OnCircleAdded, notify);
    // Nothing is changed or announced then.
    if (!notify.circlePackage) return Debug::LogError("A notice of a new package names none");
    StoreGroupInfo->AddCirclePackage(*notify.circlePackage);
    Announce();
}

void StoreSystem::OnCirclesReplaced(const Wire::MSG_GS2CL_CASH_CIRCLE_REFRESH_ALL_NOTIFY& notify) {
    HOTFIX(OnCirclesReplaced, notify);
    // The list replaces the old one, but _circleReady is left alone: a notice does not count as
    // the answer to a request under way.
    StoreGroupInfo->RefreshCirclePackage(notify.circlePackage);
    Announce();
}

void StoreSystem::OnCirclesRecalled(const Wire::MSG_GS2CL_CASH_CIRCLE_RECALL_NOTIFY& notify) {
    HOTFIX(OnCirclesRecalled, notify);
    StoreGroupInfo->RemoveCirclePackage(notify.cashFlowId);
    // Sent without asking whether one of the ids was known.
    Announce();
}

// The month pass and the piggy bank.

void StoreSystem::SendMonthReward() {
    HOTFIX(SendMonthReward);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_CASH_MONTH_REWARD_REQUEST>());
}

void StoreSystem::OnMonthReward(const Wire::MSG_GS2CL_CASH_MONTH_REWARD_RESPONSE& response) {
    HOTFIX(OnMonthReward, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // Set before the event, so that listeners who then ask the group find the new time.
    StoreGroupInfo->SetReceiveMonthTime(Utility::Time::ServerTimeOf(response.rewardTimeOffset));
    Announce();
    HintManager::PushHintMessage(RewardTakenHint);
}

void StoreSystem::SendBuyFreePiggy() {
    HOTFIX(SendBuyFreePiggy);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_CASH_FREE_PIGGY_REQUEST>());
}

// The sign-in.

void StoreSystem::SendSignInInfoRequest() {
    HOTFIX(SendSignInInfoRequest);
    Load<Wire::MSG_CL2GS_ATTENDANCE_INFO_REQUEST>();
}

void StoreSystem::SendSignInReward() {
    HOTFIX(SendSignInReward);
    // Stops a second request once today's state is known to be signed. Before any sign-in info has
    // come the request goes out, and the server's answer decides.
    if (_signInRewardInfo && _signInRewardInfo->IsSigned()) return;
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_ATTENDANCE_REWARD_REQUEST>());
}

template <class Response>
void StoreSystem::TakeSignIn(const Response& response) {
    // An existing object is updated in place, not replaced, because SignInRewardEvent hands out
    // the pointer and its holders should see the new values.
    if (_signInRewardInfo)
        _signInRewardInfo->Update(response);
    else
        _signInRewardInfo = std::make_shared<SignInRewardInfo>(response);
}

void StoreSystem::OnSignInInfo(const Wire::MSG_GS2CL_ATTENDANCE_INFO_RESPONSE& response) {
    HOTFIX(OnSignInInfo, response);
    // The sign-in has no ready flag, so a failure here does not hold up DoInitProcess; the old
    // info stays.
    if (response.nResult != EErrorCode::eEC_Success) return;
    TakeSignIn(response);
    Announce();
}

void StoreSystem::OnSignInReward(const Wire::MSG_GS2CL_ATTENDANCE_REWARD_RESPONSE& response) {
    HOTFIX(OnSignInReward, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    TakeSignIn(response);
    // TakeSignIn has made the object if there was none, so the event does not carry null.
    usedEventSystem().SendEvent(SignInRewardEvent::Allocate(_signInRewardInfo));
}

// The rewards for purchases.

void StoreSystem::SendLoadRechargeStep() {
    HOTFIX(SendLoadRechargeStep);
    Load<Wire::MSG_CL2GS_RECHARGE_STEP_REWARD_LOAD_REQUEST>(false);
}

void StoreSystem::SendTakeRechageReward(int stepId) {
    HOTFIX(SendTakeRechageReward, stepId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_TAKE_RECHARGE_STEP_REWARD_REQUEST>();
    request->stepId = stepId;
    SendAndShowLoadingMask(request);
}

void StoreSystem::OnRechargeLoad(const Wire::MSG_GS2CL_RECHARGE_STEP_REWARD_LOAD_RESPONSE& response) {
    HOTFIX(OnRechargeLoad, response);
    // A success without a step changes nothing and sends no event, yet it still counts as an
    // answer below.
    if (response.nResult == EErrorCode::eEC_Success && response.step) {
        RechargeInfo->UpdateInfo(*response.step);
        usedEventSystem().SendEvent(RechargeRefreshEvent::Allocate());
    }
    NoteAnswer(_rechargeReady);
}

void StoreSystem::OnRechargeNotify(const Wire::MSG_GS2CL_RECHARGE_STEP_REWARD_CHANGE_NOTIFY& notify) {
    HOTFIX(OnRechargeNotify, notify);
    if (notify.step) RechargeInfo->UpdateInfo(*notify.step);
    // Sent even when the notice has no step, unlike after a load.
    usedEventSystem().SendEvent(RechargeRefreshEvent::Allocate());
}

void StoreSystem::OnRechargeReward(const Wire::MSG_GS2CL_TAKE_RECHARGE_STEP_REWARD_RESPONSE& response) {
    HOTFIX(OnRechargeReward, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // Updated before the event, so that listeners read the state after the reward was taken.
    if (response.step) RechargeInfo->UpdateInfo(*response.step);
    HintManager::PushHintMessage(RewardTakenHint);
    usedEventSystem().SendEvent(RechargeRefreshEvent::Allocate());
}

// The developers' commands.

void StoreSystem::ListenPMCommand() {
    HOTFIX(ListenPMCommand);
    // The tag limits this listener to the local command "circle"; the one below gets PmCmdEvent
    // without a tag and picks out the commands itself.
    usedEventSystem().RegisterListenerWithTagAndObject(&StoreSystem::OnCircleCommand, this, std::string("circle"));
    usedEventSystem().RegisterListenerWithObject(&StoreSystem::OnPmCommand, this);
}

void StoreSystem::OnCircleCommand(const LocalPmCmdEvent& event) {
    HOTFIX(OnCircleCommand, event);
    // No parameter means once. The test below asks whether a number was parsed, not whether it is
    // zero, so "0" passes and "abc" throws.
    const auto times = event.paramList.empty() ? 1 : Core::ParseInteger<int>(event.paramList.front());
    if (!times) throw std::invalid_argument("\"" + event.paramList.front() + "\" is no number");
    // Forced, because the repeated calls would otherwise be dropped while the first request is
    // unanswered.
    Engine::SceneObject::Create("Test").Add<StoreTest>().SendTimes(*times, {this, [this] { SendCircleRequest(true); }});
}

void StoreSystem::OnPmCommand(const PmCmdEvent& event) {
    HOTFIX(OnPmCommand, event);
    if (EErrorCode(event.result) != EErrorCode::eEC_Success || event.param.empty()) return;
    // Both commands concern the sign-in, so its info is loaded again once the command has
    // succeeded.
    if (event.param.front() == "resetattendance" || event.param.front() == "setattendanceday") SendSignInInfoRequest();
}
