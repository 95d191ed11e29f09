#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "app/subsystems/RequestMark.h"
#include "core/types/OrderedMap.h"
#include "protocol/messages/Forward.h"
#include "ships/ShipEquipment.h"
#include "ships/ShipSet.h"

class NotifyShipDueScheduleEvent;
class PartInfoBind;
class ScheduleInfoBind;

/// What a shipyard is working on.
struct ShipScheduleInfo {
    std::shared_ptr<ShipSetInfo> ShipInfo;  ///< in an upgrade the ships as they were before
    int ScheduleId = 0;
};

/// The player's ships by what they are doing, their equipment, and the work of his shipyards. Only the server's list
/// and its notices change the ships, never an answer. The countdowns are ScheduleSystem's.
class ShipSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::ShipSystem;

    using Work = std::shared_ptr<ShipScheduleInfo>;
    /// By ship id.
    using Counts = std::map<int, int>;

    ShipSystem();

    // The ships.
    /// Those that are idle at home.
    const ::ShipSet& ShipSet() const { return _shipSet; }
    const ::ShipSet& ShipInUpgradeSet() const { return _shipInUpgradeSet; }
    const ::ShipSet& ShipDamagedSet() const { return _shipDamaged; }
    const ::ShipSet& ShipRepairingSet() const { return _shipRepairing; }
    const ::ShipSet& ShipInShelter() const { return _shipInShelter; }
    const ::ShipSet& ShipBattlingSet() const { return _shipBattling; }
    const ::ShipSet& ShipOutside() const { return _shipOutside; }
    /// Of those at home that are whole.
    int ShipPower() const;
    void RequestShipInfo();

    // The shipyards, by their building spaces.
    /// Each is null where there is none.
    void GetShipYardWorkQueue(int spaceId, std::shared_ptr<ScheduleInfoBind>& scheduleInfo, Work& workingInfo);
    std::vector<Work> GetAllShipSchedule() const;
    std::optional<int> GetSpaceIdFromScheduleId(int scheduleId) const;
    /// 0 for an idle one.
    int GetScheduleIdFromSpaceId(int spaceId) const;
    // The gold is only reported; the server works out the price.
    void RequestProduceShip(int spaceId, int shipId, int count, bool immediately, int gold);
    void RequestUpgradeShip(int spaceId, int shipId, int count, bool immediately, int gold);
    void RequestDestroyShip(int spaceId, int shipId, int count);
    /// One at a time: the answer does not name the space.
    void RequestCancelSchedule(int spaceId);
    void RequestInstanceFinish(int spaceId);

    // The shelter.
    void RequestHideShip(const std::vector<std::shared_ptr<Wire::ShipInfo>>& army, int duration);
    void RequestCancelHideShip();

    // Repairs. False, and nothing is sent, unless there are ships and all of them are damaged.
    bool RequestRepairShip(const Counts& ships);
    bool RequestRepairShipFinishAtOnce(const Counts& ships, int gold);
    /// Not while a repair runs.
    bool RequestDestroyRepairShip(const Counts& ships);
    // False unless a repair runs.
    bool RequestFinishRepairShipInstantly();
    bool RequestCancelRepairingShip();

    // The equipment.
    ::ShipEquipment& ShipEquipment() { return _shipEquipment; }
    const ::ShipEquipment& ShipEquipment() const { return _shipEquipment; }
    void RequestEquipment();
    void RequestEquipmentEquip(EShipType type, int slotId, int uniqueId);
    /// Empties the slot in which this part belongs.
    void RequestUnEquipment(int partId);
    /// The parts that the ships of a type carry, by their slots.
    std::vector<std::shared_ptr<PartInfoBind>> GetFittedParts(EShipType type);
    bool IsPartInUse(int uId) const;
    EShipType GetPartUseInShipType(int uId) const;
    void RemoveAllEquipPart();
    /// Of all parts that he owns, fitted or not.
    int AllPartPower();
    /// Of the fitted parts, for each type that has an entry.
    std::map<EShipType, int> GetShipPartPowerDict();

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    void CheckReady();
    void OnShipInfo(const Wire::MSG_GS2CL_SHIP_INFO_RESPONSE& response);
    void OnShipUpdate(const Wire::MSG_GS2CL_SHIP_UPDATE_NOTIFY& notify);
    /// In the order of EArmyState.
    std::array<::ShipSet*, 7> Sets();
    void UpdateShips(const Wire::ShipArmyInfo& army);

    // ShipSystemWork.cpp
    void OnProduceShip(const Wire::MSG_GS2CL_SHIP_PRODUCE_RESPONSE& response);
    void OnUpgradeShip(const Wire::MSG_GS2CL_SHIP_UPGRADE_RESPONSE& response);
    /// False when no work has begun or was done.
    bool TakeWork(const auto& response, int levelsGained);
    void AddWork(int spaceId, int shipId, int count, int scheduleId);
    void OnDestroyShip(const Wire::MSG_GS2CL_SHIP_DESTROY_RESPONSE& response);
    void OnCancelSchedule(const Wire::MSG_GS2CL_SHIP_CANCEL_SCHEDULE_RESPONSE& response);
    void OnHideShip(const Wire::MSG_GS2CL_SHIP_HIDE_RESPONSE& response);
    void OnCancelHideShip(const Wire::MSG_GS2CL_SHIP_CANCEL_HIDE_RESPONSE& response);
    void OnRepairShip(const Wire::MSG_GS2CL_REPAIR_SHIP_RESPONSE& response);
    void OnRepairInstantFinish(const Wire::MSG_GS2CL_REPAIR_INSTANT_FINISH_RESPONSE& response);
    void OnRepairCancel(const Wire::MSG_GS2CL_REPAIR_CANCEL_RESPONSE& response);
    void OnDestroyDamagedShip(const Wire::MSG_GS2CL_REPAIR_DESTROY_DAMAGED_SHIP_RESPONSE& response);
    void OnRepairFinishAtOnce(const Wire::MSG_GS2CL_REPAIR_SHIP_FINISH_AT_ONCE_RESPONSE& response);
    void OnRecvDueScheduleEvent(const NotifyShipDueScheduleEvent& event);
    bool IsRepairing();
    void AddSchedule(const std::shared_ptr<Wire::ScheduleInfo>& schedule);
    /// False without the schedules.
    bool RemoveSchedule(int scheduleId);
    template <class Request>
    bool SendForDamaged(const Counts& ships, EMsgType answer);

    // ShipSystemEquipment.cpp
    void OnEquipment(const Wire::MSG_GS2CL_EQUIPMENT_RESPONSE& response);
    void OnEquip(const Wire::MSG_GS2CL_EQUIPMENT_EQUIP_RESPONSE& response);

    ::ShipEquipment _shipEquipment;
    Subsystems::RequestMark _isFitting;  ///< a part, with the last request
    ::ShipSet _shipSet, _shipInUpgradeSet, _shipInShelter, _shipDamaged, _shipRepairing, _shipBattling, _shipOutside;
    Core::OrderedMap<int, Work> _shipyardScheduleQueues;  ///< by space
    int _requestCancelScheduleSpaceId = -1;
    bool _isEquipmentReady = false, _isShipReady = false;
    bool _initialized = false;  ///< this connection's first requests have gone out
};
