/*
 * Fights simulated battles in batches and checks that the number of threads does not change their
 * outcome. Two short tests feed the static helpers for seeds and averages directly. The middle
 * ones load a save text into SimulateSaveData, turn it into battles with BattleRunner::Compose and
 * hand them to Run, whose outcomes stand in the order of the battles. The last test goes through
 * the scene instead: doNext is set, a step of the world takes the request, and the results are
 * read from the component and its rows.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <random>

#include "battle/simulator/SimulateSaveData.h"
#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"
#include "engine/template/Template.h"
#include "tables/ContentTables.h"
#include "tables/TableLoader.h"
#include "tools/simulator/editor/SimulateEditor.h"
#include "tools/simulator/launch/BattleRunner.h"
#include "tools/simulator/launch/SimulateMultiBattleResult.h"

namespace SimulateEditor {
namespace {

using GameLogic::BattleUpdateResult;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Batch : public testing::Test {
protected:
    static std::string SaveText(const char* name) {
        return Tavrin::ReadFile(Engine::Folders().content / SimulateEditor::MainDataPath / name);
    }

    TableManager::ContentTables tables;
    Engine::TestWorld world;
};

TEST_F(Batch, ReadsTheSeedsThatAreThere) {
    // What is no whole number in the range of an int is dropped: the blank piece, "x", "5 6" and
    // 99999999999. Order, repeats and the sign are kept, so 3 may come twice.
    EXPECT_THAT(SimulateMultiBattleResult::SeedsIn("1, 2 ,,x,3,3,-4,5 6,99999999999,"), ElementsAre(1, 2, 3, 3, -4));
    EXPECT_THAT(SimulateMultiBattleResult::SeedsIn(""), IsEmpty());
}

TEST_F(Batch, HasAveragesIfTheLastBattleEndsLikeTheFirst) {
    using enum BattleUpdateResult;
    struct Case {
        std::vector<BattleUpdateResult> results;
        bool hasAverages;
    };
    // A single battle has no averages although it is its own first and last. With three, the
    // middle one may end differently, but a different last one takes the averages away.
    for (const Case& c :
         {Case{{}, false}, Case{{AttackerWin}, false}, Case{{AttackerWin, DefenderWin, AttackerWin}, true},
          Case{{AttackerWin, AttackerWin, DefenderWin}, false}}) {
        std::vector<SimulateBattleResult> battles;
        // The size is read before the push, so the defenders get 0, 1, 2 and their average is 1.
        for (const auto result : c.results) battles.push_back({1, result, int(battles.size()), 10});
        const auto averages = SimulateMultiBattleResult::AveragesOf(battles);
        ASSERT_EQ(averages.has_value(), c.hasAverages);
        if (averages) {
            EXPECT_EQ(averages->defender, 1);
        }
    }
}

TEST_F(Batch, HasTheSameResultsOnOneCoreAndOnAll) {
    SimulateSaveData setUp;
    setUp.Load(SaveText("Waves.txt"));
    BattleRunner runner;
    std::vector<BattleRunner::Battle> battles;
    // Seed 5 stands at places 0 and 3, so that two equal battles are in the same batch.
    for (const int seed : {5, 1, 9, 5, 2, 7}) battles.push_back(BattleRunner::Compose(setUp, seed, 50));
    runner.threads = 1;
    const std::vector<BattleOutcome> alone = runner.Run(battles);
    // More threads than the six battles, so that they can overlap and finish in another order than
    // they were given.
    runner.threads = 8;
    EXPECT_EQ(runner.Run(battles), alone);
    EXPECT_EQ(alone[0], alone[3]);
    // Without this, outcomes that ignore the seed would pass the comparisons above.
    EXPECT_NE(alone[0].output, alone[1].output);

    // A failure has to stay at its own index and leave its neighbour's outcome as it was.
    battles[1] = {"no record"};
    const std::vector<BattleOutcome> withFailure = runner.Run(battles);
    EXPECT_EQ(withFailure[1].battleResult, BattleOutcome::Failed);
    EXPECT_EQ(withFailure[2], alone[2]);
}

/// Whatever a text says, there is a battle or a reason why there is none.
TEST_F(Batch, SurvivesDamagedSetUps) {
    // The seed is fixed and the remainder is taken by hand, because the standard fixes the output
    // of mt19937 but not that of its distributions. The same damage is thus done in each run.
    std::mt19937 random(3);
    const auto below = [&random](std::size_t limit) { return std::size_t(random() % limit); };
    std::vector<BattleRunner::Battle> battles;
    int refused = 0;
    for (int round = 0; round < 40; ++round) {
        std::string text = SaveText(round % 3 == 0 ? "Harbour.txt" : "Waves.txt");
        for (std::size_t damages = 1 + below(3); damages > 0; --damages) {
            // The search starts at a random place and takes the next digit from there. If none
            // follows, this damage is left out.
            const std::size_t digit = text.find_first_of("0123456789", below(text.size()));
            constexpr const char* others[] = {"", "-", "0", "7", "99", "1000000", "2147483647", "null", "0.5"};
            // One digit gives way to a whole piece of text: the 3 of "30" may become "-" and leave
            // "-0", or "" and leave "0".
            if (digit != text.npos) text.replace(digit, 1, others[below(std::size(others))]);
        }
        // Only invalid_argument counts as a refusal. An exception of another type leaves the loop
        // and fails the test.
        try {
            SimulateSaveData setUp;
            setUp.Load(text);
            battles.push_back(BattleRunner::Compose(setUp, round, setUp.DefenderCount));
        } catch (const std::invalid_argument&) {
            ++refused;
        }
    }
    // Both ways must occur in the 40 rounds, or the test would say nothing about one of them.
    EXPECT_GT(refused, 3);
    EXPECT_GT(battles.size(), 10u);
    EXPECT_EQ(BattleRunner().Run(battles).size(), battles.size());
}

TEST_F(Batch, FightsInTheSceneWhenAsked) {
    using Tavrin::Modules::CustomLoadSetting;
    const CustomLoadSetting loader(GameLogic::TableLoader::ReadsFrom(Engine::Folders().content / "TableSetting/"));
    auto& batch = *Engine::AssetAt<Engine::Template>("Editors/SimulateMultiBattleResult")
                       ->Instantiate()
                       .Get<SimulateMultiBattleResult>();
    world.Step();
    // The piece in the middle is no number, so two battles are fought, with the seeds 2 and 7.
    batch.randomSeeds = "2,x,7";
    batch.doNext = true;
    world.Step();
    EXPECT_FALSE(batch.doNext);
    ASSERT_EQ(batch.allResult.size(), 2u);
    EXPECT_EQ(batch.allResult[1].randomSeed, 7);
    // The averages are reported as a complaint, and it is the only one so far. An average of 7.5
    // over two battles means that 15 defending fleets were left in sum.
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("defender:7.5 ,attacker:0")));
    EXPECT_EQ(batch.averageDefender.Get(), "7.5");
    std::vector<std::string> row;
    for (const auto* const text :
         batch.GetObject().GetInChildren<SimulateBattleRow>()->GetObject().GetAllInChildren<Engine::Text>())
        row.push_back(text->GetText());
    EXPECT_THAT(row, ElementsAre("2", "DefenderWin", std::to_string(batch.allResult[0].defenderFleets), "0"));

    const auto first = batch.targetFile.Get();
    // A choice in the list has to replace targetFile as well, not just the text that is shown.
    batch.GetObject().GetInChildren<Engine::Dropdown>()->SetValue(1);
    EXPECT_TRUE(batch.targetFile.Get()->Text() == SaveText("Harbour.txt"));
    batch.targetFile = first;

    // A text that cannot be read leaves no results, and the next batch runs.
    const auto good = batch.targetFile.Get();
    auto broken = std::make_shared<Engine::TextAsset>();
    broken->bytes = "{";
    // Each file needs its own request and step, or just the last would be read. The good one comes
    // last: two results then show that they neither pile up over the batches nor suffer from the
    // failures before.
    for (const auto& file : {std::shared_ptr<Engine::TextAsset>(), broken, good}) {
        batch.targetFile = file;
        batch.doNext = true;
        world.Step();
    }
    EXPECT_EQ(batch.allResult.size(), 2u);
    EXPECT_THAT(world.complaints, testing::Contains("if (targetFile == null)"));
    EXPECT_THAT(world.complaints, testing::Contains(HasSubstr("the save text")));
}

}  // namespace
}  // namespace SimulateEditor
