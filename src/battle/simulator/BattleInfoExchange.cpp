/*
 * Carries a simulator setup into and out of a BattleInfoResponse. Loading takes an army's ships
 * before its equipment, because adding ships creates a missing player and the equipment can only
 * go to a player that exists. Saving runs the other way: for each corp it refreshes the equipment
 * abilities, adds up the suppress rates and writes one army with fleets and parts. The fleets of
 * both camps draw their serial numbers from one running counter, while the towers have a range of
 * their own.
 */
#include <algorithm>

#include "battle/simulator/AllArmysScriptableObject.h"
#include "battle/simulator/SimulateSaveData.h"
#include "core/log/Debug.h"
#include "tables/base/TowerSettings.h"
#include "tables/constants/BattleParameterSettingRemap.h"

namespace SimulateEditor {

using CommonUtility::Debug;
using GameLogic::CampType;
using Utility::MemoryManagement::Counted;

namespace {

// Slots count from 0 and corps from 1, so slot 2 is corp 3. SaveCampShipData subtracts the one
// again, and the two must stay inverse.
int CorpOf(const ArmyBind& army) {
    return army.slotId + 1;
}

/// What a list holds at the position, or the other value when it ends before.
int At(const std::vector<int>& list, std::size_t position, int otherwise) {
    return position < list.size() ? list[position] : otherwise;
}

}  // namespace

// The import merges into the camps as they are: a fleet with the same number is replaced, and
// fleets that the armies don't mention stay.
void SimulateSaveData::Load(const BattleInfoResponse& battleInfo) {
    // Corps may be left out, so the highest one counts, not the number of armies.
    const auto import = [](const ArmyBind& army, SimulateCamp& camp, int& corps) {
        AddCampShipData(army, camp);
        AddCampShipEquipment(army, camp);
        corps = std::max(corps, CorpOf(army));
    };
    // Without an attacking army that camp ends with 0 corps, while the defending camp keeps at
    // least corp 1. Attackers in slots 0 and 3 give 4 corps, though nothing is imported for corps
    // 2 and 3.
    int attackers = 0, defenders = 1;
    for (const auto& army : battleInfo.attacker)
        if (army->CampType == int(CampType::Attacker)) import(*army, Attacker, attackers);
    if (battleInfo.defender) import(*battleInfo.defender, Defender, defenders);
    for (const auto* const armies : {&battleInfo.reinforce, &battleInfo.runtimeInvolve})
        for (const auto& army : *armies) import(*army, Defender, defenders);
    Attacker.CorpCount = attackers;
    Defender.CorpCount = defenders;
}

void SimulateSaveData::AddCampShipData(const ArmyBind& army, SimulateCamp& camp) {
    // Fleets get their numbers from their position in the list, starting at 1, and each stands for
    // a single fleet.
    int number = 0;
    for (const auto& fleet : army.Fleets)
        camp.UpdateShipData(CorpOf(army), ++number, fleet->shipId, fleet->fleetSize, 1);
}

void SimulateSaveData::AddCampShipEquipment(const ArmyBind& army, SimulateCamp& camp) {
    // An army without fleets creates no player, so its equipment is dropped here unless the corp
    // had a player before.
    const auto player = camp.GetPlayerData(CorpOf(army));
    if (!player) return;
    for (const auto& unit : army.ArmyEquipmentUnits) {
        if (unit->shipType == 0) continue;
        // Only kinds and slots that the player already has are filled; none is added. Five parts
        // for a kind with three slots fill those three and log the other two.
        const auto slots = player->ShipEquipment.EquipmentDict.find(unit->shipType);
        for (std::size_t j = 0; j < unit->equipmentList.size(); ++j) {
            if (slots == player->ShipEquipment.EquipmentDict.end()) {
                Debug::LogError("if (j >= shipEquipment.EquipmentDict[equipBind.shipType].Count)");
                Debug::LogErrorFormat("There is no equipment for the unit type {0}", unit->shipType);
            } else if (j >= slots->second.size()) {
                Debug::Log("Equipment Count Over");
            } else {
                // The two side lists may be shorter than the list of parts. With two parts but one
                // quality, the second part gets quality 1, and a missing ability becomes 0.
                slots->second[j] = {unit->equipmentList[j], At(unit->randomAbilityId, j, 0),
                                    At(unit->equipQuality, j, 1)};
            }
        }
    }
}

void SimulateSaveData::SaveShipData(BattleInfoResponse& battleInfo) {
    // GetFleetData increments before it assigns, so the first fleet gets 2. The count then runs on
    // from the attackers into the defenders, which keeps the numbers distinct across both camps.
    ShipSerialID = 1;
    battleInfo.attacker.clear();
    battleInfo.reinforce.clear();
    battleInfo.runtimeInvolve.clear();
    SaveCampShipData(battleInfo, CampType::Attacker);
    SaveCampShipData(battleInfo, CampType::Defender);
}

void SimulateSaveData::SaveShipData(AllArmysScriptableObject& asset) {
    SaveShipData(asset.battleInfoResult);
}

void SimulateSaveData::SaveCampShipData(AllArmysScriptableObject& asset, CampType campType) {
    SaveCampShipData(asset.battleInfoResult, campType);
}

// Called for one camp alone, this neither empties the lists nor restarts the serial numbers:
// armies are appended to those already there, and the single defender is replaced.
void SimulateSaveData::SaveCampShipData(BattleInfoResponse& battleInfo, CampType campType) {
    SimulateCamp& camp = CampOf(campType);
    for (int corp = 1; corp <= camp.CorpCount; ++corp) {
        auto player = camp.GetPlayerData(corp);
        // Each corp up to CorpCount yields an army, even one without fleets, so saving can add
        // players to the camp.
        if (!player) player = camp.CreatePlayerData(corp);
        // This has to precede GetSuppressRates and GetFleetData, which both work from the
        // equipment's abilities.
        player->ShipEquipment.RefreshAbility();

        auto army = ArmyBind::AllocateSelf();
        army->CampType = int(campType);
        army->slotId = corp - 1;
        army->playerName = Core::Format(" ({0} {1})", campType, corp);
        const AbilityDict captainAbilities = player->GetPlayerAbilityDict();
        army->suppressRate = player->GetSuppressRates(captainAbilities);
        // Empty fleets are skipped and the fleet number isn't written. Fleets at the first and
        // third place, with an empty one between, therefore load again as 1 and 2.
        for (const auto& [number, ship] : player->ShipDataDict)
            if (ship.ID != 0) army->Fleets.push_back(GetFleetData(ship, player->ShipEquipment, captainAbilities));
        army->ArmyEquipmentUnits = GetPlayerEquipmentDict(corp, campType);

        // The defending camp is spread over three fields. Corp 1 is the defender whatever its
        // wave; corp 3 goes to reinforce with wave 0 and to runtimeInvolve with wave 2.
        if (campType == CampType::Attacker)
            battleInfo.attacker.push_back(std::move(army));
        else if (corp == 1)
            battleInfo.defender = std::move(army);
        else
            (player->Wave == 0 ? battleInfo.reinforce : battleInfo.runtimeInvolve).push_back(std::move(army));
    }
}

void SimulateSaveData::SaveBuildingData(BattleInfoResponse& battleInfo) {
    constexpr int firstSerial = 100000;
    battleInfo.allBuildings.clear();
    int serial = firstSerial;
    for (const int towerId : {1, 6, 11, 16}) {
        // The number is taken before the row is looked up, so a tower keeps its number when
        // another is missing: without a row for 6, tower 11 still gets 100002.
        const int serialIdx = serial++;
        const auto* const row = TableManager::TowerSettings::Get(towerId);
        if (!row) continue;
        auto tower = BuildingBind::AllocateSelf();
        tower->ownerForce = CampType::Defender;
        tower->tableId = towerId;
        tower->serialIdx = serialIdx;
        tower->ammoCount = 100;
        tower->Detect = row->Detect;
        tower->Attack = row->Attack;
        tower->Defense = row->Defence;
        tower->Durable = row->MaxHP;
        tower->Dodge = row->Dodge;
        tower->Accuracy = row->Accuracy;
        tower->Critical = row->Critical;
        tower->DamageReduceRate = row->DamageReduceRate;
        battleInfo.allBuildings.push_back(std::move(tower));
    }
}

Counted<FleetBind> SimulateSaveData::GetFleetData(const SimulateShip& ship, SimulatePlayerShipEquipment& equipment,
                                                  const AbilityDict& captainAbilities) {
    // Speed and both detection values are divided by this rate before they are written. It is a
    // float so that fractions survive: at a rate of 10, a speed of 25 becomes 2.5.
    const float unitsShown = float(Parameter().ShipRangeSpeedRate);
    // The formulas run on a ship rebuilt with the player's equipment and captains, since the
    // stored one was made from its ID and count alone.
    const SimulateShip values(ship.ID, ship.Count, equipment, captainAbilities);
    auto fleet = FleetBind::AllocateSelf();
    fleet->serialIdx = ++ShipSerialID;
    fleet->shipId = ship.ID;
    fleet->fleetSize = fleet->oriFleetSize = ship.Count;
    fleet->Attack = values.FormulaAttack();
    fleet->Defense = values.FormulaDefense();
    fleet->Durable = values.FormulaMaxHP();
    fleet->Accuracy = values.FormulaAccuracy();
    fleet->Dodge = values.FormulaDodge();
    fleet->DamageReduceRate = values.FormulaDRRate();
    fleet->BattleSpeed = values.FormulaBattleSpeed() / unitsShown;
    fleet->Detect = values.FormulaDetect() / unitsShown;
    fleet->Antidetect = values.FormulaAntidetect() / unitsShown;
    return fleet;
}

std::vector<Counted<ArmyEquipmentUnitBind>> SimulateSaveData::GetPlayerEquipmentDict(int corp,
                                                                                     CampType campType) const {
    std::vector<Counted<ArmyEquipmentUnitBind>> units;
    const auto player = (campType == CampType::Attacker ? Attacker : Defender).GetPlayerData(corp);
    if (!player) return units;
    for (const auto& [kind, slots] : player->ShipEquipment.EquipmentDict) {
        auto unit = ArmyEquipmentUnitBind::AllocateSelf();
        unit->shipType = kind;
        // The three lists grow together, so one position describes one slot. Slots without an item
        // are written too, or later parts would move forward when AddCampShipEquipment reads them
        // by position.
        for (const SimulateEquipment& slot : slots) {
            unit->equipmentList.push_back(slot.ItemID);
            unit->randomAbilityId.push_back(slot.Level);
            unit->equipQuality.push_back(slot.Quality);
        }
        units.push_back(std::move(unit));
    }
    return units;
}

}  // namespace SimulateEditor
