/*
 * Follows single bundle requests from the call that creates them to their end: done, failed,
 * cancelled or unloaded. Requests go to the manager, whose workers fetch the bundle and its
 * dependencies from a local content server, and callers may share one request while it waits. The
 * tests also cover which bundles a change of scenes drops from memory or loads ahead. What is in
 * memory carries over between steps of a test, so their order matters.
 */
#include "resources/bundles/AssetBundleRequest.h"

#include <gmock/gmock.h>

#include "engine/assets/TextAsset.h"
#include "resources/bundles/BundleWorld.h"

namespace Utility::Resource {
namespace {

using Scene::SceneType;
using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

class AssetBundleRequestTest : public BundleWorld {};

TEST_F(AssetBundleRequestTest, BringsTheBundleWithAllThatItNeeds) {
    // The last bundle is needed only through the second one, so finding it loaded later shows that
    // dependencies are followed more than one step.
    Start({{.name = "ui.assetbundle",
            .files = {{"Assets/Main.txt", "main"}, {"Assets/Map.txt", "map"}},
            .dependencies = {"icons.assetbundle"}},
           {.name = "icons.assetbundle", .dependencies = {"fonts.assetbundle"}},
           {.name = "fonts.assetbundle", .group = "game"}});
    const auto request = Manager().GetAssetBundle("ui.assetbundle");
    // The size is known from the catalogue before anything is downloaded, while names and assets
    // need the loaded bundle.
    EXPECT_GT(request->TotalSize(), 0);
    EXPECT_THAT(request->GetAllAssetName(), IsEmpty());
    EXPECT_FALSE(request->LoadAssetAllAsync());
    bool isOver = false;
    // The request and the flag are parameters and not captures, because the lambda object is gone
    // after this statement while the coroutine still runs. Parameters live in the coroutine's own
    // frame; the flag is a reference and has to outlive the routine.
    world.StartRoutine([](const auto asked, bool& over) -> Engine::Routine {
        co_await asked;
        over = true;
    }(request, isOver));
    ASSERT_TRUE(world.PumpUntil([&] { return isOver; }));
    ASSERT_TRUE(request->IsDone());
    EXPECT_EQ(request->DownloadedBytes(), std::uint64_t(request->TotalSize()));
    EXPECT_EQ(request->DownloadedProgress(), 1);
    EXPECT_EQ(request->LoadAsset<Engine::TextAsset>("Assets/Main.txt")->bytes, "main");
    EXPECT_THAT(request->GetAllAssetName(), SizeIs(2));
    EXPECT_TRUE(Manager().IsAssetBundleLoaded("fonts.assetbundle"));

    const auto another = Manager().GetAssetBundle("ui.assetbundle");
    EXPECT_TRUE(another->IsDone()) << "it is in memory";
    // A finished request is not shared. The second caller gets one of its own, so unloading the
    // first leaves the other usable.
    EXPECT_NE(another, request);
    request->Unload();
    EXPECT_TRUE(request->IsUnloaded());
    EXPECT_FALSE(request->LoadAsset<Engine::TextAsset>("Main"));
    EXPECT_TRUE(another->LoadAsset<Engine::TextAsset>("Main")) << "the bundle stays in memory";
    EXPECT_EQ(server->Asked("game/ui.assetbundle"), 1);
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(AssetBundleRequestTest, ABundleIsNotWholeWithoutItsDependencies) {
    Start({{.name = "ui.assetbundle", .dependencies = {"fonts.assetbundle"}}, {.name = "fonts.assetbundle"}});
    Get("ui.assetbundle");
    // The bundle itself is still in memory, but a new request for it may not count as done until
    // the dependency has been loaded again.
    Info("fonts.assetbundle").Unload();
    EXPECT_FALSE(Manager().GetAssetBundle("ui.assetbundle")->IsDone());
    EXPECT_TRUE(Get("ui.assetbundle")->IsDone());
    EXPECT_TRUE(Manager().IsAssetBundleLoaded("fonts.assetbundle"));
}

TEST_F(AssetBundleRequestTest, CallersShareARequestUntilAWorkerTakesIt) {
    // Without Start no worker takes the requests, which keeps them open for sharing and
    // cancelling.
    Serve({{.name = "ui.assetbundle"}, {.name = "fonts.assetbundle"}, {.name = "map.assetbundle"}});
    const auto first = Manager().GetAssetBundle("ui.assetbundle");
    EXPECT_EQ(Manager().GetAssetBundle("ui.assetbundle"), first);
    EXPECT_EQ(first->UseCount(), 2);
    const auto other = Manager().GetAssetBundle("fonts.assetbundle");
    const auto cancelled = Manager().GetAssetBundle("map.assetbundle");
    cancelled->Cancel();
    Start();
    ASSERT_TRUE(world.PumpUntil([&] { return first->IsDone() && other->IsDone(); }));
    // A request cancelled by its sole user is neither done nor failed. Waiting for it would never
    // end, and the server is never asked for the file.
    EXPECT_TRUE(cancelled->KeepWaiting());
    EXPECT_EQ(server->Asked("game/map.assetbundle"), 0);
    // Each Unload gives up one of the two uses, so the request lets go of the bundle at the second
    // call.
    first->Unload();
    EXPECT_TRUE(first->IsDone()) << "the second caller still uses it";
    first->Unload();
    EXPECT_TRUE(first->IsUnloaded());
}

TEST_F(AssetBundleRequestTest, WhoeverCancelsASharedRequestLeavesItToTheOthers) {
    Serve({{.name = "ui.assetbundle"}});
    const auto shared = Manager().GetAssetBundle("ui.assetbundle");
    // This call returns the shared request with a second use, and Cancel takes back just that one.
    Manager().GetAssetBundle("ui.assetbundle")->Cancel();
    Start();
    EXPECT_TRUE(world.PumpUntil([&] { return shared->IsDone(); }));
}

TEST_F(AssetBundleRequestTest, FailsWithoutTheBundleOrADependency) {
    // One dependency is in no list at all, the other is listed but its download fails. The two
    // cases must lead to different complaints.
    Start({{.name = "ui.assetbundle", .dependencies = {"gone.assetbundle"}},
           {.name = "map.assetbundle", .dependencies = {"lost.assetbundle"}},
           {.name = "lost.assetbundle"}});
    server->SetTrouble([](const std::string& file, httplib::Response& response) {
        if (file != "game/lost.assetbundle") return false;
        response.status = 404;
        return true;
    });
    for (const auto& [name, complaint] :
         {std::pair("unknown.assetbundle", "AssetBundle doesn't exist! name: unknown.assetbundle"),
          std::pair("ui.assetbundle", "Dependency AssetBundle doesn't exist! name: gone.assetbundle"),
          std::pair("map.assetbundle", "Dependency AssetBundle loading failed ! name: lost.assetbundle"),
          std::pair("lost.assetbundle", "AssetBundle loading failed ! name: lost.assetbundle")}) {
        const auto request = Get(name);
        EXPECT_TRUE(request->IsFailed()) << name;
        EXPECT_FALSE(request->IsDone()) << name;
        EXPECT_THAT(world.complaints, Contains(HasSubstr(complaint)));
    }
    // One round of 5 tries comes from the map bundle that depends on it, the other from the
    // request for the bundle itself.
    EXPECT_EQ(server->Asked("game/lost.assetbundle"), 10) << "5 tries for each of two requests";
    // An empty function makes the server answer normally again.
    server->SetTrouble({});
    EXPECT_TRUE(Get("map.assetbundle")->IsDone()) << "a failure is not remembered";
}

TEST_F(AssetBundleRequestTest, AfterThreeFailuresTheChecksumNoLongerCounts) {
    Start({{.name = "ui.assetbundle", .files = {{"Assets/Main.txt", "listed"}}}});
    // The served bundle is valid but differs from the listed one, so its checksum cannot match.
    // Three downloads are turned down for that and the fourth is accepted, which makes 4 requests.
    const auto served = Engine::PackBundle(
        "ui.assetbundle", std::vector{std::pair<std::string, std::string>("Assets/Main.txt", "served")});
    // Set after Start, because it answers for all files and would otherwise replace the lists and
    // manifests too.
    server->SetTrouble([&served](const std::string&, httplib::Response& response) {
        response.set_content(served.bytes, "application/octet-stream");
        return true;
    });
    const auto request = Get("ui.assetbundle");
    ASSERT_TRUE(request->IsDone());
    EXPECT_EQ(request->LoadAsset<Engine::TextAsset>("Main")->bytes, "served");
    EXPECT_EQ(server->Asked("game/ui.assetbundle"), 4);
}

TEST_F(AssetBundleRequestTest, TheEmptySceneUnloadsWhatTheNextOneDoesNotKeep) {
    Start({{.name = "plain.assetbundle"},
           {.name = "always.assetbundle", .setting = {{"keepInAllScenes", true}}},
           {.name = "map.assetbundle", .setting = {{"keepInScenes", {int(SceneType::WorldScene)}}}},
           {.name = "heavy.assetbundle",
            .setting = {{"keepInAllScenes", true}, {"keepInAllScenesWithoutLowDevice", true}}}});
    using enum GameConfig::QuilityLevel;
    // The quality and the scene to come decide what survives; the names are without their
    // .assetbundle ending.
    struct Case {
        GameConfig::QuilityLevel quality;
        SceneType to;
        std::set<std::string> kept;
    };
    const std::vector<std::string> all{"plain", "always", "map", "heavy"};
    // The map bundle stays only on the way to its own scene. The heavy one stays in both scenes at
    // good quality but is dropped at the fast one, in spite of being kept in all scenes.
    for (const Case& c : {Case{Good, SceneType::WorldScene, {"always", "map", "heavy"}},
                          Case{Good, SceneType::MainScene, {"always", "heavy"}},
                          Case{Fast, SceneType::WorldScene, {"always", "map"}}}) {
        SetQuality(c.quality);
        // The case before has unloaded some bundles, so all four are loaded again to give each
        // case the same start.
        for (const std::string& name : all) Get(name + ".assetbundle");
        Manager().OnEnterEmptyScene(SceneType::LoginScene, c.to, nullptr);
        std::set<std::string> kept;
        for (const std::string& name : all)
            if (Manager().IsAssetBundleLoaded(name + ".assetbundle")) kept.insert(name);
        EXPECT_EQ(kept, c.kept);
    }
}

TEST_F(AssetBundleRequestTest, AChangeOfScenesLoadsSomeBundlesAhead) {
    Start({{.name = "plain.assetbundle", .setting = {{"keepInAllScenes", true}}},
           {.name = "always.assetbundle", .setting = {{"keepInAllScenes", true}, {"preloadBeforeEnterScene", true}}},
           {.name = "map.assetbundle",
            .setting = {{"keepInScenes", {int(SceneType::WorldScene)}}, {"preloadBeforeEnterScene", true}}}});
    // On the way into the initial scene nothing is loaded ahead, not even a bundle that is marked
    // for it and kept in all scenes.
    Finish(Manager().LoadingProcess(SceneType::None, SceneType::InitialScene, nullptr));
    EXPECT_FALSE(Manager().IsAssetBundleLoaded("always.assetbundle"));

    const Engine::RoutineHandle change =
        world.StartRoutine(Manager().LoadingProcess(SceneType::LoginScene, SceneType::MainScene, nullptr));
    // Checked before the world is pumped: the count has to be known as soon as the routine starts.
    // It is 1, since the plain bundle is not marked for loading ahead and the map bundle belongs
    // to another scene.
    EXPECT_TRUE(Manager().IsPreloading());
    EXPECT_EQ(Manager().TotalPreloadCount(), 1);
    ASSERT_TRUE(world.PumpUntil([&] { return change.IsDone(); }));
    EXPECT_FALSE(Manager().IsPreloading());
    EXPECT_EQ(Manager().CurrentPreloadedCount(), 1);
    EXPECT_TRUE(Manager().IsAssetBundleLoaded("always.assetbundle"));
    EXPECT_FALSE(Manager().IsAssetBundleLoaded("plain.assetbundle"));
    EXPECT_FALSE(Manager().IsAssetBundleLoaded("map.assetbundle"));
}

}  // namespace
}  // namespace Utility::Resource
