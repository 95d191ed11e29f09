/*
 * Checks the download of bundles from a local content server onto the device. The fixture brings
 * the managers to the point where the manifest is there, and each test then compares what the
 * catalogue names with what the device lacks. Publishing another set of bundles and updating again
 * plays through a new release. The remaining tests look at the steps after the download: warming
 * up shaders and loading the bundles that stay in all scenes.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "resources/ContentServer.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/patch/PatchManager.h"

namespace Utility::Resource {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class PatchDownloadTest : public testing::Test {
protected:
    PatchDownloadTest() {
        patches.SetServerTypeReady(true);
        AssetBundleManager::Instance()->Initialize();
        // The manifest must be there before a test starts, since it tells which bundles exist.
        // EXPECT is used because ASSERT cannot return from a constructor.
        EXPECT_TRUE(world.PumpUntil([] { return AssetBundleManager::Instance()->IsManifestDownloaded(); }));
    }

    /// Runs the download to its end.
    void Download() {
        // Only the calls start afresh, while progress goes on growing over several downloads.
        calls.clear();
        ASSERT_TRUE(patches.StartDownloadAllBundles(
            PatchManager::OnFinished::Unowned([this] { calls.push_back("finished"); }),
            PatchManager::OnError::Unowned(
                [this](PatchErrorCode error) { calls.push_back("error " + std::to_string(int(error))); }),
            PatchManager::OnProgress::Unowned([this](float part) { progress.push_back(part); })));
        // Ends at the first report of success or failure, so a test that finds one entry in calls
        // knows how the download ended.
        EXPECT_TRUE(world.PumpUntil([this] { return !calls.empty(); }));
    }
    std::vector<std::string> Missing() const {
        std::vector<std::string> names;
        AssetBundleManager::Instance()->GetAllUncachedAssetBundleList(names);
        return names;
    }

    Engine::TestWorld world;
    // Declared after the world it is given and before the patch manager is fetched, as members are
    // set up in this order.
    ContentServer server{world,
                         {{.name = "sea.assetbundle"},
                          {.name = "port.assetbundle", .setting = {{"keepInAllScenes", true}}},
                          {.name = "base/shadercollection.assetbundle"}}};
    PatchManager& patches = *PatchManager::Instance();
    std::vector<std::string> calls;
    std::vector<float> progress;
};

TEST_F(PatchDownloadTest, FetchesAllThatTheDeviceLacks) {
    EXPECT_EQ(Missing().size(), 3u);
    Download();
    EXPECT_THAT(calls, ElementsAre("finished"));
    EXPECT_THAT(Missing(), IsEmpty());
    EXPECT_EQ(progress.back(), 1);
    EXPECT_GT(patches.TotalDownloadSize(), 0u);
    EXPECT_EQ(patches.CurrentDownloadedSize(), patches.TotalDownloadSize());
    EXPECT_EQ(patches.CurrentStatus(), PatchStatus::Idle);
}

TEST_F(PatchDownloadTest, ABundleThatCannotBeHadEndsTheDownloadUntilTheNextTry) {
    // Answers true only for the file it has dealt with itself, so the other two bundles arrive as
    // usual.
    server.SetTrouble([](const std::string& file, httplib::Response& response) {
        if (file != "game/sea.assetbundle") return false;
        response.status = 404;
        return true;
    });
    Download();
    // One missing bundle gives a single error and no "finished". The failed state does not stand
    // in the way of the second try.
    EXPECT_THAT(calls, ElementsAre("error 1"));
    EXPECT_EQ(patches.CurrentStatus(), PatchStatus::PatchAllFailed);
    EXPECT_THAT(world.complaints, Contains(HasSubstr("bundle is null !!!!!, bundleName: sea.assetbundle")));
    server.SetTrouble({});
    Download();
    EXPECT_THAT(calls, ElementsAre("finished"));
    EXPECT_THAT(Missing(), IsEmpty());
}

TEST_F(PatchDownloadTest, AfterALongAbsenceOnlyWhatTheCatalogueNoLongerNamesIsRemoved) {
    const auto update = [this] {
        // Both routines are started before either is waited for, so they run side by side as
        // frames pass.
        const auto start = world.StartRoutine(patches.UpdateFirstBundle());
        const auto manifest = world.StartRoutine(AssetBundleManager::Instance()->UpdateManifest());
        ASSERT_TRUE(world.PumpUntil([&] { return start.IsDone() && manifest.IsDone(); }));
    };
    Download();
    world.GetClock().Advance(std::chrono::days(20));
    // Drops port and the shaders and adds island. After 20 days sea is still on the device, so age
    // alone removes nothing.
    server.Publish({{.name = "sea.assetbundle"}, {.name = "island.assetbundle"}});
    update();
    EXPECT_THAT(Missing(), ElementsAre("island.assetbundle"));
    Download();
    server.Publish({{.name = "sea.assetbundle"}, {.name = "island.assetbundle"}, {.name = "port.assetbundle"}});
    update();
    // The port was downloaded at the start. That it is missing now shows that its file was removed
    // while the catalogue did not name it.
    EXPECT_THAT(Missing(), ElementsAre("port.assetbundle"));
}

TEST_F(PatchDownloadTest, TheShadersAreReadyOnceTheirBundlesAreLoaded) {
    world.StartRoutine(patches.InitBundleShaderCollection());
    // Starting the routine is not enough: the shaders count as ready only after further frames.
    EXPECT_FALSE(patches.IsShaderCollectionWarmEnd());
    EXPECT_TRUE(world.PumpUntil([this] { return patches.IsShaderCollectionWarmEnd(); }));
    EXPECT_TRUE(AssetBundleManager::Instance()->IsAssetBundleLoaded("base/shadercollection.assetbundle"));
}

TEST_F(PatchDownloadTest, NamesTheNextBundleToKeepInAllScenes) {
    const AssetBundleSetting* const next = patches.GetNeedLoadingBundle();
    // Port is the only bundle with keepInAllScenes, and the answer is the catalogue's own setting,
    // not a copy.
    ASSERT_EQ(next, patches.GetAssetBundleSetting("port.assetbundle"));
    const auto request = AssetBundleManager::Instance()->GetAssetBundle("port.assetbundle");
    EXPECT_TRUE(world.PumpUntil([&] { return request->IsDone(); }));
    // Once port is loaded, no bundle of this kind is left, which is told by a null pointer.
    EXPECT_EQ(patches.GetNeedLoadingBundle(), nullptr);
}

}  // namespace
}  // namespace Utility::Resource
