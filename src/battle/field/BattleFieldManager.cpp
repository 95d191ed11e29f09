/*
 * Keeps the units of a battle in a grid of cells and finds those within range of a querying unit.
 * UpdateUnitData files a unit or moves it to another cell, and RemoveUnitData takes it out.
 * QueryBattleUnits walks the cells near the querier, while QueryBattleAllUnits walks every filed
 * unit; each has its own cache of recent results, and CacheFor decides whether a stored list still
 * serves. The cells hold plain pointers, so the handles in _regonInfo must last as long as the
 * unit has its seats.
 */
#include "battle/field/BattleFieldManager.h"

#include <algorithm>

#include "battle/module/IBattleModule.h"
#include "battle/units/base/UnitRoles.h"
#include "core/log/Debug.h"
#include "core/types/ToInteger.h"

namespace GameLogic {

struct BattleFieldManager::Query {
    /// The distance comes first, as it refuses most.
    bool Accepts(IUnit& unit, float sqrDistance) const {
        // The camp is not tested here. QueryBattleUnits settles it by the choice of partition,
        // QueryBattleAllUnits by a test of its own. A unit exactly at the range is refused.
        return sqrDistance < range * range &&
               (type == FieldQuery::UnitType::AnyType || type == FieldQuery::UnitType(unit.UnitInfo()->UnitType)) &&
               CanBeFound(*unit.AsTarget(), nullptr) && (!filter || filter(querier, *unit.AsTarget(), sqrDistance));
    }

