/*
 * Holds one player's ships, equipment, captains and gate, and turns them into the army that a
 * battle receives. ToArmy drives the work: it copies parts and captains, refreshes the equipment
 * abilities, gathers those of the captains, and from both derives the suppress rates and the
 * values of each fleet. Fleets and captains beyond the player's counts stay stored but take no
 * part.
 */
#include "battle/simulator/SimulatePlayerData.h"

#include <algorithm>

#include "battle/formulas/ArmyBind.h"
#include "battle/simulator/SimulateSaveData.h"
#include "captains/Captain.h"
#include "core/log/Debug.h"
#include "core/types/Saturate.h"
#include "protocol/messages/Battles.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/CaptainSettings.h"

namespace SimulateEditor {

using CommonUtility::Debug;
using GameLogic::CampType;

namespace {

// Each slot is sent, even one without an item, so the parts keep their positions. The slot's level
// isn't passed on.
std::shared_ptr<Wire::ArmyEquipmentUnit> PartsOf(int kind, const std::vector<SimulateEquipment>& slots) {
    auto unit = std::make_shared<Wire::ArmyEquipmentUnit>();
    unit->shipType = SimulatePlayerData::TypeToValue(GameLogic::UnitType(kind));
    for (const SimulateEquipment& slot : slots) {
        auto part = std::make_shared<Wire::PartInfo>();
        part->id = slot.ItemID;
        part->quality = slot.Quality;
        unit->equipmentLists.push_back(std::move(part));
    }
    return unit;
}

std::shared_ptr<Wire::Fleet> FleetOf(const SimulateShip& ship, std::int64_t size) {
    const float unitsShown = float(SimulateSaveData::Parameter().ShipRangeSpeedRate);
    auto fleet = std::make_shared<Wire::Fleet>();
    // The counter runs on across calls, so fleets of different armies get different ids.
    fleet->id = SimulateSaveData::ShipSerializeID++;
    fleet->shipId = ship.ID;
    fleet->attack = ship.FormulaAttack();
    fleet->defense = ship.FormulaDefense();
    fleet->hp = ship.FormulaMaxHP();
    fleet->accuracy = ship.FormulaAccuracy();
    fleet->dodge = ship.FormulaDodge();
    fleet->critical = ship.FormulaCritical();
    fleet->antiCritical = ship.FormulaAntiCritical();
    fleet->damageReduceRate = ship.FormulaDRRate();
    fleet->damageAddRate = ship.FormulaDARate();
    fleet->criticalDamageRate = ship.FormulaCriticalDamageRate();
    fleet->penetrationRate = ship.FormulaPenetrationRate();
    fleet->battleSpeed = ship.FormulaBattleSpeed() / unitsShown;
    fleet->detect = ship.FormulaDetect() / unitsShown;
    fleet->antidetect = ship.FormulaAntidetect() / unitsShown;
    // The size comes as a separate argument because it can exceed the count in the ship, from
    // which the formulas work.
    fleet->fleetSize = fleet->originalFleetSize = Core::Saturate(size);
    return fleet;
}

}  // namespace

// The whole entry is replaced, so nothing of the former ship in that place survives.
void SimulatePlayerData::UpdateShipData(int fleet, int shipID, int shipCount, int fleetCount) {
    SimulateShip ship(shipID, shipCount);
    ship.FleetCount = fleetCount;
    ShipDataDict.insert_or_assign(fleet, std::move(ship));
}

std::map<int, const SimulateShip*> SimulatePlayerData::UsedFleets() const {
    // The pointers lead into ShipDataDict and must not be used after it changes. Sorting by number
    // makes the order of fleets independent of the order in which they were entered.
    std::map<int, const SimulateShip*> fleets;
    for (const auto& [fleet, ship] : ShipDataDict)
        if (fleet >= 1 && fleet <= FleetCount && ship.ID != 0) fleets.emplace(fleet, &ship);
    return fleets;
}

int SimulatePlayerData::GetMaxFleetSize() const {
    // With no fleet in use the result is 0. The multiplier FleetCount isn't considered.
    int most = 0;
    for (const auto& [fleet, ship] : UsedFleets()) most = std::max(most, ship->Count);
    return most;
}

int SimulatePlayerData::TypeToValue(GameLogic::UnitType type) {
    return ArmyBind::TypeToValue(type);
}

AbilityDict SimulatePlayerData::GetPlayerAbilityDict() const {
    AbilityDict abilities;
    for (const auto& [slot, saved] : CaptainGroup.CaptainDict) {
        // Captains beyond the player's count or unknown to the table contribute nothing.
        if (slot > CaptainGroup.CaptainCount || !TableManager::CaptainSettings::Get(saved.ID)) continue;
        const Captain captain(saved.ID, saved.Level, 0, saved.Quality, saved.Rank, saved.RandomSkillID, 0,
                              ECaptainOccupation::None);
        for (const int ability : captain.GetSkillAbilityList(true)) GetAbility(ability, 1, abilities);
    }
    return abilities;
}

SuppressRates SimulatePlayerData::GetSuppressRates(const AbilityDict& captainAbilities) const {
    SuppressRates rates;
    // Each type in the range gets an entry, even when its sum is 0. A type with 0.1 from the
    // parts, 0.05 from a set and 0.2 from the captains gets 0.35.
    for (int type = FirstSuppressRate; type <= LastSuppressRate; ++type) {
        // The order counts, since these are floats.
        float value = 0;
        const auto add = [&](const AbilityDict& abilities) {
            if (const auto found = abilities.find(type); found != abilities.end()) value += found->second;
        };
        for (const auto& [kind, abilities] : ShipEquipment.EquipmentAbilityDict) add(abilities);
        for (const auto& [kind, abilities] : ShipEquipment.EquipmentSetAbilityDict) add(abilities);
        add(captainAbilities);
        rates.push_back(SuppressRateBind::AllocateSelf(type, value));
    }
    return rates;
}

std::shared_ptr<Wire::Army> SimulatePlayerData::ToArmy(int index, CampType campType, bool mainDefender) {
    auto army = std::make_shared<Wire::Army>();
    for (const auto& [kind, slots] : ShipEquipment.EquipmentDict)
        army->armyEquipmentUnits.push_back(PartsOf(kind, slots));
    army->campType = int(campType);
    for (const auto& [slot, captain] : CaptainGroup.CaptainDict) {
        if (slot > CaptainGroup.CaptainCount) continue;
        auto info = std::make_shared<Wire::CaptainInfo>();
        info->id = captain.ID;
        army->captain.push_back(std::move(info));
    }

    // The abilities must be current before the rates are summed and the ships built, as both draw
    // on them.
    ShipEquipment.RefreshAbility();
    const AbilityDict captainAbilities = GetPlayerAbilityDict();
    for (const auto& bind : GetSuppressRates(captainAbilities)) {
        auto rate = std::make_shared<Wire::SuppressRate>();
        rate->battleSuppressId = bind->id;
        rate->value = bind->value;
        army->suppressRate.push_back(std::move(rate));
    }

    for (const auto& [fleet, saved] : UsedFleets()) {
        if (!saved->Setting()) {
            Debug::LogErrorFormat("The ship table lacks the ship {0}, so fleet {1} stays out of the battle", saved->ID,
                                  fleet);
            continue;
        }
        // Only the main defender multiplies: 500 ships with a FleetCount of 3 give 1500 there and
        // 500 elsewhere. The count is widened first so that the product can't overflow an int.
        const std::int64_t ships = std::int64_t(saved->Count) * (mainDefender ? saved->FleetCount : 1);
        if (ships < 1) continue;  // nobody could sink it
        // The formulas get the plain count, while the multiplied number goes in as the size alone.
        army->fleets.push_back(FleetOf(SimulateShip(saved->ID, saved->Count, ShipEquipment, captainAbilities), ships));
    }
    const bool isAttacker = campType == CampType::Attacker;
    // Defenders are moved up by 100, so index 2 gives 2 for an attacker and 102 for a defender.
    // The ids stay distinct as long as the indices are from 0 to 99.
    army->u64PlayerId = std::uint64_t(index) + (isAttacker ? 0 : 100);
    army->playerName = Core::Format("{0} {1}", campType, index);
    return army;
}

}  // namespace SimulateEditor
