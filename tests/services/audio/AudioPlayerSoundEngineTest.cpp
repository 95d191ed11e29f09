/*
 * Checks the component that plays a configured list of sounds, and the toggles, animator states
 * and default events that deal with the same kind of sounds. MakePlayer builds a player from JSON,
 * and what it plays is read from the journal through Heard. A player can sound as soon as it is
 * made, so several tests call Heard once and drop the result before the part they check. Placed
 * sounds show up with "on AudioSource", clicks by their name alone.
 */
#include "services/audio/AudioPlayerSoundEngine.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/GameApp.h"
#include "core/config/GameSetting.h"
#include "engine/assets/Assets.h"
#include "engine/motion/Animator.h"
#include "engine/template/Template.h"
#include "services/audio/AudioEventCollection.h"
#include "services/audio/SoundIds.h"
#include "services/audio/SoundWorld.h"
#include "services/visibility/VisibilityDetectableObjectController.h"
#include "ui/toggles/CommonToggleView.h"

namespace Utility::Audio {
namespace {

using SoundIds::EVENTS;
using testing::ElementsAre;
using testing::IsEmpty;

struct Window : Engine::Component, IAudioPlayerFilter {
    bool CanPlayNow() const override { return isShown; }
    bool isShown = false;
};
ENGINE_COMPONENT(Window);

constexpr const char* Click = "UI_GENERAL";

class AudioPlayerSoundEngineTest : public testing::Test {
protected:
    AudioPlayerSoundEngineTest() { world.StartSound(); }

    /// With a click, a sound at its place, and one that sounds from the start until it is disabled.
    AudioPlayerSoundEngine& MakePlayer(const std::string& json = Sounds) {
        const std::string text = R"({"name": "player", "components": {"AudioPlayerSoundEngine": )" + json + "}}";
        return *world.Service<Engine::Templates>().Read(text, "the test")->Instantiate().Get<AudioPlayerSoundEngine>();
    }
    // The click has index 0, PVP 1 and PVP_BOMBER 2. The default argument above can name this
    // member before its declaration, because default arguments are read as if the class were
    // complete.
    static inline const std::string Sounds =
        R"({"audioPlayDatas": [{"ID": )" + std::to_string(EVENTS::UI_GENERAL) + R"(, "type": 1}, {"ID": )" +
        std::to_string(EVENTS::PVP) + R"(, "type": 3}, {"ID": )" + std::to_string(EVENTS::PVP_BOMBER) +
        R"(, "type": 3, "duration": 2, "overrideDefault": true, "playOnEnable": true, "stopOnDisable": true}]})";

