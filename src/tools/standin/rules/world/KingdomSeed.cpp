// What the kingdom has by itself: fields, aliens, bases and the players that the server plays.

#include <array>
#include <random>

#include "protocol/messages/Alliance.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Session.h"
#include "render/grid/GridType.h"
#include "render/grid/MapData.h"
#include "tables/world/AliensSettings.h"
#include "tables/world/ResourceTileSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/ships/Ships.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace Standin {

namespace {

constexpr std::uint32_t KingdomSeed = 1805;
constexpr int RegionSide = 24, RegionsInRow = KingdomLength / RegionSide;
constexpr int FieldsInRegion = 9, AliensInRegion = 5;
constexpr int AlienLifeSeconds = 6 * 3600, RestockSeconds = 60;

int RegionAt(int x, int y) {
    return x / RegionSide + y / RegionSide * RegionsInRow;
}

/// 0 when the tables lack it.
int KindOf(const MapField& field) {
    const auto* const row = TableManager::ResourceTileSettings::Get(field.tileId);
    return row ? row->Type : 0;
}

/// Low levels are the more common.
template <class Row>
const Row* DrawRow(const std::vector<const Row*>& rows, std::mt19937& dice) {
    const Row *const one = rows[dice() % rows.size()], *const other = rows[dice() % rows.size()];
    return other->Level < one->Level ? other : one;
}

template <class Table>
auto RowsOf() {
    std::vector<decltype(Table::Get(0))> rows;
    for (const auto& row : Table::GetAll()) rows.push_back(&row);
    return rows;
}

template <class Object>
Object ObjectOn(int x, int y) {
    Object object;
    object.positionX = x;
    object.positionY = y;
    return object;
}

void RunCommand(Player& player, const std::string& command, int first, int second) {
    Rules::All().commands.at(command)(player, std::array{std::to_string(first), std::to_string(second)});
}

/// What he lacks comes back within a few hours, repaired as far as that can be done.
void Refit(Player& native, int shipLevel, int shipsOfEachType) {
    using enum EArmyState;
    constexpr int StepSeconds = 600, Steps = 24, ShipTypes = 4;
    std::int64_t& fittedUntil = native.Number("fitted until");
    const std::int64_t steps =
        std::min<std::int64_t>((native.Now() - fittedUntil) / native.GetServer().JobSeconds(StepSeconds), Steps);
    if (steps < 1) return;
    fittedUntil = native.Now();
    const std::int64_t most = (shipsOfEachType * steps + Steps - 1) / Steps;
    Ships damaged = ShipsIn(native, eDamaged), afloat = ShipsIn(native, eIdle), away = ShipsIn(native, eOutside);
    for (const auto& [shipId, count] : damaged) MoveShips(native, {{shipId, std::min(count, most)}}, eDamaged, eIdle);
    for (int type = 1; type <= ShipTypes; ++type) {
        const int shipId = 100 * type + shipLevel;
        const std::int64_t lacking = shipsOfEachType - damaged[shipId] - afloat[shipId] - away[shipId];
        if (lacking > 0) RunCommand(native, "addship", shipId, int(std::min(lacking, most)));
    }
    native.GetServer().PassTime(native);
}

/// Near its leader, and complete at once.
void RaiseFort(Alliance& alliance, const TableManager::WorldBuildingSetting& row) {
    Kingdom& kingdom = Kingdom::Of(alliance.GetServer());
    const Wire::PlayerBaseAttribute& leader = ProfileOf(alliance.Leader());
    const Square place = kingdom.FreePlaceNear(
        {leader.CaptialPositionX, leader.CaptialPositionY, row.Size},
        [&](const Square& free) { return !kingdom.IsOnForeignGround(AreaAround(row, free.x, free.y), alliance.Id()); });
    Territory::Mend(alliance.GetServer(), Territory::Erect(alliance, row, place.x, place.y), row.HP);
}

}  // namespace

/// What a region has of the things that come and go.
struct Kingdom::Stocks {
    std::map<int, int> fields;  ///< by their kinds; those in use are of kind 0
    int aliens = 0;

    int Fields() const {
        int count = 0;
        for (const auto& [kind, some] : fields) count += some;
        return count;
    }
};

