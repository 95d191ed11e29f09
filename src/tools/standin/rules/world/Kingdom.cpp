/*
 * Keeps the world map of a server and tells players what changes in the part that they watch. The
 * objects lie in stored lists; an index by id and a table of occupied tiles are built from them at
 * the start and kept in step when objects are added, announced or removed. Whoever changes an
 * object in place must announce it afterwards, since that moves its tiles and sends the notices.
 * Asking what is at a place, or watching an area, explores it first, which can put new objects
 * there.
 */
#include "tools/standin/rules/world/Kingdom.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/loop/Runtime.h"
#include "protocol/messages/Session.h"
#include "render/grid/MapData.h"
#include "tables/world/AliensSettings.h"
#include "tables/world/ResourceTileSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/player/Profile.h"
#include "world/map/GuildBuildingTileInfo.h"

namespace Standin {

namespace {

using TableManager::WorldBuildingSettings;

// Picks the list by its element type, which works because no two lists hold the same type. A new
// kind of object has to be added to the tie.
template <class Object>
std::vector<std::shared_ptr<Object>>& ListIn(Kingdom::Objects& all) {
    return std::get<std::vector<std::shared_ptr<Object>>&>(
        std::tie(all.capitals, all.resourceTiles, all.aliens, all.guildBuildings, all.troops));
}

int SideOf(const MapCapital&) {
    return WorldBuildingSettings::CapitalSize();
}
int SideOf(const MapField& field) {
    const TableManager::ResourceFieldSetting* row = TableManager::ResourceTileSettings::Get(field.tileId);
    // Super fields have a table of their own. If it has no such row, the field is 1 wide, whatever
    // the ordinary table says.
    if (field.isSuper == 1) row = TableManager::SuperResourceTileSettings::Get(field.tileId);
    return row ? row->Area : 1;
}
int SideOf(const MapAlien& alien) {
    const auto* const row = TableManager::AliensSettings::Get(alien.alienId);
    return row ? row->Area : 1;
}
int SideOf(const MapBuilding& building) {
    // An id of 0 means that the size has to be found by way of the space type.
    const int id = building.buildingId != 0 ? building.buildingId.Value()
                                            : GuildBuildingTileInfo::GetBuildingIdBySpaceType(building.spaceType);
    const auto* const row = WorldBuildingSettings::Get(id);
    return row ? row->Size : 1;
}

template <class Object>
Square SquareOf(const Object& object) {
    return {object.positionX, object.positionY, SideOf(object)};
}
// A march occupies no tile. Remove and PlaceOf tell it from the other objects by this size of 0.
Square SquareOf(const MapMarch&) {
    return {.size = 0};
}

/// Without one it meets nothing.
Square TerritoryOf(const MapBuilding& building) {
    const auto* const row = WorldBuildingSettings::Get(building.buildingId);
    return row ? AreaAround(*row, building.positionX, building.positionY) : Square{.size = 0};
}

/// The client keeps what a notice leaves out, so lists that are empty must be told as such.
void MarkListsPresent(MapField& field) {
    field.minerCount = std::int32_t(field.miners.size());
    field.guildAreaCount = std::int32_t(field.guildAreaInfoes.size());
}
void MarkListsPresent(auto&) {}

/// Content without a map of the right size gives the open sea.
std::shared_ptr<const GridMap::MapData> LoadStaticMap() {
    auto map = Engine::Service<Engine::Assets>().LoadNow<GridMap::MapData>(GridMap::MapData::KingdomPath);
    if (map && map->rowCount == KingdomLength && map->columnCount == KingdomLength) return map;
    map = std::make_shared<GridMap::MapData>();
    // Fills the grid with zeros, and HasRoom refuses only tiles with another value.
    map->grid.resize(KingdomLength * KingdomLength);
    return map;
}

// Unique only for places on the map: (-1, 1) would get the number of the last tile in row 0. Check
// with IsOnMap before looking a tile up.
int TileAt(int x, int y) {
    return x + y * KingdomLength;
}

}  // namespace

Kingdom& Kingdom::Of(Server& server) {
    return server.Service<Kingdom>();
}

Kingdom& Kingdom::Of(Player& player) {
    return Of(player.GetServer());
}

// Objects come back from the store, but the index and the tiles do not, so each object is indexed
// again. Store() uses _server, which therefore has to be initialised before _objects.
Kingdom::Kingdom(Server& server) : _server(server), _staticMap(LoadStaticMap()), _objects(Store().Kept<Objects>()) {
    const auto indexAll = [this](const auto&... lists) {
        (std::ranges::for_each(lists, [this](const auto& object) { Index(*object); }), ...);
    };
    indexAll(_objects.capitals, _objects.resourceTiles, _objects.aliens, _objects.guildBuildings, _objects.troops);
    const auto& regions = Store().Kept<Wire::Parameters>().iParams;
    _regions.insert(regions.begin(), regions.end());
    // In state files rich fields may still name who has left them.
    for (const auto& field : _objects.resourceTiles) {
        if (field->guildPackId == 0 || !field->miners.empty()) continue;
        field->guildPackId = 0;
        field->guildName = "";
    }
}

Keeper& Kingdom::Store() const {
    return _server.Shared("kingdom");
}

Square AreaAround(const TableManager::WorldBuildingSetting& row, int x, int y) {
    if (row.Area <= 0) return {.size = 0};
    // Centres the area on the building. With an area of 9, a size of 3 and x at 10, the offset is
    // 3 and the area covers 7 to 15 around 10 to 12. An odd difference leaves the extra tile on
    // the far side.
    const int offset = (row.Area - row.Size) / 2;
    return {x - offset, y - offset, row.Area};
}

// Objects.

template <class Object>
void Kingdom::Index(Object& object) {
    // The entry holds a plain pointer. It stays good while the list grows, because the list holds
    // shared pointers and the object itself does not move.
    Occupy(object.areaObjId, _entries[object.areaObjId] = {&object}, SquareOf(object));
}

// Clears the old tiles before it takes the new ones, so a short move keeps the tiles that both
// share: an object 2 wide going from x = 5 to 6 frees 5 and 6, then takes 6 and 7. With a size of
// 0 the loops do not run, so nothing is divided by it.
void Kingdom::Occupy(std::uint64_t id, Entry& entry, const Square& place) {
    const Square before = std::exchange(entry.place, place);
    for (int i = 0; i < before.size * before.size; ++i)
        _tiles.erase(TileAt(before.x + i % before.size, before.y + i / before.size));
    for (int i = 0; i < place.size * place.size; ++i)
        _tiles[TileAt(place.x + i % place.size, place.y + i / place.size)] = id;
}

template <class Object>
Object& Kingdom::Add(const Object& object) {
    Object& added = *ListIn<Object>(_objects).emplace_back(std::make_shared<Object>(object));
    // Replaces any id that the given object had. Callers must go on with the returned object, not
    // with their own copy.
    added.areaObjId = std::uint64_t(Store().NewId());
    // Has to come before Announce, which ignores ids that are not indexed.
    Index(added);
    Announce(added.areaObjId);
    return added;
}
// The template's body is in this file, so other files can add only the types listed here.
template MapCapital& Kingdom::Add(const MapCapital&);
template MapField& Kingdom::Add(const MapField&);
template MapAlien& Kingdom::Add(const MapAlien&);
template MapBuilding& Kingdom::Add(const MapBuilding&);
template MapMarch& Kingdom::Add(const MapMarch&);

// To be called after an object was changed in place. The entry still has the old square then,
// which is how a move is noticed.
void Kingdom::Announce(std::uint64_t id) {
    const auto found = _entries.find(id);
    if (found == _entries.end()) return;
    Store();
    if (const MapMarch* const march = Find<MapMarch>(id)) {
        for (auto& [player, view] : _views) {
            // Once a player has been told of a march, he hears of each change to it, even if its
            // new route no longer touches his view.
            if (view.Shows(*march)) view.marches.insert(id);
            if (view.marches.contains(id)) player->Notify(*march);
        }
        return;
    }
    const auto tell = [&](auto* object) {
        // The old square must be read before Occupy overwrites it. Who sees the new place gets the
        // object, who saw only the old one is told that it is gone, and the others hear nothing.
        const Square before = found->second.place, place = SquareOf(*object);
        MarkListsPresent(*object);
        Occupy(id, found->second, place);
        Wire::MSG_GS2CL_AREA_OBJECT_SYNC_REMOVE_NOTIFY gone;
        gone.areaObjId = id;
        for (const auto& [player, view] : _views) {
            if (view.Shows(place.x, place.y))
                player->Notify(*object);
            else if (view.Shows(before.x, before.y))
                player->Notify(gone);
        }
    };
    std::visit(tell, found->second.object);
    // The client forgets a battle with each notice of its object.
    if (const auto battle = _battles.find(id); battle != _battles.end()) ShowBattle(battle->second);
}

// Takes the entry out first but keeps it, as its old square decides who is told and which tiles
// become free. The object leaves its list last; pointers and references to it must not be used
// after this call.
void Kingdom::Remove(std::uint64_t id) {
    auto entry = _entries.extract(id);
    if (!entry) return;
    Store();
    Wire::MSG_GS2CL_AREA_OBJECT_SYNC_REMOVE_NOTIFY gone;
    gone.areaObjId = id;
    const Square place = entry.mapped().place;
    // An object with a place is gone for those who see that place, a march for those who were told
    // of it.
    for (auto& [player, view] : _views)
        if (place.size > 0 ? view.Shows(place.x, place.y) : view.marches.erase(id) > 0) player->Notify(gone);
    _battles.erase(id);
    Occupy(id, entry.mapped(), {.size = 0});
    const auto drop = [this]<class Object>(Object* object) {
        std::erase_if(ListIn<Object>(_objects), [object](const auto& kept) { return kept.get() == object; });
    };
    std::visit(drop, entry.mapped().object);
}

// Places.

std::optional<Square> Kingdom::PlaceOf(std::uint64_t id) const {
    // Nothing for an unknown id, and nothing for a march, which has no place of its own.
    const auto found = _entries.find(id);
    if (found == _entries.end() || found->second.place.size == 0) return {};
    return found->second.place;
}

std::uint64_t Kingdom::ObjectAt(int x, int y) {
    if (!Square{x, y}.IsOnMap()) return 0;
    // Exploring can put an object on this very tile, so the lookup has to come after it.
    Explore(x, y, 0);
    const auto found = _tiles.find(TileAt(x, y));
    return found == _tiles.end() ? 0 : found->second;
}

// Explores the place first, so that objects not yet seeded there are counted. HasRoom looks only
// at what is already known.
bool Kingdom::IsFree(const Square& place, std::uint64_t but) {
    if (place.IsOnMap()) Explore(place.x, place.y, place.size);
    return HasRoom(place, but);
}

// The tiles of the object named by but count as free, so it can move to a place that overlaps its
// present one.
bool Kingdom::HasRoom(const Square& place, std::uint64_t but) const {
    if (!place.IsOnMap()) return false;
    for (int i = 0; i < place.size * place.size; ++i) {
        const int tile = TileAt(place.x + i % place.size, place.y + i / place.size);
        const auto holder = _tiles.find(tile);
        if (_staticMap->grid[std::size_t(tile)] != 0 || (holder != _tiles.end() && holder->second != but)) return false;
    }
    return true;
}

// Searches square rings around the wish, nearest first, after pulling the wish onto the map. An
// empty suits accepts any free place. If there is none on the whole map, it throws.
Square Kingdom::FreePlaceNear(const Square& wish, const std::function<bool(const Square& place)>& suits) {
    const int x = std::clamp(wish.x, 0, KingdomLength - 1), y = std::clamp(wish.y, 0, KingdomLength - 1);
    // The top and bottom rows of a ring are walked tile by tile, the rows between jump from the
    // left edge to the right one. Ring 2 thus tries 5 + 3 * 2 + 5 = 16 places. Ring 0 counts as an
    // edge row, so its step is 1 and not 0.
    for (int ring = 0; ring < KingdomLength; ++ring)
        for (int dy = -ring; dy <= ring; ++dy)
            for (int dx = -ring; dx <= ring; dx += std::abs(dy) == ring ? 1 : 2 * ring)
                if (const Square place{x + dx, y + dy, wish.size}; IsFree(place) && (!suits || suits(place)))
                    return place;
    throw std::runtime_error("The kingdom is full");
}

// Without an alliance, which is an id of 0, nobody is in a territory of his own.
bool Kingdom::IsInTerritory(const Square& place, int guildId) const {
    return guildId != 0 && std::ranges::any_of(_objects.guildBuildings, [&](const auto& building) {
               return building->packGuildId == guildId && TerritoryOf(*building).Overlaps(place);
           });
}

// For a player without an alliance every alliance's territory is foreign. Buildings that belong to
// no alliance do not count.
bool Kingdom::IsOnForeignGround(const Square& place, int guildId) const {
    return std::ranges::any_of(_objects.guildBuildings, [&](const auto& building) {
        return building->packGuildId != 0 && building->packGuildId != guildId && TerritoryOf(*building).Overlaps(place);
    });
}

// Capitals.

MapCapital* Kingdom::CapitalOf(Player& player) const {
    return Find<MapCapital>(std::uint64_t(player.Number("capital")));
}

Player* Kingdom::OwnerOf(std::uint64_t id) const {
    const MapCapital* const capital = Find<MapCapital>(id);
    return capital ? _server.FindPlayer(capital->playerId) : nullptr;
}

// Founds the capital or moves it. The place is taken as given, so the caller has to make sure that
// it is free.
void Kingdom::MoveCapital(Player& player, int x, int y, ETeleportResaon reason) {
    Wire::PlayerBaseAttribute &profile = ProfileOf(player), changes;
    // Must be read before the next line sets the kingdom.
    const bool isFirst = profile.KingdomId == 0;
    changes.KingdomId = profile.KingdomId = Id;
    changes.CaptialPositionX = profile.CaptialPositionX = x;
    changes.CaptialPositionY = profile.CaptialPositionY = y;
    _server.NoteChanged(player);

    // A known capital is changed in place and announced, so those who saw it leave are told. A new
    // one gets its id only in Add, and the player keeps that id.
    MapCapital founded, *const known = CapitalOf(player);
    MapCapital& capital = known ? *known : founded;
    capital.kingdomId = Id;
    capital.playerId = player.Id();
    capital.positionX = x;
    capital.positionY = y;
    DescribeOwner(player, capital);
    if (known)
        Announce(capital.areaObjId);
    else
        player.Number("capital") = std::int64_t(Add(capital).areaObjId);
    // The first placing is no relocation: it sends no teleport notice and runs none of the
    // relocation steps.
    if (isFirst) return NotifyProfile(player, changes);

    Wire::MSG_GS2CL_TELEPORT_NOTIFY notice;
    notice.kingdomId = Id;
    notice.positionX = x;
    notice.positionY = y;
    notice.reason = reason;
    player.NotifyOnceLoaded<Wire::MSG_GS2CL_ATTRIBUTE_RESPONSE>(notice);
    for (const Rules::Step step : Rules::All().relocation.done) step(player);
}

// What is seen.

void Kingdom::ShowBattle(MapBattle battle) {
    // The battle is taken by value because Announce passes the stored one, which is erased below
    // before it is stored again.
    const auto place = PlaceOf(battle.areaObjId);
    if (!place) return;
    battle.positionX = place->x;
    battle.positionY = place->y;
    Tell(place->x, place->y, battle);
    const std::uint64_t id = battle.areaObjId;
    _battles.erase(id);
    // A battle without units is over: the watchers have been told, and it is not kept for those
    // who look later.
    if (!battle.combatUnit.empty()) _battles.emplace(id, battle);
}

void Kingdom::Tell(int x, int y, const Protocol::Object& notice) {
    for (const auto& [player, view] : _views)
        if (view.Shows(x, y)) player->Notify(notice);
}

bool Kingdom::View::Shows(int x, int y) const {
    return x >= left && x < left + ViewWidth && y >= bottom && y < bottom + ViewHeight;
}

/// By the box around its route, and with the far edges, since the client expects at least what touches them.
bool Kingdom::View::Shows(const MapMarch& march) const {
    if (!march.startPoint || !march.destination) return false;
    // Leaves a margin of one tile beyond the edges. For a view from 10 with a length of 5, a route
    // from 16 to 20 still counts, one from 17 to 20 does not.
    const auto meets = [](int from, int to, int first, int length) {
        return std::min(from, to) <= first + length + 1 && std::max(from, to) >= first - 1;
    };
    return meets(march.startPoint->x, march.destination->x, left, ViewWidth) &&
           meets(march.startPoint->y, march.destination->y, bottom, ViewHeight);
}

void Kingdom::Watch(Player& player, int left, int bottom) {
    auto before = _views.extract(&player);  // what is seeded for him comes with the rest
    Explore(left + ViewWidth / 2, bottom + ViewHeight / 2, ViewWidth / 2);
    // The marches he has been told of are carried over, so that he still hears when one of them
    // changes or disappears after he has looked elsewhere.
    View& view =
        _views[&player] = {left, bottom, before ? std::move(before.mapped().marches) : std::set<std::uint64_t>()};

    Objects seen;
    seen.positionX = left;
    seen.positionY = bottom;
    const auto addSeen = [&]<class Object>(const std::vector<std::shared_ptr<Object>>& all) {
        for (const auto& object : all)
            if (view.Shows(object->positionX, object->positionY)) ListIn<Object>(seen).push_back(object);
    };
    addSeen(_objects.capitals);
    addSeen(_objects.resourceTiles);
    addSeen(_objects.aliens);
    addSeen(_objects.guildBuildings);
    // Marches go by their route instead of a position, and each one sent is noted in the view,
    // since Announce and Remove rely on that.
    for (const auto& march : _objects.troops) {
        if (!view.Shows(*march)) continue;
        seen.troops.push_back(march);
        view.marches.insert(march->areaObjId);
    }
    for (const auto& [id, battle] : _battles)
        if (view.Shows(battle.positionX, battle.positionY)) seen.battles.push_back(std::make_shared<MapBattle>(battle));
    // A set, so that each alliance's flag is sent once, however many capitals and buildings it has
    // in view.
    std::set<int> guildIds;
    for (const auto& capital : seen.capitals) guildIds.insert(capital->packGuildId);
    for (const auto& building : seen.guildBuildings) guildIds.insert(building->packGuildId);
    for (const int id : guildIds)
        if (const Alliance* const alliance = FindAlliance(_server, id)) AddTo(seen.guildFlags).flag = alliance->Flag();
    player.Notify(seen);
}

}  // namespace Standin
