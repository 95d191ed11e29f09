/*
 * Runs the loaders that fetch bundles ahead of need against a content server of the test, and
 * checks what is in memory after scene changes, frames and failed downloads. A test describes
 * bundles with their settings, and Start makes the manifest ready. Then a full scene change, a
 * LoadingProcess routine driven by hand, or plain world steps move the loaders along. The loaders
 * act only under conditions that the tests set themselves, such as the quality level, the frame
 * rate and the stop flag of the background loader.
 */
#include <gmock/gmock.h>

#include "app/scenes/SceneManager.h"
#include "engine/assets/TextAsset.h"
#include "resources/bundles/BackGroundLoadBundleManager.h"
#include "resources/bundles/BundleWorld.h"
#include "resources/bundles/PreLoadBundleAllAssetManager.h"
#include "resources/loading/LoadManager.h"

namespace Utility::Resource {
namespace {

using Scene::SceneType;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class BundleLoadersTest : public BundleWorld {};

// Does nothing when a change starts or shuts down subsystems, so that the scene change can run to
// its end without them.
struct NoSystems : Engine::Tracked, Scene::IChangeSceneSystemHandler {
    void OnSceneChangeStartSystem(const std::vector<SubsystemType>&) override {}
    void OnSceneChangeShutdownSystem(const std::vector<SubsystemType>&) override {}
};

TEST_F(BundleLoadersTest, ChangesOfScenesDecideWhatIsInMemory) {
    // Serve is called apart from Start because the scene table, the system handler and the two
    // loaders are put in place between them.
    Serve({{.name = "plain.assetbundle"},
           {.name = "always.assetbundle", .setting = {{"keepInAllScenes", true}}},
           {.name = "port.assetbundle",
            .setting = {{"keepInScenes", {int(SceneType::MainScene)}}, {"preloadBeforeEnterScene", true}}},
           {.name = "texts.assetbundle",
            .files = {{"Assets/Port.txt", "port"}},
            .setting = {{"preloadAndHoldBundleAssets", true},
                        {"preloadBundleAssetEnterScene", int(SceneType::MainScene)}}}});
    // Ties the numbers of SceneType to scene names: 4 is MainScene, so entering it opens "Port",
    // and 3 is LoginScene, which opens "Login".
    world.folder.Write("content/SceneSettings.asset", R"({"sceneInfos": [{"sceneType": 3, "sceneName": "Login"},
                                                                         {"sceneType": 4, "sceneName": "Port"}]})");
    for (const char* scene : {"Login", "Port"}) world.GetScenes().Define(scene, [](Engine::Scene&) {});
    NoSystems systems;
    auto& scenes = *Scene::SceneManager::Instance();
    scenes.SetSystemHandler(systems);
    BackGroundLoadBundleManager::Instance()->Initialize();
    PreLoadBundleAllAssetManager::Instance()->Initialize();
    Start();
    SetQuality(GameConfig::QuilityLevel::Good);
    // LoadScene only begins the change. The world is pumped until the change is over, so that what
    // follows enter sees its final state.
    const auto enter = [&](SceneType scene) {
        ASSERT_TRUE(scenes.LoadScene(scene));
        ASSERT_TRUE(world.PumpUntil([&] { return !scenes.IsChangingScene(); }));
        ASSERT_EQ(scenes.CurrentSceneType(), scene);
    };
    // Loaded by hand, so that the change has a bundle without any keep setting to drop.
    Get("plain.assetbundle");
    enter(SceneType::MainScene);
    EXPECT_FALSE(Manager().IsAssetBundleLoaded("plain.assetbundle"));
    // This bundle and the held text must be there the moment the change is over, while the one for
    // all scenes may arrive in later frames and is waited for.
    EXPECT_TRUE(Manager().IsAssetBundleLoaded("port.assetbundle"));
    // The key is in lower case and lacks the leading "Assets/" of the file's path.
    EXPECT_TRUE(LoadManager::Instance()->GetPreloadedResource<Engine::TextAsset>("port.txt"));
    EXPECT_TRUE(world.PumpUntil([&] { return Manager().IsAssetBundleLoaded("always.assetbundle"); }))
        << "in the background";

    // Its setting would carry it through the change, so it is unloaded by hand. If it is found
    // again later, the loader must have fetched it.
    Info("always.assetbundle").Unload();
    // With the stop flag cleared first, the missing bundle shows that the change to LoginScene
    // itself put the loader to rest.
    BackGroundLoadBundleManager::Instance()->SetStopAction(false);
    enter(SceneType::LoginScene);
    EXPECT_FALSE(Manager().IsAssetBundleLoaded("port.assetbundle"));
    EXPECT_FALSE(Manager().IsAssetBundleLoaded("always.assetbundle")) << "the loader rests outside the game";
}

// A routine that is stopped midway does not reach its own end, so the preloading state it leaves
// behind has to be cleared when the content is set up again.
TEST_F(BundleLoadersTest, NothingIsPreloadingAfterAChangeThatWasBrokenOff) {
    Start({{.name = "port.assetbundle",
            .setting = {{"keepInAllScenes", true},
                        {"preloadBeforeEnterScene", true},
                        {"preloadAndHoldBundleAssets", true},
                        {"preloadBundleAssetEnterScene", int(SceneType::MainScene)}}}});
    SetQuality(GameConfig::QuilityLevel::Good);
    auto& assets = *PreLoadBundleAllAssetManager::Instance();
    // Both managers take part in scene changes through the same interface, and the casts give the
    // list one element type. The first part of each routine runs inside StartRoutine, since Stop
    // follows at once and both still report that they are preloading.
    for (Scene::IChangeSceneProcessor* processor :
         {static_cast<Scene::IChangeSceneProcessor*>(&Manager()), static_cast<Scene::IChangeSceneProcessor*>(&assets)})
        world.StartRoutine(processor->LoadingProcess(SceneType::LoginScene, SceneType::MainScene, nullptr)).Stop();
    EXPECT_TRUE(Manager().IsPreloading());
    EXPECT_TRUE(assets.IsPreloading());
    // The application begins anew.
    assets.UnloadAll();
    Finish(Manager().UpdateManifest());
    EXPECT_FALSE(Manager().IsPreloading());
    EXPECT_FALSE(assets.IsPreloading());
}

