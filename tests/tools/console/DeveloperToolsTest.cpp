// The developers' tools in the whole game, with the switch and without it.

#include "base/scene/entry/MainSceneUiController.h"
#include "battle/samples/PVPBattleArmyCreater.h"
#include "battle/scene/BattleClient.h"
#include "engine/assets/Assets.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/input/Input.h"
#include "engine/template/Template.h"
#include "engine/ui/Toggle.h"
#include "player/debug/DebugEvents.h"
#include "protocol/codec/Codec.h"
#include "render/devtools/DemoSwitches.h"
#include "research/screens/talents/TalentItemUI.h"
#include "tools/console/panel/DebugUIExtension.h"
#include "ui/windows/UISetting.h"

namespace {

// Plays the game as a client with battles. The tools are absent until a test calls LoadTools, so
// one fixture serves both the tests with them and the one without.
class DeveloperToolsTest : public BattleClient {
protected:
    static auto& Bus() { return CommonUtility::EventSystem::EventSystem::Instance(); }
    static bool IsLoaded() {
        // One window is enough to count, so a false answer means that neither is there.
        return Windows().IsSettingExist(UIName::DebugUI) || Windows().IsSettingExist(UIName::PMUI);
    }
    static bool IsAnyShown() { return Windows().IsShow(UIName::DebugUI) || Windows().IsShow(UIName::PMUI); }

