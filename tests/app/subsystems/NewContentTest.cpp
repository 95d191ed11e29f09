#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/subsystems/TestScreen.h"
#include "app/subsystems/VersionCheck.h"
#include "resources/ContentServer.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/patch/PatchManager.h"

namespace Subsystems {
namespace {

using Utility::OpenMasks;
using Utility::Resource::AssetBundleManager;
using Utility::Resource::ContentServer;
using Utility::Resource::PatchManager;

TEST(NewContentTest, ThePlayerHearsOfContentThatWasBuiltMeanwhile) {
    Engine::TestWorld world;
    ContentServer server(world, {{"config.assetbundle"}});
    PatchManager::Instance()->SetServerTypeReady(true);
    AssetBundleManager::Instance()->Initialize();
    ASSERT_TRUE(world.PumpUntil([] { return AssetBundleManager::Instance()->IsManifestDownloaded(); }));

    auto& check = Engine::SceneObject::Create("Check").Add<VersionCheck>();
    const auto findsContent = [&] {
        check.CheckNewAssetbundle();
        EXPECT_THAT(OpenMasks(), testing::ElementsAre("CheckNewAssetbundle"));
        EXPECT_TRUE(world.PumpUntil([] { return OpenMasks().empty(); }));
        return Utility::TakeMessageBox("CheckNewAssetbundle");
    };
    EXPECT_FALSE(findsContent());
    server.Publish({{"config.assetbundle"}});
    EXPECT_TRUE(findsContent());
}

}  // namespace
}  // namespace Subsystems
