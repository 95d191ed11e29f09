#pragma once

#include <array>
#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "defences/wall/AmmoBind.h"
#include "defences/wall/BattlePriorityBind.h"
#include "defences/wall/GateBind.h"

class LocalPmCmdEvent;

namespace TableManager {
class TowerSetting;
}

/// The defence of the port: the gate with its captains, four towers with their ammunition, and the priorities. It is
/// ready as soon as it has asked for them; the events of CityDefenceEvents.h tell what comes.
class CityWallSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::CityWallSystem;
    static constexpr int MAX_CAPTAIN_COUNT = 5;

    using Tower = std::shared_ptr<Wire::Tower>;
    using TowersByType = std::map<int, const TableManager::TowerSetting*>;

    CityWallSystem();

    // The gate is unknown until the port has its place in a kingdom.
    std::shared_ptr<const GateBind> Gate() const { return _gate; }
    const AmmoBind& Ammo() const { return _ammo; }
    bool IsGateFull() const;
    bool IsAmmoFull() const;
    // Of the jobs that restore them; 0 without one.
    int gateScheduleId = 0;
    int ammoScheduleId = 0;
    // For gold.
    void SendInstantGateRecover();
    void SendInstantAmmoRecover();

    /// By slot; 0 for an empty one.
    const std::vector<int>& CaptainIds() const { return _captainIds; }
    /// Each slot has its captain.
    bool IsCaptainEquiped() const;
    void SendCaptainSetting(const std::vector<int>& captainIdx);

    // Null until they are known; type 0 is an empty slot. A tower always has the highest level that is unlocked for its
    // type, whatever its record says.
    const Tower& Tower1() const { return _towers[0]; }
    const Tower& Tower2() const { return _towers[1]; }
    const Tower& Tower3() const { return _towers[2]; }
    const Tower& Tower4() const { return _towers[3]; }
    /// The highest unlocked row of each type; good until the next call of this or of the two below.
    const TowersByType& GetTowerMaxLevel();
    /// The models on the wall, by slot.
    std::array<int, 4> GetTowerInCityResourceID();
    /// How many towers the four slots stand for.
    int GetTowerPowerCount();
    void SendTowerSetting(int t1, int t2, int t3, int t4);

    /// The player's choice is written here and then sent. A refusal brings back what the server last accepted.
    BattlePriorityBind& BattlePriority() { return _battlePriority; }
    void SendBattlePriority();

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    void RequestGateInfo();
    /// By slot; null for one without a tower that is unlocked.
    std::array<const TableManager::TowerSetting*, 4> TowerRows();
    /// A research may have raised a tower.
    void OnTechRefresh();
    /// What the server has not told yet must not be overwritten; the player is asked to try again.
    static bool MayReplace(bool isKnown);
    void AnnounceTowers(std::optional<int> changedSlot);
    /// Hands the job on, if there is one, and answers its id.
    int TakeSchedule(const std::shared_ptr<Wire::ScheduleInfo>& schedule);
    template <class Message>
    void TakeGate(const Message& message);
    template <class Message>
    void TakeAmmo(const Message& message);

    void OnGateResponse(const Wire::MSG_GS2CL_GATE_INFO_RESPONSE& response);
    template <class Response>
    void OnCaptainResponse(const Response& response);
    void OnGetTowerResponse(const Wire::MSG_GS2CL_GATE_GET_TOWER_RESPONSE& response);
    void OnSetTowerResponse(const Wire::MSG_GS2CL_GATE_SET_TOWER_RESPONSE& response);
    void OnGetPriorityResponse(const Wire::MSG_GS2CL_GATE_GET_BATTLE_PRIORITY_RESPONSE& response);
    void OnSetPriorityResponse(const Wire::MSG_GS2CL_GATE_SET_BATTLE_PRIORITY_RESPONSE& response);
    void OnGateRecovered(const Wire::MSG_GS2CL_GATE_INSTANT_RECOVER_RESPONSE& response);
    void OnAmmoRecovered(const Wire::MSG_GS2CL_GATE_AMMO_INSTANT_RECOVER_RESPONSE& response);
    void OnCapitalCreatedEvent();
    void HandlePmCmd(const LocalPmCmdEvent& event);

    const std::shared_ptr<GateBind> _gate = std::make_shared<GateBind>();
    AmmoBind _ammo{*this};
    std::vector<int> _captainIds;
    std::array<Tower, 4> _towers;
    std::array<int, 4> _announcedModels{};
    TowersByType _towerTypeToMaxLVSetting;
    BattlePriorityBind _battlePriority;
    BattlePriorityBind _lastBattlePriority;          ///< as the server has them
    std::deque<BattlePriorityBind> _sentPriorities;  ///< not answered yet, the oldest first
    // What was asked for on this connection.
    bool _initSystemDone = false;
    bool _requestGateInfoReady = false;
    // What was told on it.
    bool _knowsCaptains = false, _knowsTowers = false, _knowsPriorities = false;
};
