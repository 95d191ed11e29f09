/*
 * Fights whole stage battles without a client, to check that the first twenty stages are as hard
 * as they should be. IsWon turns an Attempt into an army and a list of timed taps, encodes both
 * and lets BattleRunner play them on the stage's own files. The tests then name line-ups that must
 * win and others that must lose, so a change to ships, stages or formulas can break them. The last
 * test asks the formula directly which kind of ship is strong against which.
 */
#include <gtest/gtest.h>

#include "battle/BattleData.h"
#include "battle/CampType.h"
#include "battle/driver/hosting/BattleFiles.h"
#include "battle/driver/hosting/BattleRunner.h"
#include "battle/formulas/BattleFormula.h"
#include "battle/navigation/StaticBattleInfo.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "tables/ships/ShipSettings.h"
#include "tables/world/StageSettings.h"

namespace {

using GameLogic::BattleUpdateResult;

/// As the cards lie on the screen.
enum Card { Battleship, Destroyer, Submarine, Carrier };
// Indexed by Card, so both must keep the same order. The army's fleets are built in this order
// too, which lets a tap name its fleet by the card.
constexpr EShipType Types[] = {EShipType::EBattleShip, EShipType::EDestroyer, EShipType::ESubmarine,
                               EShipType::EAircraftCarrier};

/// With ships of one level, no parts and no skills.
struct Attempt {
    int stageId;
    // Forms the last digits of the ship's id: type 1 at level 2 is ship 102.
    int shipLevel;
    std::vector<Card> fleets;  ///< one every six seconds, side by side at the front of the region
    int shipsOfCaptains = 0;   ///< on top in each fleet
};

// Fights one battle and tells whether the attacker wins it; any other outcome counts as not won.
bool IsWon(const Attempt& attempt, const std::string& root) {
    const auto& stage = GameLogic::RequireStage(attempt.stageId);
    const GameLogic::BattleFiles files = GameLogic::BattleFiles::OfStage(root, stage);
    // Copied, because the StaticBattleInfo is a temporary that is gone after this line. The stage
    // needs at least one region.
    const GameLogic::Region region = StaticBattleInfo(files.formationData).staticSpawnRegion.front();

    Wire::AllArmy start;
    // The seed is fixed, so that an attempt is fought with the same random numbers on every run.
    start.n64BattleId = start.nRandomSeed = 1;
    start.army = std::make_shared<Wire::Army>();
    start.army->u64PlayerId = 1;
    start.army->campType = GameLogic::CampType::Attacker;
    // The army gets a fleet of each type, even of those that the attempt does not use or the stage
    // forbids, so that the places match the cards.
    for (const EShipType type : Types) {
        const auto& ship = *TableManager::ShipSettings::Get(100 * int(type) + attempt.shipLevel);
        start.army->fleets.push_back(ship.ToFleet(stage.ArmySizeBase + attempt.shipsOfCaptains));
        // The size is read after the fleet was added, so ids start at 1, while the tap's index
        // starts at 0.
        start.army->fleets.back()->id = int(start.army->fleets.size());
    }
    Wire::AllUserInputData input;
    input.battleTime = 300;
    for (const Card card : attempt.fleets) {
        // A forbidden card leaves no gap in time: the number does not grow, and the next fleet
        // moves up.
        if (!stage.AllowsShipType(Types[card])) continue;
        // Read before the tap is added, so the first one has number 0.
        const auto number = float(input.userInputData.size());
        Wire::UserInputData& tap = *input.userInputData.emplace_back(std::make_shared<Wire::UserInputData>());
        // Frames 10, 70, 130 and so on. Sixty frames are the six seconds between fleets, which
        // makes ten frames a second.
        tap.frame = 10 + 60 * int(number);
        tap.index = card;
        tap.type = Wire::UserInputData::UserInputType::CreateUnit;
        tap.triggerPoint = std::make_shared<Wire::UserInputData::Vector3>();
        // Spreads the fleets evenly about region.x. With two, the factors are 1/3 - 1/2 and 2/3 -
        // 1/2, a sixth of the width to either side; with three they are -1/4, 0 and 1/4.
        tap.triggerPoint->x = region.x + region.width * ((number + 1) / float(attempt.fleets.size() + 1) - 0.5f);
        tap.triggerPoint->y = 0;
        // The region is flat, so its y is the z of the battle.
        tap.triggerPoint->z = region.y + region.height / 4;
    }
    return BattleRunner(true)
               .RunPVE(Protocol::Encode(start), Protocol::Encode(input), files.formationData, files.navMeshData, 0,
                       stage.MaxFleetCount)
               .battleResult == int(BattleUpdateResult::AttackerWin);
}

TEST(Chapters, TheFirstIsWonWithoutCaptainsByWhoeverChoosesHisShipsWell) {
    const GameLogic::BattleData data;
    // One line-up for each of the ten stages, with ships of level 1 up to the last, which takes
    // level 2.
    for (const Attempt& sensible : {Attempt{1, 1, {Battleship, Destroyer}},
                                    {2, 1, {Destroyer, Carrier}},
                                    {3, 1, {Battleship, Destroyer, Submarine}},
                                    {4, 1, {Battleship, Destroyer, Carrier}},
                                    {5, 1, {Battleship, Destroyer, Carrier}},
                                    {6, 1, {Battleship, Destroyer, Destroyer, Submarine}},
                                    {7, 1, {Battleship, Destroyer, Submarine, Carrier}},
                                    {8, 1, {Battleship, Battleship, Destroyer, Carrier}},
                                    {9, 1, {Battleship, Destroyer, Destroyer, Carrier, Carrier}},
                                    {10, 2, {Battleship, Battleship, Destroyer, Submarine, Carrier}}})
        EXPECT_TRUE(IsWon(sensible, data.root)) << sensible.stageId;
    // No fleet at all, or a single one of whatever kind, must not be enough in any of the ten
    // stages.
    for (int stageId = 1; stageId <= 10; ++stageId)
        for (const std::vector<Card>& little : {std::vector<Card>{}, {Battleship}, {Destroyer}, {Submarine}, {Carrier}})
            EXPECT_FALSE(IsWon({stageId, 1, little}, data.root)) << stageId;
    // Two fleets win this stage above, so here it is the choice of ships that loses it and not
    // their number.
    EXPECT_FALSE(IsWon({2, 1, {Submarine, Submarine}}, data.root));
}

TEST(Chapters, TheSecondAsksForCaptains) {
    const GameLogic::BattleData data;
    // Taken by value, since the loop changes it. The extra ships grow by 20 a stage, from 150 in
    // stage 11 to 330 in stage 20.
    for (Attempt attempt : {Attempt{11, 2, {Battleship, Battleship, Destroyer}, 150},
                            {12, 2, {Battleship, Battleship, Destroyer}, 170},
                            {13, 2, {Battleship, Battleship, Destroyer, Carrier}, 190},
                            {14, 2, {Battleship, Battleship, Destroyer, Carrier}, 210},
                            {15, 2, {Battleship, Battleship, Destroyer, Carrier}, 230},
                            {16, 2, {Battleship, Battleship, Destroyer, Carrier, Carrier}, 250},
                            {17, 2, {Battleship, Battleship, Destroyer, Carrier, Carrier}, 270},
                            {18, 2, {Battleship, Battleship, Destroyer, Carrier, Carrier}, 290},
                            {19, 2, {Battleship, Battleship, Destroyer, Carrier, Carrier}, 310},
                            {20, 3, {Battleship, Battleship, Destroyer, Carrier, Carrier}, 330}}) {
        EXPECT_TRUE(IsWon(attempt, data.root)) << attempt.stageId;
        // The same line-up again without the extra ships. It must lose, so the win above is owed
        // to them.
        attempt.shipsOfCaptains = 0;
        EXPECT_FALSE(IsWon(attempt, data.root)) << attempt.stageId;
    }
}

TEST(Chapters, EachKindOfShipIsWeakAgainstTheOneThatTheScoutNames) {
    const GameLogic::BattleData data;
    const auto rate = [](EShipType attacker, EShipType target) {
        return GameLogic::BattleFormula::GetSuppressRate(int(attacker), {}, int(target), {});
    };
    // The pairs form a ring: battleships beat destroyers, destroyers beat carriers and carriers
    // beat battleships. Submarines stand outside it. A rate above 1 favours the attacker, and the
    // reverse attack must fall below 1.
    for (const auto& [weak, strong] : {std::pair(EShipType::EDestroyer, EShipType::EBattleShip),
                                       {EShipType::EAircraftCarrier, EShipType::EDestroyer},
                                       {EShipType::EBattleShip, EShipType::EAircraftCarrier}}) {
        EXPECT_GT(rate(strong, weak), 1) << int(weak);
        EXPECT_LT(rate(weak, strong), 1) << int(weak);
    }
}

}  // namespace
