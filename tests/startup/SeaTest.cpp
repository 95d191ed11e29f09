// The tutorial before the port: from the login to sea and through the first battle.

#include "app/subsystems/SceneManagerUtility.h"
#include "battle/scene/BattleClient.h"
#include "battle/screens/hud/BattleVictoryUI.h"
#include "startup/TakePicture.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieSystem.h"
#include "tutorial/perform/PerformController.h"
#include "world/scene/labels/CapitalInfoUi.h"
#include "world/scene/marches/MarchController.h"

namespace {

class SeaTest : public BattleClient {
protected:
    // Both values stand again as digits in WriteLessons: 9001 in lesson 3, 971 in lesson 1. Change
    // them together, or LearnUntil would take the test's own rows for the content's and write them
    // anew at every check.
    static constexpr int StoryOfBattle = 9001, FirstPerform = 971;

    // Left empty so that the SetUp of BattleClient does not run; each test enters through
    // GoThroughLogin instead.
    void SetUp() override {}

    /// Plays with lessons that need no taps. Flag 91 stands for having been at sea.
    bool LearnUntil(const std::function<bool()>& isOver, double seconds = 60) {
        return PlayUntil(
            [&] {
                // The content's come back with each start.
                const auto* const first = TableManager::TeachSettings::Get(1);
                // Null as long as no lesson 1 is loaded. A perform other than 971 marks the
                // content's rows, which are replaced before isOver is asked.
                if (first && first->PerformId != FirstPerform) WriteLessons();
                return isOver();
            },
            seconds);
    }
    /// Until the player is at sea, or in his port.
    void GoThroughLogin() {
        world.Service<DeviceStandIn>();
        // Ties the server to the world's steps, so that it gets its turn while a test waits.
        world.AddStep(Engine::Stage::Clocks, [this] { server.Step(); });
        Open("FirstScene");
        // Has to follow Open, which sets the lock again.
        NewbieManager::Instance()->lockShow = false;
        ASSERT_TRUE(Until([] { return GameApp::GameSettings() != nullptr; }));
        const Utility::ServerHost host{"Test", RemoteServerType::Inner, "127.0.0.1", server.PortNumber(), "7"};
        GameApp::GameSettings()->UpdateServerList({&host, 1});
        // Either scene will do, since an unreachable sea ends in the port. Tests that need the sea
        // assert it themselves.
        ASSERT_TRUE(LearnUntil([] { return IsIn(SceneType::NewbieScene) || IsIn(SceneType::MainScene); }))
            << testing::PrintToString(world.complaints);
    }
    void StartAgain() {
        Utility::Scene::SceneManagerUtility::ForceGoToLevel0(*Utility::Scene::SceneManager::Instance());
        // A start brings the content's lessons back, so this wait has to go through LearnUntil.
        ASSERT_TRUE(LearnUntil([] { return IsIn(SceneType::LoginScene); }));
    }

