#pragma once

#include "battle/field/BattleFieldManager.h"
#include "battle/units/base/BaseUnit.h"

namespace GameLogic {

/// How another unit lies relative to the one that keeps this record, for avoidance by the grid.
struct TrackingUnit {
    struct TrackingDataSet {
        Vector3 distance;  ///< to the other unit
        Vector3 distanceNormalized;
        float cosMoveForwardRelation = 0;
        float cosMoveRightRelation = 0;
        float sqrDistance = 0;
    };

    Handle<IUnit> unit;
    int updateFrame = 0;
    TrackingDataSet current, last, predict;
};

/// The surroundings of a unit. Others are named by their indexes.
class UnitTrackingData final : public Pooled {
public:
    Handle<IUnit> unit;
    RegionInfo regionInfo;
    BattleList<int> leaveSet{Memory()};
    BattleSet<int> regionSet{Memory()};
    BattleMap<int, TrackingUnit> checkingSet{Memory()};
};

}  // namespace GameLogic
