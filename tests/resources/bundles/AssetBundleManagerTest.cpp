/*
 * Checks how the bundle manager builds its catalogue from the server's lists and manifests, and
 * how it keeps that catalogue current. A test publishes bundles on a local content server, starts
 * the manager and asks for bundles, then compares the manager's answers with the number of times
 * the server was asked for a file. Several tests replace or hold back answers to see what happens
 * while a manifest or bundle is still on its way. Serve alone leaves the manager without a
 * catalogue, which Start then brings.
 */
#include "resources/bundles/AssetBundleManager.h"

#include <gmock/gmock.h>

#include "engine/assets/BundleCache.h"
#include "engine/assets/TextAsset.h"
#include "events/bus/EventSystem.h"
#include "events/bus/EventSystemEntry.h"
#include "resources/bundles/BundleWorld.h"
#include "resources/patch/PatchEvents.h"

namespace Utility::Resource {
namespace {

using QuilityLevel = GameConfig::QuilityLevel;
using Scene::SceneType;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

class AssetBundleManagerTest : public BundleWorld {
protected:
    // Also checks on each call that the returned count agrees with the list that was filled.
    std::vector<std::string> Uncached() {
        std::vector<std::string> names;
        const int count = Manager().GetAllUncachedAssetBundleList(names);
        EXPECT_EQ(count, int(names.size()));
        return names;
    }
};

TEST_F(AssetBundleManagerTest, KnowsTheBundlesOfAllGroupsAndWhichOfThemAreOnTheDevice) {
    Start({{.name = "ui.assetbundle", .dependencies = {"fonts.assetbundle"}},
           {.name = "fonts.assetbundle"},
           {.name = "ships.assetbundle", .group = "world"}});
    EXPECT_THAT(Uncached(), ElementsAre("ui.assetbundle", "fonts.assetbundle", "ships.assetbundle"));
    // A caller that waits for a bundle nobody lists would wait forever if this were false, so
    // HasAssetbundle is the one to ask whether a bundle exists.
    EXPECT_TRUE(Manager().IsAssetBundleLoaded("unknown.assetbundle")) << "there is nothing to load";
    EXPECT_FALSE(Manager().HasAssetbundle("unknown.assetbundle"));

    // Fetching this bundle stores its dependency as well, so two of the three names leave the
    // uncached list at once.
    EXPECT_TRUE(Get("ui.assetbundle")->IsDone());
    EXPECT_THAT(Uncached(), ElementsAre("ships.assetbundle"));
    EXPECT_FALSE(Manager().AllAssetBundlecached());
    EXPECT_TRUE(Get("ships.assetbundle")->IsDone());
    EXPECT_TRUE(Manager().AllAssetBundlecached());
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(AssetBundleManagerTest, TheQualityOfTheGraphicsPicksTheVariants) {
    // The dependency is written with the .hd name, yet the lower quality must turn it into the .sd
    // one. The .hdr inside the first name is no variant ending and has to be left alone.
    Start({{.name = "sky.hdr.assetbundle", .dependencies = {"sea.assetbundle.hd"}},
           {.name = "sea.assetbundle.hd"},
           {.name = "sea.assetbundle.sd"}});
    for (const auto& [level, used, folder] : {std::tuple(QuilityLevel::Good, "sea.assetbundle.hd", "High"),
                                              std::tuple(QuilityLevel::Fast, "sea.assetbundle.sd", "Standard")}) {
        SetQuality(level);
        // The variants are chosen again when the manifest is updated, so a change of quality needs
        // this step before the list is read.
        Finish(Manager().UpdateManifest());
        EXPECT_THAT(Uncached(), ElementsAre("sky.hdr.assetbundle", used));
        EXPECT_TRUE(Get("sky.hdr.assetbundle")->IsDone());
        EXPECT_TRUE(Manager().IsAssetBundleLoaded(used));
        EXPECT_THAT(world.Service<Engine::BundleCache>().Find(used, Info(used).Hash).front().string(),
                    HasSubstr("data/" + std::string(folder) + "/"));
        // This bundle is the same in both qualities and would still be cached in the second round,
        // where the list is expected to name it again.
        world.Service<Engine::BundleCache>().RemoveAll("sky.hdr.assetbundle");
    }
}

TEST_F(AssetBundleManagerTest, ADependencyStaysWhereverABundleThatNeedsItStays) {
    // The port bundle is kept in all scenes and needs one bundle listed before it, one listed
    // after it and one from another group. All three must take over its rule, whatever their place
    // in the list.
    Start({{.name = "early.assetbundle", .setting = {{"keepInAllScenesWithoutLowDevice", true}}},
           {.name = "port.assetbundle",
            .dependencies = {"early.assetbundle", "late.assetbundle", "far.assetbundle"},
            .setting = {{"keepInAllScenes", true}}},
           {.name = "late.assetbundle", .setting = {{"keepInScenes", {int(SceneType::BattleScene)}}}},
           {.name = "map.assetbundle",
            .dependencies = {"sky.assetbundle"},
            .setting = {{"keepInScenes", {int(SceneType::WorldScene)}}}},
           {.name = "sky.assetbundle"},
           {.name = "far.assetbundle", .group = "world"}});
    for (const char* name : {"early.assetbundle", "late.assetbundle", "far.assetbundle"})
        EXPECT_TRUE(Info(name).KeepInAllScenes) << name;
    // The exception for low devices has to go, because the port bundle stays on those devices too
    // and would lose its dependency there.
    EXPECT_FALSE(Info("early.assetbundle").keepInAllScenesWithoutLowDevice);
    // It has no setting of its own and takes the scene from the map bundle that needs it.
    EXPECT_THAT(Info("sky.assetbundle").KeepInScenes(), ElementsAre(SceneType::WorldScene));
}

TEST_F(AssetBundleManagerTest, OfTwoBundlesWithOneNameTheFirstServes) {
    Start({{.name = "ui.assetbundle", .group = "game"}, {.name = "ui.assetbundle", .group = "world"}});
    EXPECT_TRUE(Get("ui.assetbundle")->IsDone());
    EXPECT_EQ(server->Asked("game/ui.assetbundle"), 1);
}

TEST_F(AssetBundleManagerTest, ManifestsAreFetchedUntilTheyCome) {
    Serve({{.name = "ui.assetbundle"}});
    EventSystemEntry::Instance();
    int failures = 0;
    const auto listener =
        CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<ManifestDownloadFailedEvent>(
            [&failures] { ++failures; });
    // Thirteen tries at the manifest fail, the odd ones with a body that is no bundle and the even
    // ones with status 503. The 14th gets the real file, and 13 failures hold two full runs of 6.
    // Other files pass without being counted, since the name is compared first.
    server->SetTrouble([tries = 0](const std::string& file, httplib::Response& response) mutable {
        if (file != "game/game" || ++tries > 13) return false;
        if (tries % 2 == 0) response.status = 503;
        if (tries % 2 == 1) response.set_content("no bundle", "text/plain");
        return true;
    });
    Start();
    EXPECT_EQ(server->Asked("game/game"), 14);
    EXPECT_EQ(failures, 2) << "one for each 6 failures in a row";
    EXPECT_TRUE(Manager().HasAssetbundle("ui.assetbundle"));
}

TEST_F(AssetBundleManagerTest, AManifestThatTakesTooLongIsAskedForAgain) {
    Serve({{.name = "ui.assetbundle"}});
    Engine::Gate gate;
    std::atomic<bool> held = false;
    // Only the first request for the manifest is held. The exchange returns true from then on, so
    // a repeated request gets the real file.
    server->SetTrouble([&](const std::string& file, httplib::Response& response) {
        if (file != "game/game" || held.exchange(true)) return false;
        gate.AnswerInHalves(response, std::string(1000, '~'));
        return true;
    });
    PatchManager::Instance()->SetServerTypeReady(true);
    Manager().Initialize();
    ASSERT_TRUE(world.PumpUntil([&] { return held.load(); }));
    // The half-sent answer must be given up by now. Its content is no bundle, so the manifest can
    // only come from a second request.
    world.Skip(5.5);
    EXPECT_THAT(world.complaints, Contains(HasSubstr("Manifest bundle time out !!!!")));
    gate.Open();
    EXPECT_TRUE(world.PumpUntil([&] { return Manager().IsManifestDownloaded(); }));
}

TEST_F(AssetBundleManagerTest, ANewBuildReplacesTheCatalogueWhileRequestsWait) {
    const auto build = [](const char* text) {
        return std::vector<ContentBundle>{{.name = "ui.assetbundle", .files = {{"Assets/Main.txt", text}}}};
    };
    Serve(build("old"));
    // The request is made before there is a catalogue and has to survive until Start brings one.
    const auto early = Manager().GetAssetBundle("ui.assetbundle");
    Start();
    ASSERT_TRUE(world.PumpUntil([&] { return early->IsDone(); })) << "it was asked for before there was a catalogue";
    EXPECT_EQ(early->LoadAsset<Engine::TextAsset>("Main")->bytes, "old");

    server->Publish(build("new"));
    // The new list of files has to be in place before the manifests are updated to match it.
    Finish(PatchManager::Instance()->UpdateFirstBundle());
    Engine::RoutineHandle update = world.StartRoutine(Manager().UpdateManifest());
    // Stopping the caller's routine must not end the update itself. The next call to
    // UpdateManifest joins it, so the manifest is fetched once for each of the two builds.
    update.Stop();
    EXPECT_FALSE(Manager().IsManifestDownloaded());
    // Although the old bundle is already in memory, a request made during the update has to wait
    // and then deliver the new text.
    const auto request = Manager().GetAssetBundle("ui.assetbundle");
    EXPECT_FALSE(request->IsDone());
    Finish(Manager().UpdateManifest());
    ASSERT_TRUE(world.PumpUntil([&] { return request->IsDone(); }));
    EXPECT_EQ(request->LoadAsset<Engine::TextAsset>("Main")->bytes, "new");
    EXPECT_EQ(server->Asked("game/game"), 2) << "the second caller joined the first one's update";
}

TEST_F(AssetBundleManagerTest, AnOldCatalogueDoesNotCountWhileItsLastBundleArrives) {
    Serve({{.name = "ui.assetbundle"}});
    Engine::Gate gate;
    std::atomic<bool> held = false;
    server->SetTrouble([&](const std::string& file, httplib::Response& response) {
        if (file != "game/ui.assetbundle" || held.exchange(true)) return false;
        gate.AnswerInHalves(response, std::string(1000, '~'));
        return true;
    });
    Start();
    const auto request = Manager().GetAssetBundle("ui.assetbundle");
    // The bundle must really be on its way before the update starts, or the test would not meet
    // the overlap it is about.
    ASSERT_TRUE(world.PumpUntil([&] { return held.load(); }));
    const Engine::RoutineHandle update = world.StartRoutine(Manager().UpdateManifest());
    // The old catalogue stops counting as soon as the update begins, even though the update cannot
    // finish while a download is held.
    EXPECT_FALSE(Manager().IsManifestDownloaded());
    gate.Open();
    EXPECT_TRUE(world.PumpUntil([&] { return update.IsDone() && Manager().IsManifestDownloaded(); }));
}

TEST_F(AssetBundleManagerTest, ShippedBundlesServeWhileTheyAreUpToDate) {
    // The shipped copy of the first bundle is current, that of the second has other content than
    // the server's, and the third is listed as shipped but its file is never written.
    const std::vector<ContentBundle> bundles{{.name = "same.assetbundle", .files = {{"Assets/A.txt", "same"}}},
                                             {.name = "old.assetbundle", .files = {{"Assets/A.txt", "new"}}},
                                             {.name = "lost.assetbundle", .files = {{"Assets/A.txt", "lost"}}}};
    Serve(bundles);
    nlohmann::json list = nlohmann::json::array();
    for (const ContentBundle& bundle : bundles) {
        const bool isOld = bundle.name == "old.assetbundle";
        const auto files = isOld ? decltype(bundle.files){{"Assets/A.txt", "old"}} : bundle.files;
        const Engine::PackedBundle packed = Engine::PackBundle(bundle.name, files);
        list.push_back({{"name", bundle.name}, {"crc", packed.checksum}, {"hash", packed.hash.Text()}});
        if (bundle.name != "lost.assetbundle")
            world.folder.Write("content/Shipped/Android/game/" + bundle.name, packed.bytes);
    }
    world.folder.Write("content/Config/AssetBundleData.asset", nlohmann::json{{"datas", list}}.dump());
    Start();
    // The list of shipped bundles is believed here without looking for the files, so the lost one
    // is not named. Its absence shows when it is requested, and it is then downloaded once.
    EXPECT_THAT(Uncached(), ElementsAre("old.assetbundle"));
    for (const auto& [name, text, downloads] :
         {std::tuple("same.assetbundle", "same", 0), std::tuple("old.assetbundle", "new", 1),
          std::tuple("lost.assetbundle", "lost", 1)}) {
        const auto request = Get(name);
        ASSERT_TRUE(request->IsDone()) << name;
        EXPECT_EQ(request->LoadAsset<Engine::TextAsset>("A")->bytes, text);
        EXPECT_EQ(server->Asked("game/" + std::string(name)), downloads) << name;
    }
}

}  // namespace
}  // namespace Utility::Resource
