#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "core/types/DateTime.h"
#include "core/types/Stopwatch.h"
#include "protocol/messages/Forward.h"

class LocalPmCmdEvent;
class OnSpaceInfoChanged;
class PmCmdEvent;
class RechargeInfo;
class SignInRewardInfo;
class StoreGroup;
class StoreInfo;

namespace TableManager {
class CashFlowSetting;
}

namespace Utility {
class MessageBoxRequest;
}

/// Keeps what the store shows: its content, the rewards for purchases and the monthly sign-in. It is ready once its
/// four loads are answered, if only by a refusal. Views draw themselves anew on StoreRefreshEvent.
///
/// Limited packages pop up by themselves. The server says which may; this subsystem chooses the next, and the pop-up
/// window has it opened, from when on its time runs.
class StoreSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::StoreSystem;
    /// With so many limited packages open, only a higher growth step may open.
    static constexpr int s_LIMIT_PACKAGE_COUNT = 2;

    /// Gets null when no package has opened.
    using OnPackageOpened = Engine::Callback<void(std::shared_ptr<StoreInfo> package)>;

    StoreSystem();

    const std::shared_ptr<StoreGroup> StoreGroupInfo;
    const std::shared_ptr<::RechargeInfo> RechargeInfo;
    /// Null until the server has told it.
    const std::shared_ptr<SignInRewardInfo>& SignInRewarInfo() const { return _signInRewardInfo; }
    /// The number of the store that sells on this device.
    static int Platform();
    /// Whether a page shows any package of this one's group.
    bool IsStoreInfoExist(int cashFlowID) const;

    // Requests.
    void SendInfo();
    /// Unless it is forced, not while the last one is unanswered.
    void SendCircleRequest(bool force);
    void SendMonthReward();
    void SendBuyFreePiggy();
    void SendSignInInfoRequest();
    /// Not when today is signed.
    void SendSignInReward();
    void SendLoadRechargeStep();
    void SendTakeRechageReward(int stepId);
    void SendLoadPopRequest();

    /// For the store window, in each frame: asks for what a new hour or day has changed.
    void CheckUpdate();
    /// Follows the aliens into their next phase. Answers the milliseconds until it should look again.
    std::int64_t CheckUpdateAlienStep();
    /// Serves the button of a message box.
    void SendStoreRefreshEvent(const Utility::MessageBoxRequest& request);

    // Limited packages.
    /// These wait from now on, but for those that were forced.
    void UpdateLimitID(const std::vector<std::int32_t>& cashFlowIds);
    /// Chooses the next to open, unless one is chosen; answers whether one is.
    bool CheckWaitingLimitPackage();
    /// Chooses this one, once in a connection, unless another forced one is chosen.
    void ForceOpenLimitID(int cashflowID);
    /// The offer for this level of a building; 0 without one.
    int GetBuildingLevelUpCashFlowID(int id, int level) const;
    /// Opens the chosen one. Without an answer it stays chosen; after a refusal it waits until the server lists it
    /// again. While an opening is under way its answer goes to the latest caller. `onEnd` is called once.
    void SendOpenLimitPackage(OnPackageOpened onEnd);

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnUpdate() override;
    void OnConnected() override;
    void OnDisconnected(NetSystem::DisconnectReason reason) override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    using Rows = std::vector<const TableManager::CashFlowSetting*>;

    void CheckReady();
    void NoteAnswer(bool& isReady);
    void Announce();
    template <class Message>
    void TakeState(const Message& state, bool isNotify);
    template <class Response>
    void TakeSignIn(const Response& response);

    void OnInfo(const Wire::MSG_GS2CL_CASH_INFO_RESPONSE& response);
    void OnInfoNotify(const Wire::MSG_GS2CL_CASH_INFO_NOTIFY& notify);
    void OnCircles(const Wire::MSG_GS2CL_CASH_CIRCLE_RESPONSE& response);
    void OnCircleAdded(const Wire::MSG_GS2CL_CASH_CIRCLE_UPDATE_NOTIFY& notify);
    void OnCirclesReplaced(const Wire::MSG_GS2CL_CASH_CIRCLE_REFRESH_ALL_NOTIFY& notify);
    void OnCirclesRecalled(const Wire::MSG_GS2CL_CASH_CIRCLE_RECALL_NOTIFY& notify);
    void OnMonthReward(const Wire::MSG_GS2CL_CASH_MONTH_REWARD_RESPONSE& response);
    void OnSignInInfo(const Wire::MSG_GS2CL_ATTENDANCE_INFO_RESPONSE& response);
    void OnSignInReward(const Wire::MSG_GS2CL_ATTENDANCE_REWARD_RESPONSE& response);
    void OnRechargeLoad(const Wire::MSG_GS2CL_RECHARGE_STEP_REWARD_LOAD_RESPONSE& response);
    void OnRechargeNotify(const Wire::MSG_GS2CL_RECHARGE_STEP_REWARD_CHANGE_NOTIFY& notify);
    void OnRechargeReward(const Wire::MSG_GS2CL_TAKE_RECHARGE_STEP_REWARD_RESPONSE& response);
    void OnHeadquarterLevelChanged(const OnSpaceInfoChanged& event);
    void SetHeadquarterLevel(int level);
    void ListenPMCommand();
    void OnCircleCommand(const LocalPmCmdEvent& event);
    void OnPmCommand(const PmCmdEvent& event);

    // StoreSystemLimitPackages.cpp
    void OnPopLoad(const Wire::MSG_GS2CL_CASH_FLOW_POPUP_LOAD_RESPONSE& response);
    void OnPopNotify(const Wire::MSG_GS2CL_CASH_FLOW_POPUP_UPDATE_NOTIFY& notify);
    void OnPopSave(const Wire::MSG_GS2CL_CASH_FLOW_POPUP_SAVE_RESPONSE& response);
    bool IsForced(int cashflowID) const;
    void EndOpening(std::shared_ptr<StoreInfo> package);
    /// The server leaves the opening without an answer.
    void GiveUpOpening();
    void UpdateLimitPackages();

    std::shared_ptr<SignInRewardInfo> _signInRewardInfo;
    bool _initSystem = false;
    bool _infoReady = false, _circleReady = false, _rechargeReady = false, _popReady = false;
    bool _allReady = false;

    // On the server's clock.
    Core::DateTime _lastHourUpdateTime, _lastAlienUpdateTime;
    Core::Stopwatch _alienStoreTimeChecker;
    std::int64_t _alienRemainingCheckStepTime = 0;  ///< in milliseconds

    Core::OrderedMap<int, Rows> _waitingLimitPackageDict;  ///< by type; the highest step first
    std::vector<int> _forceLimitPackageList;
    int _nextWaitingCashflowID = 0;
    int _openingCashflowID = 0;  ///< sent to the server; another may have been chosen since
    OnPackageOpened _onOpenLimitPackage;
    bool _isOpeningUnanswered = false;  ///< the packages wait for the next connection
    Core::Stopwatch _openingTimeChecker, _limitPackageTimeChecker;
    std::int64_t _limitPackageTime = -1;  ///< milliseconds until the next open one ends
};
