/*
 * Keeps the client's picture of the world map in step with the server. RequestWorldMapData opens
 * or moves the view, TakeViewAnswer tracks the answers and asks again after a refusal, and packs
 * and single notices place objects, battles and marches and announce the changed tiles. Much hangs
 * on _lastSendPosition: while it is empty no view is open, and late packs and object notices are
 * dropped. Each pack or object notice takes a rising stamp, by which ClearStale tells what a pack
 * has confirmed from what is out of date.
 */
#include "world/sync/WorldMapSystem.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/flags/FlagManager.h"
#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SubsystemClasses.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/GuildEvents.h"
#include "events/catalogue/GuildRelationEvents.h"
#include "events/catalogue/WorldMapEvents.h"
#include "events/properties/PropertyManager.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "player/system/PlayerSystemEvents.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"
#include "render/grid/MapData.h"
#include "services/input/LocalPmCmdEvent.h"
#include "world/sync/WorldMapSystemEvents.h"
#include "world/weapons/WorldMapWeaponTarget.h"

using Utility::Scene::SceneType;

REGISTER_SUBSYSTEM(WorldMapSystem);

namespace {

constexpr int ViewPortReach = ConstantDefine::WorldMapViewPortSize, KeptSearches = 10;

// These overloads give the map's setters one name, so that OnObject and OnPack can treat all kinds
// of notice alike. The result may be null.
TileInfo* PlaceOnMap(MapInfo& map, const CapitalTileInfo::Notice& notice, bool updateFromNotify, std::int64_t stamp) {
    return map.SetCapitalInfoToMapData(notice, updateFromNotify, stamp);
}
TileInfo* PlaceOnMap(MapInfo& map, const AlienTileInfo::Notice& notice, bool updateFromNotify, std::int64_t stamp) {
    return map.SetAlienInfoToMap(notice, updateFromNotify, stamp);
}
TileInfo* PlaceOnMap(MapInfo& map, const ResourceTileInfo::Notice& notice, bool updateFromNotify, std::int64_t stamp) {
    return map.SetResourceTileInfoToMapData(notice, updateFromNotify, stamp);
}
TileInfo* PlaceOnMap(MapInfo& map, const GuildBuildingTileInfo::Notice& notice, bool updateFromNotify,
                     std::int64_t stamp) {
    // An out_of_range from one building is logged and turned into null, so that it does not stop
    // the rest of a pack.
    try {
        return map.SetGuildBuildingInfoToMap(notice, updateFromNotify, stamp);
    } catch (const std::out_of_range& unknownState) {
        Debug::LogError(unknownState.what());
        return nullptr;
    }
}

/// Columns or rows, without the last. Wide enough for whatever a server may send.
struct TileSpan {
    std::int64_t first, end;

    bool Contains(int tile) const { return tile >= first && tile < end; }
    /// The tiles that both have; it may end before it begins.
    TileSpan Within(const TileSpan& other) const { return {std::max(first, other.first), std::min(end, other.end)}; }
};

TileSpan SpanFrom(int first, int length) {
    // Widened before the addition, since 2147483647 + 10 would overflow an int. A span from 5 with
    // length 3 holds 5, 6 and 7.
    return {first, std::int64_t(first) + length};
}

}  // namespace

WorldMapSystem::WorldMapSystem()
    : NetworkSubsystemBase(SystemId), _mapInfoBody(KingdomLength, ViewPortReach), _searchInfoList(KeptSearches) {
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
}

void WorldMapSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&WorldMapSystem::OnViewOpened);
    Handle(&WorldMapSystem::OnViewMoved);
    Handle(&WorldMapSystem::OnBattle);
    AddConcentratingMessage(EMsgType::MSG_GS2CL_WORLD_BATTLE_RESPONSE);
    Handle(&WorldMapSystem::OnPack);
    Handle(&WorldMapSystem::OnObject<CapitalTileInfo::Notice>);
    Handle(&WorldMapSystem::OnObject<AlienTileInfo::Notice>);
    Handle(&WorldMapSystem::OnObject<ResourceTileInfo::Notice>);
    Handle(&WorldMapSystem::OnObject<GuildBuildingTileInfo::Notice>);
    Handle(&WorldMapSystem::OnRemoval);
    Handle(&WorldMapSystem::OnTroop);
    Handle(&WorldMapSystem::OnFlag);
    Handle(&WorldMapSystem::OnSearch);
    Handle(&WorldMapSystem::OnWeapon);
    Handle(&WorldMapSystem::OnKingdomList);
    Handle(&WorldMapSystem::OnMigrate);

    usedPropertyManager().AddProperty(PropertyKey::WorldMapLoading, _moveRequestCount);
    _sceneChangeListener.OnStart = {this, [this](SceneType from, SceneType, const auto&) { OnSceneChangeStart(from); }};
    if (SceneManager* const scenes = SceneManager::Instance()) scenes->AddSceneChangeListener(_sceneChangeListener);
    EventSystem& bus = usedEventSystem();
    bus.RegisterListenerWithTagAndObject(&WorldMapSystem::OnAddAlienCommand, this, std::string("addalientomap"));
    bus.RegisterListenerWithTagAndObject(&WorldMapSystem::OnResourceTileCommand, this,
                                         std::string("getresourcetileinfo"));
    // DoInitProcess may call ReopenView before the player has a capital, so the creation of one
    // gives it another try.
    bus.RegisterListenerWithObject<PlayerCapitalCreatedEvent>(&WorldMapSystem::ReopenView, this);
    bus.RegisterListenerWithObject<RefreshAuthorityCountEvent>(&WorldMapSystem::JudgeMarchesAgain, this);
    bus.RegisterListenerWithObject<RelationChangeEvent>(&WorldMapSystem::JudgeMarchesAgain, this);
    bus.RegisterListenerWithObject<LevelGuildEvent>(&WorldMapSystem::JudgeMarchesAgain, this);
}

// Undoes what OnAttached registered outside this object; otherwise the event system and the scene
// manager would go on calling it.
void WorldMapSystem::OnDetached() {
    HOTFIX(OnDetached);
    usedEventSystem().UnregisterAll(this);
    if (SceneManager* const scenes = SceneManager::Instance()) scenes->RemoveSceneChangeListener(_sceneChangeListener);
    usedPropertyManager().RemoveProperty(PropertyKey::WorldMapLoading);
}

// Forgets what belonged to the old connection. _lastSendPosition is kept, because ReopenView needs
// it to ask for the same place again.
void WorldMapSystem::OnConnected() {
    HOTFIX(OnConnected);
    _requestPositionReady = _isSystemFly = false;
    _refusals = 0;
    _lastRecvPosition = _curRecvPosition = std::nullopt;
    _moveRequestCount.SetValue(0);
}

bool WorldMapSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    ReopenView();
    return true;
}

void WorldMapSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    using enum EMsgType;
    // Only a message with data reaches the handlers; below this line, messages without any are at
    // most logged.
    if (message.Data) return RouteMessage(message);
    constexpr std::array Missed{MSG_GS2CL_PLAYER_INTO_AREA_RESPONSE,      MSG_GS2CL_PLAYER_MOVE_AREA_RESPONSE,
                                MSG_GS2CL_AREA_OBJECT_SYNC_PACK_NOTIFY,   MSG_GS2CL_AREA_OBJECT_SYNC_GUILD_FLAG_NOTIFY,
                                MSG_GS2CL_AREA_OBJECT_SYNC_WEAPON_NOTIFY, MSG_GS2CL_AREA_SEARCH_RESPONSE,
                                MSG_GS2CL_LOAD_KINGDOM_LIST_RESPONSE,     MSG_GS2CL_MIGRATE_RESPONSE};
    const auto id = EMsgType(message.MessageId);
    if (id == MSG_GS2CL_AREA_OBJECT_SYNC_REMOVE_NOTIFY)
        Debug::Log("respond is null, MSG_GS2CL_AREA_OBJECT_SYNC_REMOVAL_NOTIFY");
    if (std::ranges::count(Missed, id) > 0) Debug::LogFormat("respond is null, {0}", Core::EnumText(id));
}

