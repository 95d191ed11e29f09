// Where things may be placed, and which buildings of the alliance would then be joined.

#include <algorithm>

#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "player/system/PlayerSystem.h"
#include "tables/items/ItemSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/scene/placing/BuildModeUi.h"
#include "world/sync/WorldMapSystem.h"

using Building = TableManager::WorldBuildingSetting;

namespace {

/// How far the ground that a building claims reaches beyond it.
int ReachOf(const Building& building) {
    // Half of what the claimed square has beyond the building, so that both share a middle: Area 9
    // and Size 3 give 3 tiles on each side. An odd difference is rounded down, and the spare tile
    // then lies at the upper end.
    return (building.Area - building.Size) / 2;
}

/// The ground of the player's alliance, with a cell for each tile of the map.
class TerritoryMap {
public:
    // The distances between the values count. Visit adds Joined - OccupiedValue, which is 2, so 1
    // becomes 3 and 2 becomes 4, and IsJoined needs only one comparison.
    enum Cell : int {
        Free = 0,
        OccupiedValue = 1,      ///< claimed by a building that stands
        TempOccupiedValue = 2,  ///< only by what is being placed
        Joined = 3,             ///< and joined to the fort; TempOccupiedValue becomes 4
    };

    /// Only what was claimed takes time.
    void Clear() {
        for (const int cell : _claimed) s_tempMap[std::size_t(cell)] = Free;
        _claimed.clear();
    }
    /// What is free of the ground of a building with this lowest corner.
    void Claim(int x, int y, const Building& building, Cell value) {
        // With x at 10, Area 9 and Size 3, left is 7 and columns 7 to 15 are claimed. The loops
        // cut off what lies beyond the map, and an Area of 0 claims nothing.
        const int left = x - ReachOf(building), bottom = y - ReachOf(building);
        for (int row = std::max(bottom, 0); row < std::min(bottom + building.Area, KingdomLength); ++row)
            for (int column = std::max(left, 0); column < std::min(left + building.Area, KingdomLength); ++column) {
                const int cell = column + row * KingdomLength;
                // The first claim on a cell holds, so the order of the calls decides whose value
                // it gets. It also puts each cell into _claimed just once.
                if (s_tempMap[std::size_t(cell)] != Free) continue;
                s_tempMap[std::size_t(cell)] = value;
                _claimed.push_back(cell);
            }
    }
    /// All ground that hangs together with this tile.
    void Join(int x, int y) {
        // A flood fill with its own stack, since recursion could go as deep as there are claimed
        // cells. If the starting tile is free, nothing gets joined.
        _waiting.clear();
        Visit(x, y);
        while (!_waiting.empty()) {
            const int cell = _waiting.back();
            _waiting.pop_back();
            const int column = cell % KingdomLength, row = cell / KingdomLength;
            // Four neighbours only: grounds that meet just at a corner do not hang together.
            // CanBuild skips the corners of its ring by the same rule.
            Visit(column, row + 1);
            Visit(column + 1, row);
            Visit(column, row - 1);
            Visit(column - 1, row);
        }
    }
    bool IsJoined(int x, int y) const { return IsOnMap(x, y) && s_tempMap[IndexOf(x, y)] >= Joined; }

private:
    static bool IsOnMap(int x, int y) { return x >= 0 && y >= 0 && x < KingdomLength && y < KingdomLength; }
    static std::size_t IndexOf(int x, int y) { return std::size_t(x + y * KingdomLength); }

    void Visit(int x, int y) {
        // This has to look at the coordinates and not at the index, because column -1 would
        // otherwise become the last cell of the row before.
        if (!IsOnMap(x, y)) return;
        int& cell = s_tempMap[IndexOf(x, y)];
        if (cell != OccupiedValue && cell != TempOccupiedValue) return;
        // Raised before it is pushed, so that a neighbour which comes back here finds the cell
        // already joined. Each cell waits once at most, and Join comes to an end.
        cell += Joined - OccupiedValue;
        _waiting.push_back(x + y * KingdomLength);
    }