void Kingdom::Explore(int x, int y, int reach) {
    const auto regionOf = [](std::int64_t tile) {
        return int(std::clamp<std::int64_t>(tile, 0, KingdomLength - 1)) / RegionSide;
    };
    for (int row = regionOf(std::int64_t(y) - reach); row <= regionOf(std::int64_t(y) + reach); ++row)
        for (int column = regionOf(std::int64_t(x) - reach); column <= regionOf(std::int64_t(x) + reach); ++column)
            if (const int region = column + row * RegionsInRow; _regions.insert(region).second) Populate(region);
}

void Kingdom::Populate(int region) {
    using GridMap::GridType;
    Store().Kept<Wire::Parameters>().iParams.push_back(region);
    const auto richFields = RowsOf<TableManager::SuperResourceTileSettings>();
    for (const GridMap::DynamicMapObject& reserved : _staticMap->dynamicMapObject) {
        const int x = reserved.gridIndex % KingdomLength, y = reserved.gridIndex / KingdomLength;
        if (RegionAt(x, y) != region) continue;
        const auto type = GridType(_staticMap->grid[std::size_t(reserved.gridIndex)]);
        if (type == GridType::UltraResource && !richFields.empty()) {
            const auto& row = *richFields[std::size_t(x / RegionSide + y) % richFields.size()];
            auto field = ObjectOn<MapField>(x, y);
            field.isSuper = 1;
            field.tileId = row.SuperResourceTileID;
            field.amount = row.ResourceAmount;
            Add(field);
        } else if (type >= GridType::StrategicBase_2 && type <= GridType::StrategicBase_3_Metal) {
            auto base = ObjectOn<MapBuilding>(x, y);
            base.buildingId = 0;
            base.spaceType = type;  // which has the number of its EAreaSpaceType
            Add(base);
        }
    }
    Stock(region, {});
}

void Kingdom::Stock(int region, Stocks present) {
    // The same in every run, and different each time.
    std::seed_seq seed{KingdomSeed, std::uint32_t(region), std::uint32_t(Store().Number("restocks"))};
    std::mt19937 dice(seed);
    const auto drawPlace = [&](int size) {
        const auto along = [&](int first) {
            return first * RegionSide + int(dice() % std::uint32_t(std::max(RegionSide - size, 0) + 1));
        };
        const Square place{along(region % RegionsInRow), along(region / RegionsInRow), size};
        return HasRoom(place, 0) ? std::optional(place) : std::nullopt;
    };
    const auto fieldRows = RowsOf<TableManager::ResourceTileSettings>();
    for (int fields = present.Fields(); fields < FieldsInRegion && !fieldRows.empty(); ++fields) {
        // One of the rarest here, so that there is something of each kind whatever the players want.
        const auto alike = [&](const auto* row) { return present.fields[row->Type]; };
        auto rarest = fieldRows;
        const int fewest = alike(*std::ranges::min_element(rarest, {}, alike));
        std::erase_if(rarest, [&](const auto* row) { return alike(row) > fewest; });
        const auto& row = *DrawRow(rarest, dice);
        const auto place = drawPlace(row.Area);
        if (!place) continue;
        auto field = ObjectOn<MapField>(place->x, place->y);
        field.isSuper = 0;
        field.tileId = row.ResourceTileID;
        field.amount = row.ResourceAmount;
        Add(field);
        ++present.fields[row.Type];
    }
    const auto alienRows = RowsOf<TableManager::AliensSettings>();
    for (int aliens = present.aliens; aliens < AliensInRegion && !alienRows.empty(); ++aliens) {
        const auto& row = *DrawRow(alienRows, dice);
        const auto place = drawPlace(row.Area);
        if (!place) continue;
        auto alien = ObjectOn<MapAlien>(place->x, place->y);
        alien.alienId = row.AliensID;
        alien.restHp = row.MaxHP;
        alien.alienState = EAlienState::eALIEN_IDLE;
        alien.finishTimeOffset = _server.WireTime() + AlienLifeSeconds + int(dice() % AlienLifeSeconds);
        Add(alien);
    }
}

