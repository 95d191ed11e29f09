#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <unordered_map>
#include <variant>
#include <vector>

#include "protocol/messages/WorldMap.h"
#include "world/WorldTypes.h"

enum class ETeleportResaon : std::int32_t;

namespace GridMap {
class MapData;
}
namespace TableManager {
class WorldBuildingSetting;
}

namespace Standin {

class Keeper;
class Player;
class Server;

// The things on the map are kept as the notices that tell of them.
using MapCapital = Wire::MSG_GS2CL_AREA_OBJECT_SYNC_CAPITAL_NOTIFY;
using MapField = Wire::MSG_GS2CL_AREA_OBJECT_SYNC_RESOURCE_TILE_NOTIFY;
using MapAlien = Wire::MSG_GS2CL_AREA_OBJECT_SYNC_ALIEN_NOTIFY;
using MapBuilding = Wire::MSG_GS2CL_AREA_OBJECT_SYNC_GUILD_BUILDING_NOTIFY;  ///< buildingId 0: a free strategic base
using MapMarch = Wire::MSG_GS2CL_AREA_OBJECT_SYNC_TROOP_NOTIFY;
using MapFlag = Wire::MSG_GS2CL_AREA_OBJECT_SYNC_GUILD_FLAG_NOTIFY;
using MapBattle = Wire::MSG_GS2CL_AREA_OBJECT_SYNC_BATTLE_NOTIFY;

/// Tiles, by their lowest corner.
struct Square {
    int x = 0, y = 0, size = 1;

    bool IsOnMap() const { return x >= 0 && y >= 0 && x <= KingdomLength - size && y <= KingdomLength - size; }
    /// One of size 0 overlaps nothing.
    bool Overlaps(const Square& other) const {
        return size > 0 && other.size > 0 && x < other.x + other.size && other.x < x + size &&
               y < other.y + other.size && other.y < y + size;
    }
    /// With so many more tiles on each side.
    Square Grown(int margin) const { return {x - margin, y - margin, size + 2 * margin}; }
};

/// The one kingdom: what stands and sails on its map, and who watches which part of it. All but views and battles
/// lies in the state file.
///
///     Kingdom& kingdom = Kingdom::Of(player);
///     if (MapAlien* const alien = kingdom.Find<MapAlien>(id)) {
///         alien->restHp -= damage;
///         kingdom.Announce(id);
///     }
///
/// A region gets its fields, aliens and bases from a seed when somebody first looks at it. Aliens that are dead or have
/// run out and ordinary fields that are empty or that nobody wants vanish by themselves, and new ones come: so keep
/// ids, not pointers.
class Kingdom {
public:
    static constexpr int Id = 1;
    static constexpr int ViewWidth = 56, ViewHeight = 40;
    using Objects = Wire::MSG_GS2CL_AREA_OBJECT_SYNC_PACK_NOTIFY;

    static Kingdom& Of(Server& server);
    static Kingdom& Of(Player& player);
    explicit Kingdom(Server& server);

    // Objects: capitals, fields, aliens, buildings and marches.
    /// Null when the id is nothing of this kind.
    template <class Object>
    Object* Find(std::uint64_t id) const {
        const auto found = _entries.find(id);
        Object* const* const object = found == _entries.end() ? nullptr : std::get_if<Object*>(&found->second.object);
        return object ? *object : nullptr;
    }
    /// By kinds, as far as regions have been looked at.
    const Objects& All() const { return _objects; }
    /// A copy comes onto the map with a new areaObjId, and is announced. Its place must be free.
    template <class Object>
    Object& Add(const Object& object);
    /// After every change of an object, its position included: saves it and tells those who see it.
    void Announce(std::uint64_t id);
    /// Nothing happens for an unknown id.
    void Remove(std::uint64_t id);

    // Places.
    /// None for a march or an unknown id.
    std::optional<Square> PlaceOf(std::uint64_t id) const;
    /// The object that covers the tile, or 0.
    std::uint64_t ObjectAt(int x, int y);
    /// It lies on the map, and holds nothing of the static map nor any object but this one.
    bool IsFree(const Square& place, std::uint64_t but = 0);
    /// The nearest that suits, where that is asked.
    Square FreePlaceNear(const Square& wish, const std::function<bool(const Square& place)>& suits = {});
    /// Any of the tiles lies in the territory of a building of this alliance.
    bool IsInTerritory(const Square& place, int guildId) const;
    /// The same for any other alliance.
    bool IsOnForeignGround(const Square& place, int guildId) const;
    /// Fills the regions up to so many tiles around, for who searches All.
    void Explore(int x, int y, int reach);

    // Capitals. Name, levels, gate, power towers and alliance follow their players by themselves; shields, garrisons
    // and weapons' effects are written by their families.
    /// Null for a player without one.
    MapCapital* CapitalOf(Player& player) const;
    /// Null when the id is no capital's.
    Player* OwnerOf(std::uint64_t id) const;
    /// To a free place; one without a capital gets his first. Tells him as well.
    void MoveCapital(Player& player, int x, int y, ETeleportResaon reason);
    /// The players that the server plays, of all strengths. They are made when first asked for, and get back what ships
    /// they have lost.
    std::vector<Player*> Natives();

    // What else is seen.
    /// Shows the battle at the object with its areaObjId, whose position is filled in, until one without units ends it.
    void ShowBattle(MapBattle battle);
    /// For all who see the tile, once: a weapon's strike.
    void Tell(int x, int y, const Protocol::Object& notice);

    // Views.
    /// Opens or moves the player's view, given by its lowest corner, and sends him all that is in it.
    void Watch(Player& player, int left, int bottom);
    bool IsWatching(Player& player) const { return _views.contains(&player); }
    void StopWatching(Player& player) { _views.erase(&player); }

    /// Takes away what is used up and brings what lacks; it does that only now and then.
    void Restock();

private:
    struct Entry {
        std::variant<MapCapital*, MapField*, MapAlien*, MapBuilding*, MapMarch*> object;
        Square place{.size = 0};  ///< the tiles that it holds
    };
    struct View {
        int left = 0, bottom = 0;
        std::set<std::uint64_t> marches;  ///< that he was told of

        bool Shows(int x, int y) const;
        bool Shows(const MapMarch& march) const;
    };

    template <class Object>
    void Index(Object& object);
    void Occupy(std::uint64_t id, Entry& entry, const Square& place);
    /// Whoever asks for it has it saved.
    Keeper& Store() const;
    bool HasRoom(const Square& place, std::uint64_t but) const;

    // In KingdomSeed.cpp.
    struct Stocks;
    void Populate(int region);
    /// Adds what lacks, as far as there is room.
    void Stock(int region, Stocks present);

    Server& _server;
    std::shared_ptr<const GridMap::MapData> _staticMap;
    Objects& _objects;
    std::unordered_map<std::uint64_t, Entry> _entries;
    std::unordered_map<int, std::uint64_t> _tiles;  ///< by x + y × KingdomLength
    std::map<std::uint64_t, MapBattle> _battles;    ///< which end with the server
    std::set<int> _regions;                         ///< that are populated
    std::map<Player*, View> _views;
    std::int32_t _nextRestock = 0;
};

/// The territory of such a building with its lowest corner there; of size 0 for one without.
Square AreaAround(const TableManager::WorldBuildingSetting& row, int x, int y);
/// Writes into a capital what follows from its player, and answers whether any of that is new.
bool DescribeOwner(Player& player, MapCapital& capital);

}  // namespace Standin
