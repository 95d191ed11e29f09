/*
 * Follows loads of assets, scenes and videos on their way through bundles, from the path asked for
 * to the finished request. Each test serves its own content, starts the managers of BundleWorld
 * and asks LoadManager or VideoLoadManager, pumping the world until the answer is there. Besides
 * the plain case, it takes bundles away in the middle of a load, lets the server fail and
 * publishes a second version. What earlier loads left in memory matters, so the order of steps
 * within a test does too.
 */
#include "engine/assets/TextAsset.h"
#include "engine/device/Files.h"
#include "resources/bundles/BundleWorld.h"
#include "resources/loading/LoadManager.h"
#include "resources/loading/LoadSceneRequest.h"
#include "resources/media/VideoLoadManager.h"

namespace Utility::Resource {
namespace {

using Engine::TextAsset;
using testing::Contains;
using testing::HasSubstr;

// Lets the test ask for a template by one of its components.
struct Winch : Engine::Component {};
ENGINE_COMPONENT(Winch);

/// Loads that find their assets in bundles.
class BundleRouteTest : public BundleWorld {
protected:
    template <class T>
    std::shared_ptr<T> Load(const std::string& path, const LoadOptions& options = {}) {
        const auto request = LoadManager::Instance()->LoadResource<T>(path, options);
        EXPECT_TRUE(world.PumpUntil([&] { return request->IsDone(); })) << path;
        // Null when the load ended without an asset, which some tests expect.
        return request->LoadedAsset();
    }
};

TEST_F(BundleRouteTest, FindsAssetsInBundlesAndKeepsThem) {
    Start({{"port.assetbundle",
            {{"Assets/Port/Name.txt", "a port"},
             {"Assets/Port/Winch.template", R"({"name": "Winch", "components": {"Winch": {}}})"}}}});
    const auto name = Load<TextAsset>("Assets/Port/Name.txt");
    ASSERT_TRUE(name);
    EXPECT_EQ(name->Text(), "a port");
    // The leading "Assets/" may be left out.
    EXPECT_EQ(Load<TextAsset>("Port/Name.txt")->Text(), "a port");
    // Preloaded assets are found whatever the case of the path, and the same object comes back on
    // the next load too.
    EXPECT_EQ(LoadManager::Instance()->GetPreloadedResource<TextAsset>("assets/port/name.txt"), name);
    EXPECT_EQ(Load<TextAsset>("Assets/Port/Name.txt"), name);
    EXPECT_TRUE(Load<Winch>("Assets/Port/Winch.template"));
    // The assets are kept by themselves, so the finished loads no longer hold the bundle.
    EXPECT_EQ(Info("port.assetbundle").UseCount(), 0);

    // This option leaves bundles out, and it finds nothing although the same path was loaded from
    // one before.
    EXPECT_FALSE(Load<TextAsset>("Assets/Port/Name.txt", {.isFromResource = true}));
    EXPECT_FALSE(Load<TextAsset>("Assets/Sea.txt"));
    EXPECT_THAT(world.complaints, Contains(HasSubstr("Asset( Path:Assets/Sea.txt ) can't find bundle file")));
}

TEST_F(BundleRouteTest, ABundleThatCannotBeHadEndsTheLoad) {
    Start({{"port.assetbundle", {{"Assets/Port/Name.txt", "a port"}}}});
    // The status is set for each request but counts only where the result is true, so the other
    // files still arrive.
    server->SetTrouble([](const std::string& file, httplib::Response& response) {
        response.status = 500;
        return file.ends_with("port.assetbundle");
    });
    EXPECT_FALSE(Load<TextAsset>("Assets/Port/Name.txt"));
    EXPECT_THAT(world.complaints, Contains(HasSubstr("could not find asset bundle, path: Assets/Port/Name.txt")));
}

TEST_F(BundleRouteTest, AChangeOfScenesMayTakeTheBundleAwayBeforeItIsRead) {
    Start({{"port.assetbundle", {{"Assets/Port/Name.txt", "a port"}}},
           {"scenes.assetbundle", {{"Dock", ""}, {"Assets/Scenes/Dock.template", R"({"name": "winch"})"}}}});
    // Unloads the bundle in the gap between its arrival and the end of the request, which then has
    // to fetch it a second time. The check on IsDone makes sure that the gap was really hit.
    const auto loseOnce = [&](const std::string& bundle, const auto& request) {
        ASSERT_TRUE(world.PumpUntil([&] { return Info(bundle).AssetBundle != nullptr; }));
        ASSERT_FALSE(request->IsDone());
        Info(bundle).Unload();
        ASSERT_TRUE(world.PumpUntil([&] { return request->IsDone(); }));
    };
    const auto name = LoadManager::Instance()->LoadResource<TextAsset>("Assets/Port/Name.txt");
    loseOnce("port.assetbundle", name);
    EXPECT_TRUE(name->LoadedAsset());
    loseOnce("scenes.assetbundle", LoadManager::Instance()->LoadScene("Dock", Engine::LoadScene::Beside));
    EXPECT_TRUE(world.GetScenes().FindObject("winch"));
}

TEST_F(BundleRouteTest, ScenesComeFromBundles) {
    // The bundle lists the scene by its plain name and carries its content as a template beside
    // it.
    Start({{"scenes.assetbundle", {{"Dock", ""}, {"Assets/Scenes/Dock.template", R"({"name": "winch"})"}}}});
    bool isThere = false;
    const auto load = LoadManager::Instance()->LoadScene(
        "Dock", Engine::LoadScene::Beside,
        LoadManager::SceneCallback::Unowned([&](bool isOk, const std::string&, Engine::LoadScene) { isThere = isOk; }));
    ASSERT_TRUE(world.PumpUntil([&] { return load->IsDone(); }));
    EXPECT_TRUE(isThere);
    EXPECT_TRUE(world.GetScenes().FindObject("winch"));
}

TEST_F(BundleRouteTest, CopiesVideosOncePerVersion) {
    const std::string folder = "Assets/PublicAssets/Video/";
    const auto content = [&](const std::string& video) {
        // Of the three entries only the first has its video in the bundle. The second has none,
        // and the third has a name that leads out of the folder; neither may hold up the rest.
        return std::vector<ContentBundle>{{"video.assetbundle",
                                           {{folder + "VideoFileSetting.asset", R"({"list": [
                                                {"fullPath": "Movies/intro", "fileName": "intro", "extension": ".mp4"},
                                                {"fullPath": "Movies/lost", "fileName": "lost", "extension": ".mp4"},
                                                {"fileName": "../intro", "extension": ".mp4"}]})"},
                                            {folder + "intro.bytes", video}}}};
    };
    Start(content("first"));
    auto& videos = *VideoLoadManager::Instance();
    const auto copy = [&] {
        videos.Initialize();
        videos.SaveAllVideoToLocal();
        EXPECT_TRUE(world.PumpUntil([&] { return videos.IsInitialized(); }));
    };
    // Nothing has been copied yet, so there is no path to give.
    EXPECT_EQ(videos.GetVideoFilePath("Movies/intro"), "");
    copy();
    const std::string file = videos.GetVideoFilePath("Movies/intro");
    EXPECT_EQ(Engine::ReadFile(file), "first");
    EXPECT_EQ(videos.GetVideoFilePath("Movies/outro"), "");
    EXPECT_THAT(world.complaints, Contains(HasSubstr("video no bundle? name: lost.mp4")));

    // Marks the local file, so that a second copy of the same version would show by overwriting
    // the mark.
    Engine::ReplaceFile(file, "as it was");
    copy();
    EXPECT_EQ(Engine::ReadFile(file), "as it was");

    server->Publish(content("second"));
    // The new version is known only after both the first bundle and the manifest have been fetched
    // again.
    Finish(PatchManager::Instance()->UpdateFirstBundle());
    Finish(Manager().UpdateManifest());
    // Otherwise the kept assets of the first version could be used for the copy.
    LoadManager::Instance()->UnloadAllPreload();
    copy();
    EXPECT_EQ(Engine::ReadFile(file), "second");
}

}  // namespace
}  // namespace Utility::Resource
