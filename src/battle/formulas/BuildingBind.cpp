/*
 * Fills a tower's record from its table row, and empties the record once its use count is 0.
 */
#include "battle/formulas/BuildingBind.h"

#include "tables/base/TowerSettings.h"

void BuildingBind::OnRelease() {
    if (UseCount() == 0) {
        ClearValues();
        ownerForce = {};
        tableId = serialIdx = ammoCount = 0;
        Detect = 0;
        // Lets go of this tower's references only; a record that another holder shares lives on.
        suppressRate.clear();
    }
    UnitBaseBind::OnRelease();
}

// The row has no source for ownerForce, serialIdx, ammoCount or suppressRate, so they stay as
// AllocateSelf gives them.
Utility::MemoryManagement::Counted<BuildingBind> TableManager::TowerSetting::ToBuildingBind() const {
    auto building = BuildingBind::AllocateSelf();
    building->tableId = TowerID;
    building->Attack = Attack;
    building->Accuracy = Accuracy;
    building->Critical = Critical;
    building->DamageAddRate = DamageAddRate;
    building->CriticalDamageRate = CriticalDamageRate;
    building->PenetrationRate = PenetrationRate;
    building->Defense = Defence;
    building->Durable = MaxHP;
    building->Dodge = Dodge;
    building->DamageReduceRate = DamageReduceRate;
    building->AntiCritical = AntiCritical;
    building->Detect = Detect;
    return building;
}
