#pragma once

#include <optional>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "app/subsystems/NetworkSubsystemBase.h"
#include "events/properties/SubscribableField.h"
#include "net/queries/RequestWaitingObjectList.h"
#include "world/map/MapInfo.h"
#include "world/marches/March.h"
#include "world/marches/MarchModel.h"
#include "world/sync/WorldMapSearchInfo.h"

class KindomMapTileInfoUpdateEvent;
class LocalPmCmdEvent;
struct FakeMapInfo;
/// The values of MigratePacket::Type.
enum class MigrateType { eNONE, eNEWBIE };

/// Keeps tiles and marches in step with the part of a kingdom that the server shows.
///
/// The view is opened and moved with RequestWorldMapData. It comes back by itself after a new connection, and ends
/// with the world scene, which also empties both stores. Each message about objects ends in one
/// KindomMapTileInfoUpdateEvent (WorldMapSystemEvents.h); an object in it that makes no sense is logged and passed
/// over.
class WorldMapSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::WorldMapSystem;
    using Search = Utility::MemoryManagement::Counted<RequestWaitingObject<WorldMapSearchInfo>>;

    WorldMapSystem();

    MapInfo& WorldMapInfo() { return _mapInfoBody; }
    const MapInfo& WorldMapInfo() const { return _mapInfoBody; }
    const MarchModel& MarchModelInst() const { return _marches; }
    void ReadMapData(std::shared_ptr<const GridMap::MapData> mapData);

    // The view.
    /// The store's view port moves at once. Another kingdom is refused until the open one is left.
    void RequestWorldMapData(const WorldMapPosition& target);
    void RequestLeaveWorldMap();
    /// -1 while no view is open.
    int CurrentKingdom() const { return _lastSendPosition ? _lastSendPosition->k : -1; }
    /// What was asked for last. Without a view this is an error, and all is 0.
    WorldMapPosition LastPosition() const;
    /// The server had moved the capital by itself when the view was opened.
    bool IsSystemFly() const { return _isSystemFly; }

    /// Looks around a tile among what the store holds: the second list gets rich fields and large bases. Only when that
    /// finds nothing the server is asked, and the result is not null; it waits until a search of this type succeeds.
    Search RequestTileSearch(EAreaSearchType type, int level, int x, int y, std::vector<TileInfo*>& cacheInfos,
                             std::vector<TileInfo*>& cacheInfos2);
    /// `offset` kingdoms from `start` on. Ends in OnRecvKingdomListEvent.
    void RequestKingdomList(int start, int offset, bool getMax);
    /// The server chooses the place.
    void RequestMigrate(MigrateType type, int kingdom);

    /// The store knows nothing on the 2 × 2 tiles with this lowest corner.
    bool CheckTargetPositionCanPlaceCapital(int x, int y) const;
    /// How large a battle of so many units is shown, from 1 to 3.
    static int GetBattleExtent(int combatCount);
    /// Its objects never turn stale.
    void ReadFakeMapInfo(const FakeMapInfo& map);

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    using TileUpdate = KindomMapTileInfoUpdateEvent;
    using Pack = Wire::MSG_GS2CL_AREA_OBJECT_SYNC_PACK_NOTIFY;
    using BattleNotice = Wire::MSG_GS2CL_AREA_OBJECT_SYNC_BATTLE_NOTIFY;

    void ReopenView();
    void OnSceneChangeStart(Utility::Scene::SceneType from);
    void OnViewOpened(const Wire::MSG_GS2CL_PLAYER_INTO_AREA_RESPONSE& response);
    void OnViewMoved(const Wire::MSG_GS2CL_PLAYER_MOVE_AREA_RESPONSE& response);
    /// Answers whether the server's view has its lowest corner there now.
    bool TakeViewAnswer(int result, int anchorX, int anchorY);
    static Engine::Routine AskAgain(Engine::Ref<WorldMapSystem> self, WorldMapPosition place);

    // Objects.
    template <class Notice>
    void OnObject(const Notice& notice);
    void OnBattle(const BattleNotice& notice);
    void ApplyBattle(const BattleNotice& notice, TileUpdate& update);
    void OnRemoval(const Wire::MSG_GS2CL_AREA_OBJECT_SYNC_REMOVE_NOTIFY& notice);
    void OnFlag(const Wire::MSG_GS2CL_AREA_OBJECT_SYNC_GUILD_FLAG_NOTIFY& notice);
    void OnWeapon(const Wire::MSG_GS2CL_AREA_OBJECT_SYNC_WEAPON_NOTIFY& notice);
    void OnPack(const Pack& pack);
    /// What the batch should have brought and has not, outside the view before it.
    void ClearStale(const Pack& pack, std::int64_t stamp);
    /// Null outside the view port.
    TileInfo* TileInView(int x, int y) const;

    // In WorldMapSystemTroops.cpp.
    void OnTroop(const March::Notice& notice);
    void ApplyTroop(const March::Notice& notice, std::int64_t stamp);
    March::MarchRelation JudgeRelation(const March::Notice& troop, ETroopType type, March::MarchRelation before);
    /// The player's alliance or its relations have changed.
    void JudgeMarchesAgain();

    // In WorldMapSystemServices.cpp.
    void OnSearch(const Wire::MSG_GS2CL_AREA_SEARCH_RESPONSE& response);
    void OnKingdomList(const Wire::MSG_GS2CL_LOAD_KINGDOM_LIST_RESPONSE& response);
    void OnMigrate(const Wire::MSG_GS2CL_MIGRATE_RESPONSE& response);
    void OnAddAlienCommand(const LocalPmCmdEvent& command);
    void OnResourceTileCommand(const LocalPmCmdEvent& command);

    MapInfo _mapInfoBody;
    MarchModel _marches{*this};
    Utility::Scene::ChangeSceneListener _sceneChangeListener;
    std::optional<WorldMapPosition> _lastSendPosition;
    std::optional<WorldMapPosition> _lastRecvPosition, _curRecvPosition;  ///< lowest corners of the server's views
    int _serverViewPortSizeX = 0, _serverViewPortSizeY = 0;
    std::int64_t _updateCount = 1;  ///< the stamp of the next message
    RequestWaitingObjectList<int, WorldMapSearchInfo, Wire::MSG_GS2CL_AREA_SEARCH_RESPONSE> _searchInfoList;
    int _refusals = 0;            ///< of the view, one after another
    bool _viewIsRefused = false;  ///< the last request that should have opened it
    /// Requests for the view that have no answer yet.
    CommonUtility::EventSystem::SubscribableField<int> _moveRequestCount;
    bool _isSystemFly = false;
    bool _requestPositionReady = false;                  ///< the view was opened again after the connection
    std::uint64_t _lastFakeId = std::uint64_t(1) << 63;  ///< far from the server's ids
};