    SoundWorld world;
};

TEST_F(AudioPlayerSoundEngineTest, ASoundCanLastAsLongAsThePlayerIsEnabled) {
    AudioPlayerSoundEngine& player = MakePlayer();
    EXPECT_THAT(world.Heard(), ElementsAre("PVP_BOMBER on AudioSource"));
    player.SetEnabled(false);
    // The player sets its own 2 s with overrideDefault, and the stop comes without the stop event
    // that the layer has for PVP_BOMBER.
    EXPECT_THAT(world.Heard(), ElementsAre("stop PVP_BOMBER on AudioSource"));
}

TEST_F(AudioPlayerSoundEngineTest, SoundsPlayByTheirPlaceInTheListOrByEvent) {
    AudioPlayerSoundEngine& player = MakePlayer();
    world.Heard();
    // Plays index 0. The click is heard although the answer is -1, so -1 alone does not mean
    // silence.
    EXPECT_EQ(player.PlayAudioSingle(), -1) << "a click has no key";
    EXPECT_GT(player.PlayAudioByIndex(1), 0);
    // Three sounds have the indices 0 to 2, so -1 and 3 lie just outside and play nothing.
    EXPECT_EQ(player.PlayAudioByIndex(-1), -1);
    EXPECT_EQ(player.PlayAudioByIndex(3), -1);
    EXPECT_EQ(player.PlayAudioById(0), -1);
    // Without a second argument the event is posted without a place, though the list gives it type
    // 3; with nullptr the list decides, and the sound gets its place.
    player.PlayAudioById(EVENTS::PVP);
    EXPECT_GT(player.PlayAudioById(EVENTS::PVP, nullptr), 0) << "as it is configured";
    EXPECT_THAT(world.Heard(), ElementsAre(Click, "PVP on AudioSource", "PVP", "PVP on AudioSource"));
    EXPECT_EQ(MakePlayer("{}").PlayAudioSingle(), -1);
    EXPECT_THAT(world.Heard(), IsEmpty());
}

TEST_F(AudioPlayerSoundEngineTest, WindowsAndCodeHoldSoundsBack) {
    AudioPlayerSoundEngine& player = MakePlayer();
    auto& window = Engine::SceneObject::Create("window").Add<Window>();
    player.filter = window.GetObject();
    world.Heard();
    player.PlayAudioSingle();
    player.PlayAudioByIndex(1);
    EXPECT_THAT(world.Heard(), ElementsAre("PVP on AudioSource")) << "the window does not care about places";
    window.isShown = true;
    player.PlayAudioSingle();
    EXPECT_THAT(world.Heard(), ElementsAre(Click));
    // The window is open by now, so the silence comes from this switch, which holds back sounds at
    // a place too.
    player.SetCanPlayNow(false);
    player.PlayAudioAll();
    EXPECT_THAT(world.Heard(), IsEmpty());
}

TEST_F(AudioPlayerSoundEngineTest, StoppingAnEventStopsItsLatestSound) {
    AudioPlayerSoundEngine& player = MakePlayer();
    const std::int32_t first = player.PlayAudioByIndex(1), second = player.PlayAudioByIndex(1);
    // Ends second, the later of the two, so the manager no longer knows its key.
    player.StopEffectSoundById(EVENTS::PVP);
    EXPECT_FALSE(world.Manager().StopEffectSound(second));
    const std::int32_t third = player.PlayAudioByIndex(1);
    // first is still playing here. Its end must leave third as the latest sound of PVP for the
    // stop by event that follows.
    player.StopEffectSoundByKey(first);
    player.StopEffectSoundById(EVENTS::PVP);
    EXPECT_FALSE(world.Manager().StopEffectSound(third)) << "the end of another one does not make it forgotten";

    player.PlayAudioByIndex(1);
    player.PlayAudioByIndex(1);
    world.Heard();
    player.StopAllSound();
    // Contains leaves room for other stops, as PVP_BOMBER has been playing since the player was
    // made.
    EXPECT_THAT(world.Heard(), testing::Contains("stop PVP on AudioSource").Times(2));
}

TEST_F(AudioPlayerSoundEngineTest, ADraggedSliderDoesNotRattle) {
    AudioPlayerSoundEngine& player = MakePlayer();
    world.Step(0.03);
    world.Heard();
    player.PlayAudioOnSlider(0.1f);
    // After 0.03 s the slider stays silent; at 0.03 + 0.04 = 0.07 s after the first click it
    // clicks again.
    world.Step(0.03);
    player.PlayAudioOnSlider(0.2f);
    EXPECT_THAT(world.Heard(), ElementsAre(Click));
    world.Step(0.04);
    player.PlayAudioOnSlider(0.3f);
    EXPECT_THAT(world.Heard(), ElementsAre(Click));
}

TEST_F(AudioPlayerSoundEngineTest, ASoundCanPlayWhileItsPlaceIsSeen) {
    AudioPlayerSoundEngine& player =
        MakePlayer(R"({"audioPlayDatas": [{"ID": 1, "type": 3, "playOnEnable": true, "playInViewPort": true}]})");
    EXPECT_THAT(world.Heard(), IsEmpty());
    // The template does not list this component, yet the player's object has it. Raising its event
    // by hand takes the place of an object that comes into view or leaves it.
    auto& seen = player.Get<VisibilityDetectableObjectController>()->onVisiblityChange;
    seen.Raise(true);
    EXPECT_THAT(world.Heard(), ElementsAre("1 on AudioSource"));
    seen.Raise(false);
    EXPECT_THAT(world.Heard(), ElementsAre("stop 1 on AudioSource"));
}

TEST_F(AudioPlayerSoundEngineTest, EachSceneHasItsMusic) {
    Scene::SceneManager& scenes = world.StartScenes();
    AudioPlayerSoundEngine& player = MakePlayer("{}");
    for (const auto& [scene, music] :
         {std::pair(Scene::SceneType::MainScene, "CITY"), std::pair(Scene::SceneType::WorldScene, "BM")}) {
        scenes.StartFromSceneType(scene);
        player.PlayCurrentBackgroundMusic();
        EXPECT_THAT(world.Heard(), ElementsAre(music));
    }
    scenes.StartFromSceneType(Scene::SceneType::BattleScene);
    player.PlayCurrentBackgroundMusic();
    EXPECT_THAT(world.Heard(), IsEmpty());
}

TEST_F(AudioPlayerSoundEngineTest, TogglesClickWhenThePlayerChooses) {
    Engine::SceneObject& row = Engine::SceneObject::Create("row");
    // Inactive until the player and the toggles are set, so the view becomes active with its
    // fields in place.
    row.SetActive(false);
    auto& toggles = row.Add<CommonToggleView>();
    toggles.audioPlayer = MakePlayer();
    for (const char* const name : {"on", "off"})
        toggles.usedToggles.Add() = Engine::SceneObject::Create(name).Add<Engine::Toggle>();
    row.SetActive(true);
    world.Heard();
    // Chooses the second toggle from code, which is silent; pressing the first one below is a
    // choice by hand and clicks.
    toggles.InitToggleData(1);
    EXPECT_THAT(world.Heard(), IsEmpty());
    toggles.usedToggles[0]->Press();
    EXPECT_THAT(world.Heard(), ElementsAre(Click));
}

TEST_F(AudioPlayerSoundEngineTest, AnAnimatorStateHasSounds) {
    const auto animated = world.Service<Engine::Templates>().Read(
        R"({"name": "ship", "components": {"Animator": {}, "AnimatorSoundEngineState": {"state": "Fly", "onEnterEvents":
            [{"ID": 1, "type": 3, "playOnEnable": true, "stopOnDisable": true}, {"ID": 2, "playOnEnable": true},
             {"ID": 3}]}}})",
        "the test");
    auto& animator = *animated->Instantiate().Get<Engine::Animator>();
    animator.Play("Fly");
    world.Step(0.01);
    // ID 3 has no playOnEnable and is not heard. ID 2 has no type and sounds without a place, and
    // as it lacks stopOnDisable it gets no stop when the state is left.
    EXPECT_THAT(world.Heard(), ElementsAre("1 on AudioSource", "2"));
    animator.Play("Land");
    world.Step(0.01);
    EXPECT_THAT(world.Heard(), ElementsAre("stop 1 on AudioSource"));
}

