#pragma once

#include "battle/CampType.h"
#include "battle/formulas/SuppressRateBind.h"
#include "battle/units/records/UnitBaseBind.h"

/// A defence tower as the input of a battle gives it.
class BuildingBind : public UnitBaseBind<BuildingBind> {
public:
    static constexpr int ReserveSize = 100;

    GameLogic::CampType ownerForce{};
    int tableId = 0;  ///< of the tower's row
    int serialIdx = 0;
    int ammoCount = 0;
    float Detect = 0;
    SuppressRates suppressRate;

    /// Like new.
    static Utility::MemoryManagement::Counted<BuildingBind> AllocateSelf() { return Allocate(); }

private:
    void OnRelease() override;
};
