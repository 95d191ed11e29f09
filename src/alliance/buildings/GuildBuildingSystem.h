#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "alliance/buildings/GuildBuildingInfo.h"
#include "alliance/buildings/GuildBuildingReinforceInfo.h"
#include "alliance/buildings/GuildBuildingSpaceInfo.h"
#include "alliance/buildings/SuperMineInfoList.h"
#include "app/subsystems/NetworkSubsystemBase.h"
#include "core/state/FiniteState.h"
#include "net/queries/RequestWaitingObjectList.h"

class BonusBook;

/// The buildings of the player's alliance and the strategic bases, kept in step with the server. The abilities of the
/// buildings that stand count among the player's attributes.
///
/// In an alliance it is ready once both lists are answered. Requests check nothing and wait behind the mask; every
/// change ends in an event (GuildBuildingEvents.h). A record that the tables cannot explain is logged and passed over.
class GuildBuildingSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::GuildBuildingSystem;

    /// Updated in place while the alliance has it.
    using Building = std::shared_ptr<GuildBuildingInfo>;
    using Space = std::shared_ptr<GuildBuildingSpaceInfo>;
    template <class Answer>
    using Query = Utility::MemoryManagement::Counted<RequestWaitingObject<Answer>>;

    GuildBuildingSystem();
    ~GuildBuildingSystem() override;

    // The first one that came, or null.
    Building GetGuildBuildingInfo(int worldBuildingId) const;
    Building GetGuildBuildingInfo(std::uint64_t areaObjId) const;
    Building GetGuildBuildingInfoById(int id) const;
    /// The alliance has it, and its abilities count in full.
    bool IsActive(int worldBuildingId) const;
    // These empty the list first.
    void GetGuildBuildingInfos(int worldBuildingId, std::vector<Building>& list) const;
    /// By an EWorldBuildingType, the smallest first.
    void GetGuildBuildingInfoByType(int type, std::vector<Building>& list) const;
    void GetAllBuildingInfos(std::vector<Building>& list) const;
    /// They outlast the membership.
    const std::vector<Space>& SpaceInfos() const { return _spaceInfos; }

    // Without gold the alliance pays. All answer true.
    bool RequestBuild(int buildingId, int x, int y, bool isUseGold, int goldCost);
    bool RequestRemoveBuilding(std::uint64_t areaObjectId);
    bool RequestExtinguishBuilding(std::uint64_t areaObjectId, bool isUseGold, int goldCost);
    bool RequestRepairBuilding(std::uint64_t areaObjectId, bool isUseGold, int goldCost);

    Query<GuildBuildingReinforceInfo> RequestReinforceInfo(std::uint64_t areaObjectId);
    /// Null outside an alliance.
    Query<SuperMineInfoList> RequestSuperMineInfoList();
    void RequestGuildBuilding();
    void RequestSpace();

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    enum class InitState { LoadBuilding, LoadSpace, Ready };
    using Packet = std::shared_ptr<Wire::GuildBuildingPacket>;

    void OnJoinedGuild();
    void OnLeftGuild();

    void OnLoadBuildings(const Wire::MSG_GS2CL_LOAD_GUILD_BUILDING_RESPONSE& response);
    void OnConstruct(const Wire::MSG_GS2CL_CONSTRUCT_GUILD_BUILDING_RESPONSE& response);
    void OnRemove(const Wire::MSG_GS2CL_REMOVE_GUILD_BUILDING_RESPONSE& response);
    void OnExtinguish(const Wire::MSG_GS2CL_EXTINGUISH_GUILD_BUILDING_RESPONSE& response);
    void OnRepair(const Wire::MSG_GS2CL_REPAIR_GUILD_BUILDING_RESPONSE& response);
    void OnBuildingChanged(const Wire::MSG_GS2CL_GUILD_BUILDING_CHANGE_NOTIFY& notify);
    void OnReinforcements(const Wire::MSG_GS2CL_LOAD_GUILD_BUILDING_REINFORCEMENTS_RESPONSE& response);
    void OnSuperMines(const Wire::MSG_GS2CL_RESOURCE_TILE_QUERY_TILE_LIST_RESPONSE& response);
    void OnLoadSpaces(const Wire::MSG_GS2CL_LOAD_STRATEGIC_BASE_RESPONSE& response);
    void OnSpaceAdded(const Wire::MSG_GS2CL_ADD_STRATEGIC_BASE_NOTIFY& notify);
    void OnSpaceRemoved(const Wire::MSG_GS2CL_REMOVE_STRATEGIC_BASE_NOTIFY& notify);
    void OnSpaceUpdated(const Wire::MSG_GS2CL_UPDATE_STRATEGIC_BASE_NOTIFY& notify);

    /// Updates the record with the packet's id or adds one, and books what it gives now. False for a bad packet.
    bool Apply(const Wire::GuildBuildingPacket& packet);
    void ApplyToHeld(const Packet& packet);
    void Drop(const Building& building);
    /// In place of what it gave before.
    void Grant(const GuildBuildingInfo& building);
    void Revoke(const GuildBuildingInfo& building);
    /// False for a bad packet.
    bool AddSpace(const Wire::StrategicBasePacket& packet);
    /// The first in the packet's place, or null.
    Space FindSpace(const std::shared_ptr<Wire::StrategicBasePacket>& packet) const;

    std::vector<Building> _allGuildBuildingInfos;  ///< in the order of their coming; no two with the same id
    std::vector<Space> _spaceInfos;
    RequestWaitingObjectList<std::uint64_t, GuildBuildingReinforceInfo,
                             Wire::MSG_GS2CL_LOAD_GUILD_BUILDING_REINFORCEMENTS_RESPONSE>
        _reinforceDataList{10};
    RequestWaitingObjectList<int, SuperMineInfoList, Wire::MSG_GS2CL_RESOURCE_TILE_QUERY_TILE_LIST_RESPONSE>
        _superMineInfoList{2};
    Utility::FiniteState<InitState> _initState{InitState::LoadBuilding};
    std::unique_ptr<BonusBook> _bonuses;
};
