#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/UnitType.h"
#include "battle/formulas/FleetBind.h"

namespace GameLogic {
class BattlePartInfo;
}

/// The parts that an army's ships of one type carry.
class ArmyEquipmentUnitBind : public Utility::MemoryManagement::RefCountedObject<ArmyEquipmentUnitBind> {
public:
    static constexpr int ReserveSize = 100;

    std::vector<int> equipmentList;    ///< part ids by slot; 0 for an empty one
    std::vector<int> randomAbilityId;  ///< only for the designers' simulator
    std::vector<int> equipQuality;     ///< by slot; where it ends, the quality is 1
    int shipType = 0;                  ///< a value of EShipType

    /// Like new.
    static Utility::MemoryManagement::Counted<ArmyEquipmentUnitBind> AllocateSelf();
};

/// One player's army as the input of a battle gives it.
class ArmyBind : public Utility::MemoryManagement::RefCountedObject<ArmyBind> {
public:
    static constexpr int ReserveSize = 100;

    std::vector<Utility::MemoryManagement::Counted<FleetBind>> Fleets;
    std::vector<Utility::MemoryManagement::Counted<ArmyEquipmentUnitBind>> ArmyEquipmentUnits;
    SuppressRates suppressRate;
    std::uint64_t u64PlayerId = 0;
    std::string playerName;
    int CampType = 0;
    int slotId = 0;  ///< only for the designers' simulator

    /// Like new.
    static Utility::MemoryManagement::Counted<ArmyBind> AllocateSelf();
    /// Lets go of the fleets, the equipment and the suppression.
    void Clear();

    /// The value of EShipType; 0 for anything but the four warships.
    static int TypeToValue(GameLogic::UnitType type);
    /// The weapon index of the first weapon in the first equipment of that type, or 0.
    int GetWeaponID(GameLogic::UnitType type) const;
    /// Adds every slot of that type to `info`, the empty ones too.
    void UpdateEquipment(GameLogic::UnitType unitType, GameLogic::BattlePartInfo& info) const;
    /// Appends the skills that the parts of that type grant, repeated ones too.
    void GetUsedSkill(GameLogic::UnitType unitType, std::vector<int>& skillId) const;

private:
    void OnRelease() override;
};
