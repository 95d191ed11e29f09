/*
 * Fights the stages 1 to 10 without a player and checks who wins. Play builds the two inputs of a
 * battle, the attacker's army and a list of timed taps, encodes both and hands them to RunPVE with
 * the stage's own files. The test expects a win from one sensible line-up per stage, and no win
 * where at most one fleet is sent. The random seed is fixed at 1, so it is not what makes a result
 * change between runs.
 */
#include <gtest/gtest.h>

#include "battle/BattleData.h"
#include "battle/CampType.h"
#include "battle/driver/hosting/BattleFiles.h"
#include "battle/driver/hosting/BattleRunner.h"
#include "battle/navigation/StaticBattleInfo.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "tables/ships/ShipSettings.h"
#include "tables/world/StageSettings.h"

namespace {

using GameLogic::BattleUpdateResult;

/// As the cards lie on the screen.
enum Card { Battleship, Destroyer, Submarine, Carrier };

/// A stage as a new player meets it: with ships of one level, no parts, no captains and no skills.
struct Attempt {
    int stageId;
    int shipLevel;
    std::vector<Card> fleets;  ///< one every half second, side by side at the front of the region
};

// Uses the first spawn region of the stage. With no fleets the input holds no taps, but the battle
// is still run for its result.
BattleUpdateResult Play(const Attempt& attempt, const std::string& root) {
    const auto& stage = GameLogic::RequireStage(attempt.stageId);
    const GameLogic::BattleFiles files = GameLogic::BattleFiles::OfStage(root, stage);
    const GameLogic::Region region = StaticBattleInfo(files.formationData).staticSpawnRegion.front();

    Wire::AllArmy start;
    start.n64BattleId = start.nRandomSeed = 1;
    start.army = std::make_shared<Wire::Army>();
    start.army->u64PlayerId = 1;
    start.army->campType = GameLogic::CampType::Attacker;
    // The order must match Card, because a tap names its fleet by the place in this list. With
    // ships of level 1 the cards stand for the rows 401, 201, 101 and 301.
    for (const int type : {4, 2, 1, 3}) {
        const auto& ship = *TableManager::ShipSettings::Get(100 * type + attempt.shipLevel);
        start.army->fleets.push_back(ship.ToFleet(stage.ArmySizeBase));
        start.army->fleets.back()->id = int(start.army->fleets.size());
    }
    Wire::AllUserInputData input;
    input.battleTime = 300;
    for (const Card card : attempt.fleets) {
        const auto number = float(input.userInputData.size());
        Wire::UserInputData& tap = *input.userInputData.emplace_back(std::make_shared<Wire::UserInputData>());
        // The first three taps fall on the frames 10, 15 and 20.
        tap.frame = 10 + 5 * int(number);
        tap.index = card;
        tap.type = Wire::UserInputData::UserInputType::CreateUnit;
        tap.triggerPoint = std::make_shared<Wire::UserInputData::Vector3>();
        // region.x is taken as the middle of the width: two fleets get 1/3 - 0.5 and 2/3 - 0.5, a
        // sixth of the width to either side of it.
        tap.triggerPoint->x = region.x + region.width * ((number + 1) / float(attempt.fleets.size() + 1) - 0.5f);
        tap.triggerPoint->y = 0;
        tap.triggerPoint->z = region.y + region.height / 4;
    }
    return BattleUpdateResult(BattleRunner(true)
                                  .RunPVE(Protocol::Encode(start), Protocol::Encode(input), files.formationData,
                                          files.navMeshData, 0, stage.MaxFleetCount)
                                  .battleResult);
}

TEST(FirstChapter, IsWonByPlayingSensiblyAndNotByDoingLittle) {
    const GameLogic::BattleData data;
    // Stage 10 is the one played with ships of level 2. A card may be tapped more than once, as
    // Destroyer is in stage 6.
    for (const Attempt& sensible : {Attempt{1, 1, {Battleship, Destroyer}},
                                    {2, 1, {Battleship, Destroyer}},
                                    {3, 1, {Battleship, Destroyer, Submarine}},
                                    {4, 1, {Battleship, Destroyer, Carrier}},
                                    {5, 1, {Battleship, Destroyer, Carrier}},
                                    {6, 1, {Battleship, Destroyer, Destroyer, Submarine}},
                                    {7, 1, {Battleship, Destroyer, Submarine, Carrier}},
                                    {8, 1, {Battleship, Destroyer, Submarine, Carrier}},
                                    {9, 1, {Battleship, Destroyer, Destroyer, Carrier, Carrier}},
                                    {10, 2, {Battleship, Battleship, Destroyer, Submarine, Carrier}}})
        EXPECT_EQ(int(Play(sensible, data.root)), int(BattleUpdateResult::AttackerWin)) << sensible.stageId;
    // Any result other than a win of the attacker passes here.
    for (int stageId = 1; stageId <= 10; ++stageId)
        for (const std::vector<Card>& little : {std::vector<Card>{}, {Battleship}, {Destroyer}, {Submarine}, {Carrier}})
            EXPECT_NE(int(Play({stageId, 1, little}, data.root)), int(BattleUpdateResult::AttackerWin)) << stageId;
}

}  // namespace
