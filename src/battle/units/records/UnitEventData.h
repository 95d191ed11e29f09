#pragma once

#include "battle/BattleTypes.h"
#include "battle/Forward.h"

namespace GameLogic {

/// What is handed straight to a unit's OnReceieveEvent. The type says which class it is.
///
///     ship.OnReceieveEvent(UnitChangeTargetEvent(lure));
///     ship.OnReceieveEvent(UnitEventData{UnitEventType::UnitResetTarget});
struct UnitEventData {
    UnitEventType type;
};

struct UnitChangeTargetEvent : UnitEventData {
    explicit UnitChangeTargetEvent(ITargetableUnit* newTarget)
        : UnitEventData{UnitEventType::UnitChangeTarget}, newTarget(newTarget) {}

    ITargetableUnit* newTarget;  ///< may be null
};

struct UnitTriggerSkill : UnitEventData {
    explicit UnitTriggerSkill(int skillID) : UnitEventData{UnitEventType::UnitTriggerSkill}, skillID(skillID) {}

    int skillID;
};

}  // namespace GameLogic
