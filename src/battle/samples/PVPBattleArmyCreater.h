#pragma once

#include <string>
#include <vector>

#include "battle/samples/BattleArmyCreater.h"
#include "tables/ships/ShipTypes.h"

/// Makes up a battle between players from a seed. Every army is one fleet of a random ship with random parts.
class PVPBattleArmyCreater : private BattleArmyCreater {
public:
    using ItemQualityLevel = ::ItemQualityLevel;

    // For all creators of the process.
    static inline int needRound = 5;           ///< records, the first one included
    static inline int roundAddArmyCount = 30;  ///< defenders of each later round; the attackers get one more
    static inline int defenderCount = 49;      ///< garrisons beside the defender
    static inline int attackerCount = 49;      ///< attackers beside the first

    /// With `needCreate` it fills `result`.
    PVPBattleArmyCreater(int randomSeed, bool needCreate);

    /// Encoded AllArmy records: the start, and then one for each later round.
    std::vector<std::string> result;

    void CreateFakeData(int totalRound, std::vector<std::string>& allBytes);
    std::shared_ptr<Wire::AllArmy> CreateFakeData() { return CreateFakeAllArmy(defenderCount, attackerCount); }
    std::shared_ptr<Wire::AllArmy> CreateFakeAllArmy(int garrisons, int moreAttackers);
    std::shared_ptr<Wire::AllArmy> CreateFakeAllArmyRound(int round, int defenders, int moreAttackers);
    /// It never takes the first part of a type, and throws std::invalid_argument when there is no other.
    std::shared_ptr<Wire::Army> CreateRandomArmy(GameLogic::CampType type);
    std::shared_ptr<Wire::Fleet> CreateFleet(int shipID) { return BattleArmyCreater::CreateFleet(shipID, 10000); }

private:
    std::vector<std::shared_ptr<Wire::Army>> CreateRandomArmies(GameLogic::CampType type, int count);
};
