/*
 * Runs whole battles through two drivers. The tester plays the reference battle during later
 * frames, hands its bytes to a callback and then leaves the scene. The script runner plays a
 * battle when doNext is set, or goes through one step by step as nowStep tells.
 */
#include <gmock/gmock.h>

#include "battle/BattleData.h"
#include "battle/samples/Reference.h"
#include "battle/samples/RunBattle.h"
#include "battle/samples/testers/BattleComputeTester.h"
#include "engine/TestWorld.h"

namespace {

class BattleChecksTest : public testing::Test {
protected:
    Engine::TestWorld world;
    const GameLogic::BattleData data;
};

TEST_F(BattleChecksTest, ThisMachineFightsTheReferenceBattleAsItWasRecorded) {
    std::optional<std::string> output;
    BattleComputeTester::DoCheckResult([&](const std::string& bytes) { output = bytes; });
    EXPECT_FALSE(output);
    for (int frame = 0; frame < 20 && !output; ++frame) world.Step();

    ASSERT_TRUE(output);
    // Compared inside EXPECT_TRUE, so that a mismatch does not print both byte strings.
    EXPECT_TRUE(*output == GameLogic::ReferenceFor(*output, "BattleOutput.bytes"));
    EXPECT_THAT(world.complaints, testing::ElementsAre(testing::MatchesRegex("[23] , [0-9.]+")));
    world.Step();
    EXPECT_FALSE(world.GetScenes().FindFirst<BattleComputeTester>());
}

TEST_F(BattleChecksTest, TheScriptRunnerFightsOnRequestAndStepsByHand) {
    const std::filesystem::path scripts = world.folder.path / "RunScript/BattleModule";
    std::filesystem::create_directories(scripts);
    for (const char* const name : {"Config", "TableSetting"})
        std::filesystem::create_directory_symlink(data.root, scripts / name);
    const std::filesystem::path before = std::filesystem::current_path();
    // The links above lie under RunScript/BattleModule, to be found from the working directory.
    // That directory belongs to the whole process, so it is put back right after the step.
    std::filesystem::current_path(world.folder.path);

    auto& runner = Engine::SceneObject::Create("Runner").Add<RunBattle>();
    runner.doNext = true;
    world.Step();
    std::filesystem::current_path(before);
    EXPECT_THAT(runner.clientResult.Get(), testing::AnyOf(2, 3));
    EXPECT_FALSE(runner.doNext);

    using enum RunBattle::ModuleStep;
    runner.nowStep = Update;
    // An Update that comes before Create must throw. The loop below then takes the steps in a
    // valid order and sets nowStep itself before each call.
    EXPECT_THROW(runner.StepUpdate(), std::logic_error);
    for (const auto step : {Create, InitModule, InitInfo, Update, Update, Dump, Dispose}) {
        runner.nowStep = step;
        runner.StepUpdate();
    }
    EXPECT_FLOAT_EQ(runner.clientElapsedTime, 0.4f);
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
