// A new account's way by mouse alone: to sea, through the first battle, home, and to the first reward.

#include "app/subsystems/SceneManagerUtility.h"
#include "battle/screens/hud/BattleVictoryUI.h"
#include "protocol/messages/Store.h"
#include "startup/TakePicture.h"
#include "tutorial/LessonTour.h"
#include "tutorial/NewbieSystem.h"

namespace {

TEST_F(LessonTour, ANewPlayerIsLedFromTheLoginToHisFirstReward) {
    constexpr int FirstQuest = 6000101;
    world.Service<DeviceStandIn>();
    // The server moves on within the world's own steps, so client and server advance together
    // without a thread.
    world.AddStep(Engine::Stage::Clocks, [this] { server.Step(); });
    Open("FirstScene");
    NewbieManager::Instance()->lockShow = false;
    // The list of servers belongs to the settings, which do not exist until the application has
    // loaded them.
    ASSERT_TRUE(Until([] { return GameApp::GameSettings() != nullptr; }));
    const Utility::ServerHost host{"Test", RemoteServerType::Inner, "127.0.0.1", server.PortNumber(), "7"};
    GameApp::GameSettings()->UpdateServerList({&host, 1});

    const auto isRewarded = [] {
        const auto* const tutorial = GetSubsystem<NewbieSystem>();
        // The subsystem and the quest may both be missing early on, which counts as not rewarded.
        const auto quest = tutorial ? tutorial->NewbieQuests().GetQuest(FirstQuest) : nullptr;
        return quest && quest->state == int(ENewbieQuestFinishState::eAwarded);
    };
    std::vector<SceneType> scenes;
    bool isChapterOpened = false, isStartedAgain = false;
    // The limit of 60 ends a tutorial that goes in circles, and the check after the loop then
    // reports it.
    for (int step = 0; step < 60 && !isRewarded(); ++step) {
        PlayUntil([] { return IsAskedFor() || IsShown(UIName::BattleVictoryUI) || IsShown(UIName::NewbieChapterUI); },
                  120);
        const SceneType scene = Utility::Scene::SceneManager::Instance()->CurrentSceneType();
        // Noted once per step and only on a change. The login scene passed during the restart
        // below lies within a single step, so it does not appear in the list.
        if (scenes.empty() || scenes.back() != scene) scenes.push_back(scene);
        TakePicture(world, Core::Format("voyage-{0:00}", step));
        if (IsShown(UIName::BattleVictoryUI)) {
            PlayFor(2);
            Window(UIName::BattleVictoryUI).Get<BattleVictoryUI>()->OnBackBtnClick();
            ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }));
        } else if (IsShown(UIName::NewbieChapterUI)) {
            isChapterOpened = true;
            PlayFor(6);
            Tap(UIName::NewbieChapterUI, "_closeButton");
            PlayFor(3);
        } else if (IsShown(UIName::SelectRoleUI) && !std::exchange(isStartedAgain, true)) {
            // The exchange is reached only while the role window is shown, so he starts again
            // exactly once. When the window comes back, the last branch answers it.
            EXPECT_TRUE(isChapterOpened) << "before the welcome";
            Utility::Scene::SceneManagerUtility::ForceGoToLevel0(*Utility::Scene::SceneManager::Instance());
            ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::LoginScene); }));
            ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }, 60));
        } else {
            Answer();
        }
    }
    EXPECT_TRUE(isRewarded()) << testing::PrintToString(world.complaints) << ShownWindows();
    EXPECT_THAT(scenes, testing::ElementsAre(SceneType::NewbieScene, SceneType::BattleScene, SceneType::MainScene));
}

}  // namespace