TEST(AudioPlayerTest, AClickBeforeTheStartIsHeardOnceAfterIt) {
    SoundWorld world;
    // Unlike PlayUISound on the manager, a click sent this way before the start is kept, and is
    // heard once when the engine is ready.
    AudioPlayerSoundEngine::PlayAudio({EVENTS::UI_GENERAL, AudioType::ClickSound, false}, nullptr);
    EXPECT_EQ(world.complaints.size(), 2u);
    const auto start = world.Manager().StartRoutine(world.Manager().InitSoundEngine());
    while (start.IsRunning()) world.Step();
    world.Step();
    EXPECT_THAT(world.Heard(), ElementsAre("load bank Init", Click));
}

TEST(AudioEventCollectionTest, TheGameSettingsNameTheDefaultSounds) {
    Engine::TestWorld world;
    world.Service<Engine::Folders>().content = world.folder.path / "content";
    // Names a sound for BattleLose alone, so BattleVictory keeps its built-in ID. Both files must
    // be there before LoadNow reads the setting.
    world.folder.Write("content/Default.sounds", R"({"BattleLose": {"ID": 7}})");
    world.folder.Write("content/GameSetting.asset", R"({"_defaultAudioEvents": "Default.sounds"})");
    GameApp::SetGameSettings(world.Service<Engine::Assets>().LoadNow<GameSetting>("GameSetting"));
    GameApp::SetInitialized(true);
    EXPECT_EQ(AudioEventCollection::Default().BattleLose->AudioId(), 7);
    EXPECT_EQ(AudioEventCollection::Default().BattleVictory->AudioId(), EVENTS::UI_BATTLE_VICTORY);
    EXPECT_THAT(world.complaints, IsEmpty());
}

}  // namespace
}  // namespace Utility::Audio
