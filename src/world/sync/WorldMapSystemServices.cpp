// Searches, kingdoms, and the developers' tools.

#include "app/CommonNames.h"
#include "app/settings/StaticGameSetting.h"
#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/WorldMapEvents.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"
#include "services/input/LocalPmCmdEvent.h"
#include "services/input/PmAddMessageEvent.h"
#include "services/time/WireTime.h"
#include "tables/world/AliensSettings.h"
#include "tables/world/ResourceTileSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"
#include "world/sync/FakeMapInfo.h"
#include "world/sync/WorldMapSystem.h"
#include "world/sync/WorldMapSystemEvents.h"

namespace {

/// In Unix seconds: what developers put on the map stays.
constexpr int EndOfMadeUpAliens = std::numeric_limits<std::int32_t>::max();

// Ordinary finds go to the first list of RequestTileSearch, Large ones to the second.
enum class SearchMatch { None, Ordinary, Large };

// Judges one tile from the store against a search. For strategic bases only the size counts and
// the level is ignored; a type without a branch here matches nothing.
SearchMatch MatchSearch(const TileInfo& tile, EAreaSearchType type, int level) {
    using enum EAreaSearchType;
    if (type == eSTRATEGIC_BASE && tile.HasGuildBuilding()) {
        const GuildBuildingTileInfo base = tile.GuildBuildingTileInfo();
        // A building that is no strategic base, or has no SpaceSetting, gets size 0 and so fits
        // neither list.
        const int size = base.IsStrategicBase() && base.SpaceSetting ? base.SpaceSetting->Size : 0;
        if (size == 2) return SearchMatch::Ordinary;
        if (size == 3) return SearchMatch::Large;
    } else if (type == eALIEN && tile.HasAlien()) {
        const AlienTileInfo alien = tile.AlienTileInfo();
        // An alien whose time has run out may still be in the store, so a fitting level alone is
        // not enough.
        if (alien.Setting->Level == level && alien.RestTime() > 0) return SearchMatch::Ordinary;
    } else if (type >= eFOOD && type <= eURANIUM && tile.HasResourceTile()) {
        const ResourceTileInfo field = tile.ResourceTileInfo();
        // The field type lies as far from eFARM as the search type lies from eFOOD: eFOOD gives
        // eFARM, the next search type the value after eFARM. Both enums must therefore keep the
        // same order from there to eURANIUM.
        const int resource = int(EResourceTileType::eFARM) + int(type) - int(eFOOD);
        if (field.Setting()->Level == level && field.Setting()->Type == resource)
            return field.IsSupper ? SearchMatch::Large : SearchMatch::Ordinary;
    }
    return SearchMatch::None;
}

/// The first two words of a command.
std::optional<WorldMapPosition> TileOfCommand(const LocalPmCmdEvent& command) {
    // Too few words, or a word that is no integer, gives no tile. Further words are left to the
    // caller, and the kingdom is not part of a command.
    if (command.paramList.size() < 2) return {};
    const auto x = Core::ParseInteger<int>(command.paramList[0]), y = Core::ParseInteger<int>(command.paramList[1]);
    return x && y ? std::optional(WorldMapPosition(*x, *y)) : std::nullopt;
}

// Builds one line for each value, first those of the field and then those of its miners.
std::string DescribeField(const ResourceTileInfo& field) {
    std::string text, prefix;
    // Takes text and prefix by reference, so that setting the prefix in the loop below changes the
    // label of every later line.
    const auto add = [&](const char* name, const auto& value) {
        text += Core::Format("\n {0}{1}: {2}", prefix, name, value);
    };
    add("AreaObjId", field.AreaObjId);
    add("CurrentGatherAmount", field.CurrentGatherAmount());
    add("CurrentGatherPercentage", field.CurrentGatherPercentage());
    add("CurrentRestAmount", field.CurrentRestAmount());
    add("GuildId", field.GuildId);
    add("GuildName", field.GuildName);
    add("IsRestoring", field.IsRestoring());
    add("IsSupper", field.IsSupper);
    add("MaxGatherAmount", field.MaxGatherAmount());
    add("ResourceTileId", field.ResourceTileId);
    add("RestRestoringTime", field.RestRestoringTime());
    add("RestTime", field.RestTime());
    add("TaxRate", field.TaxRate);
    add("TotalSpeed", field.TotalSpeed());
    // Miners are numbered from 0 in the order of the list, so the first one's speed appears as
    // "Miner0 speed".
    for (int index = 0; const auto& miner : field.Miners) {
        prefix = Core::Format("Miner{0} ", index++);
        add("CurrentGatherAmount", miner->CurrentGatherAmount);
        add("GatherAmount", miner->GatherAmount);
        add("RestTime", miner->RestTime);
        add("capacity", miner->capacity.Value());
        add("gathered_amount", miner->gathered_amount.Value());
        add("maxDuration", miner->maxDuration.Value());
        add("max_amount", miner->max_amount.Value());
        add("name", std::string(miner->name));
        add("speed", miner->speed.Value());
        add("startTimeOffset", miner->startTimeOffset.Value());
        add("troopSize", miner->troopSize.Value());
    }
    return text;
}

}  // namespace

