#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "battle/samples/BattleArmyCreater.h"

struct OneShipData;
namespace TableManager {
class PVEStageSetting;
}

/// Makes up a player's army for a stage, and the moments at which its fleets are put on the water.
class PVEBattleArmyCreater : private BattleArmyCreater {
public:
    using Ship = const OneShipData*;

    /// The folder that holds BattleUseData; for all creators of the process.
    static std::string rootPath;

    /// A battleship, a destroyer, a submarine and a carrier; chance chooses those that are not described. Only without
    /// the battleship is there any input. Throws when the stage or its files are missing or allow no input.
    PVEBattleArmyCreater(int randomSeed, int stageID, Ship bt = nullptr, Ship ds = nullptr, Ship sub = nullptr,
                         Ship ac = nullptr);

    std::string result;       ///< an encoded AllArmy
    std::string inputResult;  ///< an encoded AllUserInputData

private:
    std::shared_ptr<Wire::AllArmy> CreateFakeAllArmy();
    std::shared_ptr<Wire::Army> CreateRandomArmy(GameLogic::CampType type);
    void HandleShipData(const OneShipData& shipData, Wire::Army& army);
    std::shared_ptr<Wire::AllUserInputData> GeneratePlayerInput(int needCount, std::string_view formationData);
    float RandomOffset(float size) { return _usedRandom.NextFloatNonZero() * size * 2 - size; }

    const TableManager::PVEStageSetting& _stage;
    std::array<Ship, 4> _ships;  ///< by their index in the input; read only by the constructor
    bool _needAutoInput;
    std::vector<int> _stageCanInput;  ///< the indexes that the stage allows
};