    void LoadTools() {
        world.Service<Engine::Assets>().LoadNow<Engine::Template>("CommonTemplates/DeveloperTools")->Instantiate();
    }
    static Utility::Scene::SceneBundle ReplayOfAnyBattle() {
        PVPBattleArmyCreater creator(3, false);
        // Encoding and decoding gives the battle the form in which it would have arrived as a
        // message.
        const BattleSceneEntry::Armies armies{
            Protocol::Decode<Wire::AllArmy>(Protocol::Encode(*creator.CreateFakeAllArmy(2, 2)))};
        return Utility::Scene::MakeSceneBundle({{"AllArmyList", Engine::MakeData(armies)}});
    }
    void HoldCorner() {
        auto& input = world.Service<Engine::Input>();
        input.TouchDown(0, {1250, 560});
        // 24 steps of 0.25 hold the finger down for six seconds. When the tools are loaded, this
        // opens the panel.
        for (int part = 0; part < 24; ++part) world.Step(0.25);
        input.TouchUp(0, {1250, 560});
        PlayFor(0.5);
    }
    /// A tab or a switch of the panel.
    void Flip(std::string_view label) {
        // Press turns the toggle over, so a second Flip with the same label undoes the first. The
        // panel must already be open.
        for (auto* const text : Window(UIName::DebugUI).GetAllInChildren<Engine::TextGraphic>())
            if (text->GetText() == label) text->GetObject().GetInParents<Engine::Toggle>()->Press();
        PlayFor(0.2);
    }
    std::string Profile() {
        // Gives the first match in directory order, which is not fixed, so it suits tests that
        // leave at most one such file.
        for (const auto& file : std::filesystem::directory_iterator(world.Service<Engine::Folders>().data))
            if (file.path().filename().string().starts_with("profiler_")) return Engine::ReadFile(file.path());
        return "";
    }
    void StrikeKeys() {
        auto& input = world.Service<Engine::Input>();
        input.KeyDown(Engine::Key::Shift);
        PlayFor(1);
        // Shift stays down throughout, and a step after each press and each release lets the game
        // see the keys one after another.
        for (const Engine::Key key : {Engine::Key::P, Engine::Key::S, Engine::Key::C, Engine::Key::D}) {
            input.KeyDown(key);
            world.Step();
            input.KeyUp(key);
            world.Step();
        }
        input.KeyUp(Engine::Key::Shift);
        PlayFor(0.2);
    }
    void AskForWindows() {
        for (const UIName name : {UIName::DebugUI, UIName::PMUI}) {
            Bus().SendEvent(EventUIOpenRequest::Alloc(true, EventUIOpenRequest::Mode::Normal, name));
            // Sends the request five times for each window, after the plain request to open it.
            for (int press = 0; press < 5; ++press) Bus().SendEvent(EventDebugModeRequest::Alloc(name));
        }
        PlayFor(0.5);
    }
    /// All that brings the tools out when they are there.
    void TryEverything() {
        HoldCorner();
        StrikeKeys();
        AskForWindows();
    }
};

// LoadTools is deliberately not called. The same attempts are made in port, on the world map and
// in a battle, since each scene could react in its own way.
TEST_F(DeveloperToolsTest, NeverReachPlayers) {
    TryEverything();
    EXPECT_FALSE(IsLoaded()) << "in the port";
    GoTo(SceneType::WorldScene);
    TryEverything();
    EXPECT_FALSE(IsLoaded()) << "on the world map";
    GoTo(SceneType::MainScene);
    EnterStage(1);
    TryEverything();
    EXPECT_FALSE(IsLoaded()) << "in a battle";
    EXPECT_FALSE(world.Service<DemoSwitches>().DemoMode || world.Service<DemoSwitches>().FreeCam);
}

TEST_F(DeveloperToolsTest, WaitHiddenInEveryScene) {
    LoadTools();
    // Loaded and hidden are checked together: a window that is missing would also count as not
    // shown.
    const auto expectHidden = [this](const char* place) {
        SCOPED_TRACE(place);
        PlayFor(0.5);
        EXPECT_TRUE(Windows().IsSettingExist(UIName::DebugUI) && Windows().IsSettingExist(UIName::PMUI));
        EXPECT_FALSE(IsAnyShown());
    };
    expectHidden("port");
    HoldCorner();
    EXPECT_TRUE(Windows().IsShow(UIName::DebugUI));
    // This closes the panel but keeps its registration, which the next check for the world map
    // relies on.
    Windows().DestroyUI(UIName::DebugUI);
    GoTo(SceneType::WorldScene);
    expectHidden("world map");
    GoTo(SceneType::MainScene);
    expectHidden("port again");

    world.Service<DemoSwitches>().DemoMode = true;
    EnterStage(1);
    expectHidden("battle");
    EXPECT_TRUE(world.Service<DemoSwitches>().DemoMode) << "it outlasts changes of scenes";
}

TEST_F(DeveloperToolsTest, LoadAWindowAgainThatWasLost) {
    LoadTools();
    PlayFor(0.5);
    // Destroys the object behind the window manager's back, so its setting is left pointing at
    // something dead.
    Windows().GetUI(UIName::PMUI)->GetObject().Destroy();
    world.Step();
    DebugUIExtension::Instance()->DemoToggoleUI(true);  // does without it
    LoadTools();
    PlayFor(0.5);
    // Loading once more must replace the dead setting and not keep it because the name is already
    // known.
    EXPECT_TRUE(Windows().GetSetting(UIName::PMUI)->IsAlive());
}

TEST_F(DeveloperToolsTest, TheDemoModeClearsPortAndBattleUntilItEnds) {
    LoadTools();
    PlayFor(0.5);
    // The second round shows that everything hidden in the first one comes back.
    for (const bool isDemo : {true, false}) {
        SCOPED_TRACE(isDemo);
        DebugUIExtension::Instance()->SwitchDemoMode(isDemo);
        // The port is left and entered again, so the check looks at a port that was entered under
        // the new mode.
        GoTo(SceneType::WorldScene);
        GoTo(SceneType::MainScene);
        PlayFor(6);
        const Engine::Canvas& names = *Entry().UiController()->nameCanvas;
        EXPECT_EQ(names.IsEnabled(), !isDemo);
        GoTo(SceneType::BattleScene, ReplayOfAnyBattle());
        // The battle's own window is looked at only once the battle is under way.
        ASSERT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
        PlayFor(1);
        EXPECT_EQ(Find<Engine::Transform>(Window(UIName::BattleUI), "Up").GetObject().IsActiveSelf(), !isDemo);
        GoTo(SceneType::MainScene);
    }
}

TEST_F(DeveloperToolsTest, TheirSwitchesReachTheWindowsAndTheBattles) {
    LoadTools();
    PlayFor(0.5);
    // Opens the panel, which Flip searches for its labels.
    HoldCorner();
    Windows().Show(UIName::TalentUI);
    const auto& talent = *Await(UIName::TalentUI).GetInChildren<TalentItemUI>();
    const std::string name = TextOf(talent.GetObject(), "NameText");
    Flip("Actions");
    Flip("Show ids in lists");
    // The item was fetched before the switch was flipped, so a list that is already open must
    // follow it at once.
    EXPECT_EQ(TextOf(talent.GetObject(), "NameText"), name + "1");
    Flip("Show ids in lists");
    EXPECT_EQ(TextOf(talent.GetObject(), "NameText"), name);

    const auto fight = [this] {
        GoTo(SceneType::BattleScene, ReplayOfAnyBattle());
        ASSERT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
        PlayFor(1);
    };
    fight();
    GoTo(SceneType::MainScene);
    // The first fight runs without measuring and must leave no file, so the later one surely comes
    // from the switch.
    EXPECT_EQ(Profile(), "");
    Flip("Measure battles");
    fight();
    // Leaving early must still write the profile, as the battle never reaches its end.
    GoTo(SceneType::MainScene);  // before the battle has ended
    const std::string profile = Profile();
    EXPECT_GT(std::ranges::count(profile, '\n'), 10);
    PlayFor(1);
    // A second later the text is the same, so the profile was complete when first read and nothing
    // writes to it any more.
    EXPECT_EQ(Profile(), profile);
}

TEST_F(DeveloperToolsTest, OutlastANewStartOfTheGame) {
    LoadTools();
    PlayFor(0.5);
    // Both ways back to the start are tried in turn, called through pointers to the extension's
    // methods.
    for (const auto start : {&DebugUIExtension::BackLevel0, &DebugUIExtension::UnloadAssetBundleAndBackLevel0}) {
        HoldCorner();
        ASSERT_TRUE(Windows().IsShow(UIName::DebugUI));
        (DebugUIExtension::Instance()->*start)();
        // The port must first be seen to go. Otherwise the next wait would be satisfied by the
        // scene from before the restart.
        ASSERT_TRUE(PlayUntil([] { return !IsIn(SceneType::MainScene); }));
        ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }, 60))
            << testing::PrintToString(world.complaints);
        PlayFor(1);
        EXPECT_TRUE(Windows().IsSettingExist(UIName::PMUI));
        // The panel is closed again, so that in the next round it is the held corner that opens
        // it.
        Windows().DestroyUI(UIName::DebugUI);
    }
}

}  // namespace