    // WriteLessons reads this when the tables come in, so a test that wants another step sets it
    // before GoThroughLogin. By the header there, this is step 97101 of type 4 with the main value
    // 7.
    std::string_view firstStep = "97101|4|7|0|";  ///< to sea

private:
    void WriteLessons() {
        // The step IDs begin with the number of their perform: 97201 to 97206 go with PerformId
        // 972 of lesson 2. The step for flag 91 stands between SeaRaid and SeaBattle.
        tables.Load<TableManager::PerformSettings>(
            "ID|Type|MainValue|SubValue|Content",  // beside the content's own steps
            {firstStep, "97201|5|153|0|", "97202|11|1|0|", "97203|5|153|2|", "97204|6|0|0|SeaRaid", "97205|7|91|0|",
             "97206|6|0|0|SeaBattle", "97301|11|1|0|"});
        tables.Load<TableManager::TeachSettings>(
            "TeachID|Condition|SourceType|MainValue|PerformId|SubValue|NextTeach",
            {"1|25101|2|3|971|0|0", "2|0|2|7|972|0|0", "3|0|4|9001|973|3|0", "4|0|0|0|0|0|0"});
    }
};

TEST_F(SeaTest, LessonsLeadThroughABattleThatThePlayerWinsToHisPort) {
    ASSERT_NO_FATAL_FAILURE(GoThroughLogin());
    ASSERT_TRUE(IsIn(SceneType::NewbieScene)) << testing::PrintToString(world.complaints);
    PlayFor(0.5);
    // Counts the labels that bear the player's own name, so a port drawn twice fails as well as a
    // missing one.
    const auto countOwnPorts = [this] {
        const std::string player = Get<PlayerSystem>().PlayerName().Value();
        return std::ranges::count_if(world.GetScenes().FindAll<CapitalInfoUi>(),
                                     [&](const CapitalInfoUi* label) { return label->nameText->GetText() == player; });
    };
    EXPECT_TRUE(PlayUntil([&] { return countOwnPorts() == 1; }));
    TakePicture(world, "sea-calm");
    ASSERT_TRUE(PlayUntil([this] { return world.GetScenes().FindFirst<MarchController>() != nullptr; }));
    FightFor(4);
    TakePicture(world, "sea-raid");

    ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::BattleScene); }, 60)) << testing::PrintToString(world.complaints);
    EXPECT_EQ(Battle().GetStageId(), StoryOfBattle);
    ASSERT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
    const double begin = world.Time().now;
    FightFor(15);
    TakePicture(world, "sea-battle");
    // The measured time includes the 15 seconds of FightFor. This wait reaches beyond the 90
    // seconds allowed below, so a battle of 100 seconds fails on the upper bound and shows its
    // length.
    ASSERT_TRUE(FightUntil([] { return Windows().IsShow(UIName::BattleVictoryUI); }, 120));
    const double seconds = world.Time().now - begin;
    EXPECT_GE(seconds, 60);
    EXPECT_LE(seconds, 90);
    PlayFor(1);
    TakePicture(world, "sea-victory");
    EXPECT_TRUE(IsSeen(Window(UIName::BattleVictoryUI), "victory"));
    Windows().GetUI(UIName::BattleVictoryUI)->GetObject().Get<BattleVictoryUI>()->OnBackBtnClick();
    EXPECT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }));
    EXPECT_TRUE(Get<NewbieSystem>().GetNewbieFlagState(91));
}

TEST_F(SeaTest, AGameThatIsStartedAgainLeadsBackToSeaOrToThePort) {
    ASSERT_NO_FATAL_FAILURE(GoThroughLogin());
    ASSERT_TRUE(IsIn(SceneType::NewbieScene)) << testing::PrintToString(world.complaints);
    ASSERT_NO_FATAL_FAILURE(StartAgain());
    ASSERT_TRUE(LearnUntil([] { return IsIn(SceneType::NewbieScene); })) << "the raid is still to come";
    // The step for flag 91 comes before SeaBattle. That is why the start after this leads to the
    // port, while the one before led back to sea.
    ASSERT_TRUE(LearnUntil([] { return IsIn(SceneType::BattleScene); }));
    ASSERT_NO_FATAL_FAILURE(StartAgain());
    EXPECT_TRUE(LearnUntil([] { return IsIn(SceneType::MainScene); }));
}

TEST_F(SeaTest, WithoutALessonThePlayerGoesOnToHisPort) {
    ASSERT_NO_FATAL_FAILURE(GoThroughLogin());
    ASSERT_TRUE(IsIn(SceneType::NewbieScene)) << testing::PrintToString(world.complaints);
    FightFor(2);
    ASSERT_TRUE(IsIn(SceneType::NewbieScene)) << "a lesson plays";
    // Takes the running lesson away; the game must now bring the player home without its steps.
    NewbieManager::Instance()->PerformController().Dispose();
    EXPECT_TRUE(LearnUntil([] { return IsIn(SceneType::MainScene); }));
    PlayFor(6);
    TakePicture(world, "sea-left");
}

TEST_F(SeaTest, AnUnreachableSeaLeadsToThePort) {
    // The main value is 99 in place of 7, and is set before the login so that WriteLessons picks
    // it up.
    firstStep = "97101|4|99|0|";
    ASSERT_NO_FATAL_FAILURE(GoThroughLogin());
    EXPECT_TRUE(IsIn(SceneType::MainScene));
}

}  // namespace
