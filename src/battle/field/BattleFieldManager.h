#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <span>
#include <utility>
#include <vector>

#include "battle/BattleTypes.h"
#include "battle/maths/Vector3.h"
#include "battle/memory/Pooled.h"

namespace GameLogic {

/// The answer to a range query; empty when nothing was found. It belongs to the grid, and the asker's next query for
/// the same type overwrites it.
using TargetList = std::span<ITargetableUnit* const>;

/// Whether queries may answer this target: it is alive, on the field, no unit of a skill, and has hit points that no
/// shot has claimed.
bool CanBeFound(ITargetableUnit& target, IAttackableUnit* attacker);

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

    /// The units of one partition in one cell. A new one takes the place that was vacated last.
    struct Cell {
        explicit Cell(MemorySource memory) : places(memory), vacated(memory) {}
        int Add(IUnit& unit);
        void Remove(int place);

        BattleList<IUnit*> places;  ///< null where vacated
        BattleList<int> vacated;
    };
    struct Filed {
        struct Seat {
            Partition partition;
            int place = 0;
        };
        std::span<Seat> Seats() { return std::span(seats).first(seatCount); }

        Handle<IUnit> unit;
        RegionInfo region;
        std::array<Seat, 3> seats;
        std::size_t seatCount;
    };
    /// A unit that has left the grid, held for as long as a cached answer may name it.
    struct Departed {
        Handle<IUnit> unit;
        int frame;
    };
    struct RangeQueryCache {
        explicit RangeQueryCache(MemorySource memory) : lastCache(memory) {}

        BattleList<ITargetableUnit*> lastCache;
        BattleField::Utility::Vector3 queryPosition;
        float rangeDisatance = 0;
        int queryFrame = 0;
        FieldQuery::CampType camp{};
    };
    /// By the asker's index and the type that it asked for.
    using QueryCaches = BattleMap<std::int64_t, RangeQueryCache>;
    struct Query;

    Cell& CellAt(Partition partition, int index) { return _cells[partition * _totalCells + index]; }
    void Enter(Filed& filed);
    void Leave(Filed& filed);
    /// The asker's cache, and whether it still holds. If not, it is empty and ready for the new answer.
    std::pair<RangeQueryCache&, bool> CacheFor(QueryCaches& caches, const Query& query);

    MemorySource _memory;
    int _cellUnit, _cellsX, _cellsZ, _centerX, _centerZ, _totalCells;
    std::vector<Cell> _cells;  ///< partition by partition
    BattleMap<const IUnit*, Filed> _regonInfo;
    BattleList<Departed> _departed;
    QueryCaches _regionQueryCache;
    QueryCaches _regionQueryCacheAll;
    int _lastAddUnitFrame = 0;
};

}  // namespace GameLogic
