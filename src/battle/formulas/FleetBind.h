#pragma once

#include <vector>

#include "battle/formulas/BattleAbility.h"
#include "battle/units/records/UnitBaseBind.h"

/// The combat values that a fleet carries through a battle.
class FleetBindAbility : public GameLogic::BattleAbility,
                         public Utility::MemoryManagement::RefCountedObject<FleetBindAbility> {
public:
    static constexpr int ReserveSize = 1000;

    UnitInvolveType type{};
    int shipId = 0;
    int shipPower = 0;
    std::vector<int> usedSkills;

    FleetBindAbility() { usedSkills.reserve(10); }
    /// Like new.
    static Utility::MemoryManagement::Counted<FleetBindAbility> AllocateSelf() { return Allocate(); }

private:
    void OnRelease() override;
};

/// A fleet, which is a number of ships of one kind, as the input of a battle gives it.
class FleetBind : public UnitBaseBind<FleetBind> {
public:
    static constexpr int ReserveSize = 500;

    float BattleSpeed = 0;
    float SpeedDodgeRate = 0;
    float Detect = 0;
    float Antidetect = 0;
    SuppressRates suppressRate;
    int serialIdx = 0;  ///< names the fleet within the battle
    int fleetSize = 0;
    int oriFleetSize = 0;  ///< at the start of the battle
    int shipId = 0;
    int shipPower = 0;

    /// Like new.
    static Utility::MemoryManagement::Counted<FleetBind> AllocateSelf() { return Allocate(); }

    /// Fills `change`, or a new block when that is null, and returns it.
    Utility::MemoryManagement::Counted<FleetBindAbility> ConvertData(
        Utility::MemoryManagement::Counted<FleetBindAbility> change = nullptr) const;

private:
    void OnRelease() override;
};
