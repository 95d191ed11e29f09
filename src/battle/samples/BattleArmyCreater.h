#pragma once

#include <cstdint>
#include <memory>

#include "battle/CampType.h"
#include "battle/maths/XorShiftRandom.h"
#include "protocol/messages/Forward.h"

/// What the two creators share: a seed, and ids that run on from record to record. The same seed and tables give the
/// same bytes. A ship that the tables lack throws std::invalid_argument.
class BattleArmyCreater {
protected:
    explicit BattleArmyCreater(int randomSeed) : _usedRandom(randomSeed), _randomSeed(randomSeed) {}

    /// With the seed, which is the battle's id too.
    std::shared_ptr<Wire::AllArmy> CreateRecord() const;
    /// With the limits of a battle's first record as well.
    std::shared_ptr<Wire::AllArmy> CreateFirstRecord(int timeLimit) const;
    std::shared_ptr<Wire::Army> CreateArmy(GameLogic::CampType type);
    std::shared_ptr<Wire::Fleet> CreateFleet(int shipID, int count);
    /// Appends empty equipment for the type of this ship.
    static Wire::ArmyEquipmentUnit& AddEquipment(Wire::Army& army, int shipID);
    static void AddPart(Wire::ArmyEquipmentUnit& equipment, int partID, int quality);

    XorShiftRandom _usedRandom;

private:
    int _randomSeed;
    std::uint64_t _u64PlayerIdIndex = 1;
    int _shipIdIndex = 1;
};