    std::vector<int> s_tempMap = std::vector<int>(std::size_t(KingdomLength) * KingdomLength);
    std::vector<int> _claimed, _waiting;
};

bool IsBuildable(const MapInfo& map, const MapInfo::AccessPosition& place) {
    // A place without tile info counts as empty, but the map must still allow its use.
    return (!place.tileInfo || place.tileInfo->IsEmpty()) && map.CanUseAt(place.x, place.y);
}

/// Whether one of the buildings that claim the ground works. Those that the client does not see count as working.
bool IsWorking(const MapInfo& map, const GuildTerritoryInfo& ground) {
    return std::ranges::any_of(ground.CoverBuildingAreaObjIds, [&map](std::uint64_t id) {
        const TileInfo* const tile = map.GetTileInfoByAreaObjId(id);
        return !tile || (tile->HasGuildBuilding() && tile->GuildBuildingTileInfo().IsActive);
    });
}

}  // namespace

void BuildModeUi::DoUpdate() {
    HOTFIX(DoUpdate);
    if (!_buildingSetting) return;
    // Cheap while the building stays where it is, as the map is then left alone. The check below
    // runs in any case, because the tiles around may change meanwhile.
    RefreshTempMap(false);
    _pass = CanConfirm();
    rangeImage->SetColor(_pass ? Engine::Color{0, 1, 0, 0.6f} : Engine::Color{1, 0, 0, 0.6f});
}

bool BuildModeUi::CanConfirm() const {
    HOTFIX(CanConfirm);
    const auto* const map = GetSubsystem<WorldMapSystem>();
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // While a subsystem is missing, nothing can be confirmed and the range is shown in red.
    if (!map || !player || !guilds) return false;
    return _buildingSetting->WorldBuildingID == ConstantDefine::CapitalBuildingId
               ? CanTeleport(map->WorldMapInfo(), *guilds, *player)
               : CanBuild(map->WorldMapInfo(), *guilds);
}

bool BuildModeUi::CanBuild(const MapInfo& map, const GuildSystem& guilds) const {
    HOTFIX(CanBuild, map, guilds);
    const int size = _buildingSetting->Size, area = _buildingSetting->Area;
    if (!guilds.GuildInfo()) return false;
    // Every tile under the building itself must be free. The wider ground that it claims is judged
    // by its owners only, further down.
    for (const auto& place : map.GetRangeAccessor(_curIndexX, _curIndexY, size, size))
        if (!IsBuildable(map, place)) return false;
    if (area == 0) return true;

    // The new ground may not lie on that of others, and must touch what the alliance has. Only the fort needs no other.
    const int left = _curIndexX - ReachOf(*_buildingSetting), bottom = _curIndexY - ReachOf(*_buildingSetting);
    bool isLinked = _buildingSetting->WorldBuildingID == ConstantDefine::AllianceFortId;
    // Reads the claimed square and a ring of one tile around it. With left at 7 and an area of 9,
    // columns 6 to 16 are read, and 6 and 16 are the ones beside it.
    for (const auto& [x, y, tile] : map.GetRangeAccessor(left - 1, bottom - 1, area + 2, area + 2)) {
        const bool isBeside = x < left || x == left + area, isAboveOrBelow = y < bottom || y == bottom + area;
        if ((isBeside && isAboveOrBelow) || !tile || !tile->HasGuildTerritoryInfo()) continue;
        // Own ground links both inside the square and on the ring, provided that one of its
        // buildings works. The loop goes on after a link is found, since a later tile may still
        // belong to others.
        if (tile->GuildTerritoryInfo->GuildId == guilds.GuildInfo()->GuildId)
            isLinked = isLinked || IsWorking(map, *tile->GuildTerritoryInfo);
        else if (!isBeside && !isAboveOrBelow)
            return false;
    }
    return isLinked;
}

