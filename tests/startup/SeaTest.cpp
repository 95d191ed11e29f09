// The tutorial before the port: from the login to sea and through the first battle.

#include "app/subsystems/SceneManagerUtility.h"
#include "battle/screens/hud/BattleVictoryUI.h"
#include "battle/scene/BattleClient.h"
#include "startup/TakePicture.h"
#include "tutorial/NewbieSystem.h"
#include "tutorial/perform/PerformController.h"
#include "world/scene/marches/MarchController.h"

namespace {

class SeaTest : public BattleClient {
protected:
    static constexpr int StoryOfBattle = 9001;

    /// The content's lessons and these, which need no taps. Flag 91 stands for having been at sea.
    void SetUp() override {
        tables.files["Teach.bytes"] = Table("TeachID|Condition|SourceType|MainValue|SubValue|PerformId|NextTeach",
                                            {"1001|25101|2|3||501|", "1002||2|7||502|", "1003||4|9001|3|503|"});
        tables.files["Perform.bytes"] =
            Table("ID|Type|MainValue|SubValue|Content|SoundEngineEventKey",
                  {"50101|4|7|||", "50201|5|153|0||", "50202|11|1|||", "50203|5|153|2||", "50204|6|||SeaRaid|",
                   "50205|7|91|||", "50206|6|||SeaBattle|", "50301|11|1|||"});
    }
    /// Until the player is at sea, or in his port.
    void GoThroughLogin() {
        world.Service<DeviceStandIn>();
        world.AddStep(Engine::Stage::Clocks, [this] { server.Step(); });
        Open("FirstScene");
        NewbieManager::Instance()->lockShow = false;
        ASSERT_TRUE(Until([] { return GameApp::GameSettings() != nullptr; }));
        const Utility::ServerHost host{"Test", RemoteServerType::Inner, "127.0.0.1", server.PortNumber(), "7"};
        GameApp::GameSettings()->UpdateServerList({&host, 1});
        ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::NewbieScene) || IsIn(SceneType::MainScene); }, 60))
            << testing::PrintToString(world.complaints);
    }
    void StartAgain() {
        Utility::Scene::SceneManagerUtility::ForceGoToLevel0(*Utility::Scene::SceneManager::Instance());
        ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::LoginScene); }, 60));
    }

private:
    static std::string Table(std::string names, std::initializer_list<std::string_view> rows) {
        std::string text = std::move(names) + "\n\n";
        for (const std::string_view row : rows) text += std::string(row) + "\n";
        std::ranges::replace(text, '|', '\t');
        return text;
    }
};

TEST_F(SeaTest, LessonsLeadThroughABattleThatThePlayerWinsToHisPort) {
    ASSERT_NO_FATAL_FAILURE(GoThroughLogin());
    ASSERT_TRUE(IsIn(SceneType::NewbieScene));
    PlayFor(0.5);
    TakePicture(world, "sea-calm");
    ASSERT_TRUE(PlayUntil([this] { return world.GetScenes().FindFirst<MarchController>() != nullptr; }));
    PlayFor(4);
    TakePicture(world, "sea-raid");

    ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::BattleScene); }, 60)) << testing::PrintToString(world.complaints);
    EXPECT_EQ(Battle().GetStageId(), StoryOfBattle);
    ASSERT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
    FightFor(15);
    TakePicture(world, "sea-battle");
    ASSERT_TRUE(FightUntil([this] { return !Battle().IsBattling(); }, 100));
    const double seconds = Battle().GetBattleModuleElapsedFrame() / 30.0;
    EXPECT_GE(seconds, 60);
    EXPECT_LE(seconds, 90);
    ASSERT_TRUE(FightUntil([] { return Windows().IsShow(UIName::BattleVictoryUI); }, 30));
    PlayFor(1);
    TakePicture(world, "sea-victory");
    EXPECT_TRUE(IsSeen(Window(UIName::BattleVictoryUI), "victory"));
    Windows().GetUI(UIName::BattleVictoryUI)->GetObject().Get<BattleVictoryUI>()->OnBackBtnClick();
    EXPECT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }));
    EXPECT_TRUE(Get<NewbieSystem>().GetNewbieFlagState(91));
}

TEST_F(SeaTest, AGameThatIsStartedAgainLeadsBackToSeaOrToThePort) {
    ASSERT_NO_FATAL_FAILURE(GoThroughLogin());
    ASSERT_TRUE(IsIn(SceneType::NewbieScene));
    ASSERT_NO_FATAL_FAILURE(StartAgain());
    ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::NewbieScene); }, 60)) << "the raid is still to come";
    ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::BattleScene); }, 60));
    ASSERT_NO_FATAL_FAILURE(StartAgain());
    EXPECT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }, 60));
}

TEST_F(SeaTest, WithoutALessonThePlayerGoesOnToHisPort) {
    ASSERT_NO_FATAL_FAILURE(GoThroughLogin());
    ASSERT_TRUE(IsIn(SceneType::NewbieScene));
    PlayFor(2);
    ASSERT_TRUE(IsIn(SceneType::NewbieScene)) << "a lesson plays";
    NewbieManager::Instance()->PerformController().Dispose();
    EXPECT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }));
}

}  // namespace
