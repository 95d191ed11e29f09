/*
 * Answers what an army's ships of one type carry: their weapon, their parts and the skills of
 * those parts. The queries turn the unit type into a ship type with TypeToValue and pick the
 * equipment that matches it. The bind objects are also reset here, partly when they are allocated
 * and partly when their last use ends.
 */
#include "battle/formulas/ArmyBind.h"

#include "battle/driver/armies/BattlePartInfo.h"
#include "battle/formulas/Wrapping.h"
#include "core/log/Debug.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipTypes.h"

using GameLogic::UnitType;
using Utility::MemoryManagement::Counted;

namespace {

/// Calls `visit` with the id and quality of the part in each slot.
template <class Visit>
void ForEachPart(const ArmyBind& army, UnitType type, Visit visit) {
    // Unlike GetWeaponID, this goes through every equipment of the type, not just the first.
    for (const auto& equipment : army.ArmyEquipmentUnits) {
        if (equipment->shipType != ArmyBind::TypeToValue(type)) continue;
        for (std::size_t slot = 0; slot < equipment->equipmentList.size(); ++slot)
            visit(equipment->equipmentList[slot],
                  slot < equipment->equipQuality.size() ? equipment->equipQuality[slot] : 1);
    }
}

}  // namespace

Counted<ArmyEquipmentUnitBind> ArmyEquipmentUnitBind::AllocateSelf() {
    auto equipment = Allocate();
    equipment->equipmentList.clear();
    equipment->randomAbilityId.clear();
    equipment->equipQuality.clear();
    equipment->shipType = 0;
    return equipment;
}

// The three lists are not reset here, since OnRelease empties them when the last use ends.
Counted<ArmyBind> ArmyBind::AllocateSelf() {
    auto army = Allocate();
    army->u64PlayerId = 0;
    army->playerName.clear();
    army->CampType = army->slotId = 0;
    return army;
}

void ArmyBind::Clear() {
    Fleets.clear();
    ArmyEquipmentUnits.clear();
    suppressRate.clear();
}

void ArmyBind::OnRelease() {
    if (UseCount() == 0) Clear();
    RefCountedObject::OnRelease();
}

int ArmyBind::TypeToValue(UnitType type) {
    switch (type) {
        case UnitType::Submarine:
            return int(EShipType::ESubmarine);
        case UnitType::Battleship:
            return int(EShipType::EBattleShip);
        case UnitType::Destroyer:
            return int(EShipType::EDestroyer);
        case UnitType::AircraftCarrier:
            return int(EShipType::EAircraftCarrier);
        default:
            return int(EShipType::EAll);
    }
}

int ArmyBind::GetWeaponID(UnitType type) const {
    for (const auto& equipment : ArmyEquipmentUnits) {
        if (equipment->shipType != TypeToValue(type)) continue;
        for (const int partId : equipment->equipmentList) {
            const TableManager::PartBaseSetting* const part = TableManager::PartBaseSettings::Get(partId);
            if (part && part->Type == int(EPartType::eWeapon)) return part->WeaponIndex;
        }
        // Only the first equipment of the type counts; if it has no weapon, later ones are not
        // asked.
        break;
    }
    return 0;
}

void ArmyBind::UpdateEquipment(UnitType unitType, GameLogic::BattlePartInfo& info) const {
    ForEachPart(*this, unitType, [&](int partId, int quality) { info.AddPart(partId, quality); });
}

void ArmyBind::GetUsedSkill(UnitType unitType, std::vector<int>& skillId) const {
    ForEachPart(*this, unitType, [&](int partId, int quality) {
        // An empty slot is passed over before the lookup, so it is not logged as a missing row.
        if (partId == 0) return;
        // Part 12 of quality 3 has the key 1203, so quality must stay below 100 to keep the parts
        // apart.
        const int key = GameLogic::WrappingSum(GameLogic::WrappingProduct(partId, 100), quality);
        const TableManager::PartQualitySetting* const row = TableManager::PartQualitySettings::Get(key);
        // This ends the visit of this part only; the remaining slots still follow.
        if (!row) return CommonUtility::Debug::LogFormat("Part Quality Null {0} , {1}", partId, quality);
        for (const int skill : {row->Skill1, row->Skill2})
            if (skill != 0) skillId.push_back(skill);
    });
}