// Searches.

void WorldMapSearchInfo::Update(const Wire::MSG_GS2CL_AREA_SEARCH_RESPONSE& dataSource) {
    HOTFIX(Update, dataSource);
    // A copy of its own, so that the result does not depend on how long the message lives.
    Info = std::make_shared<Wire::MSG_GS2CL_AREA_SEARCH_RESPONSE>(dataSource);
    _type = dataSource.areaSearchType;
}

// Goes through the stored tiles in a window as large as the server's view port, centred on the
// given tile. A hit answers at once through the lists and returns null; otherwise the caller gets
// an entry that OnSearch fills later.
WorldMapSystem::Search WorldMapSystem::RequestTileSearch(EAreaSearchType type, int level, int x, int y,
                                                         std::vector<TileInfo*>& cacheInfos,
                                                         std::vector<TileInfo*>& cacheInfos2) {
    HOTFIX(RequestTileSearch, type, level, x, y, cacheInfos, cacheInfos2);
    // Old entries have to go first, because empty lists are what decides below whether the server
    // is asked.
    cacheInfos.clear();
    cacheInfos2.clear();
    // The subtraction is done in 64 bits and then brought back into the range of int, so a tile
    // near the limits of int cannot overflow. With a view port 20 wide and x = 100, left is 90.
    const int left = Core::Saturate(std::int64_t(x) - _serverViewPortSizeX / 2);
    const int bottom = Core::Saturate(std::int64_t(y) - _serverViewPortSizeY / 2);
    for (const MapInfo::AccessPosition& position :
         _mapInfoBody.GetRangeAccessor(left, bottom, _serverViewPortSizeX, _serverViewPortSizeY)) {
        // The accessor also yields positions for which the store has no tile.
        const SearchMatch match = position.tileInfo ? MatchSearch(*position.tileInfo, type, level) : SearchMatch::None;
        if (match != SearchMatch::None)
            (match == SearchMatch::Large ? cacheInfos2 : cacheInfos).push_back(position.tileInfo);
    }
    // One hit in either list is enough; a large base alone also keeps the request from being sent.
    if (!cacheInfos.empty() || !cacheInfos2.empty()) return nullptr;

    const auto request = std::make_shared<Wire::MSG_CL2GS_AREA_SEARCH_REQUEST>();
    request->areaSearchType = type;
    request->level = level;
    request->positionX = x;
    request->positionY = y;
    Inquire(request);
    // Filed under the type alone, which is also the key OnSearch uses. Level and place are not
    // part of it.
    return _searchInfoList.Add(int(type));
}

// Sorts what the server found, fills the waiting results of that type and then tells the
// listeners. After a failure, or without a PlayerSystem, nothing is filled and no event goes out.
void WorldMapSystem::OnSearch(const Wire::MSG_GS2CL_AREA_SEARCH_RESPONSE& response) {
    HOTFIX(OnSearch, response);
    const auto* const player = GetOtherSystem<PlayerSystem>();
    if (response.nResult != EErrorCode::eEC_Success || !player) return;
    // Distance is measured from the player's own position, not from the tile that was searched
    // around. Squares give the same order as true distances: from home (10, 10) an object at (13,
    // 14) has 9 + 16 = 25 and comes before one at (10, 16) with 36. Equal distances keep the
    // server's order.
    const auto sortByDistance = [home = player->PlayerPosition().Value()](auto& found) {
        std::ranges::stable_sort(found, {}, [home](const auto& object) {
            const double dx = double(object->positionX) - home.x, dy = double(object->positionY) - home.y;
            return dx * dx + dy * dy;
        });
    };
    // The message itself is const, so the lists are sorted in a copy, which the event then shares.
    const auto sorted = std::make_shared<Wire::MSG_GS2CL_AREA_SEARCH_RESPONSE>(response);
    sortByDistance(sorted->alienList);
    sortByDistance(sorted->resourceTileList);
    sortByDistance(sorted->superResourceTileList);
    sortByDistance(sorted->strategicBaseList);
    sortByDistance(sorted->bigStrategicBaseList);
    // The waiting results are filled before the event is sent, so that a listener can already read
    // them.
    _searchInfoList.Update(sorted->areaSearchType, *sorted);
    usedEventSystem().SendEvent(WorldMapSearchRecvEvent::Allocate(sorted));
}

