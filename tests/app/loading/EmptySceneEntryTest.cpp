/*
 * Checks what holds a scene change back in EmptySceneEntry: an application that has not started,
 * an old version, or maintenance. A test sends a configuration through Configure, starts the
 * loading routine with Passes, then alters something and lets the same routine run on with
 * PassesNow. Both tell whether the routine has ended, and the handle in loading links them.
 */
#include "app/loading/EmptySceneEntry.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/TestSdk.h"
#include "app/GameApp.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/patch/PatchManager.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

namespace {

using Utility::Scene::SceneType;

/// A time of the configuration so many hours from now.
std::string InHours(double hours) {
    // Times of the configuration are five hours behind UTC. At 12:00 UTC, InHours(1) gives 08:00,
    // which is read back as 13:00 UTC.
    return Core::DateTime::UtcNow().AddHours(hours - 5).ToString("yyyy-MM-dd HH:mm:ss");
}

class EmptySceneEntryTest : public testing::Test {
protected:
    EmptySceneEntryTest() {
        GameApp::SetInitialized(true);
        world.StartRoutine(Utility::Resource::PatchManager::Instance()->UpdateFirstBundle());
        world.StartRoutine(Utility::Resource::AssetBundleManager::Instance()->UpdateManifest());
    }

    void Configure(const nlohmann::json& config) {
        // The configuration travels as a string inside the answer's own JSON, so it is dumped
        // twice.
        sdk.Answer("OnConfigLoaded", nlohmann::json{{"rawString", config.dump()}}.dump());
    }
    // State "1" switches the maintenance on, but it closes the game only between the two times,
    // given in hours from now. Accounts 7 and 42 may enter regardless.
    static nlohmann::json Maintenance(double start, double end) {
        return {{"Update",
                 {{"isMaintain", {{"state", "1"}, {"startAt", InHours(start)}, {"endAt", InHours(end)}}},
                  {"whiteIdList", "7,42"}}}};
    }
    /// Whether the change may go on.
    bool Passes(SceneType from = SceneType::InitialScene, SceneType to = SceneType::LoginScene) {
        auto& entry = Engine::SceneObject::Create("Entry").Add<EmptySceneEntry>();
        // Replaces the handle of an earlier call, so PassesNow speaks of the newest change only.
        loading = world.StartRoutine(entry.LoadingProcess(from, to, nullptr));
        return PassesNow();
    }
    bool PassesNow() {
        // A change that is held back would run without end, so 60 frames without an end count as
        // waiting.
        for (int frame = 0; loading.IsRunning() && frame < 60; ++frame) world.Step();
        return loading.IsDone();
    }
    static bool IsBoxShown(const char* name) {
        // Show refuses a name that is already on show, so a refusal means the box is there.
        // Otherwise the probe itself is now shown, and the caller has to cancel it by name.
        Utility::MessageBoxRequest probe;
        probe.Name = name;
        return !Utility::MessageBoxManager::Instance()->Show(probe);
    }

    Engine::TestWorld world;
    OrvSdk::TestSdk sdk{world};
    Engine::RoutineHandle loading;
};

TEST_F(EmptySceneEntryTest, HoldsTheChangeUntilTheApplicationHasStarted) {
    GameApp::SetInitialized(false);
    EXPECT_FALSE(Passes(SceneType::LoginScene, SceneType::MainScene));
    GameApp::SetInitialized(true);
    EXPECT_TRUE(PassesNow());
}

TEST_F(EmptySceneEntryTest, OldApplicationsMustBeUpdated) {
    struct Case {
        const char *name, *version, *forceVersion;
        bool passes;
    };
    // A version above the running one brings up the box, whether or not forceVersion is above it
    // too. Empty versions, as with no configuration, ask for nothing.
    for (const Case& c : {Case{"the newest", "1.0.0", "0.9.0", true}, Case{"an older one", "1.2.0", "0.9.0", false},
                          Case{"too old", "2.0.0", "1.1.0", false}, Case{"no configuration", "", "", true}}) {
        Configure({{"LoginBox", {{"version", c.version}, {"forceVersion", c.forceVersion}}}});
        EXPECT_EQ(Passes(), c.passes) << c.name;
        EXPECT_EQ(IsBoxShown("CheckAppVersionAtEmptySceneEntry"), !c.passes) << c.name;
        Utility::MessageBoxManager::Instance()->CancelByName("CheckAppVersionAtEmptySceneEntry");
    }
    Configure({{"LoginBox", {{"version", "1.2.0"}, {"forceVersion", "0.9.0"}}}});
    EXPECT_FALSE(Passes());
    // Here forceVersion 0.9.0 is below the running version, so declining lets the waiting change
    // go on.
    world.GetScenes().FindFirst<Utility::MessageBox>()->OnNegativeClick();
    EXPECT_TRUE(PassesNow()) << "an offer can be skipped";
    Configure({{"LoginBox", {{"version", "2.0.0"}, {"forceVersion", "2.0.0"}}}});
    EXPECT_TRUE(Passes(SceneType::LoginScene, SceneType::MainScene)) << "only the first change checks it";
}

TEST_F(EmptySceneEntryTest, TheGameIsClosedDuringMaintenance) {
    struct Case {
        const char* name;
        double start, end;
        const char* account;
        bool passes;
    };
    // From -1 to 1 surrounds the present, so account 1 is kept out while 42 is on the list. From 1
    // to 2 is still ahead and from -2 to -1 is over, so account 1 passes.
    for (const Case& c : {Case{"closed", -1, 1, "1", false}, Case{"closed, but not for testers", -1, 1, "42", true},
                          Case{"not yet", 1, 2, "1", true}, Case{"no longer", -2, -1, "1", true}}) {
        Configure(Maintenance(c.start, c.end));
        // Even a case that passes in the end waits here, as nobody has signed in yet.
        EXPECT_FALSE(Passes()) << c.name << ": waits for the account";
        sdk.SignIn(c.account);
        EXPECT_EQ(PassesNow(), c.passes) << c.name;
        auto& windows = *Utility::UI::UIManager::Instance();
        EXPECT_EQ(windows.IsShow(UIName::MaintainanceMessageBoxUI), !c.passes) << c.name;
        // A window left open would be taken for that of the next case.
        if (!c.passes) windows.DestroyUI(UIName::MaintainanceMessageBoxUI);
    }
}

TEST_F(EmptySceneEntryTest, ASessionThatExpiresLaterChangesNothing) {
    Configure(Maintenance(-1, 1));
    // Only starts the change, which then waits for the account; the result does not matter here.
    Passes();
    sdk.SignIn("42");
    EXPECT_TRUE(PassesNow());
    // The maintenance still lasts, so a check that listened on after the change would open the
    // window now.
    sdk.Answer("OnLoginSessionExpired");
    world.Skip(0.5);
    EXPECT_FALSE(Utility::UI::UIManager::Instance()->IsShow(UIName::MaintainanceMessageBoxUI));
}

TEST_F(EmptySceneEntryTest, TimesThatCannotBeReadCloseNothing) {
    // The state says closed, but without readable times the player gets in and a complaint is left
    // behind.
    Configure({{"Update", {{"isMaintain", {{"state", "1"}, {"startAt", "soon"}, {"endAt", ""}}}}}});
    Passes();
    sdk.SignIn("1");
    EXPECT_TRUE(PassesNow());
    EXPECT_THAT(world.complaints, testing::Contains(testing::HasSubstr("CheckMaintenance")));
}

}  // namespace
