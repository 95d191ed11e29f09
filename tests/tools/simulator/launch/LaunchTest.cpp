/*
 * Runs the whole client from the set-up page into the battle scene and back. The set-up and its
 * seed must survive the trip, whether the battle is watched to its end, left halfway or fails to
 * load. The frames seen in the scene are compared with those of the same battle computed without
 * one, by a digest per frame. Scenes change over several steps, so the tests wait with Until or
 * UntilIn and look their objects up again after each change.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "battle/driver/hosting/BattleFiles.h"
#include "battle/samples/BattleDigest.h"
#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/screens/hud/BattleUI.h"
#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/template/Operations.h"
#include "engine/template/Template.h"
#include "services/time/TimeManager.h"
#include "startup/TestClient.h"
#include "tools/simulator/editor/SimulateEditor.h"
#include "tools/simulator/launch/BattleRunner.h"
#include "tools/simulator/launch/SimulateEditorFirstPage.h"
#include "tools/simulator/launch/SimulatorContentFilter.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

namespace SimulateEditor {
namespace {

class Launch : public TestClient {
protected:
    // The page counts as there once its SaveData is set; until then this gives null, which lets
    // Until wait on it. Call it anew after a change of scene, as the old page is gone by then.
    SimulateEditorFirstPage* Page() {
        auto* const page = world.GetScenes().FindFirst<SimulateEditorFirstPage>();
        return page && page->SaveData ? page : nullptr;
    }
    // Computes the battle to its end without a scene and gives one digest for each frame, as a
    // measure for the watched battle. The runner used here is the global BattleRunner, not the one
    // of this namespace that composes battles.
    static std::vector<std::uint64_t> FramesWithoutScene(const BattleRunner::Battle& battle) {
        GameLogic::BattleDigest digest;
        ::BattleRunner runner(false);
        runner.onFrame = [&digest](auto& driver) { digest.AddFrame(driver.Module()); };
        const auto files =
            GameLogic::BattleFiles::OfPlayerBattles(Engine::Folders().content / "Assets/PublicAssets/Config");
        runner.RunPVP(battle, files.formationData, files.navMeshData);
        return {digest.Frames().begin(), digest.Frames().end()};
    }
};

TEST_F(Launch, WatchesTheBattleThatIsComputedAndComesBackToItsSetUp) {
    Open("SimulateEditor");
    ASSERT_TRUE(Until([this] { return Page(); }));
    auto& page = *Page();
    page.SourceDropDown->SetValue(int(page.SourceDropDown->Options().Size()) - 1);  // Waves
    page.BattleTimeInput->SetText("6000");
    page.BattleWaveTime->SetText("30");
    page.RandomSeedInput->SetText("4");
    // Since the save text does not carry this count, comparing texts after the return would not
    // notice its loss. It is checked on its own below.
    page.SaveData->Defender.GetPlayerData(1)->DoorTower.TowerCount = 2;  // the save text has no place for it
    const std::string setUp = page.SaveData->Save();
    // Composed from the live data and with the seed typed above, before the button is pressed, so
    // that it has the same input as the battle in the scene.
    const auto expected = FramesWithoutScene(BattleRunner::Compose(*page.SaveData, 4, 50));
    page.EnterButton->Press();

    // The first round leaves through the victory window, the second with the back button in
    // mid-battle. Both must lead to the same page.
    for (const bool isWatchedToItsEnd : {true, false}) {
        ASSERT_TRUE(UntilIn(SceneType::BattleScene)) << testing::PrintToString(world.complaints);
        auto& battle = *world.GetScenes().FindFirst<BattleSceneEntry>();
        auto* const log = world.GetScenes().FindFirst<SimulatorContentFilter>();
        ASSERT_TRUE(log);
        // The callback below keeps a reference to this, so it has to live until the battle scene
        // has been left.
        GameLogic::BattleDigest digest;
        {
            BattleSceneEntry::Units units;
            battle.GetAllUnits(units);
            auto& module = dynamic_cast<GameLogic::BattleModule&>(*units.front()->BattleModule());
            // Set before the battle is under way, so that the first frames are recorded too.
            module.SetClientBeforeUpdate([&] { digest.AddFrame(module); });
        }
        ASSERT_TRUE(Until([&] { return battle.IsBattling(); }));
        if (isWatchedToItsEnd) {
            auto& windows = *Utility::UI::UIManager::Instance();
            // The battle writes its log into the working folder.
            const auto home = std::filesystem::current_path();
            std::filesystem::current_path(world.folder.path);
            const bool isOver = Until([&] { return windows.IsShow(UIName::BattleVictoryUI); }, 600);
            // The working folder is put back before the assertion, which returns from the test on
            // failure and would leave later tests in the wrong folder.
            std::filesystem::current_path(home);
            ASSERT_TRUE(isOver);
            // The scene records one frame fewer than the computation, 999 for 1000 say, so just
            // the common beginning is compared.
            EXPECT_EQ(digest.Frames().size() + 1, expected.size());
            EXPECT_TRUE(std::ranges::equal(digest.Frames(), std::span(expected).first(digest.Frames().size())));
            EXPECT_GT(log->Logs().size(), 50u);
            Engine::Operations::Call(*windows.GetUI(UIName::BattleVictoryUI), "OnBackBtnClick");
        } else {
            world.GetScenes().FindFirst<BattleUI>()->OnBackBtnClick();
        }
        ASSERT_TRUE(UntilIn(SceneType::InitialScene));
        ASSERT_TRUE(Until([this] { return Page(); })) << testing::PrintToString(world.complaints);
        EXPECT_EQ(Page()->SaveData->Save(), setUp);
        EXPECT_EQ(Page()->SaveData->Defender.GetPlayerData(1)->DoorTower.TowerCount, 2);
        EXPECT_EQ(Page()->RandomSeedInput->GetText(), "4");
        // Starts the second round from the page that came back, which shows that it can be used
        // again.
        if (isWatchedToItsEnd) Page()->EnterButton->Press();
    }
}

TEST_F(Launch, ALongPressOpensTheDevelopersPanelOnceThereIsABattle) {
    world.Service<Engine::Device>().screen.Resize(1280, 720);
    const auto opensPanel = [this] {
        auto& input = world.Service<Engine::Input>();
        input.TouchDown(0, {1250, 560});
        // 24 steps of 0.25 make a press of six seconds, at a point near the right edge of the
        // screen.
        for (int part = 0; part < 24; ++part) world.Step(0.25);
        input.TouchUp(0, {1250, 560});
        const auto* const windows = Utility::UI::UIManager::Instance();
        // There may be no UIManager yet, which counts as no panel.
        return Until([windows] { return windows && windows->IsShow(UIName::DebugUI); }, 2);
    };
    Open("SimulateEditor");
    world.Service<Engine::Assets>().LoadNow<Engine::Template>("CommonTemplates/DeveloperTools")->Instantiate();
    ASSERT_TRUE(Until([this] { return Page(); }));
    // The same press is tried on the page first, where it must do nothing, and again in the
    // battle.
    EXPECT_FALSE(opensPanel());
    const auto* const windows = Utility::UI::UIManager::Instance();
    EXPECT_FALSE(windows && windows->IsSettingExist(UIName::DebugUI)) << "nor loads it";
    Page()->EnterButton->Press();
    ASSERT_TRUE(UntilIn(SceneType::BattleScene)) << testing::PrintToString(world.complaints);
    EXPECT_TRUE(opensPanel()) << testing::PrintToString(world.complaints);
}

TEST_F(Launch, ComesBackFromABattleThatDoesNotLoad) {
    Open("SimulateEditor");
    ASSERT_TRUE(Until([this] { return Page(); }));
    // An empty wave time is 0 seconds, which the page refuses by itself without leaving.
    Page()->BattleWaveTime->SetText("");
    Page()->EnterButton->Press();
    EXPECT_THAT(Page()->messageText->GetText(), testing::HasSubstr("0 seconds"));
    // The page accepts this figure, but the battle fails to load with it. The text saved next
    // includes it, so the way back must restore even a set-up that does not work.
    Page()->BattleWaveTime->SetText("999999999");
    const std::string setUp = Page()->SaveData->Save();
    Utility::MessageBoxManager::Instance()->lockShow = true;  // confirms at once
    Page()->EnterButton->Press();
    world.Step();
    // Makes sure that the page was left; otherwise the wait below would be met by the old one.
    EXPECT_FALSE(Page());
    ASSERT_TRUE(Until([this] { return Page(); }));
    EXPECT_EQ(Page()->SaveData->Save(), setUp);
}

}  // namespace
}  // namespace SimulateEditor
