#include "app/scenes/SceneManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/scenes/TestScenes.h"
#include "events/properties/PropertyManager.h"

namespace Utility::Scene {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

class SceneManagerTest : public testing::Test {
protected:
    /// Tells the moments that it hears, under its own name.
    struct Listener : ChangeSceneListener {
        Listener(TestScenes& world, std::string name) {
            const auto tell = [&world, name](const std::string& what) {
                return OnChange::Unowned(
                    [&world, line = name + " " + what](SceneType from, SceneType to, const SceneBundle&) {
                        world.heard.push_back(line + " " + Core::EnumText(from) + ">" + Core::EnumText(to));
                    });
            };
            OnStart = tell("start");
            OnTransitionOpenBefore = tell("covering");
            OnTransitionOpenAfter = tell("covered");
            OnEnterEmptyScene = tell("empty");
            OnEnterTargetScene = tell("target");
            OnTransitionCloseBefore = tell("uncovering");
            OnTransitionCloseAfter = tell("uncovered");
            OnFinish = OnFinished::Unowned([&world, name](bool isSuccess, SceneType, SceneType, const SceneBundle&) {
                world.heard.push_back(name + (isSuccess ? " succeeds" : " fails"));
            });
            world.manager->AddSceneChangeListener(*this);
        }
    };

    std::vector<std::string> LoadedScenes() {
        std::vector<std::string> names;
        for (const auto& scene : world.GetScenes().All())
            if (scene.get() != &world.GetScenes().Surviving()) names.push_back(scene->Name());
        return names;
    }

    TestScenes world;
};

TEST_F(SceneManagerTest, AChangeRunsItsPhasesInOrder) {
    const Listener first(world, "A"), second(world, "B");
    world.AddProcessor("system");
    world.AddProcessor("loader", SceneManager::Front);
    world.GoTo(SceneType::LoginScene);
    EXPECT_THAT(
        world.Heard(),
        ElementsAre("mask", "A start None>LoginScene", "B start None>LoginScene", "loader prepares", "system prepares",
                    "unmask", "A covering None>LoginScene", "B covering None>LoginScene", "cover",
                    "A covered None>LoginScene", "B covered None>LoginScene", "start TableSystem",
                    "B empty None>LoginScene", "A empty None>LoginScene", "loader loads", "system loads",
                    "A target None>LoginScene", "B target None>LoginScene", "loader inits", "system inits",
                    "stop BuildingSystem", "A uncovering None>LoginScene", "B uncovering None>LoginScene", "uncover",
                    "A uncovered None>LoginScene", "B uncovered None>LoginScene", "A succeeds", "B succeeds"));
    EXPECT_EQ(world.manager->CurrentSceneType(), SceneType::LoginScene);
    EXPECT_EQ(world.manager->SceneLoadingStatus(), SceneManager::Status::Complete);
    EXPECT_THAT(LoadedScenes(), ElementsAre("Login"));
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(SceneManagerTest, OnlySubsystemsThatBothScenesListAreSwitched) {
    world.manager->StartFromSceneType(SceneType::InitialScene);
    EXPECT_THAT(world.Heard(), ElementsAre("start TableSystem"));
    world.GoTo(SceneType::MainScene);
    EXPECT_THAT(world.Heard(), ElementsAre("mask", "start BuildingSystem", "unmask"));
    world.GoTo(SceneType::LoginScene);
    EXPECT_THAT(world.Heard(), ElementsAre("mask", "unmask", "cover", "stop BuildingSystem", "uncover"));
    world.GoTo(SceneType::WorldScene);
    EXPECT_THAT(world.Heard(), ElementsAre("mask", "unmask")) << "it lists none";
}

TEST_F(SceneManagerTest, AChangeIsRefusedWhileAnotherOneRuns) {
    EXPECT_FALSE(world.manager->LoadScene(SceneType::None));
    EXPECT_FALSE(world.manager->LoadScene(SceneType::NewbieScene)) << "no such scene in the settings";
    EXPECT_FALSE(world.manager->IsChangingScene());

    EXPECT_TRUE(world.manager->LoadScene(SceneType::MainScene));
    EXPECT_FALSE(world.manager->LoadScene(SceneType::LoginScene));
    EXPECT_FALSE(world.manager->LoadInitScene(nullptr));
    world.Heard();
    EXPECT_TRUE(world.manager->LoadScene(SceneType::LoginScene, nullptr, SceneManager::Force));
    world.FinishChange();
    EXPECT_THAT(world.Heard(),
                ElementsAre("unmask", "mask", "unmask", "cover", "start TableSystem", "stop BuildingSystem", "uncover"))
        << "the first change ends where it stands, and the screen is free again";
    EXPECT_EQ(world.manager->CurrentSceneType(), SceneType::LoginScene);
}

TEST_F(SceneManagerTest, AProcessorHoldsOrRefusesTheChange) {
    auto& patient = world.AddProcessor("patient");
    auto& ready = world.AddProcessor("ready");
    patient.prepared = PrepareState::Wait;
    world.manager->LoadScene(SceneType::MainScene);
    for (int i = 0; i < 5; ++i) world.Step();
    EXPECT_EQ(world.manager->SceneLoadingStatus(), SceneManager::Status::Prepare);
    EXPECT_EQ(std::ranges::count(world.Heard(), "ready prepares"), 1) << "who is ready is not asked again";

    const Listener listener(world, "A");
    patient.prepared = PrepareState::Fail;
    world.FinishChange();
    EXPECT_THAT(world.Heard(), ElementsAre("patient prepares", "unmask", "A fails"));
    EXPECT_EQ(world.manager->SceneLoadingStatus(), SceneManager::Status::None);
    EXPECT_EQ(world.manager->GoingToSceneType(), SceneType::None);
    EXPECT_EQ(world.manager->CurrentSceneType(), SceneType::None);

    patient.prepared = PrepareState::Success;
    ready.progress = 0.25f;
    world.manager->LoadScene(SceneType::MainScene);
    for (int i = 0; i < 20; ++i) world.Step();
    EXPECT_EQ(world.manager->SceneLoadingStatus(), SceneManager::Status::InitTargetScene);
    EXPECT_EQ(world.manager->InitScenePercentage(), 0.25f);
    world.manager->RemoveChangeSceneProcessor(ready);
    world.FinishChange();
    EXPECT_EQ(world.manager->CurrentSceneType(), SceneType::MainScene);
}

TEST_F(SceneManagerTest, TheHomeBaseAndTheWorldStayLoadedSideBySide) {
    const auto isInWorld = CommonUtility::EventSystem::PropertyManager::Instance().Subscribe<bool>(
        PropertyObserve::PropertyKey::WorldScene, [] {});
    world.GoTo(SceneType::MainScene);
    world.GoTo(SceneType::WorldScene);
    EXPECT_THAT(LoadedScenes(), ElementsAre("Main", "World"));
    EXPECT_EQ(world.GetScenes().Active().Name(), "World");
    EXPECT_TRUE(isInWorld->Value());
    world.GoTo(SceneType::MainScene);
    EXPECT_THAT(LoadedScenes(), ElementsAre("Main", "World"));
    EXPECT_EQ(world.GetScenes().Active().Name(), "Main");
    EXPECT_FALSE(isInWorld->Value());
    world.GoTo(SceneType::LoginScene);
    EXPECT_THAT(LoadedScenes(), ElementsAre("Login"));
}

TEST_F(SceneManagerTest, AWeakDeviceHoldsOneSceneAtATime) {
    world.folder.Write("content/Config/QualitySettingDB.asset", "{}");
    world.GoTo(SceneType::MainScene);
    world.GoTo(SceneType::WorldScene);
    EXPECT_THAT(LoadedScenes(), ElementsAre("World"));
}

TEST_F(SceneManagerTest, ASceneThatCannotBeLoadedIsNotReportedAsSuccess) {
    world.GoTo(SceneType::MainScene);
    world.Heard();
    const Listener listener(world, "A");
    world.GoTo(SceneType::BattleScene);
    EXPECT_THAT(world.Heard(), ElementsAre("mask", "A start MainScene>BattleScene", "A empty MainScene>BattleScene",
                                           "unmask", "A fails"));
    EXPECT_EQ(world.manager->CurrentSceneType(), SceneType::MainScene);
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("Missing")));
}