TEST_F(BundleLoadersTest, TheBackgroundLoaderLoadsWhatStaysInAllScenes) {
    Start({{.name = "always.assetbundle", .setting = {{"keepInAllScenes", true}}},
           {.name = "too.assetbundle", .setting = {{"keepInAllScenes", true}}},
           {.name = "map.assetbundle"}});
    auto& loader = *BackGroundLoadBundleManager::Instance();
    // The stop flag is up from the beginning, so a step with a ready manifest starts nothing.
    world.Step();
    EXPECT_FALSE(loader.IsWorking()) << "it waits for the first scene of the game";
    loader.SetStopAction(false);
    world.Step();
    EXPECT_TRUE(loader.IsWorking());
    // Two bundles are marked, so the loader has to go on to the next one after its first.
    EXPECT_TRUE(world.PumpUntil([&] {
        return Manager().IsAssetBundleLoaded("always.assetbundle") && Manager().IsAssetBundleLoaded("too.assetbundle");
    }));
    // Asked after both marked bundles have arrived, when the loader has had its time to fetch
    // more.
    EXPECT_FALSE(Manager().IsAssetBundleLoaded("map.assetbundle"));
}

TEST_F(BundleLoadersTest, TheBackgroundLoaderRestsWhileTheGameRunsSlowly) {
    Start({{.name = "always.assetbundle", .setting = {{"keepInAllScenes", true}}}});
    auto& loader = *BackGroundLoadBundleManager::Instance();
    // The limit lies between the two rates: 13 frames a second is too slow and 16 is enough.
    for (const auto& [framesPerSecond, works] : {std::pair(13, false), std::pair(16, true)}) {
        // Three seconds of frames, 39 at the low rate and 48 at the high one, let the measured
        // rate settle while the loader is still stopped.
        for (int frame = 0; frame < 3 * framesPerSecond; ++frame) world.Step(1.0 / framesPerSecond);
        loader.SetStopAction(false);
        world.Step(1.0 / framesPerSecond);
        EXPECT_EQ(loader.IsWorking(), works) << framesPerSecond;
        // Stopped again, so that the next rate is also measured before the loader may start.
        loader.SetStopAction(true);
    }
}

TEST_F(BundleLoadersTest, WholeBundlesAreLoadedOnceAheadOfTheirScene) {
    const nlohmann::json held{{"preloadAndHoldBundleAssets", true},
                              {"preloadBundleAssetEnterScene", int(SceneType::MainScene)}};
    Start({{.name = "texts.assetbundle",
            .files = {{"Assets/UI/Port.txt", "port"}, {"Assets/UI/Data.asset", "{}"}},
            .setting = held},
           {.name = "port_sp.assetbundle", .setting = held},
           {.name = "lost.assetbundle", .setting = held},
           {.name = "map.assetbundle"}});
    // Only the one bundle is answered with 404; false leaves a request to be served as usual.
    server->SetTrouble([](const std::string& file, httplib::Response& response) {
        if (file != "game/lost.assetbundle") return false;
        response.status = 404;
        return true;
    });
    auto& preloader = *PreLoadBundleAllAssetManager::Instance();
    // Runs the routine of this preloader alone, without a scene change, so no other loader adds to
    // the counts.
    const auto enter = [&](SceneType scene) {
        Finish(preloader.LoadingProcess(SceneType::LoginScene, scene, nullptr));
    };
    SetQuality(GameConfig::QuilityLevel::Fast);
    enter(SceneType::MainScene);
    EXPECT_EQ(preloader.TotalPreloadCount(), 0) << "too much for the device";
    SetQuality(GameConfig::QuilityLevel::Good);
    enter(SceneType::WorldScene);
    EXPECT_EQ(preloader.TotalPreloadCount(), 0) << "nothing is marked for the scene";

    enter(SceneType::MainScene);
    EXPECT_FALSE(preloader.IsPreloading());
    // Three bundles are held for the scene, but "port_sp" is passed over, so the total is 2. One
    // of these cannot be downloaded, which leaves a count of 1 and does not keep the routine from
    // ending.
    EXPECT_EQ(preloader.TotalPreloadCount(), 2);
    EXPECT_EQ(preloader.CurrentPreloadedCount(), 1);
    EXPECT_THAT(world.complaints, Contains(HasSubstr("preload failed name: lost.assetbundle")));
    const auto port = LoadManager::Instance()->GetPreloadedResource<Engine::TextAsset>("ui/port.txt");
    ASSERT_TRUE(port);
    EXPECT_EQ(port->bytes, "port");

    const auto needed = [&] { return preloader.GetAllNeedPreloadAssetBundleNames(SceneType::MainScene); };
    // What has been preloaded is not asked for twice, while the bundle that failed stays on the
    // list and can be tried on the next change.
    EXPECT_THAT(needed(), ElementsAre("lost.assetbundle"));
    // Unloading forgets what was preloaded, so the texts are needed again.
    preloader.UnloadAll();
    EXPECT_THAT(needed(), ElementsAre("texts.assetbundle", "lost.assetbundle"));
}

}  // namespace
}  // namespace Utility::Resource