bool WorldMapSystem::CheckTargetPositionCanPlaceCapital(int x, int y) const {
    HOTFIX(CheckTargetPositionCanPlaceCapital, x, y);
    // A position without a tile counts as free, just like an empty tile, so a yes speaks only for
    // what the store holds.
    const auto isFree = [this](int column, int row) {
        const TileInfo* const tile = _mapInfoBody.GetTileInfoAt(column, row);
        return !tile || tile->IsEmpty();
    };
    // For (10, 20) these are (10, 20), (11, 20), (10, 21) and (11, 21).
    return isFree(x, y) && isFree(x + 1, y) && isFree(x, y + 1) && isFree(x + 1, y + 1);
}

int WorldMapSystem::GetBattleExtent(int combatCount) {
    HOTFIX_STATIC(WorldMapSystem, GetBattleExtent, combatCount);
    // Up to 4 units give 1, 5 to 8 give 2, and 9 or more give 3.
    return combatCount > 8 ? 3 : combatCount < 5 ? 1 : 2;
}

// Kingdoms.

void WorldMapSystem::RequestKingdomList(int start, int offset, bool getMax) {
    HOTFIX(RequestKingdomList, start, offset, getMax);
    // In this debug mode the server is not asked: a made-up list takes the same way as a real
    // answer, and start, offset and getMax have no effect.
    if (const auto* const build = Utility::StaticGameSetting::Instance();
        build && build->DebugSetting().KingdomUIDebugMode()) {
        constexpr int MadeUpKingdoms = 300;
        Wire::MSG_GS2CL_LOAD_KINGDOM_LIST_RESPONSE list;
        list.maxId = MadeUpKingdoms;
        // Ids run from 1 up to and including maxId.
        for (int id = 1; id <= MadeUpKingdoms; ++id)
            list.areas.emplace_back(std::make_shared<Wire::SeaArea>())->kingdomId = id;
        return OnKingdomList(list);
    }
    const auto request = std::make_shared<Wire::MSG_CL2GS_LOAD_KINGDOM_LIST_REQUEST>();
    request->startId = start;
    request->offset = offset;
    request->isGetMaxId = int(getMax);
    Inquire(request);
}

void WorldMapSystem::OnKingdomList(const Wire::MSG_GS2CL_LOAD_KINGDOM_LIST_RESPONSE& response) {
    HOTFIX(OnKingdomList, response);
    // The event gets its own copy, since the list may be a local one of RequestKingdomList.
    usedEventSystem().SendEvent(
        OnRecvKingdomListEvent::Allocate(std::make_shared<Wire::MSG_GS2CL_LOAD_KINGDOM_LIST_RESPONSE>(response)));
}

void WorldMapSystem::RequestMigrate(MigrateType type, int kingdom) {
    HOTFIX(RequestMigrate, type, kingdom);
    const auto request = std::make_shared<Wire::MSG_CL2GS_MIGRATE_REQUEST>();
    request->packet = std::make_shared<Wire::MigratePacket>();
    request->packet->kingdomId = kingdom;
    // Converted by number, so a value added to MigrateType needs the same number in
    // MigratePacket::Type.
    request->packet->type = Wire::MigratePacket::Type(type);
    SendAndShowLoadingMask(request);
}

void WorldMapSystem::OnMigrate(const Wire::MSG_GS2CL_MIGRATE_RESPONSE& response) {
    HOTFIX(OnMigrate, response);
    // Only a successful newbie migration is announced here; the packet may be null and is checked
    // before its type is read.
    if (response.nResult == EErrorCode::eEC_Success && response.packet &&
        response.packet->type == Wire::MigratePacket::Type::eNEWBIE)
        HintManager::PushHintMessage("{NewbieMigrate_Info_1}", {response.packet->kingdomId.Value()});
}

