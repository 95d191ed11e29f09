#pragma once

#include <string>
#include <vector>

#include "battle/samples/BattleArmyCreater.h"
#include "tables/ships/ShipTypes.h"

/// How large a made-up battle is, and of which levels its ships are.
struct PVPBattleSize {
    int needRound = 5;           ///< records, the first one included
    int roundAddArmyCount = 30;  ///< defenders of each later round; the attackers get one more
    int defenderCount = 49;      ///< garrisons beside the defender
    int attackerCount = 49;      ///< attackers beside the first
    int minLevel = 1, maxLevel = 5;
};

/// Makes up a battle between players from a seed. Every army is one fleet of a random ship with random parts.
class PVPBattleArmyCreater : private BattleArmyCreater {
public:
    using ItemQualityLevel = ::ItemQualityLevel;

    /// With `needCreate` it fills `result`.
    PVPBattleArmyCreater(int randomSeed, bool needCreate, const PVPBattleSize& size = {});

    /// Encoded AllArmy records: the start, and then one for each later round.
    std::vector<std::string> result;

    void CreateFakeData(int totalRound, std::vector<std::string>& allBytes);
    std::shared_ptr<Wire::AllArmy> CreateFakeData() {
        return CreateFakeAllArmy(_size.defenderCount, _size.attackerCount);
    }
    std::shared_ptr<Wire::AllArmy> CreateFakeAllArmy(int garrisons, int moreAttackers);
    std::shared_ptr<Wire::AllArmy> CreateFakeAllArmyRound(int round, int defenders, int moreAttackers);
    /// It never takes the first part of a type, and throws std::invalid_argument when there is no other.
    std::shared_ptr<Wire::Army> CreateRandomArmy(GameLogic::CampType type);
    std::shared_ptr<Wire::Fleet> CreateFleet(int shipID) { return BattleArmyCreater::CreateFleet(shipID, 10000); }

private:
    std::vector<std::shared_ptr<Wire::Army>> CreateRandomArmies(GameLogic::CampType type, int count);

    PVPBattleSize _size;
};
