/*
 * Checks how a player learns that the server holds newer content than the manifest he started
 * with. The fixture brings up a content server and waits for the first manifest; a check then
 * covers the screen with a mask, and its outcome shows in whether a message box is left once the
 * mask is gone.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/subsystems/TestScreen.h"
#include "app/subsystems/VersionCheck.h"
#include "engine/device/DeviceClasses.h"
#include "resources/ContentServer.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/patch/PatchManager.h"

namespace Subsystems {
namespace {

using Utility::OpenMasks;
using Utility::Resource::AssetBundleManager;
using Utility::Resource::ContentServer;
using Utility::Resource::PatchManager;

class NewContentTest : public testing::Test {
protected:
    NewContentTest() {
        // The members are built before this body runs, so the server already offers its content
        // when the manager starts to ask for the manifest.
        PatchManager::Instance()->SetServerTypeReady(true);
        AssetBundleManager::Instance()->Initialize();
        world.PumpUntil([] { return AssetBundleManager::Instance()->IsManifestDownloaded(); });
    }

    Engine::TestWorld world;
    ContentServer server{world, {{"config.assetbundle"}}};
    VersionCheck& check = Engine::SceneObject::Create("Check").Add<VersionCheck>();
};

TEST_F(NewContentTest, ThePlayerHearsOfContentThatWasBuiltMeanwhile) {
    const auto findsContent = [&] {
        check.CheckNewAssetbundle();
        EXPECT_THAT(OpenMasks(), testing::ElementsAre("CheckNewAssetbundle"));
        EXPECT_TRUE(world.PumpUntil([] { return OpenMasks().empty(); }));
        // Taking the box also closes it, so the next call of the lambda starts with a clean
        // screen.
        return Utility::TakeMessageBox("CheckNewAssetbundle");
    };
    EXPECT_FALSE(findsContent());
    // The same bundle name is published again; the new build alone has to be enough for the check
    // to report it.
    server.Publish({{"config.assetbundle"}});
    EXPECT_TRUE(findsContent());
}

TEST_F(NewContentTest, ACheckThatBeginsAnewKeepsTheScreenCovered) {
    // These device methods are given empty bodies, so the version check below starts but gets no
    // answer and its mask stays open.
    for (const char* const method : {"initializeSdk", "loadAppConfig"})
        world.Service<Engine::DeviceClasses>().Define(method, [] {});
    check.CheckNewAssetbundle();
    check.CheckAppVersion();  // its answer does not come
    Engine::SceneObject::Create("Later").Add<VersionCheck>().CheckNewAssetbundle();
    // The content checks remove their own masks when they end; the one that remains must belong to
    // the check still waiting.
    ASSERT_TRUE(world.PumpUntil([] { return OpenMasks().size() == 1; }));
    EXPECT_THAT(OpenMasks(), testing::ElementsAre("CheckAppVersionAtSystemManager"));
}

}  // namespace
}  // namespace Subsystems
