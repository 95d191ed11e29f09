/*
 * Builds armies of a single fleet, either from a SimpleShipInfo or at random. Both ways take the
 * fleet from CreateFleet, where _fleets decides its size, and then add parts to the equipment of
 * the same ship id.
 */
#include "tools/battle_tests/display/SimpleArmyCreater.h"

#include "core/types/OrderedMap.h"
#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "protocol/messages/Battles.h"
#include "tables/ships/PartSettings.h"
#include "tools/battle_tests/display/SimpleShipInfo.h"

std::shared_ptr<Wire::AllArmy> SimpleArmyCreater::CreateBattle() const {
    constexpr int LongestBattle = 6000;
    return CreateFirstRecord(LongestBattle);
}

std::shared_ptr<Wire::Fleet> SimpleArmyCreater::CreateFleet(int shipID) {
    constexpr int ShipsOfAFleet = 10000;
    auto fleet = BattleArmyCreater::CreateFleet(shipID, _fleets == Fleets::Fighting ? ShipsOfAFleet : 1);
    if (_fleets == Fleets::Fighting) return fleet;
    // A fleet that does not fight is reduced to its ids, its hp and a size of 1; whatever else the
    // base filled in is left behind.
    auto moored = std::make_shared<Wire::Fleet>();
    moored->id = fleet->id;
    moored->shipId = fleet->shipId;
    moored->hp = fleet->hp;
    moored->fleetSize = moored->originalFleetSize = 1;
    return moored;
}

std::shared_ptr<Wire::Army> SimpleArmyCreater::CreateArmy(GameLogic::CampType type, const SimpleShipInfo& info) {
    auto army = BattleArmyCreater::CreateArmy(type);
    army->fleets.push_back(CreateFleet(info.ShipID()));
    Wire::ArmyEquipmentUnit& equipment = AddEquipment(*army, info.ShipID());
    for (const auto* const part : {&info.weapon, &info.armor, &info.engine, &info.bridge})
        if ((*part)->partID != 0) AddPart(equipment, (*part)->partID, int((*part)->quality.Get()));
    return army;
}

std::shared_ptr<Wire::Army> SimpleArmyCreater::CreateRangomArmy(GameLogic::CampType type) {
    auto& random = Engine::Service<Engine::Random>();
    auto army = BattleArmyCreater::CreateArmy(type);
    const int hull = random.Between(1, 5);
    // Between leaves out its upper bound, so the hull is 1 to 4 and the last digit 1 or 2; hull 3
    // with 2 gives 302.
    const int shipID = hull * 100 + random.Between(1, 3);
    army->fleets.push_back(CreateFleet(shipID));
    Wire::ArmyEquipmentUnit& equipment = AddEquipment(*army, shipID);
    // Grouping by type lets the loop below add exactly one part for each type.
    Core::OrderedMap<int, std::vector<int>> partsByType;
    for (const auto* const part : TableManager::PartBaseSettings::GetShipPartSettings(EShipType(hull)))
        partsByType[part->Type].push_back(part->PartID);
    for (const auto& [partType, parts] : partsByType) {
        // The first part of a type is what every ship has.
        const int choice = parts.size() > 1 ? random.Between(1, int(parts.size())) : 0;
        AddPart(equipment, parts[std::size_t(choice)],
                random.Between(int(ItemQualityLevel::Common), int(ItemQualityLevel::Legendary) + 1));
    }
    return army;
}
