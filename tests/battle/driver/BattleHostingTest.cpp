/*
 * Runs the same encoded armies through the server's calls, which go round by round under an id,
 * and through BattleRunner, which takes all rounds at once, and compares outputs and final states.
 * Each test starts with an interface created under Id and two records: a duel for round 0 and an
 * update for round 1. Other tests feed in unreadable or unknown data and check what is returned,
 * printed and left behind for the next call.
 */
#include <filesystem>

#include "battle/driver/DrivenBattle.h"
#include "battle/driver/hosting/BattleModuleInterface.h"
#include "battle/driver/hosting/BattleRunner.h"
#include "engine/TestFolder.h"

namespace GameLogic {
namespace {

using testing::HasSubstr;

class BattleHostingTest : public DrivenBattle {
protected:
    using Server = BattleModuleWrap::BattleModuleInterface;

    BattleHostingTest() {
        Wire::AllArmy start = Duel(), update;
        start.nRandomSeed = 3;
        // The list holds copies of the pointers, so the hit points are set in the armies of start
        // itself.
        for (const auto& army : {start.army, start.attacker[0]}) army->fleets[0]->hp = 4000;
        update.nRound = 1;
        update.defender = {ArmyOf(CampType::Defender, 3, 40, Carriers)};
        records = {Protocol::Encode(start), Protocol::Encode(update)};
        Server::SCreateInterface(Id);
    }
    // Frees the id for the next test, whose constructor would otherwise throw, as creating a known
    // id does.
    ~BattleHostingTest() override { Server::SReleaseInterface(Id); }

    // Returns only what went to standard output; the log that LoggedBy collects is dropped.
    static std::string ConsoleOf(const std::function<void()>& calls) {
        testing::internal::CaptureStdout();
        LoggedBy(calls);
        return testing::internal::GetCapturedStdout();
    }
    BattleOutcome Run(bool isServer, std::span<const std::string> input) {
        const BattleFiles files = BattleFiles::OfPlayerBattles(data.root);
        return BattleRunner(isServer).RunPVP(input, files.formationData, files.navMeshData);
    }