// The developers' tools.

/// addalientomap x y id
void WorldMapSystem::OnAddAlienCommand(const LocalPmCmdEvent& command) {
    HOTFIX(OnAddAlienCommand, command);
    constexpr int AlienId = 111;
    const auto tile = TileOfCommand(command);
    // The third word becomes the object's id on the map, not its kind, which is AlienId for each
    // of them.
    const auto id =
        command.paramList.size() > 2 ? Core::ParseInteger<std::uint64_t>(command.paramList[2]) : std::nullopt;
    if (!tile || !id) return;
    AlienTileInfo::Notice alien;
    alien.areaObjId = *id;
    alien.positionX = tile->x;
    alien.positionY = tile->y;
    alien.alienId = AlienId;
    // A notice counts its end from WireTimeStart, not from the Unix epoch. Were that start 1000,
    // the offset would be 2147483647 - 1000 = 2147482647.
    alien.finishTimeOffset = std::int32_t(EndOfMadeUpAliens - Utility::Time::WireTimeStart);
    auto update = TileUpdate::Allocate(true);
    // Takes its stamp from the count that the server's messages use, unlike ReadFakeMapInfo.
    update->AddUpdatTile(_mapInfoBody.SetAlienInfoToMap(alien, true, _updateCount++));
    usedEventSystem().SendEvent(std::move(update));
}

/// getresourcetileinfo x y
void WorldMapSystem::OnResourceTileCommand(const LocalPmCmdEvent& command) {
    HOTFIX(OnResourceTileCommand, command);
    const auto position = TileOfCommand(command);
    if (!position) return;
    const TileInfo* const tile = _mapInfoBody.GetTileInfoAt(position->x, position->y, false);
    // The Chinese texts say that the tile has no ResourceTileInfo, and that no TileInfo was found.
    usedEventSystem().SendEvent(PmAddMessageEvent::Allocate(
        tile && tile->HasResourceTile()
            ? DescribeField(tile->ResourceTileInfo())
            : Core::Format("{0}, x: {1}, y: {2}", tile ? "沒有ResourceTileInfo" : "找不到TileInfo", position->x,
                           position->y)));
}

void WorldMapSystem::ReadFakeMapInfo(const FakeMapInfo& map) {
    HOTFIX(ReadFakeMapInfo, map);
    auto update = TileUpdate::Allocate(true);
    // The current ticks are far above _updateCount, which starts at 1 and counts messages, so
    // these objects look newer than what a message brings.
    const std::int64_t stamp = Core::DateTime::Now().Ticks();
    // The id is raised before each use and never set back here, so the four lists share one run of
    // ids without repeats, even over several calls. The first is 2^63 + 1.
    for (const auto& [x, y, id, playerName, guildName] : map.fakeResourceTileInfos) {
        _mapInfoBody.SetResourceTileInfoToMapData(x, y, {++_lastFakeId, id, 0, false, playerName, guildName}, false,
                                                  stamp);
        update->AddUpdatTile(TileInView(x, y));
    }
    for (const auto& [x, y, id] : map.fakeGuerrillasInfos) {
        // Here the end is given in Unix seconds as it stands, whereas the notice in
        // OnAddAlienCommand needs an offset.
        _mapInfoBody.SetAlienInfoToMap(x, y, {++_lastFakeId, id, 0, EndOfMadeUpAliens}, false, stamp);
        update->AddUpdatTile(TileInView(x, y));
    }
    for (const auto& [x, y, level, name, guildName] : map.fakeCapitalInfos) {
        _mapInfoBody.SetCapitalInfoToMapData(x, y, {++_lastFakeId, level, name, guildName, 0}, false, stamp);
        update->AddUpdatTile(TileInView(x, y));
    }
    for (const auto& [x, y, id, guildName, level] : map.fakeGuildBuildingInfos) {
        _mapInfoBody.SetGuildBuildingInfoToMap(x, y, {++_lastFakeId, id, level, guildName, 0}, false, stamp);
        update->AddUpdatTile(TileInView(x, y));
    }
    // Tiles outside the view port come back null from TileInView and are not counted, so a map
    // that lies wholly outside causes no event.
    if (update->TileCount() > 0) usedEventSystem().SendEvent(std::move(update));
}
