#include "app/scenes/SceneSetting.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"

namespace Utility::Scene {
namespace {

/// A change moves only what both scenes list, so a gap would leave a subsystem behind or out.
TEST(SceneSettingTest, TheContentListsEverySubsystemInEveryScene) {
    Engine::TestWorld world;
    const auto setting = world.Service<Engine::Assets>().LoadNow<SceneSetting>(SceneSetting::FileName);
    ASSERT_TRUE(setting);
    std::vector<SceneType> scenes;
    for (const auto& scene : setting->sceneInfos) {
        scenes.push_back(scene->sceneType);
        std::vector<SubsystemType> listed = scene->Subsystems(true);
        std::ranges::copy(scene->Subsystems(false), std::back_inserter(listed));
        std::ranges::sort(listed);
        ASSERT_EQ(listed.size(), Core::EnumEntries<SubsystemType>().size()) << scene->sceneName.Get();
        for (std::size_t i = 0; i < listed.size(); ++i) EXPECT_EQ(listed[i], SubsystemType(i));
    }
    EXPECT_THAT(scenes, testing::ElementsAre(SceneType::InitialScene, SceneType::LoginScene, SceneType::MainScene,
                                             SceneType::WorldScene, SceneType::BattleScene, SceneType::NewbieScene));
}

}  // namespace
}  // namespace Utility::Scene
