#include "app/scenes/SceneEntry.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/GameApp.h"
#include "app/scenes/SceneSwitcher.h"
#include "app/scenes/TestScenes.h"
#include "app/subsystems/SceneManagerUtility.h"

namespace Utility::Scene {
namespace {

using testing::Contains;
using testing::IsEmpty;

struct MainEntry : SceneEntry {
    SceneType CurrentSceneType() const override { return SceneType::MainScene; }
    void OnAwake() override { isAwake = true; }
    float InitProcess(SceneType, SceneType, const SceneBundle&) override {
        ++inits;
        return 1;
    }
    bool isAwake = false;
    int inits = 0;
};
ENGINE_COMPONENT(MainEntry);

TEST(SceneEntryTest, AnEntryTakesPartInTheChangeIntoItsScene) {
    TestScenes world;
    GameApp::SetInitialized(true);
    world.GetScenes().Define("Main", [](Engine::Scene&) { Engine::SceneObject::Create("Entry").Add<MainEntry>(); });
    world.GoTo(SceneType::MainScene);
    auto* const entry = world.GetScenes().FindFirst<MainEntry>();
    EXPECT_TRUE(entry->isAwake);
    EXPECT_EQ(entry->inits, 1);
    EXPECT_EQ(GameApp::CurrentSceneEntry(), entry);
    world.GoTo(SceneType::LoginScene);
    EXPECT_EQ(GameApp::CurrentSceneEntry(), nullptr);
    EXPECT_EQ(world.manager->CurrentSceneType(), SceneType::LoginScene);
}

TEST(SceneEntryTest, ASceneOpenedBeforeTheApplicationGoesThroughTheInitialOne) {
    TestScenes world;
    SceneType back{};
    ChangeSceneListener listener;
    listener.OnFinish = {&listener, [&](bool, SceneType, SceneType, const SceneBundle& bundle) {
                             EXPECT_TRUE(*FindInBundle<bool>(bundle, "ForInitializeGameApp"));
                             back = *FindInBundle<SceneType>(bundle, "BackSceneType");
                         }};
    world.manager->AddSceneChangeListener(listener);
    const auto& entry = Engine::SceneObject::Create("Entry").Add<MainEntry>();
    EXPECT_FALSE(entry.isAwake);
    world.FinishChange();
    EXPECT_EQ(world.manager->CurrentSceneType(), SceneType::InitialScene);
    EXPECT_EQ(back, SceneType::MainScene);
}

TEST(SceneSwitcherTest, GoesToTheFirstSceneThatIsNotTheCurrentOne) {
    TestScenes world;
    auto& switcher = Engine::SceneObject::Create("Switcher").Add<SceneSwitcher>();
    switcher.GetObject().SurviveSceneLoads();
    switcher.targetSceneTypes = {SceneType::MainScene, SceneType::WorldScene};
    for (const SceneType expected : {SceneType::MainScene, SceneType::WorldScene, SceneType::MainScene}) {
        switcher.ChangeScene();
        world.FinishChange();
        EXPECT_EQ(world.manager->CurrentSceneType(), expected);
    }
}

TEST(SceneManagerUtilityTest, BeginsAgainWithTheInitialSceneFromTheMiddleOfAChange) {
    TestScenes world;
    world.GoTo(SceneType::MainScene);
    world.manager->LoadScene(SceneType::LoginScene);
    world.Step();
    world.Heard();
    SceneManagerUtility::ForceGoToLevel0(*world.manager);
    EXPECT_EQ(world.manager->SceneLoadingStatus(), SceneManager::Status::None);
    EXPECT_EQ(world.manager->CurrentSceneType(), SceneType::InitialScene);
    EXPECT_THAT(world.Heard(), Contains("start TableSystem"));
    for (int frames = 0; frames < 5; ++frames) world.Step();
    EXPECT_EQ(world.GetScenes().Active().Name(), "Initial");
    EXPECT_THAT(world.Heard(), IsEmpty());
}

}  // namespace
}  // namespace Utility::Scene
