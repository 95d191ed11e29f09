#pragma once

#include <stdexcept>

#include "battle/units/base/BaseUnit.h"

// What the kinds of unit share when they enter a battle.
namespace GameLogic {

/// For the start of ReLocate, so that the kind can take the classes for granted ever after.
template <class Info, class Setting>
void RequireRecords(const Handle<IUnitInfo>& info, const Handle<IUnitSetting>& setting) {
    if (!As<Info>(info.Get())) throw std::invalid_argument("A unit was given the info of another kind");
    if (!As<Setting>(setting.Get())) throw std::invalid_argument("A unit was given no setting of its kind");
}

inline void PlaceUnit(IUnit& unit, const IPlacementInfo& placement) {
    unit.Transform().SetPosition(placement.PlacementPosition);
    unit.Transform().SetEulerAngles(placement.PlacementRotation);
}

}  // namespace GameLogic