void Kingdom::Restock() {
    const std::int32_t now = _server.WireTime();
    if (now < _nextRestock || _regions.empty()) return;
    if (std::exchange(_nextRestock, now + _server.JobSeconds(RestockSeconds)) == 0) return;

    std::map<int, Stocks> present;
    std::multimap<int, std::uint64_t> idleFields;  ///< by their regions, the oldest first
    std::vector<std::uint64_t> usedUp;
    std::set<std::uint64_t> destinations;
    for (const auto& march : _objects.troops)
        if (march->destination) destinations.insert(march->destination->id);
    for (const auto& field : _objects.resourceTiles) {
        if (field->isSuper == 1) continue;
        const int region = RegionAt(field->positionX, field->positionY);
        if (field->amount <= 0 && field->miners.empty() && !_battles.contains(field->areaObjId)) {
            usedUp.push_back(field->areaObjId);
            continue;
        }
        const bool isIdle = field->miners.empty() && !destinations.contains(field->areaObjId);
        ++present[region].fields[isIdle ? KindOf(*field) : 0];
        if (isIdle) idleFields.emplace(region, field->areaObjId);
    }
    for (const auto& alien : _objects.aliens) {
        const int region = RegionAt(alien->positionX, alien->positionY);
        if (alien->restHp > 0 ? alien->finishTimeOffset > now : alien->alienAnimationSec > now) {
            ++present[region].aliens;
            continue;
        }
        usedUp.push_back(alien->areaObjId);
        // A field goes with it, or those that nobody wants would take up all the room in time.
        if (const auto field = idleFields.extract(region)) {
            --present[region].fields[KindOf(*Find<MapField>(field.mapped()))];
            usedUp.push_back(field.mapped());
        }
    }
    for (const std::uint64_t id : usedUp) Remove(id);
    for (const int region : _regions) {
        const Stocks& has = present[region];
        if (has.Fields() >= FieldsInRegion && has.aliens >= AliensInRegion) continue;
        ++Store().Number("restocks");
        Stock(region, has);
    }
}

std::vector<Player*> Kingdom::Natives() {
    constexpr std::uint64_t FirstAccount = 9'000'000'001;
    constexpr int HeadquartersSpace = 1;
    struct Character {
        const char* name;
        int shipLevel, ships;  ///< of each type
    };
    // Of all strengths, also within each alliance, so that everybody has a neighbour who is worth a fight.
    static constexpr Character Characters[] = {
        {"Ada Halyard", 1, 10},   {"Bo Keelson", 2, 100},  {"Cora Taffrail", 4, 380}, {"Dex Capstan", 1, 30},
        {"Eli Binnacle", 3, 130}, {"Fay Ratline", 5, 500}, {"Gus Scupper", 2, 40},    {"Hal Leeward", 3, 280}};
    constexpr int AllianceSize = 3;
    struct Seed {
        const char *name, *shortName, *bulletin;
        bool needsVerification;
    };
    static constexpr std::array Alliances{
        Seed{"Salt Wardens", "SALT", "We keep the northern lanes open. Newcomers are welcome.", false},
        Seed{"Iron Tide", "IRON", "We build first and fight together. Apply, and we will answer soon.", true}};
    std::vector<Player*> natives;
    std::vector<Alliance*> founded;
    for (const Character& character : Characters) {
        const int index = int(natives.size());
        Player& native = *natives.emplace_back(&_server.PlayerOf(FirstAccount + natives.size()));
        Refit(native, character.shipLevel, character.ships);
        if (std::exchange(native.Number("native"), 1) != 0) continue;
        ProfileOf(native).Name = character.name;
        RunCommand(native, "setcitybuildinglevel", HeadquartersSpace, 1 + index % 3);
        _server.PassTime(native);
        if (index >= std::ssize(Alliances) * AllianceSize) continue;
        if (index % AllianceSize != 0) {
            AdmitToAlliance(*AllianceOf(*natives[natives.size() - 2]), native);
            continue;
        }
        const Seed& seed = Alliances[std::size_t(index / AllianceSize)];
        Wire::GuildData& data = founded.emplace_back(&FoundAlliance(native, seed.name, seed.shortName))->Data();
        data.bulletin = seed.bulletin;
        data.baseGuildData->needVerify = seed.needsVerification;
    }
    if (const auto* const fort = TableManager::WorldBuildingSettings::AllianceFortSetting())
        for (Alliance* const alliance : founded) RaiseFort(*alliance, *fort);
    return natives;
}

}  // namespace Standin
