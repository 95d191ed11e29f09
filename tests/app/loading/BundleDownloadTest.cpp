/*
 * Takes a player from the first scene into the port and checks that the bundle on the test's
 * content server has arrived by then. The constructor brings up the patch and bundle managers and
 * waits for the manifest; EnterThePort then runs the loading routine to its end. The tests differ
 * in what goes on beforehand: nothing, a server that fails, or a download already begun.
 */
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

/// A player who agrees to everything at once.
class BundleDownloadTest : public testing::Test {
protected:
    BundleDownloadTest() {
        GameApp::SetInitialized(true);
        PatchManager::Instance()->SetServerTypeReady(true);
        world.StartRoutine(PatchManager::Instance()->UpdateFirstBundle());
        AssetBundleManager::Instance()->Initialize();
        MessageBoxManager::Instance()->lockShow = true;
        EXPECT_TRUE(world.PumpUntil([] { return AssetBundleManager::Instance()->IsManifestDownloaded(); }));
    }
    void EnterThePort() {
        auto& entry = Engine::SceneObject::Create("Entry").Add<EmptySceneEntry>();
        const auto loading =
            world.StartRoutine(entry.LoadingProcess(SceneType::InitialScene, SceneType::MainScene, nullptr));
        EXPECT_TRUE(world.PumpUntil([&] {
            world.Step(0.01);  // time flies, or the waits would take most of it
            return loading.IsDone();
        }));
        EXPECT_TRUE(AssetBundleManager::Instance()->IsAssetBundleDownloaded("ui/main.assetbundle"));
    }

    Engine::TestWorld world;
    // Built after the world it serves and before the constructor's body, which already asks for
    // the manifest.
    ContentServer server{world, {{.name = "ui/main.assetbundle", .files = {{"Assets/UI/Main.txt", "main"}}}}};
};

TEST_F(BundleDownloadTest, TheFirstChangeFetchesAllContent) {
    EnterThePort();
}

TEST_F(BundleDownloadTest, AFailedDownloadIsOfferedAgain) {
    server.SetTrouble([failures = 6](const std::string& file, httplib::Response& response) mutable {
        // The name is compared first, so requests for other files use up no failures. With 6 to
        // begin with, the first six requests for the bundle get a 404 and the seventh is served.
        if (file != "game/ui/main.assetbundle" || failures-- <= 0) return false;
        response.status = 404;
        return true;
    });
    EnterThePort();
    EXPECT_GT(server.Asked("game/ui/main.assetbundle"), 6);
}

TEST_F(BundleDownloadTest, WaitsForTheDownloadOfAChangeThatWasStopped) {
    // This download is already under way when the change begins. The change has to end with the
    // bundle in place all the same.
    PatchManager::Instance()->StartDownloadAllBundles({}, {});
    EnterThePort();
}

}  // namespace
