/*
 * Runs the patch manager against a content server inside the test, and moves time and coroutines
 * on through the test world. A test that needs bundles sets up its server before it first asks for
 * the manager, because the first catalogue download is under way as soon as the manager exists.
 * Handlers given to the server spoil or hold back its answers, and the tests then look at the
 * manager's status, the count of requests and the complaints gathered by the world. The later
 * tests need no bundles and cover version comparison, the patch setting and the view that hides
 * scene changes.
 */
#include "resources/patch/PatchManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/template/Template.h"
#include "events/bus/EventSystemEntry.h"
#include "resources/ContentServer.h"
#include "resources/OwnContent.h"
#include "resources/patch/PatchEvents.h"

namespace Utility::Resource {
namespace {

using CommonUtility::EventSystem::EventSystem;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

constexpr const char* FirstBundle = "firstbundle.assetbundle";

class PatchManagerTest : public testing::Test {
protected:
    // Asks for the instance inside the condition, so in tests that have not touched the manager
    // before, this call also brings it to life and starts the download. The result is false if the
    // pump gives up, hence the assertions around it.
    bool UntilReady() {
        return world.PumpUntil([] { return PatchManager::Instance()->IsFirstBundleDownloaded(); });
    }

    // GoogleTest builds a new fixture for each test, so complaints gathered in one test do not
    // show up in the next.
    Engine::TestWorld world;
};

// No content server is set up here, so there is no first bundle to wait for and the manager must
// be ready before a single frame has run. The skipped second gives a late complaint time to
// appear.
TEST_F(PatchManagerTest, WithoutBundlesTheCatalogueIsReadyAtOnce) {
    const PatchManager& patches = *PatchManager::Instance();
    EXPECT_TRUE(patches.IsFirstBundleDownloaded());
    EXPECT_EQ(patches.CurrentStatus(), PatchStatus::Idle);
    world.Skip(1);
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(PatchManagerTest, ReadsTheCatalogueFromTheFirstBundle) {
    // The groups are given as "game" and then "base", while the test expects "base" before "game",
    // so the list of groups must not simply follow the order of the bundles.
    ContentServer server{world,
                         {{.name = "ui/main.assetbundle", .files = {{"Assets/UI/Main.txt", "main"}}, .group = "game"},
                          {.name = "shadercollection.assetbundle", .group = "base"},
                          {.name = "sea.assetbundle.hd",
                           .setting = {{"preloadAndHoldBundleAssets", true}, {"preloadBundleAssetEnterScene", 5}}}}};
    PatchManager& patches = *PatchManager::Instance();
    // No frame has run since the manager was asked for, so this is the state in which the download
    // begins.
    EXPECT_EQ(patches.CurrentStatus(), PatchStatus::FirstBundle);
    EXPECT_FALSE(patches.IsFirstBundleDownloaded());
    ASSERT_TRUE(UntilReady());

    EXPECT_EQ(patches.CurrentStatus(), PatchStatus::Idle);
    EXPECT_EQ(patches.AssetBundleBuildDate().Value(), server.BuildDate());
    EXPECT_EQ(patches.AssetBundleVersion().Value(), 1);
    // The asset was packed as "Assets/UI/Main.txt"; the different case here shows that the lookup
    // ignores case.
    EXPECT_EQ(patches.GetAssetBundleName("ASSETS/ui/Main.txt"), "ui/main.assetbundle");
    EXPECT_GT(patches.GetAssetBundleSize("ui/main.assetbundle"), 0);
    EXPECT_NE(patches.GetAssetBundleCrc("ui/main.assetbundle"), 0u);
    // An unknown bundle gives zero for size and checksum instead of an error, so callers can ask
    // without checking first.
    EXPECT_EQ(patches.GetAssetBundleSize("ui/other.assetbundle"), 0);
    EXPECT_EQ(patches.GetAssetBundleCrc("ui/other.assetbundle"), 0u);
    EXPECT_THAT(patches.GetAllBundleGroup(), ElementsAre("base", "game"));
    // Settings are found by the full name with its ending, so the bare name gives null although
    // the bundle with ".hd" has one.
    EXPECT_EQ(patches.GetAssetBundleSetting("sea.assetbundle"), nullptr);
    // Once for each member of the pair.
    EXPECT_THAT(patches.GetPreloadAllAssetBundleSetting(Scene::SceneType::WorldScene),
                ElementsAre(patches.GetAssetBundleSetting("sea.assetbundle.hd"),
                            patches.GetAssetBundleSetting("sea.assetbundle.sd")));
}

TEST_F(PatchManagerTest, ANewCatalogueTakesThePlaceOfTheOldOneAndAsksTheServerOnce) {
    ContentServer server{world, {{.name = "old.assetbundle"}}};
    PatchManager& patches = *PatchManager::Instance();
    ASSERT_TRUE(UntilReady());
    server.Publish({{.name = "new.assetbundle"}});
    // Both updates start before any answer can arrive, so the second must join the request of the
    // first instead of sending its own.
    const Engine::RoutineHandle first = world.StartRoutine(patches.UpdateFirstBundle());
    const Engine::RoutineHandle second = world.StartRoutine(patches.UpdateFirstBundle());
    // Readiness is withdrawn as soon as an update starts, while the old catalogue goes on
    // answering lookups.
    EXPECT_FALSE(patches.IsFirstBundleDownloaded());
    EXPECT_GT(patches.GetAssetBundleSize("old.assetbundle"), 0);  // until there is another one
    ASSERT_TRUE(world.PumpUntil([&] { return first.IsDone() && second.IsDone(); }));
    EXPECT_EQ(patches.GetAssetBundleSize("old.assetbundle"), 0);
    EXPECT_GT(patches.GetAssetBundleSize("new.assetbundle"), 0);
    // One request came from the manager's own start and one from the two updates together.
    EXPECT_EQ(server.Asked(FirstBundle), 2);
}

TEST_F(PatchManagerTest, TriesWithoutEndAndReportsEachRunOfFailures) {
    ContentServer server{world};
    // The HTTP library answers on threads of its own while the listener below reads the count on
    // the test's thread, so the counter is atomic.
    std::atomic<int> failures = 0;
    // A handler that returns true has written the answer itself; false leaves the request to the
    // server's normal answer.
    server.SetTrouble([&](const std::string&, httplib::Response& response) {
        // The seventh failure is the last. It begins a third run that the next, successful try
        // cuts short, so no third report may come.
        if (failures == 7) return false;
        // Odd failures answer with status 500 and even ones with a text that is no bundle, so both
        // kinds must count towards the same run.
        if (++failures % 2 == 0)
            response.set_content("no bundle", "text/plain");
        else
            response.status = 500;
        return true;
    });
    EventSystemEntry::Instance();
    std::vector<int> reports;
    EventSystem::Instance().RegisterListener<FirstBundleDownloadFailedEvent>([&] { reports.push_back(failures); });
    ASSERT_TRUE(UntilReady());
    // The listener notes how many failures there were at each report. With two allowed, the third
    // failure reports and the count starts again, so the sixth reports next.
    EXPECT_THAT(reports, ElementsAre(3, 6));  // the server's settings allow for two failures
    EXPECT_THAT(world.complaints, Contains(HasSubstr("first bundle is null !!!!")));
}

TEST_F(PatchManagerTest, GivesUpATryAfterTenSeconds) {
    // Declared before the server and therefore destroyed after it, since the handler waits on this
    // gate.
    Engine::Gate gate;
    ContentServer server{world};
    server.SetTrouble([&](const std::string&, httplib::Response&) {
        gate.Wait();
        return false;
    });
    PatchManager::Instance();
    // The request has to be in the handler before time is skipped, or the seconds below would not
    // measure a waiting download.
    ASSERT_TRUE(world.PumpUntil([&] { return server.Asked(FirstBundle) == 1; }));
    // Nine seconds are still within the limit; the further 1.5 make 10.5 and pass it.
    world.Skip(9);
    EXPECT_THAT(world.complaints, Not(Contains(HasSubstr("first bundle time out !!!!"))));
    world.Skip(1.5);
    EXPECT_THAT(world.complaints, Contains(HasSubstr("first bundle time out !!!!")));
    // Each request goes through the same handler, so a new try can only succeed once the gate is
    // open.
    gate.Open();
    EXPECT_TRUE(UntilReady());
}

TEST_F(PatchManagerTest, AnIncompleteFirstBundleIsNotBelieved) {
    ContentServer server{world};
    std::atomic<bool> isBroken = true;
    server.SetTrouble([&](const std::string&, httplib::Response& response) {
        // The exchange gives true for the first request only, so exactly one answer is broken and
        // the next try gets the real bundle.
        if (!isBroken.exchange(false)) return false;
        // This bundle can be unpacked but holds only the settings, so the fault shows in its
        // contents and not in the transfer.
        const std::vector<std::pair<std::string, std::string>> files{{"Assets/AssetBundleSettings.asset", "{}"}};
        response.set_content(Engine::PackBundle(FirstBundle, files).bytes, "application/octet-stream");
        return true;
    });
    ASSERT_TRUE(UntilReady());
    EXPECT_THAT(world.complaints, Contains(HasSubstr("text data in first bundle is null !!!!")));
    EXPECT_EQ(server.Asked(FirstBundle), 2);
}

TEST_F(PatchManagerTest, WithNothingToDownloadItFinishesAllTheSame) {
    int finished = 0;
    std::vector<float> progress;
    PatchManager& patches = *PatchManager::Instance();
    const auto download = [&] {
        // Returns whether a download was started. A second call is refused while the first is
        // running, and accepted again after it has finished.
        return patches.StartDownloadAllBundles(
            PatchManager::OnFinished::Unowned([&] { ++finished; }), {},
            PatchManager::OnProgress::Unowned([&](float part) { progress.push_back(part); }));
    };
    EXPECT_TRUE(download());
    EXPECT_FALSE(download());
    EXPECT_EQ(patches.CurrentStatus(), PatchStatus::PatchingAll);
    // The end is not reported from within the starting call: the status stays PatchingAll until
    // time has passed, and then both callbacks have run exactly once.
    world.Skip(0.6);
    EXPECT_EQ(finished, 1);
    EXPECT_THAT(progress, ElementsAre(1));
    EXPECT_EQ(patches.CurrentStatus(), PatchStatus::Idle);
    EXPECT_TRUE(download());
}

TEST_F(PatchManagerTest, ComparesVersionsByNumber) {
    struct Case {
        const char *installed, *last, *force;
        AppUpdate expected;
    };
    // "1.10" is above "1.9.9" because 10 is greater than 9, though as text it would sort lower.
    // That case is forced even though the last version, "1.0", is older than the installed one. An
    // empty text or a word such as "soon" asks for no update.
    for (const Case& c :
         {Case{"1.2.3", "1.2.3", "1.2.3", AppUpdate::None}, Case{"1.2.3", "1.3", "1.2.3", AppUpdate::Offered},
          Case{"1.9.9", "1.0", "1.10", AppUpdate::Forced}, Case{"1.9.9", "2", "2", AppUpdate::Forced},
          Case{"1.0.0", "", "soon", AppUpdate::None}}) {
        world.Service<Engine::Device>().facts.applicationVersion = c.installed;
        EXPECT_EQ(PatchManager::CheckForceUpdateApp(c.last, c.force), c.expected) << c.installed << " " << c.force;
    }
}

TEST_F(PatchManagerTest, FetchesThePatchSettingOfItsEnvironmentAndPlatform) {
    const Engine::TestServer server([](httplib::Server& http) {
        http.Get("/android", [](const httplib::Request&, httplib::Response& answer) {
            answer.set_content(R"({"Bundles": [{"version": "1.0"}]})", "application/json");
        });
    });
    Engine::UseOwnContent(world);
    // The server type 1 selects the entry in the list, and the address given for platform 11 must
    // win over the general one of that entry, which leads nowhere.
    world.folder.Write("Config/StaticGameSetting.asset", R"({"_buildVersion": {"_serverType": 1}, "_serverDataList": [
        {"serverType": 1, "configUrl": "http://unused/", "platforms": [{"platform": 11, "configUrl": ")" +
                                                             server.Url("/android") + "\"}]}]}");
    PatchManager& patches = *PatchManager::Instance();
    const Engine::RoutineHandle check = world.StartRoutine(patches.DoCheckPatchSetting());
    // The flag is up as soon as the routine has started, before any answer, and falls when it is
    // done.
    EXPECT_TRUE(patches.IsPatchingConfig());
    EXPECT_TRUE(world.PumpUntil([&] { return check.IsDone(); }));
    EXPECT_FALSE(patches.IsPatchingConfig());
    ASSERT_TRUE(patches.PatchSetting()->bundleData);
    EXPECT_EQ(patches.PatchSetting()->bundleData->Bundles.front().version, "1.0");
}

TEST_F(PatchManagerTest, TheViewShowsOnlyWhileItCoversSomething) {
    using Scene::SceneType;
    PatchManager& patches = *PatchManager::Instance();
    // Started before a view exists: the routine has to wait for one instead of finishing or
    // failing.
    const Engine::RoutineHandle shown =
        world.StartRoutine(patches.ShowPatchView(SceneType::MainScene, SceneType::WorldScene, nullptr));
    world.Step();
    EXPECT_TRUE(shown.IsRunning());  // there is no view yet

    const auto window = world.Service<Engine::Assets>().LoadNow<Engine::Template>("PreloadTemplates/PatchView");
    const Engine::SceneObject& view = window->Instantiate();
    EXPECT_FALSE(view.IsActive());
    // Half a fade and a whole one are used below to look at the view before and after it covers
    // the screen; the longer time is ample for any fade to end.
    constexpr double Fade = 0.2, FadeAndMore = 1.5;
    world.Skip(FadeAndMore);
    EXPECT_TRUE(shown.IsDone());
    EXPECT_TRUE(view.IsActive());

    // Tells whether the view is gone after the hiding routine had time to finish. The change from
    // InitialScene to LoginScene must leave it standing.
    const auto hide = [&](SceneType from, SceneType to) {
        world.StartRoutine(patches.HidePatchView(from, to, nullptr));
        world.Skip(FadeAndMore);
        return !view.IsActive();
    };
    EXPECT_FALSE(hide(SceneType::InitialScene, SceneType::LoginScene));
    EXPECT_TRUE(hide(SceneType::MainScene, SceneType::WorldScene));

    bool hasRun = false;
    // A coroutine made from a lambda reaches its captures through the lambda object, so it is kept
    // in a named variable that outlives the routines started from it.
    const auto task = [&]() -> Engine::Routine {
        hasRun = true;
        co_return;
    };
    world.StartRoutine(patches.TaskPatchView(task()));
    world.Skip(Fade / 2);
    EXPECT_FALSE(hasRun) << "the screen is not covered yet";
    // Now 0.3 seconds have passed, more than the fade of 0.2, so the task has run behind the view,
    // which is still there.
    world.Skip(Fade);
    EXPECT_TRUE(hasRun);
    EXPECT_TRUE(view.IsActive());
    world.Skip(FadeAndMore);
    EXPECT_FALSE(view.IsActive());

    // The next change begins while the view goes.
    hasRun = false;
    world.StartRoutine(patches.TaskPatchView(task()));
    ASSERT_TRUE(world.PumpUntil([&] { return hasRun; }));
    // Stops in the middle of the fade out, so that the new request to show meets a hiding that is
    // not finished. The older routine must not switch the view off afterwards.
    world.Skip(Fade / 2);
    const auto next = world.StartRoutine(patches.ShowPatchView(SceneType::MainScene, SceneType::WorldScene, nullptr));
    world.Skip(FadeAndMore);
    EXPECT_TRUE(next.IsDone());
    EXPECT_TRUE(view.IsActive());
}

}  // namespace
}  // namespace Utility::Resource
