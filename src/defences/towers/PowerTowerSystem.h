#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "core/state/FiniteState.h"
#include "defences/towers/PowerTowerInfo.h"
#include "defences/towers/PowerTowerTypes.h"
#include "events/properties/SubscribableField.h"

class NotifyDueScheduleEvent;

/// The player's power towers: one may be in production, the others are in storage or stand on spaces of the port. The
/// effect of each that stands is kept in the player's attributes. OnPowerTowerListUpdateEvent tells of changes.
class PowerTowerSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::PowerTowerSystem;

    using Tower = std::shared_ptr<PowerTowerInfo>;
    using Towers = std::vector<Tower>;

    PowerTowerSystem();

    /// In the order in which they came.
    const Towers& GetAllPowerTower() const { return _allPowerTowers; }
    int TotalTowerCount() const { return int(_allPowerTowers.size()); }
    int TowerCountWithoutProducing() const;
    /// Of all, wherever they are.
    int PowerTowerPower() const;
    /// -1 without one.
    int ProducingScheduleId() const { return _scheduleId; }
    // Null without one.
    Tower ProducingPowerTower() const;
    Tower GetPowerTowerInfo(int id) const;
    Tower GetPlacedPowerTower(int spaceId) const;
    // These fill the list anew.
    void GetPlacedPowerTower(Towers& list) const;
    void GetProducedPowerTower(Towers& list) const;
    void GetPowerTowerByType(int towerType, Towers& list) const;

    // Requests. False when the tower is not where it has to be for it; nothing is sent then.
    void RequestTowerInfo();
    /// False while another is in production.
    bool RequestProduceTower(int tableId);
    bool RequestProduceTowerInstant(int tableId);
    void RequestFinishProducingPowertwerByGold();
    bool RequestCancelProduceTower(const PowerTowerInfo& tower);
    /// One that stands there goes into storage.
    bool RequestPlaceTower(const PowerTowerInfo& tower, int spaceId);
    bool RequestRemoveFromArea(const PowerTowerInfo& tower);
    bool RequestChargeTower(const PowerTowerInfo& tower);
    bool RequestDecomposeTower(const PowerTowerInfo& tower);
    /// The stones named are those that are spent. False when the player lacks them.
    bool RequestTranformPowerStone(EPowerStoneTransType type, int itemId, int amount);
    /// The player has seen them.
    bool RequestModifyNewFlag(const PowerTowerInfo& tower);
    void RequestModifyNewFlag(const Towers& towers);

protected:
    /// A refused load is asked for again.
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnUpdate() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    enum class InitState { Init, Ready };
    static constexpr int NoId = -1;

    template <class Request>
    bool RequestIf(bool isAllowed, const PowerTowerInfo& tower, int spaceId = 0);
    template <class Request>
    void RequestOne(int tableId);

    // PowerTowerSystemAnswers.cpp
    void OnReceivePowerTowerList(const Wire::MSG_GS2CL_GET_POWER_TOWER_LIST_RESPONSE& response);
    void OnReceiveBuildPowerTower(const Wire::MSG_GS2CL_BUILD_POWER_TOWER_RESPONSE& response);
    void OnReceivePlacePowerTower(const Wire::MSG_GS2CL_PLACE_POWER_TOWER_RESPONSE& response);
    void OnReceiveRemovePowerTower(const Wire::MSG_GS2CL_REMOVE_POWER_TOWER_RESPONSE& response);
    void OnReceiveChargePowerTower(const Wire::MSG_GS2CL_CHARGE_POWER_TOWER_RESPONSE& response);
    void OnReceiveDecomposePowerTower(const Wire::MSG_GS2CL_DECOMPOSE_POWER_TOWER_RESPONSE& response);
    void OnReceiveTransformPowerStone(const Wire::MSG_GS2CL_TRANSFORM_POWER_STONE_RESPONSE& response);
    void OnReceiveInstantBuildPowerTower(const Wire::MSG_GS2CL_INSTANT_BUILD_POWER_TOWER_RESPONSE& response);
    void OnReceiveCancelBuildPowerTower(const Wire::MSG_GS2CL_CANCEL_BUILD_POWER_TOWER_RESPONSE& response);
    void OnReceiveModifyPowerTowerNewflag(const Wire::MSG_GS2CL_MODIFY_POWER_TOWER_NEWFLAG_RESPONSE& response);
    void OnReceiveInstantFinishPowerTower(const Wire::MSG_GS2CL_INSTANT_FINISH_POWER_TOWER_RESPONSE& response);
    void OnScheduleDueEvent(const NotifyDueScheduleEvent& event);
    /// Appends the tower, or changes the one with its id.
    Tower Take(const std::shared_ptr<Wire::PowerTowerInfo>& info);
    /// Null, and nothing changes, unless the record names one of the list.
    Tower Change(const std::shared_ptr<Wire::PowerTowerInfo>& changes);
    /// Whether it was there.
    bool Drop(int id);

    // The player's attributes; nothing happens for a tower that is not placed.
    void BookIn(const PowerTowerInfo& tower);
    void BookOut(const PowerTowerInfo& tower);
    void CheckNewFlagCount();
    void Publish();

    Towers _allPowerTowers;
    std::unordered_map<int, Tower> _towersById;  ///< the same ones
    int _producingPowerTowerId = NoId;
    int _scheduleId = NoId;
    Utility::FiniteState<InitState> _state{InitState::Init};
    CommonUtility::EventSystem::SubscribableField<int> _newCount;
};
