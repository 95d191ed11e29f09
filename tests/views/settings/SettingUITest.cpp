/*
 * Opens the settings window in a started world, presses its toggles and compares them with what
 * GameConfig and the sound engine then report. Tests prepare GameConfig or the device first and
 * call Open next, since the helpers look up their rows in the opened window. Choices are addressed
 * by index: in the on/off rows 0 is on and 1 is off, in the graphics row 1 is Good and 3 is Fast.
 */
#include "views/settings/SettingUI.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/scenes/SceneManager.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "ui/TestWidget.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/WindowWorld.h"

namespace {

using Utility::Audio::AudioManagerSoundEngine;
using Utility::Scene::SceneManager;
using Utility::Scene::SceneType;

class SettingUITest : public testing::Test {
protected:
    SettingUITest() {
        world.Service<Engine::Device>().facts.processor = "x86";  // for which good graphics are suggested
        GameConfig::Initialize();
    }

    void Open() { window = &world.OpenFromContent<SettingUI>(UIName::SettingUI); }
    CommonToggleView& Row(const std::string& name) { return Find<CommonToggleView>(*window, name); }
    Engine::Toggle& Toggle(const std::string& row, std::size_t index) { return *Row(row).usedToggles[index]; }
    /// The index of the toggle that is on.
    int Chosen(const std::string& row) {
        // -1 means that no toggle is on, -2 that several are: with 0 and 2 on, chosen goes from -1
        // to 0 to -2 and stays there.
        int chosen = -1;
        for (int i = 0; i < int(Row(row).usedToggles.Size()); ++i)
            if (Toggle(row, std::size_t(i)).IsOn()) chosen = chosen == -1 ? i : -2;
        return chosen;
    }

    Utility::UI::StartedWorld world;
    // Null until Open has run; Row, Toggle and Chosen dereference it.
    SettingUI* window = nullptr;
};

TEST_F(SettingUITest, RowsShowAndStoreTheSettings) {
    GameConfig::SetMusicMute(true);
    GameConfig::SetDefaultShowSchedule(true);
    Open();
    EXPECT_EQ(Chosen("musicToggleView"), 1);
    EXPECT_EQ(Chosen("effectSoundToggleView"), 0);
    EXPECT_EQ(Chosen("powerSavingToggleView"), 1);
    EXPECT_EQ(Chosen("progressToggleView"), 0);
    EXPECT_EQ(Chosen("scheduleToggleView"), 0);

    // Each press picks the side that is not on yet, so a choice that was not stored would show up
    // as the old value below.
    Toggle("musicToggleView", 0).Press();
    Toggle("effectSoundToggleView", 1).Press();
    Toggle("powerSavingToggleView", 0).Press();
    Toggle("progressToggleView", 1).Press();
    Toggle("scheduleToggleView", 1).Press();
    // Initializing again before the checks asks for values that outlast a new start of GameConfig.
    GameConfig::Initialize();
    EXPECT_FALSE(GameConfig::IsMusicMute());
    EXPECT_TRUE(GameConfig::IsEffectSoundMute());
    EXPECT_TRUE(GameConfig::PowerSaving());
    EXPECT_FALSE(GameConfig::IsAutoHideProgress());
    EXPECT_FALSE(GameConfig::IsDefaultShowSchedule());
    // The one effect row mutes both effects and clicks, while the music keeps its own setting.
    EXPECT_TRUE(AudioManagerSoundEngine::Instance()->IsEffectSoundMute());
    EXPECT_TRUE(AudioManagerSoundEngine::Instance()->IsClickSoundMute());
    EXPECT_FALSE(AudioManagerSoundEngine::Instance()->IsBackgroundMusicMute());
}

TEST_F(SettingUITest, TheGraphicsCanBeLoweredAfterAQuestion) {
    using enum GameConfig::QuilityLevel;
    ASSERT_EQ(GameConfig::MaxAvailableQuality(), Good);
    Open();
    const std::string row = "qualityToggleView";
    EXPECT_EQ(Chosen(row), 1);
    EXPECT_FALSE(Toggle(row, 0).IsInteractable()) << "too much for this device";
    EXPECT_TRUE(Toggle(row, 1).IsInteractable());
    EXPECT_FALSE(Toggle(row, 4).GetObject().IsActive()) << "only for developers";

    auto& questions = *Utility::MessageBoxManager::Instance();
    // The message box is a window of its own and is loaded before the press that raises the
    // question.
    questions.LoadMessageBox();
    world.PumpUntil([&] { return Utility::UI::UIManager::Instance()->IsSettingExist(UIName::MessageBox); });
    world.Step();
    Toggle(row, 3).Press();
    EXPECT_TRUE(questions.IsShowing());
    EXPECT_EQ(GameConfig::CurrentQuality(), Good);
    EXPECT_TRUE(questions.OnEscape());  // the answer is no
    EXPECT_FALSE(questions.IsShowing());
    EXPECT_EQ(Chosen(row), 1);
    EXPECT_EQ(GameConfig::ReGetCurrentQuality(), Good);

    questions.lockShow = true;  // the answer is yes
    // With yes the level changes at once, is stored, and the game heads for the initial scene.
    Toggle(row, 3).Press();
    EXPECT_EQ(GameConfig::CurrentQuality(), Fast);
    EXPECT_EQ(GameConfig::ReGetCurrentQuality(), Fast);
    EXPECT_EQ(SceneManager::Instance()->GoingToSceneType(), SceneType::InitialScene);
}

TEST_F(SettingUITest, AWeakDeviceHasNoChoiceOfGraphics) {
    world.Service<Engine::Device>().facts.shaderLevel = 20;
    Open();
    EXPECT_FALSE(Row("qualityToggleView").GetObject().IsActive());
}

TEST_F(SettingUITest, DevelopersCanTestTheLowestLevel) {
    world.Service<LowEndWaterTest>().isAllowed = true;
    Open();
    EXPECT_TRUE(Toggle("qualityToggleView", 4).GetObject().IsActive());
}

}  // namespace
