#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "jobs/lines/ScheduleButtonType.h"
#include "world/fleets/Troop.h"

class FleetEvent;
class ShipSet;

/// How a troop is shown in lists.
struct TroopContent {
    std::string StringKey;  ///< of the text that says what it is doing
    int IconType = 0;       ///< the troop's type
    ScheduleButtonType ButtonType = ScheduleButtonType::None;
};

/// The player's presets, which the server keeps, his last fleet against each kind of alien, which the device keeps, and
/// his troops on the world map. The troops change only with the server's notices, never with an order or its answer.
class FleetSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::FleetSystem;

    /// Which stacks of ships a fleet takes first.
    enum class SortSetting {
        CapacityHigh = 0,
        CapacityLow = 1,  ///< but enough to carry what is wanted
        PowerHigh = 2,
    };
    static constexpr int NoShipLimit = -1;

    FleetSystem();

    /// The fleets against aliens are kept in the database, not only in memory.
    bool LocalSqlite = true;

    FleetGroup& FleetGroupInst() { return _fleetGroup; }
    TroopGroup& TroopGroupInst() { return _troopGroup; }
    const TroopGroup& TroopGroupInst() const { return _troopGroup; }

    /// Tells the server; the preset here is the caller's to change. When the server refuses, it counts again.
    void SaveFleet(int teamID, const Fleet& fleet);
    /// Null when none was sent against this kind of alien.
    std::shared_ptr<Fleet> GetAlienFleet(int id) const;
    void SaveFleetToSql(int id, std::shared_ptr<Fleet> fleet);

    /// Brings a TroopCaptainDetailEvent. The server is asked about a march only once per connection.
    void SendQueryCaptain(int kingdomId, std::uint64_t areaObjectId);

    // Orders. Nothing is checked here.
    /// The parameter is the cost of an attack on an alien or of a scout, who has no fleet, or the rally to join.
    void CreateTroop(std::uint64_t destinationID, int x, int y, ETroopType type, const Fleet* fleet, int param);
    /// Pairs of a resource's item id and its amount.
    void CreateTransport(std::uint64_t destinationID, int x, int y, const std::vector<std::pair<int, int>>& resources);
    /// Does nothing to a troop under way. For one that waits in a rally, the whole rally is called off.
    void RecallTroop(int troopID, int rallyID);
    /// Whatever it is doing.
    void SendRecallTroop(const Troop& troop);
    /// False when no such troop stands there.
    bool RecallArrivedTroop(int x, int y, ETroopType type);

    // The first with this destination, or null.
    std::shared_ptr<Troop> GetTroopByPosition(int x, int y, ETroopType type) const;
    std::shared_ptr<Troop> GetArrivedTroopByPosition(int x, int y, ETroopType type) const;
    /// All troops gather or reinforce in peace.
    bool CanTeleport() const;
    int TroopPower() const;
    int TroopShipCount() const;
    int WalkingTroopCount() const;
    /// The counts are added by ship id; empty slots have the id 0.
    void GetTroopShipDict(std::map<int, int>& shipDict, bool clear) const;

    /// One is made up for a pair that has none.
    TroopContent GetTroopContent(ETroopType type, ETroopStatus status) const;
    /// The first for a pair stays.
    void AddTroopContent(ETroopType type, ETroopStatus status, std::string key, ScheduleButtonType buttonType) const;

    // Composing a fleet from what is free.
    /// Captains and ships; answers whether it got any ships. With a load to carry other than 0, the two orders by
    /// cargo take no more ships than that needs.
    bool GenerateFleet(Fleet& targetFleet, int maxResourceSize, SortSetting sortSetting, int limitShipSize);
    /// The strongest; with `checkUsing` only those who are free.
    void GenerateFleetCaptain(Fleet& targetFleet, bool checkUsing = true);
    /// The ships alone, out of these. Answers whether there were any.
    bool GenerateFleetShips(Fleet& targetFleet, const ShipSet& ships, int maxResourceSize, SortSetting sortSetting,
                            int limitShipSize);
    /// How many ships one stack may have under the fleet's captains.
    int GetMaxFleetSize(const Fleet& targetFleet);

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    void OnRecvFleetEvent(const FleetEvent& event);
    void OnLoadPresets(const Wire::MSG_GS2CL_LOAD_DEFAULT_ARMY_SETTING_RESPONSE& response);
    void OnSavePreset(const Wire::MSG_GS2CL_SAVE_DEFAULT_ARMY_SETTING_RESPONSE& response);
    void OnLoadTroops(const Wire::MSG_GS2CL_LOAD_TROOPS_RESPONSE& response);
    void OnCreateTroop(const Wire::MSG_GS2CL_CREATE_TROOP_RESPONSE& response);
    void OnRecallTroop(const Wire::MSG_GS2CL_RECALL_TROOP_RESPONSE& response);
    void OnAddTroop(const Wire::MSG_GS2CL_ADD_TROOP_NOTIFY& notify);
    void OnModifyTroop(const Wire::MSG_GS2CL_MODIFY_TROOP_NOTIFY& notify);
    void OnRemoveTroop(const Wire::MSG_GS2CL_REMOVE_TROOP_NOTIFY& notify);
    void OnAddSchedule(const Wire::MSG_GS2CL_ADD_TROOP_SCHEDULE_NOTIFY& notify);
    void OnRemoveSchedule(const Wire::MSG_GS2CL_REMOVE_TROOP_SCHEDULE_NOTIFY& notify);
    void OnQueryCaptain(const Wire::MSG_GS2CL_QUERY_AREA_TROOP_CAPTAIN_RESPONSE& response);
    void AddSchedule(const std::shared_ptr<Wire::ScheduleInfo>& schedule);
    /// Whether the alliance's building or the member's port there takes no more reinforcements.
    bool IsGarrisonFull(std::uint64_t areaObjectId);

    // FleetSystemStorage.cpp
    void CreateTable();
    void LoadFleetFromSql();

    // FleetSystemOrders.cpp
    void SendRecallTroopInBattle(Troop& troop);

    FleetGroup _fleetGroup;
    TroopGroup _troopGroup;
    std::map<int, std::shared_ptr<Fleet>> _alienFleet;  ///< by the alien's row
    std::map<std::uint64_t, std::vector<std::shared_ptr<Wire::AreaTroopCaptainInfo>>> _troopCaptainDict;
    mutable std::map<std::pair<ETroopType, ETroopStatus>, TroopContent> _troopContentDict;  ///< filled as needed
    bool _hasPresets = false;                                                               ///< of this connection
};