void WorldMapSystem::ReadMapData(std::shared_ptr<const GridMap::MapData> mapData) {
    HOTFIX(ReadMapData, mapData);
    _mapInfoBody.ReadMapData(std::move(mapData));
}

// The view.

void WorldMapSystem::RequestWorldMapData(const WorldMapPosition& target) {
    HOTFIX(RequestWorldMapData, target);
    const auto sendFor = [&](auto request) {
        request->positionX = target.x;
        request->positionY = target.y;
        Send(request, {}, false);
    };
    // A view is opened when there is none or the last one was refused, and otherwise moved. For
    // example, a first request for kingdom 3 opens it, a second one there moves it, and one for
    // kingdom 4 is logged and dropped with no state changed. RequestLeaveWorldMap has to come
    // before a change of kingdom.
    if (!_lastSendPosition || _viewIsRefused) {
        _viewIsRefused = false;
        const auto request = std::make_shared<Wire::MSG_CL2GS_PLAYER_INTO_AREA_REQUEST>();
        request->kingdomId = _mapInfoBody.CurrentKindomId = target.k;
        sendFor(request);
    } else if (_lastSendPosition->k == target.k) {
        sendFor(std::make_shared<Wire::MSG_CL2GS_PLAYER_MOVE_AREA_REQUEST>());
    } else {
        return Debug::LogErrorFormat("should not request different kingdom, position: {0}", target.ToString());
    }
    _moveRequestCount.SetValue(_moveRequestCount.Value() + 1);
    // Position and view port change at once, without waiting for the answer. AskAgain compares
    // against this position to see whether its request is still wanted.
    _lastSendPosition = target;
    _mapInfoBody.SetViewPort(target.x, target.y);
}

void WorldMapSystem::RequestLeaveWorldMap() {
    HOTFIX(RequestLeaveWorldMap);
    if (!_lastSendPosition) return;
    Send(std::make_shared<Wire::MSG_CL2GS_PLAYER_OUT_AREA_REQUEST>(), {}, true);
    // With these empty, packs still under way are ignored and the next request opens a view
    // instead of moving one.
    _lastSendPosition = _lastRecvPosition = _curRecvPosition = std::nullopt;
    _mapInfoBody.CurrentKindomId = -1;
}

WorldMapPosition WorldMapSystem::LastPosition() const {
    HOTFIX(LastPosition);
    // The error is only logged; the caller still gets a default position.
    if (!_lastSendPosition) Debug::LogError("error pos");
    return _lastSendPosition.value_or(WorldMapPosition());
}

void WorldMapSystem::ReopenView() {
    HOTFIX(ReopenView);
    const auto* const player = GetOtherSystem<PlayerSystem>();
    // Reopens at most once per connection. The flag is set only after a request was made, so a
    // call that comes too early leaves the way open for a later one.
    if (_requestPositionReady || !_lastSendPosition || !player || !player->IsReady() ||
        player->PlayerPosition().Value().k == 0)
        return;
    // The field is emptied before the call, so RequestWorldMapData takes the opening branch; with
    // the old position in place it would send a move for a view that the new connection has not
    // opened.
    RequestWorldMapData(*std::exchange(_lastSendPosition, std::nullopt));
    _requestPositionReady = true;
}

