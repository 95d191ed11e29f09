/*
 * Builds the pieces from which the derived creators assemble battle records: the record itself,
 * armies, fleets and equipment. Ship ids are looked up in the ship table, and two counters number
 * armies and fleets. The counters move with each call, so the order of calls decides who gets
 * which id.
 */
#include "battle/samples/BattleArmyCreater.h"

#include <limits>
#include <stdexcept>

#include "core/types/Format.h"
#include "protocol/messages/Battles.h"
#include "tables/ships/ShipSettings.h"

namespace {

// Turns a missing row into an exception, so callers can use the reference without a null check.
const TableManager::ShipSetting& RequireShip(int shipID) {
    const TableManager::ShipSetting* const ship = TableManager::ShipSettings::Get(shipID);
    if (!ship) throw std::invalid_argument(Core::Format("There is no ship {0}", shipID));
    return *ship;
}

}  // namespace

std::shared_ptr<Wire::AllArmy> BattleArmyCreater::CreateRecord() const {
    auto record = std::make_shared<Wire::AllArmy>();
    record->nRandomSeed = _randomSeed;
    record->n64BattleId = _randomSeed;
    return record;
}

std::shared_ptr<Wire::AllArmy> BattleArmyCreater::CreateFirstRecord(int timeLimit) const {
    auto record = CreateRecord();
    record->elapsedTime = timeLimit;
    record->maxDefenderFleetCount = 50;
    // The largest int in effect lifts the limit on the size of a fleet.
    record->maxFleetSize = std::numeric_limits<int>::max();
    return record;
}

std::shared_ptr<Wire::Army> BattleArmyCreater::CreateArmy(GameLogic::CampType type) {
    auto army = std::make_shared<Wire::Army>();
    army->u64PlayerId = _u64PlayerIdIndex++;
    army->campType = type;
    return army;
}

std::shared_ptr<Wire::Fleet> BattleArmyCreater::CreateFleet(int shipID, int count) {
    auto fleet = RequireShip(shipID).ToFleet(count);
    // The id is taken after the lookup, so an unknown ship throws without using one up.
    fleet->id = _shipIdIndex++;
    return fleet;
}

Wire::ArmyEquipmentUnit& BattleArmyCreater::AddEquipment(Wire::Army& army, int shipID) {
    // The reference is to the pointed-to object, not to the list's element, so it stays good when
    // the list grows.
    auto& equipment = *army.armyEquipmentUnits.emplace_back(std::make_shared<Wire::ArmyEquipmentUnit>());
    equipment.shipType = RequireShip(shipID).Type;
    return equipment;
}

void BattleArmyCreater::AddPart(Wire::ArmyEquipmentUnit& equipment, int partID, int quality) {
    auto& part = *equipment.equipmentLists.emplace_back(std::make_shared<Wire::PartInfo>());
    part.id = partID;
    part.quality = quality;
}
