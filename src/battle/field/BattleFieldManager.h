#pragma once

#include <array>
#include <functional>
#include <span>
#include <vector>

#include "battle/BattleTypes.h"
#include "battle/maths/Vector3.h"
#include "battle/memory/Pooled.h"

namespace GameLogic {

/// The answer to a range query; empty when nothing was found. It belongs to the grid, and the asker's next query for
/// the same type overwrites it.
using TargetList = std::span<ITargetableUnit* const>;

/// A cell of the grid.
struct RegionInfo {
    int x = 0, z = 0, index = 0;
};

/// The grid that finds the targets within a range.
///
/// Answers list the cells row by row, and the units of a cell in the order of an OrderedSet. An asker that has hardly
/// moved gets the same answer for two more frames, unless a unit has joined. Units that died meanwhile are still in it.
class BattleFieldManager {
public:
    static constexpr float CACHE_QUERY_INVALID_SQRDIST = 3;
    static constexpr int QUREY_FRAME_SQUENCE = 3;

    /// Takes the asker, a candidate and their squared distance.
    using Filter = std::function<bool(IUnit&, ITargetableUnit&, float)>;

    BattleFieldManager(MemorySource memory, int halfWidth, int halfHeight, int cellSize);
    ~BattleFieldManager();

    /// Positions outside the field lie in its outermost cells.
    RegionInfo getRegionIndex(const BattleField::Utility::Vector3& position) const;

    /// Files and holds the unit, or moves it to its present cell. The dead stay where they were.
    void UpdateUnitData(ITargetableUnit& unit);
    void RemoveUnitData(ITargetableUnit& unit);

    /// The living targets that are nearer than the range, among those filed in the cells around the asker's.
    TargetList QueryBattleUnits(IUnit& querier, float range, FieldQuery::CampType camp, FieldQuery::UnitType type,
                                const Filter& filter = {});
    /// The same among all filed units, in the order of their filing.
    TargetList QueryBattleAllUnits(IUnit& querier, float range, FieldQuery::CampType camp, FieldQuery::UnitType type,
                                   const Filter& filter = {});
    /// No answer of this frame or an earlier one is given again.
    void RefreshSearchCachedFrame(int frame) { _lastAddUnitFrame = frame; }

    void Clear();

private:
    enum Partition { Attackers, Defenders, SubAttackers, SubDefenders, All, PartitionCount };
    class Cell;
    struct Filed;
    struct Departed;
    struct RangeQueryCache;
    /// By the asker's index and the type that it asked for.
    using QueryCaches = BattleMap<std::int64_t, RangeQueryCache>;

    Cell& CellAt(Partition partition, int index);
    template <class Visit>
    void ForEachCellOf(const IUnit& unit, int index, Visit visit);
    template <class Fill>
    TargetList Answer(QueryCaches& caches, IUnit& querier, float range, FieldQuery::CampType camp,
                      FieldQuery::UnitType type, Fill fill);

    MemorySource _memory;
    int _cellUnit, _cellsX, _cellsZ, _centerX, _centerZ, _totalCells;
    std::vector<Cell> _cells;
    struct Tables;
    std::unique_ptr<Tables> _tables;
    int _lastAddUnitFrame = 0;
};

}  // namespace GameLogic