void WorldMapSystem::OnSceneChangeStart(SceneType from) {
    HOTFIX(OnSceneChangeStart, from);
    if (from != SceneType::WorldScene) return;
    RequestLeaveWorldMap();
    _mapInfoBody.Clear();
    _marches.ClearAll();
    _lastRecvPosition = _curRecvPosition = std::nullopt;
    // Stamps may start over only because map and marches were cleared just above. A leftover tile
    // stamped 50 would look newer than a pack stamped 2, and ClearStale would keep it.
    _updateCount = 1;
}

void WorldMapSystem::OnViewOpened(const Wire::MSG_GS2CL_PLAYER_INTO_AREA_RESPONSE& response) {
    HOTFIX(OnViewOpened, response);
    _viewIsRefused = !TakeViewAnswer(response.nResult, response.anchorPositionX, response.anchorPositionY);
    if (_viewIsRefused) return;
    // The size comes only with the opening answer. ClearStale uses it for the old view and the new
    // one alike.
    _serverViewPortSizeX = response.viewSizeX;
    _serverViewPortSizeY = response.viewSizeY;
    _isSystemFly = response.isSystemFly;
    if (_isSystemFly) usedEventSystem().SendEvent(PlayerSystemFlyEvent::Allocate(1, 1));
}

void WorldMapSystem::OnViewMoved(const Wire::MSG_GS2CL_PLAYER_MOVE_AREA_RESPONSE& response) {
    HOTFIX(OnViewMoved, response);
    if (TakeViewAnswer(response.nResult, response.anchorPositionX, response.anchorPositionY)) return;
    // Only this error makes the repeated request open a new view; after others the move itself is
    // repeated. The |= keeps a refusal that was noted earlier.
    _viewIsRefused |= response.nResult == EErrorCode::eEC_Area_NotInView;
}

bool WorldMapSystem::TakeViewAnswer(int result, int anchorX, int anchorY) {
    // Held at 0 or above, because AskAgain and OnConnected reset the count while answers may still
    // be on their way.
    _moveRequestCount.SetValue(std::max(_moveRequestCount.Value() - 1, 0));
    if (EErrorCode(result) != EErrorCode::eEC_Success) {
        // A timeout is left to whoever listens for the event. Other failures are retried here,
        // provided that a view is still wanted.
        if (EErrorCode(result) == EErrorCode::eEC_General_TaskTimeOut)
            usedEventSystem().SendEvent(WorldMapTimeOutEvent::Allocate());
        else if (_lastSendPosition)
            Engine::Runtime::Current().StartRoutine(AskAgain(this, *_lastSendPosition));
        return false;
    }
    _refusals = 0;
    // The current anchor becomes the previous one: after answers for (0, 0) and (10, 0), the last
    // is (0, 0) and the current (10, 0). ClearStale needs the previous one to know which tiles are
    // new in view.
    _lastRecvPosition = std::exchange(_curRecvPosition, WorldMapPosition(anchorX, anchorY));
    return true;
}

// Tries again after a refusal: the first five in a row wait one second each, the sixth and later
// ones ten. A successful answer starts the count afresh.
Engine::Routine WorldMapSystem::AskAgain(Engine::Ref<WorldMapSystem> self, WorldMapPosition place) {
    constexpr int PromptTries = 5;
    co_await Engine::RealSeconds(++self->_refusals <= PromptTries ? 1 : 10);
    // The system may be gone or disconnected after the wait, so both are checked. A different
    // position means that a newer request has replaced this one, and an empty one that the player
    // left the map.
    if (!self || !self->IsConnected() || self->_lastSendPosition != place) co_return;
    // The unanswered count starts over, so the request below brings it to 1.
    self->_moveRequestCount.SetValue(0);
    self->RequestWorldMapData(place);
}

// Objects.

template <class Notice>
void WorldMapSystem::OnObject(const Notice& notice) {
    if (!_lastSendPosition) return;
    auto update = TileUpdate::Allocate(false);
    // A single notice takes a stamp of its own, which makes its tile newer than any pack handled
    // before it.
    update->AddUpdatTile(PlaceOnMap(_mapInfoBody, notice, true, _updateCount++));
    usedEventSystem().SendEvent(std::move(update));
}

