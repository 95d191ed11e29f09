/*
 * Runs CheckObb in a test world and watches whether the game reaches InitialScene, asks for
 * permission, downloads or restarts. The device's answers are lambdas that read the fixture's
 * fields at the time of the call, so a test can change state, report or mustWait after Open and
 * see the effect with the next Step. Device calls that would change something are noted in calls,
 * in the order they come.
 */
#include "app/CheckObb.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/device/DeviceClasses.h"
#include "engine/template/Template.h"
#include "engine/ui/Text.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// The first scene on a device with a downloader.
class CheckObbTest : public testing::Test {
protected:
    CheckObbTest() {
        world.GetScenes().Define("InitialScene", [](Engine::Scene&) {});
        device.Define("getObbStorageDirectory", [this] { return world.folder.path.string(); });
        device.Define("getVersionCode", [] { return 12; });
        device.Define("startDownloadServiceIfRequired", [this] { return download; });
        device.Define("getObbDownloadState", [this] { return state; });
        device.Define("getObbDownloadProgressInfo", [this] { return report; });
        device.Define("restartActivity",
                      [this](std::int64_t delay) { calls.push_back("restart " + std::to_string(delay)); });
        device.Define("enableDownloadOverCellular", [this] { calls.push_back("cellular"); });
        device.Define("requestReadObbPermission", [this] {
            calls.push_back("permission");
            return mustWait;
        });
    }

    void Open(bool useExpansionFile = true) {
        // The JSON is cut in two around the flag, which goes in as a bare true or false.
        // "@progress" refers to the child of that name, whose Text is the one that Progress reads.
        const std::string json = std::string(R"({"components": {"CheckObb": {"progress": "@progress",
            "staticGameSetting": {"_buildVersion": {"_useAPKExpansionFile": )") +
                                 (useExpansionFile ? "true" : "false") + R"(}}}},
            "children": [{"name": "progress", "components": {"Text": {}}}]})";
        world.Service<Engine::Templates>().Read(json, "the test")->Instantiate();
        Step();
    }
    void Step() {
        // A few frames in place of one, as the effect of a change need not show in the frame that
        // brings it.
        for (int frame = 0; frame < 3; ++frame) world.Step();
    }
    bool HasGoneOn() const { return world.GetScenes().Active().Name() == "InitialScene"; }
    const std::string& Progress() const { return world.GetScenes().FindFirst<Engine::Text>()->GetText(); }

    // Mutable because the const helpers below the constructor ask it for its scenes. It must stand
    // before device, which is bound to a service of this world.
    mutable Engine::TestWorld world;
    Engine::DeviceClasses& device = world.Service<Engine::DeviceClasses>();
    int download = 1, state = 4;
    bool mustWait = true;
    std::string report;
    std::vector<std::string> calls;
};

TEST_F(CheckObbTest, ABuildWithoutAnExpansionFileGoesOnAtOnce) {
    Open(false);
    EXPECT_TRUE(HasGoneOn());
    EXPECT_THAT(calls, IsEmpty());
}

TEST_F(CheckObbTest, AReadableFileLetsTheGameGoOn) {
    // The 12 in the name is the answer of getVersionCode, and the folder is the answer of
    // getObbStorageDirectory. If either differs, the file is not found.
    world.folder.Write("main.12.bowsprit.client.obb", "data");
    Open();
    EXPECT_TRUE(HasGoneOn());
    EXPECT_THAT(calls, IsEmpty());
}

TEST_F(CheckObbTest, AnUnreadableFileWaitsForThePermission) {
    // A folder with the file's name exists but cannot be read as a file, which stands for a
    // missing permission on every platform.
    std::filesystem::create_directories(world.folder.path / "main.12.bowsprit.client.obb");
    Open();
    EXPECT_FALSE(HasGoneOn());
    EXPECT_THAT(calls, ElementsAre("permission"));
    mustWait = false;  // the device shows no question any more
    // Coming back from a pause repeats the check. The file is still unreadable, so the permission
    // is asked for a second time, and the answer false now lets the game go on.
    world.SetPaused(true);
    world.SetPaused(false);
    Step();
    EXPECT_TRUE(HasGoneOn());
    EXPECT_THAT(calls, ElementsAre("permission", "permission"));
}

TEST_F(CheckObbTest, AFileThatCannotEvenBeLookedAtIsFetchedAnew) {
    std::filesystem::create_directories(world.folder.path);
    const std::filesystem::path file = world.folder.path / "main.12.bowsprit.client.obb";
    // Following the link ends in an error instead of a plain yes or no, and that error must count
    // as a missing file.
    std::filesystem::create_symlink(file, file);  // leads round in circles
    Open();
    EXPECT_EQ(Progress(), "OBB downloading...");
}

TEST_F(CheckObbTest, ShowsTheDownloadAndRestartsTheApplicationAfterIt) {
    Open();
    EXPECT_EQ(Progress(), "OBB downloading...");
    struct Case {
        const char *report, *text;
    };
    // 1234567 of 10000000 is 12.3 percent and shows as 12; 59999 milliseconds show as 59 seconds,
    // so both are cut off, not rounded. A total of 0 drops the total and the percentage, which
    // would need a division by zero. Text that is no JSON reads like a report of zeros.
    for (const auto& [given, text] :
         {Case{R"({"currentSpeed": 2.5, "overallProgress": 1234567, "overallTotal": 10000000, "timeRemaining": 59999})",
               "OBB downloading... progress: 1,234,567/10,000,000(12%)\n remaining time: 00:00:59"},
          Case{R"({"overallProgress": 0, "overallTotal": 0, "timeRemaining": 0})",
               "OBB downloading... progress: 0\n remaining time: 00:00:00"},
          Case{"no report", "OBB downloading... progress: 0\n remaining time: 00:00:00"}}) {
        report = given;
        Step();
        EXPECT_EQ(Progress(), text) << given;
    }
    // State 8 lasts for three frames but gives one "cellular", and state 5 likewise gives one
    // restart. A "permission" among the calls would show that the pause had started another check.
    state = 8;
    Step();
    world.SetPaused(true);
    world.SetPaused(false);  // checks nothing while there is a download
    state = 5;
    Step();
    EXPECT_THAT(calls, ElementsAre("cellular", "restart 1000"));
    EXPECT_FALSE(HasGoneOn());
}

}  // namespace
