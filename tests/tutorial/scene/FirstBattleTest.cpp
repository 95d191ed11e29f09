/*
 * Plays the first battle from its content file and checks that the attacker, who is the player,
 * wins it in 60 to 90 seconds. The saved camps become an army list, which is encoded as a record
 * and handed to the runner.
 */
#include <gtest/gtest.h>

#include "battle/BattleData.h"
#include "battle/driver/core/BattlePace.h"
#include "battle/driver/hosting/BattleRunner.h"
#include "battle/simulator/SimulateSaveData.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "tables/ContentTables.h"
#include "tables/ReadFile.h"

namespace {

TEST(FirstBattle, IsWonByThePlayerInAMinuteOrALittleMore) {
    const TableManager::ContentTables tables;
    SimulateEditor::SimulateSaveData camps;
    camps.Load(Tavrin::ReadFile("content/Assets/PublicAssets/Templates/NewbieScene/FirstBattle.txt"));
    // The second id needs more than 32 bits; the outcome must not depend on it. The armies are
    // made anew for each pass because the id is written into them.
    for (const std::uint64_t playerId : {101ull, 1ull << 40}) {
        const auto armies = camps.ToAllAramyList(1, 50);
        ASSERT_EQ(armies.size(), 1u);
        armies.front()->attacker.front()->u64PlayerId = playerId;
        BattleRunner runner(false);
        runner.rootPath = GameLogic::ContentBattleData();
        const std::string record = Protocol::Encode(*armies.front());
        const BattleOutcome outcome = runner.RunPVP({&record, 1});
        EXPECT_EQ(outcome.battleResult, int(GameLogic::BattleUpdateResult::AttackerWin));
        EXPECT_GE(outcome.elapsedTime, 60);
        EXPECT_LE(outcome.elapsedTime, 90);
    }
}

}  // namespace