void WorldMapSystem::OnBattle(const BattleNotice& notice) {
    HOTFIX(OnBattle, notice);
    auto update = TileUpdate::Allocate(false);
    ApplyBattle(notice, *update);
    usedEventSystem().SendEvent(std::move(update));
}

// Adds the tile to the caller's update, so that a pack can report many battles in one tile event.
// The battle event still goes out once for each battle.
void WorldMapSystem::ApplyBattle(const BattleNotice& notice, TileUpdate& update) {
    _mapInfoBody.SetBattleInfoToMap(notice.positionX, notice.positionY, WorldMapBattleInfo(notice));
    update.AddUpdatTile(TileInView(notice.positionX, notice.positionY));
    usedEventSystem().SendEvent(WorldMapBattleUpdateEvent::Allocate());
}

void WorldMapSystem::OnRemoval(const Wire::MSG_GS2CL_AREA_OBJECT_SYNC_REMOVE_NOTIFY& notice) {
    HOTFIX(OnRemoval, notice);
    // Marches are tried first; an id that belonged to one is done with, and the tiles are left
    // alone.
    if (!notice.areaObjId.Specified() || _marches.DeleteMarch(notice.areaObjId)) return;
    const TileInfo* const anchor = _mapInfoBody.ClearAreaObjId(notice.areaObjId, true, TileInfo::ClearType::Normal);
    if (!anchor) return;
    auto update = TileUpdate::Allocate(false);
    update->AddUpdatTile(TileInView(anchor->X(), anchor->Y()));
    usedEventSystem().SendEvent(std::move(update));
}

void WorldMapSystem::OnFlag(const Wire::MSG_GS2CL_AREA_OBJECT_SYNC_GUILD_FLAG_NOTIFY& notice) {
    HOTFIX(OnFlag, notice);
    if (FlagManager* const flags = FlagManager::Instance()) flags->Generate(notice.flag, &usedEventSystem());
}

void WorldMapSystem::OnWeapon(const Wire::MSG_GS2CL_AREA_OBJECT_SYNC_WEAPON_NOTIFY& notice) {
    HOTFIX(OnWeapon, notice);
    WorldMapWeaponTarget target(notice);
    // Null for a target outside the view port. The event is sent all the same, so its listeners
    // must allow for that.
    target.Tile = TileInView(target.X, target.Y);
    usedEventSystem().SendEvent(WorldMapWeaponUseOnMapEvent::Allocate(std::move(target)));
}

void WorldMapSystem::OnPack(const Pack& pack) {
    HOTFIX(OnPack, pack);
    if (!_lastSendPosition) return;  // it was under way when the player left the map
    // The whole pack shares one stamp, so that ClearStale can tell the tiles it placed from older
    // ones.
    const std::int64_t stamp = _updateCount++;
    auto update = TileUpdate::Allocate(true);
    // Starts with every tile that the pack places; those with a battle in the same pack are taken
    // out, and the rest have theirs ended. With tiles A and B and a battle at A, only B is told
    // that its battle is over.
    std::set<TileInfo*> peaceful;
    const auto placeAll = [&](const auto& notices) {
        for (const auto& notice : notices) {
            TileInfo* const tile = PlaceOnMap(_mapInfoBody, *notice, false, stamp);
            update->AddUpdatTile(tile);
            if (tile) peaceful.insert(tile);
        }
    };
    placeAll(pack.capitals);
    placeAll(pack.aliens);
    placeAll(pack.resourceTiles);
    placeAll(pack.guildBuildings);
    for (const auto& troop : pack.troops) ApplyTroop(*troop, stamp);
    for (const auto& battle : pack.battles) {
        ApplyBattle(*battle, *update);
        TileInfo* const tile = TileInView(battle->positionX, battle->positionY);
        // A battle may be reported on a tile that refers to another one, so the reference is
        // followed before looking in the set. A null tile removes nothing, since none is ever
        // added.
        peaceful.erase(tile && tile->RelativeTileInfo ? tile->RelativeTileInfo : tile);
    }
    for (TileInfo* const tile : peaceful) _mapInfoBody.EndBattle(*tile);
    for (const auto& flag : pack.guildFlags) OnFlag(*flag);
    for (const auto& weapon : pack.weapons) OnWeapon(*weapon);
    // Must follow the placing above, because a tile without this stamp counts as out of date.
    ClearStale(pack, stamp);
    if (update->TileCount() > 0) usedEventSystem().SendEvent(std::move(update));
}

