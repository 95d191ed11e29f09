/*
 * Converts the gate's towers into the battle message, taking the values from the tower table and
 * adding up the ammunition of all towers sent.
 */
#include "battle/simulator/SimulateDoorTower.h"

#include <map>

#include "battle/simulator/SimulateSaveData.h"
#include "core/types/Saturate.h"
#include "defences/wall/TowerFormula.h"
#include "protocol/messages/Battles.h"
#include "tables/base/TowerSettings.h"

namespace SimulateEditor {

std::shared_ptr<Wire::AllTower> SimulateDoorTower::ToAllTower() const {
    // A stage's gate uses slot 1 alone, a player's gate slots 1 to TowerCount. The map sorts them,
    // so ids follow the slots whatever the order of entry.
    const int usedSlots = Mode == DoorMode::PVE ? 1 : TowerCount;
    std::map<int, SimulateTower> used;
    for (const auto& [slot, tower] : TowerDict)
        if (slot >= 1 && slot <= usedSlots) used.emplace(slot, tower);

    auto allTower = std::make_shared<Wire::AllTower>();
    // The sum is 64 bits wide so that large counts can't overflow before they are limited. A tower
    // without a row adds nothing.
    std::int64_t ammunition = 0;
    for (const auto& [slot, tower] : used) {
        const auto* const row = TableManager::TowerSettings::Get(tower.TowerID);
        if (!row) continue;
        auto fortress = std::make_shared<Wire::Fortress>();
        // Fleets draw from the same counter, which keeps tower and fleet ids apart within a
        // battle.
        fortress->id = SimulateSaveData::ShipSerializeID++;
        fortress->towerId = tower.TowerID;
        fortress->accuracy = row->Accuracy;
        fortress->antiCritical = row->AntiCritical;
        fortress->attack = TowerFormula::GateAttack(row->Attack, 0, 0, 0);
        fortress->critical = row->Critical;
        fortress->criticalDamageRate = row->CriticalDamageRate;
        fortress->damageAddRate = row->DamageAddRate;
        fortress->damageReduceRate = row->DamageReduceRate;
        fortress->defense = row->Defence;
        fortress->detect = row->Detect;
        fortress->dodge = row->Dodge;
        fortress->hp = row->MaxHP;
        fortress->penetrationRate = row->PenetrationRate;
        allTower->towers.push_back(std::move(fortress));
        ammunition += tower.Count;
    }
    allTower->ammoCount = Core::Saturate(ammunition);
    return allTower;
}

}  // namespace SimulateEditor
