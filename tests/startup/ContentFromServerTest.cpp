#include <gtest/gtest.h>

#include <future>

#include "app/scenes/SceneManager.h"
#include "engine/input/Input.h"
#include "resources/ContentServer.h"
#include "resources/patch/PatchView.h"
#include "services/localisation/LanguageSwitcher.h"
#include "startup/APPEntry.h"
#include "tables/TestTables.h"
#include "ui/messages/MessageBoxManager.h"

namespace {

using Utility::Scene::SceneManager;
using Utility::Scene::SceneType;

/// Something that no bundle can pack any smaller.
std::string Noise(std::size_t size) {
    std::mt19937 random(1);
    std::string noise(size, ' ');
    for (char& character : noise) character = char(random());
    return noise;
}

TEST(ContentFromServerTest, ThePlayerSeesHowFarTheFirstDownloadIs) {
    const TableManager::TestTables tables;
    Engine::TestWorld world;
    Utility::Resource::ContentServer server{
        world,
        {{.name = "port.assetbundle", .files = {{"Assets/Port.bytes", Noise(2'000'000)}}},
         {.name = "ship.assetbundle", .files = {{"Assets/Ship.bytes", Noise(2'000'000)}}}}};
    std::promise<void> rest;
    server.SetTrouble([isDue = rest.get_future().share()](const std::string& file, httplib::Response&) {
        if (file == "game/ship.assetbundle") isDue.wait();
        return false;
    });
    world.Service<Engine::Input>();
    world.GetScenes().Load("InitialScene", Engine::LoadScene::Alone);
    world.Step();
    Utility::MessageBoxManager::Instance()->lockShow = true;  // the player agrees at once
    APPEntry::OnAppInitializeOnLoad();

    const auto progress = [&world]() -> std::string {
        const auto* const view = world.GetScenes().FindFirst<PatchView>();
        return view ? view->GetTransform().Find("Foreground/ProgressText")->Get<LanguageSwitcher>()->Text() : "";
    };
    EXPECT_TRUE(world.PumpUntil([&] { return progress() == "Downloading ... 1,953 KB / 3,907 KB (50 %)"; }))
        << progress();
    rest.set_value();
    EXPECT_TRUE(world.PumpUntil([] {
        const SceneManager& scenes = *SceneManager::Instance();
        return scenes.CurrentSceneType() == SceneType::LoginScene && !scenes.IsChangingScene();
    }));
}

}  // namespace
