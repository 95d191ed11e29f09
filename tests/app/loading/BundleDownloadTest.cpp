#include <gtest/gtest.h>

#include "app/GameApp.h"
#include "app/loading/EmptySceneEntry.h"
#include "resources/ContentServer.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/patch/PatchManager.h"
#include "ui/messages/MessageBoxManager.h"

namespace {

using Utility::MessageBoxManager;
using Utility::Resource::AssetBundleManager;
using Utility::Resource::ContentServer;
using Utility::Resource::PatchManager;
using Utility::Scene::SceneType;

TEST(BundleDownloadTest, TheFirstChangeFetchesAllContentOnceThePlayerAgrees) {
    Engine::TestWorld world;
    ContentServer server{world, {{.name = "ui/main.assetbundle", .files = {{"Assets/UI/Main.txt", "main"}}}}};
    GameApp::SetInitialized(true);
    PatchManager::Instance()->SetServerTypeReady(true);
    world.StartRoutine(PatchManager::Instance()->UpdateFirstBundle());
    AssetBundleManager::Instance()->Initialize();
    MessageBoxManager::Instance()->lockShow = true;  // agrees at once

    auto& entry = Engine::SceneObject::Create("Entry").Add<EmptySceneEntry>();
    const auto loading =
        world.StartRoutine(entry.LoadingProcess(SceneType::InitialScene, SceneType::MainScene, nullptr));
    EXPECT_TRUE(world.PumpUntil([&] { return loading.IsDone(); }));
    EXPECT_TRUE(AssetBundleManager::Instance()->IsAssetBundleDownloaded("ui/main.assetbundle"));
}

}  // namespace