bool BuildModeUi::CanTeleport(const MapInfo& map, const GuildSystem& guilds, const PlayerSystem& player) const {
    HOTFIX(CanTeleport, map, guilds, player);
    const auto isOwnPort = [&player](const TileInfo* tile) {
        return tile && tile->HasCapital() && tile->CapitalTileInfo().Name == player.PlayerName().Value();
    };
    const int size = _buildingSetting->Size;
    bool isOnOwnGround = false;
    for (const auto& [x, y, tile] : map.GetRangeAccessor(_curIndexX, _curIndexY, size, size)) {
        // A tile that cannot be built on is accepted only if it belongs to the player's own port
        // at its known position. Moving that port by one tile is therefore possible, although old
        // and new place overlap.
        if (!IsBuildable(map, {x, y, tile})) {
            // It may overlap its present place, but not stay there.
            const TileInfo* const port = tile && tile->IsOccupiedByOtherTile() ? tile->RelativeTileInfo : tile;
            if (!isOwnPort(port) || port->Position() != player.PlayerPosition().Value()) return false;
            if (port->X() == _curIndexX && port->Y() == _curIndexY) return false;
        }
        // One tile on the alliance's ground is enough, not the whole port.
        isOnOwnGround = isOnOwnGround || (tile && tile->HasGuildTerritoryInfo() && guilds.GuildInfo() &&
                                          tile->GuildTerritoryInfo->GuildId == guilds.GuildInfo()->GuildId);
    }
    // Only this one item asks for own ground. With another item, or with none, the result of the
    // loop above does not matter.
    const bool mustBeOnOwnGround = _teleportItem && _teleportItem->ItemID == ConstantDefine::TeleportInTerritoryItemId;
    return !mustBeOnOwnGround || isOnOwnGround;
}

// What would be joined.

void BuildModeUi::OnGuildBuildingInfoChanged() {
    HOTFIX(OnGuildBuildingInfoChanged);
    // Forced, because the buildings have changed while the position may be the same as before, and
    // RefreshTempMap would then return early.
    if (_buildingSetting) RefreshTempMap(true);
}

void BuildModeUi::RefreshTempMap(bool force) {
    HOTFIX(RefreshTempMap, force);
    const Position place{_curIndexX, _curIndexY};
    if (!force && _cachedTempPosition == place) return;
    _cachedTempPosition = place;
    _alliaceFortPos = Nowhere;
    _cachedList.clear();
    if (const auto* const buildings = GetSubsystem<GuildBuildingSystem>()) buildings->GetAllBuildingInfos(_cachedList);

    auto& map = Engine::Service<TerritoryMap>();
    map.Clear();
    for (const auto& building : _cachedList) {
        // Broken buildings claim no ground, so they can neither carry a connection nor be the fort
        // from which it starts.
        if (building->State == GuildBuildingState::Broken || !building->Setting) continue;
        const WorldMapPosition& corner = building->Position;
        if (building->Setting->WorldBuildingID == ConstantDefine::AllianceFortId)
            _alliaceFortPos = {corner.x, corner.y};
        map.Claim(corner.x, corner.y, *building->Setting, TerritoryMap::OccupiedValue);
    }
    // A fort that is being placed is the start of the connection, even before it stands.
    if (_buildingSetting->WorldBuildingID == ConstantDefine::AllianceFortId) _alliaceFortPos = place;
    RefreshTempBuildingToMap();
}

void BuildModeUi::RefreshTempBuildingToMap() {
    HOTFIX(RefreshTempBuildingToMap);
    if (_buildingSetting->Area == 0) return;
    auto& map = Engine::Service<TerritoryMap>();
    // Must follow the claims of the standing buildings, as it takes only what they left free.
    // Example: the fort claims columns 10 to 18, another building 28 to 36. New ground on 19 to 27
    // in the same rows closes the gap, so Join reaches the other building and its id is inserted
    // below.
    map.Claim(_curIndexX, _curIndexY, *_buildingSetting, TerritoryMap::TempOccupiedValue);
    _tempActiveBuilding.clear();
    // Without a fort there is nothing to be joined to, and the set stays empty.
    if (_alliaceFortPos == Nowhere) return;
    map.Join(_alliaceFortPos.first, _alliaceFortPos.second);
    for (const auto& building : _cachedList)
        if (map.IsJoined(building->Position.x, building->Position.y))
            _tempActiveBuilding.insert(building->AreaObjectId);
}