    IUnit& querier;
    float range;
    FieldQuery::CampType camp;
    FieldQuery::UnitType type;
    const Filter& filter;
};

// The attacker may be null, as it is in the queries. The order of the enum matters: kinds from
// PeriodAliveUnit on are never found.
bool CanBeFound(ITargetableUnit& target, IAttackableUnit* attacker) {
    return target.Enabled() && !target.IsDestroyed() && !target.IsDead() &&
           target.UnitInfo()->UnitType < UnitType::PeriodAliveUnit && target.PredictAttack(attacker, 0);
}

int BattleFieldManager::Cell::Add(IUnit& unit) {
    if (vacated.empty()) {
        places.push_back(&unit);
        return int(places.size()) - 1;
    }
    // The place vacated last is filled first: after places 0 and 1 are vacated in that order, the
    // next unit gets 1 and the one after it 0. Queries walk the places in order, so this decides
    // the order of their results.
    const int place = vacated.back();
    vacated.pop_back();
    places[place] = &unit;
    return place;
}

void BattleFieldManager::Cell::Remove(int place) {
    // The place stays as a null entry. Closing the gap would shift the other units, whose seats
    // remember their places by number.
    places[place] = nullptr;
    vacated.push_back(place);
}

BattleFieldManager::BattleFieldManager(MemorySource memory, int halfWidth, int halfHeight, int cellSize)
    : _memory(memory),
      _cellUnit(cellSize),
      _cellsX(2 * halfWidth / cellSize + 1),
      _cellsZ(2 * halfHeight / cellSize + 1),
      _centerX(halfWidth / cellSize),
      _centerZ(halfHeight / cellSize),
      _totalCells(_cellsX * _cellsZ),
      _regonInfo(memory),
      _departed(memory),
      _regionQueryCache(memory),
      _regionQueryCacheAll(memory) {
    // Every partition has a full grid of its own. With a half width of 100 and cells of 30, a grid
    // is 200 / 30 + 1 = 7 cells wide with its centre at 3.
    _cells.reserve(PartitionCount * _totalCells);
    for (int cell = 0; cell < PartitionCount * _totalCells; ++cell) _cells.emplace_back(memory);
}

BattleFieldManager::~BattleFieldManager() = default;

RegionInfo BattleFieldManager::getRegionIndex(const Vector3& position) const {
    const auto cellAlong = [this](float coordinate, int center, int cells) {
        // With cells of 30 and the centre at 3, coordinate 45 gives 4.5 and so cell 4, and -45
        // gives 1.5 and so cell 1. Positions outside the field fall into the cells at its edge,
        // which keeps the index valid.
        return std::clamp(Core::Truncate(coordinate / float(_cellUnit) + float(center)), 0, cells - 1);
    };
    const int x = cellAlong(position.x(), _centerX, _cellsX);
    const int z = cellAlong(position.z(), _centerZ, _cellsZ);
    return {x, z, x + z * _cellsX};
}

void BattleFieldManager::Enter(Filed& filed) {
    for (Filed::Seat& seat : filed.Seats()) seat.place = CellAt(seat.partition, filed.region.index).Add(*filed.unit);
}

void BattleFieldManager::Leave(Filed& filed) {
    // This finds the cells through filed.region, so it must run before the region is changed.
    for (const Filed::Seat& seat : filed.Seats()) CellAt(seat.partition, filed.region.index).Remove(seat.place);
}

void BattleFieldManager::UpdateUnitData(ITargetableUnit& target) {
    IUnit& unit = target;
    // A dead unit that is already filed keeps its seats until RemoveUnitData; CanBeFound keeps it
    // out of new results.
    if (unit.IsDestroyed() || unit.IsDead()) return;
    const IUnitInfo* const info = unit.UnitInfo();
    if (!info)
        return CommonUtility::Debug::LogErrorFormat("UpdateUnitData Info Null {0},{1}", unit.ProfilerTag(),
                                                    unit.Index());

    const RegionInfo region = getRegionIndex(unit.unitPosition());
    const auto [entry, isNew] = _regonInfo.try_emplace(&unit);
    Filed& filed = entry->second;
    if (isNew) {
        const bool isAttacker = info->CampType == CampType::Attacker;
        filed.unit = Handle<IUnit>(&unit);
        // Side and kind are read only when the unit is first filed. The third seat counts for
        // submarines alone.
        filed.seats = {{{All}, {isAttacker ? Attackers : Defenders}, {isAttacker ? SubAttackers : SubDefenders}}};
        filed.seatCount = info->UnitType == UnitType::Submarine ? 3 : 2;
        // Lists gathered in this frame or earlier may lack the new unit, so CacheFor stops reusing
        // them.
        _lastAddUnitFrame = unit.BattleModule()->ElapsedFrames();
    } else {
        // Moves inside a cell need no work, since queries measure from the unit's current
        // position.
        if (filed.region.index == region.index) return;
        Leave(filed);
    }
    filed.region = region;
    Enter(filed);
}

void BattleFieldManager::RemoveUnitData(ITargetableUnit& target) {
    const IUnit* const unit = &target;
    const auto entry = _regonInfo.find(unit);
    if (entry == _regonInfo.end()) return;
    Leave(entry->second);

    const int frame = unit->BattleModule()->ElapsedFrames();
    // Cached lists may go on naming a removed unit for fewer than QUREY_FRAME_SQUENCE frames, so
    // its handle is kept at least that long. Old handles are dropped only at a later removal or by
    // Clear.
    std::erase_if(_departed, [frame](const Departed& left) { return frame - left.frame >= QUREY_FRAME_SQUENCE; });
    _departed.push_back({std::move(entry->second.unit), frame});
    _regonInfo.erase(unit);
}

std::pair<BattleFieldManager::RangeQueryCache&, bool> BattleFieldManager::CacheFor(QueryCaches& caches,
                                                                                   const Query& query) {
    const int frame = query.querier.BattleModule()->ElapsedFrames();
    const Vector3& position = query.querier.unitPosition();
    // The type fills the upper half and the index the lower: type 2 and index 7 give 8589934599.
    // The cast to unsigned keeps a negative index from setting the upper bits.
    const std::int64_t key = std::int64_t(query.type) << 32 | std::uint32_t(query.querier.Index());
    const auto [entry, isNew] = caches.try_emplace(key, _memory);
    RangeQueryCache& cache = entry->second;
    // After a unit is added in frame 50, a list gathered in frame 50 is not reused, but one from
    // frame 51 is. A hit returns the list as it was gathered, with no distance measured again.
    if (!isNew && cache.rangeDisatance == query.range && cache.camp == query.camp &&
        _lastAddUnitFrame < cache.queryFrame && frame - cache.queryFrame < QUREY_FRAME_SQUENCE &&
        (position - cache.queryPosition).sqrMagnitude() < CACHE_QUERY_INVALID_SQRDIST)
        return {cache, true};

    // On a miss the entry is emptied and stamped for the new query; the caller then has to fill
    // lastCache.
    cache.lastCache.clear();
    cache.queryPosition = position;
    cache.rangeDisatance = query.range;
    cache.queryFrame = frame;
    cache.camp = query.camp;
    return {cache, false};
}

TargetList BattleFieldManager::QueryBattleUnits(IUnit& querier, float range, FieldQuery::CampType camp,
                                                FieldQuery::UnitType type, const Filter& filter) {
    const Query query{querier, range, camp, type, filter};
    const auto [cache, holds] = CacheFor(_regionQueryCache, query);
    if (holds) return cache.lastCache;

    const bool wantsSubmarines = type == FieldQuery::UnitType::Submarine;
    // For either camp, submarines stand in a smaller partition of their own. Without a camp, all
    // units are walked and Accepts sorts out the kind.
    Partition partition = All;
    if (camp == FieldQuery::CampType::Attacker) partition = wantsSubmarines ? SubAttackers : Attackers;
    if (camp == FieldQuery::CampType::Defender) partition = wantsSubmarines ? SubDefenders : Defenders;

    const Vector3 position = querier.unitPosition();
    const auto filed = _regonInfo.find(&querier);
    // A filed querier counts from the cell of its last update, though distances use its current
    // position.
    const RegionInfo center = filed == _regonInfo.end() ? getRegionIndex(position) : filed->second.region;
    // The extra cell is needed because the querier may stand at the edge of its own. With cells of
    // 30 and a range of 70, reach is 70 / 30 + 1 = 3; from 29.9 the range extends to 99.9, three
    // cells on. The clamp keeps the sums below from overflowing at huge ranges.
    const int reach = std::clamp(Core::Truncate(range) / _cellUnit, -_totalCells, _totalCells) + 1;
    const int firstX = std::max(center.x - reach, 0), lastX = std::min(center.x + reach, _cellsX - 1);
    const int firstZ = std::max(center.z - reach, 0), lastZ = std::min(center.z + reach, _cellsZ - 1);

    // Results come row by row, then cell by cell, then by place. The querier is not left out by
    // itself; a filter has to refuse it.
    for (int z = firstZ; z <= lastZ; ++z)
        for (int x = firstX; x <= lastX; ++x)
            for (IUnit* unit : CellAt(partition, x + z * _cellsX).places)
                if (unit && query.Accepts(*unit, Vector3::HorizontalDistanceSqr(unit->unitPosition(), position)))
                    cache.lastCache.push_back(unit->AsTarget());
    return cache.lastCache;
}

TargetList BattleFieldManager::QueryBattleAllUnits(IUnit& querier, float range, FieldQuery::CampType camp,
                                                   FieldQuery::UnitType type, const Filter& filter) {
    const Query query{querier, range, camp, type, filter};
    const auto [cache, holds] = CacheFor(_regionQueryCacheAll, query);
    if (holds) return cache.lastCache;

    // Here the results follow the order of _regonInfo, not that of the cells, so the two queries
    // can list the same units differently. Height is ignored in the distance.
    for (const auto& [key, filed] : _regonInfo) {
        IUnit& unit = *filed.unit;
        if (camp != FieldQuery::CampType::AnyType && camp != FieldQuery::CampType(unit.UnitInfo()->CampType)) continue;
        const Vector3 offset = unit.unitPosition() - querier.unitPosition();
        if (query.Accepts(unit, offset.x() * offset.x() + offset.z() * offset.z()))
            cache.lastCache.push_back(unit.AsTarget());
    }
    return cache.lastCache;
}

void BattleFieldManager::Clear() {
    _regionQueryCache.clear();
    _regionQueryCacheAll.clear();
    for (Cell& cell : _cells) {
        cell.places.clear();
        // The two lists must be emptied together, or Add would write to a place that no longer
        // exists.
        cell.vacated.clear();
    }
    _regonInfo.clear();
    _departed.clear();
    // A value left at 900 would keep lists gathered up to frame 900 from being reused if frames
    // count from 0 again.
    _lastAddUnitFrame = 0;
}

}  // namespace GameLogic