void WorldMapSystem::ClearStale(const Pack& pack, std::int64_t stamp) {
    HOTFIX(ClearStale, pack, stamp);
    constexpr TileSpan FromZeroOn{0, INT64_MAX};
    // A view at the edge may begin below zero: from -5 with a size of 20, the tiles 0 to 14
    // remain.
    const TileSpan newX = SpanFrom(pack.positionX, _serverViewPortSizeX).Within(FromZeroOn);
    const TileSpan newY = SpanFrom(pack.positionY, _serverViewPortSizeY).Within(FromZeroOn);
    // Without an earlier answer the span is empty and contains nothing, so the whole new view is
    // checked.
    const TileSpan oldX = _lastRecvPosition ? SpanFrom(_lastRecvPosition->x, _serverViewPortSizeX) : TileSpan{};
    const TileSpan oldY = _lastRecvPosition ? SpanFrom(_lastRecvPosition->y, _serverViewPortSizeY) : TileSpan{};
    // Cut down to the stretch that the client's own view port covers, as the server's view may
    // reach beyond it.
    const TileSpan columns = newX.Within(SpanFrom(_mapInfoBody.ViewPortLeft(), 2 * ViewPortReach));
    const TileSpan rows = newY.Within(SpanFrom(_mapInfoBody.ViewPortBottom(), 2 * ViewPortReach));

    // Spans that do not meet end before they begin, which would give a negative size below.
    if (columns.first < columns.end && rows.first < rows.end) {
        for (const auto& [x, y, tile] : _mapInfoBody.GetRangeAccessor(
                 int(columns.first), int(rows.first), int(columns.end - columns.first), int(rows.end - rows.first))) {
            // Tiles that were in the old view too are passed over. With a size of 20 and a move
            // from column 0 to 5 in the same rows, columns 5 to 19 are skipped and only 20 to 24
            // are checked.
            if (!tile || tile->IsEmpty() || (oldX.Contains(x) && oldY.Contains(y))) continue;
            if (tile->IsOccupiedByOtherTile() && !tile->RelativeTileInfo) {
                Debug::LogError("why happned here ???");
            } else if (tile->UpdateTime < stamp) {
                Debug::LogFormat("clear out date object, areaObject: {0}", tile->AreaObjId);
                // The tile came into view but the pack did not place it: it bears stamp 7, say,
                // while the pack has 9. An equal stamp would have kept it.
                _mapInfoBody.ClearAreaObjId(tile->AreaObjId, false, TileInfo::ClearType::All);
            }
        }
    }
    // Marches are checked against the server's full spans, not the cut ones, and even when no tile
    // was in range.
    _marches.CheckMarch(stamp, {float(newX.first), float(newY.first)}, {float(newX.end), float(newY.end)},
                        {float(oldX.first), float(oldY.first)}, {float(oldX.end), float(oldY.end)});
}

TileInfo* WorldMapSystem::TileInView(int x, int y) const {
    // The view port is tested first, so the map is asked only for tiles inside it. Callers must
    // expect null for places outside.
    return _mapInfoBody.IsInViewPort(x, y) ? _mapInfoBody.GetTileInfoAt(x, y) : nullptr;
}