    // Must differ from 41, which a test below uses as an unknown id.
    static constexpr std::int64_t Id = 40;
    std::vector<std::string> records;
    // Starts at a value that no test expects, so a 0 found later was written by a call.
    int state = -1;
};

TEST_F(BattleHostingTest, AServerComputesRoundByRoundWhatTheRunnerDoesAtOnce) {
    Server::Result result;
    int round = 0;
    do {
        // Only rounds 0 and 1 have a record; later rounds are computed with an empty one until the
        // state is no longer 0.
        result = Server::SDoCompute(Id, round < 2 ? records[std::size_t(round)] : "", round, 0, state);
        // Ends the test at the first missing result, which could not be decoded below.
        ASSERT_TRUE(result);
        EXPECT_EQ(Protocol::Decode<Wire::BattleResult>(*result)->maxRound, round++);
    } while (state == 0);
    // Shows that the battle lasted long enough for the second record to be handed in.
    EXPECT_GE(round, 2);

    const BattleOutcome outcome = Run(true, records);
    EXPECT_EQ(outcome.battleResult, int(BattleUpdateResult::DefenderWin));
    EXPECT_EQ(state, outcome.battleResult);
    EXPECT_EQ(result, outcome.output);
    // Finishing a decided battle gives the last round's result once more.
    EXPECT_EQ(Server::SDoFinish(Id, state), result);
}

TEST_F(BattleHostingTest, LaterRoundsAgainstTheComputerBringNoFleets) {
    Server::SDoNPCBattle(Id, records[0], 0, 0, state);
    // The second record is handed in, yet the output equals that of a battle with the first record
    // alone. The attacker wins here, while with the three late fleets the defender does.
    EXPECT_EQ(Server::SDoNPCBattle(Id, records[1], 1, 1, state), Run(true, std::span(records).first(1)).output);
    EXPECT_EQ(state, int(BattleUpdateResult::AttackerWin));
}

TEST_F(BattleHostingTest, ADeviceMakesAllUnitsBeforeTheFirstFrame) {
    const BattleFiles files = BattleFiles::OfPlayerBattles(data.root);
    for (const bool isServer : {true, false}) {
        BattleRunner runner(isServer);
        int unitsAtStart = 0;
        runner.onFrame = [&](BattleModuleDriver& watched) {
            if (watched.GetBattleModuleElapsedFrame() == 0) unitsAtStart = watched.Module().Container().Count();
        };
        EXPECT_EQ(runner.RunPVP(records, files.formationData, files.navMeshData).battleResult, 3);
        // A server begins with the two ships of the duel. A client already has the three fleets of
        // round 1 as well, hence 5, and both still end with the same result.
        EXPECT_EQ(unitsAtStart, isServer ? 2 : 5);
    }
}

TEST_F(BattleHostingTest, IdsAreKnownOnceAndUnknownOnesAreTold) {
    EXPECT_THROW(Server::SCreateInterface(Id), std::invalid_argument);
    Server::SReleaseInterface(41);
    EXPECT_EQ(ConsoleOf([&] { EXPECT_FALSE(Server::SDoFinish(41, state)); }), "SDoFinish failed unknow id:(41)\r\n");
    EXPECT_EQ(state, 0);
    // The refused second creation has left the first interface usable.
    EXPECT_TRUE(Server::SDoCompute(Id, records[0], 0, 0, state));
}

TEST_F(BattleHostingTest, ABattleThatDidNotLoadIsNeverFought) {
    const std::vector<std::string> broken{"\xFF"};
    const std::string console = ConsoleOf([&] {
        EXPECT_FALSE(Server::SDoCompute(Id, broken[0], 0, 1, state));
        // A good record for round 1 does not help, since round 0 never loaded.
        EXPECT_FALSE(Server::SDoCompute(Id, records[1], 1, 1, state));
        EXPECT_FALSE(Server::SDoFinish(Id, state));
        // The check lets the decoding error through, unlike the calls above, which return an empty
        // result.
        EXPECT_THROW(Server::SDoCheck(Id, broken[0], "", {}, 1, 1, 0, state), Protocol::Error);
        for (const bool isServer : {true, false}) EXPECT_EQ(Run(isServer, broken), BattleOutcome());
        EXPECT_EQ(BattleRunner(true).RunPVE(records[0], "", 21, 0), BattleOutcome());
    });
    EXPECT_THAT(console, testing::StartsWith("In catch block\r\nThe battle was loaded only up to step 1 - "));
    EXPECT_EQ(state, 0);
}

TEST_F(BattleHostingTest, ALoadThatFailedHalfwayLeavesNothingForTheNext) {
    Wire::AllArmy spoilt = Duel();
    // The message can be decoded, but no ship has this id, so loading stops at a later step than
    // with unreadable bytes.
    spoilt.army->fleets[0]->shipId = 7;
    ConsoleOf([&] { EXPECT_FALSE(Server::SDoCompute(Id, Protocol::Encode(spoilt), 0, 1, state)); });
    // A round 0 that loads replaces the failed one: the output is the same as from a runner that
    // never saw the spoilt record.
    EXPECT_EQ(Server::SDoCompute(Id, records[0], 0, 1, state), Run(true, std::span(records).first(1)).output);
}

TEST_F(BattleHostingTest, AFailureInARoundLeavesTheStateThatWasReached) {
    records[1] = "\xFF";
    BattleOutcome outcome;
    EXPECT_THAT(LoggedBy([&] { outcome = Run(true, records); }), HasSubstr("AllArmy"));
    EXPECT_EQ(outcome.battleResult, BattleOutcome::Failed);
    // The unreadable record only matters once its round is due, so the first round has been fought
    // and its output is kept, along with the state Failed.
    EXPECT_NEAR(outcome.elapsedTime, 30, 0.01);
    EXPECT_TRUE(outcome.output);
}

TEST_F(BattleHostingTest, TheSelfTestFightsTheFilesOfTheWorkingFolder) {
    const Engine::TestFolder folder;
    folder.Write("initResponse.bytes", records[0]);
    folder.Write("firstRound.bytes", records[1]);
    Server::configPath = data.root;
    const std::filesystem::path before = std::filesystem::current_path();
    // The working folder belongs to the whole process, so it is put back right after the run,
    // before anything is checked.
    std::filesystem::current_path(folder.path);
    const std::string console = ConsoleOf([&] { Server::Run(state); });
    std::filesystem::current_path(before);
    EXPECT_THAT(console, testing::EndsWith("DumpCurrentBattleInfo\r\nDispose\r\nEnd Run()\r\n"));
    EXPECT_EQ(state, int(BattleUpdateResult::DefenderWin));
}

TEST_F(BattleHostingTest, TellsWhereTheEnemiesOfAStageBegin) {
    // The order counts too: the recordings pick an enemy by its index in this list.
    EXPECT_THAT(BattleRunner::GetPVEEnemyPosition(BattleFiles::OfStage(data.root, RequireStage(1)).formationData),
                testing::ElementsAre(Vector3(-5, 0, 10), Vector3(5, 0, 10), Vector3(0, 0, 14)));
}

}  // namespace
}  // namespace GameLogic
