/*
 * Builds fleet records from ship rows, copies their combat values into ability blocks, and resets
 * both kinds once their use count is 0.
 */
#include "battle/formulas/FleetBind.h"

#include "tables/ships/ShipSettings.h"

using Utility::MemoryManagement::Counted;

void FleetBindAbility::OnRelease() {
    if (UseCount() == 0) {
        static const BattleAbility blank;
        // Assigns the BattleAbility part alone, so the fields that FleetBindAbility adds need
        // their own resets below.
        BattleAbility::operator=(blank);  // copied, so that the list keeps its memory
        type = {};
        shipId = shipPower = 0;
        // clear() keeps the capacity that the constructor reserved.
        usedSkills.clear();
    }
    RefCountedObject::OnRelease();
}

void FleetBind::OnRelease() {
    if (UseCount() == 0) {
        ClearValues();
        BattleSpeed = SpeedDodgeRate = Detect = Antidetect = 0;
        serialIdx = fleetSize = oriFleetSize = shipId = shipPower = 0;
        suppressRate.clear();
    }
    UnitBaseBind::OnRelease();
}

// A block passed in is overwritten in place, but its type and usedSkills are not touched here and
// keep what they held.
Counted<FleetBindAbility> FleetBind::ConvertData(Counted<FleetBindAbility> change) const {
    if (!change) change = FleetBindAbility::AllocateSelf();
    change->TakeValues(*this);
    change->BattleSpeed = BattleSpeed;
    change->SpeedDodgeRate = SpeedDodgeRate;
    change->Antidetect = Antidetect;
    change->shipId = shipId;
    change->shipPower = shipPower;
    return change;
}

Counted<FleetBind> TableManager::ShipSetting::ToFleetBind(int size) const {
    auto fleet = FleetBind::AllocateSelf();
    fleet->shipId = ShipID;
    fleet->Durable = MaxHP;
    fleet->Attack = Attack;
    fleet->Defense = Defense;
    fleet->Accuracy = Accuracy;
    fleet->Dodge = Dodge;
    // Critical is a fixed 1 for each ship, not a value of the row.
    fleet->Critical = 1;
    fleet->DamageReduceRate = DamageReduceRate;
    fleet->BattleSpeed = Speed;
    fleet->Detect = Detect;
    fleet->Antidetect = Antidetect;
    // The fleet starts whole: a size of 30 gives 30 for both the present and the original count.
    fleet->fleetSize = fleet->oriFleetSize = size;
    return fleet;
}