TEST_F(SceneManagerTest, ABootOfTheApplicationGoesWithoutMasksAndSubsystems) {
    const Listener listener(world, "A");
    SceneType back{};
    Listener reader(world, "B");
    reader.OnFinish = {&reader, [&](bool, SceneType, SceneType, const SceneBundle& bundle) {
                           back = *FindInBundle<SceneType>(bundle, "BackSceneType");
                       }};
    world.manager->LoadInitScene(MakeSceneBundle({{"BackSceneType", Engine::MakeData(SceneType::WorldScene)}}));
    world.FinishChange();
    EXPECT_THAT(world.Heard(), Not(Contains("mask")));
    EXPECT_EQ(back, SceneType::WorldScene);
    EXPECT_EQ(world.manager->CurrentSceneType(), SceneType::InitialScene);
}

TEST_F(SceneManagerTest, AListenerMayStartTheNextChangeAndStopTheOneUnderWay) {
    Listener listener(world, "A");
    listener.OnFinish = {&listener, [&](bool, SceneType, SceneType to, const SceneBundle&) {
                             if (to == SceneType::LoginScene) world.manager->LoadScene(SceneType::MainScene);
                         }};
    world.GoTo(SceneType::LoginScene);
    EXPECT_EQ(world.manager->CurrentSceneType(), SceneType::MainScene);

    listener.OnTransitionCloseAfter = {world.manager, &SceneManager::StopLoadSceneProcess};
    world.GoTo(SceneType::LoginScene);
    EXPECT_EQ(world.manager->SceneLoadingStatus(), SceneManager::Status::None);
    EXPECT_EQ(world.manager->CurrentSceneType(), SceneType::MainScene) << "the stopped change goes no further";
}

}  // namespace
}  // namespace Utility::Scene
