/*
 * Makes up the records of a battle between players: a first one with limits, defender, garrisons
 * and attackers, then one per later round with reinforcements. Armies all come from
 * CreateRandomArmy, which draws a ship, then a part and its quality for each part type. Draws and
 * ids run on across records, so changing the order or number of armies changes all that follow.
 */
#include "battle/samples/PVPBattleArmyCreater.h"

#include <stdexcept>

#include "core/types/Format.h"
#include "core/types/OrderedMap.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "tables/ships/PartSettings.h"

using GameLogic::CampType;

PVPBattleArmyCreater::PVPBattleArmyCreater(int randomSeed, bool needCreate, const PVPBattleSize& size)
    : BattleArmyCreater(randomSeed), _size(size) {
    if (needCreate) CreateFakeData(_size.needRound, result);
}

void PVPBattleArmyCreater::CreateFakeData(int totalRound, std::vector<std::string>& allBytes) {
    // The assignment discards what the caller's list held. The first record is made even when
    // totalRound is 0; a total of 5 adds rounds 1 to 4.
    allBytes = {Protocol::Encode(*CreateFakeData())};
    for (int round = 1; round < totalRound; ++round)
        allBytes.push_back(
            Protocol::Encode(*CreateFakeAllArmyRound(round, _size.roundAddArmyCount, _size.roundAddArmyCount)));
}

std::shared_ptr<Wire::AllArmy> PVPBattleArmyCreater::CreateFakeAllArmy(int garrisons, int moreAttackers) {
    auto record = CreateFirstRecord(6000);
    // The defender, the garrisons and the attackers are made in this order, which fixes their
    // player ids: with 49 garrisons the defender gets 1 on a fresh creator, the garrisons 2 to 50,
    // and the attackers start at 51.
    record->army = CreateRandomArmy(CampType::Defender);
    record->garrison = CreateRandomArmies(CampType::Defender, garrisons);
    record->attacker = CreateRandomArmies(CampType::Attacker, 1 + moreAttackers);
    return record;
}

std::shared_ptr<Wire::AllArmy> PVPBattleArmyCreater::CreateFakeAllArmyRound(int round, int defenders,
                                                                            int moreAttackers) {
    auto record = CreateRecord();
    record->nRound = round;
    record->defender = CreateRandomArmies(CampType::Defender, defenders);
    record->attacker = CreateRandomArmies(CampType::Attacker, 1 + moreAttackers);
    return record;
}

std::vector<std::shared_ptr<Wire::Army>> PVPBattleArmyCreater::CreateRandomArmies(CampType type, int count) {
    std::vector<std::shared_ptr<Wire::Army>> armies;
    for (int i = 0; i < count; ++i) armies.push_back(CreateRandomArmy(type));
    return armies;
}

std::shared_ptr<Wire::Army> PVPBattleArmyCreater::CreateRandomArmy(CampType type) {
    auto army = CreateArmy(type);
    const int kind = _usedRandom.Next(1, 5);
    // The upper bound of Next is exclusive, hence the + 1 for the highest level. Kind 3 and level
    // 5 give ship 305.
    const int shipID = kind * 100 + _usedRandom.Next(_size.minLevel, _size.maxLevel + 1);
    army->fleets.push_back(CreateFleet(shipID));

    Wire::ArmyEquipmentUnit& equipment = AddEquipment(*army, shipID);
    // Groups the ship's parts by type. The map's order decides which type draws first, so it has
    // to be the same in each run.
    Core::OrderedMap<int, std::vector<int>> partTypeToPartList;
    for (const TableManager::PartBaseSetting& part : TableManager::PartBaseSettings::GetAll())
        if (part.Ship == equipment.shipType) partTypeToPartList[part.Type].push_back(part.PartID);
    for (const auto& [partType, parts] : partTypeToPartList) {
        // A group exists once it has a part, so this means exactly one. It also keeps the draw
        // below from getting an empty range.
        if (parts.size() < 2)
            throw std::invalid_argument(Core::Format("Ship {0} has only one part of the type {1}", shipID, partType));
        // Starts at 1 to pass over the first part: of three parts, index 1 or 2 is taken.
        const int partID = parts[std::size_t(_usedRandom.Next(1, int(parts.size())))];
        AddPart(equipment, partID,
                _usedRandom.Next(int(ItemQualityLevel::Common), int(ItemQualityLevel::Legendary) + 1));
    }
    return army;
}
