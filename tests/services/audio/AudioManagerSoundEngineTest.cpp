/*
 * Checks the sound manager from calls made before the sound engine is ready to the end of a scene.
 * The tests run InitSoundEngine as a routine on the manager itself, step the world until that
 * routine ends, and compare what the journal of the sound world holds. Heard empties that journal,
 * so a comparison covers the time since the one before. One test runs on the content of the game
 * instead of the small files of SoundWorld.
 */
#include "services/audio/AudioManagerSoundEngine.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "resources/loading/LoadManager.h"
#include "services/audio/SoundIds.h"
#include "services/audio/SoundWorld.h"
#include "services/settings/GameConfig.h"

namespace Utility::Audio {
namespace {

using SoundIds::EVENTS;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::IsSupersetOf;

constexpr const char* NotReady = "AudioManager is not ready !!";

TEST(AudioManagerSoundEngineTest, EventsWaitForTheSoundEngineAndSoundsAreDropped) {
    SoundWorld world;
    AudioManagerSoundEngine& manager = world.Manager();
    manager.SendEvent(EVENTS::CITY);
    manager.SendEvent(EVENTS::BM);
    manager.SendEvent(EVENTS::CITY);
    manager.PlayUISound(EVENTS::UI_GENERAL);
    EXPECT_EQ(manager.PlayEffectSoundOnTarget(EVENTS::PVP, nullptr, 0, true, true), -1);
    EXPECT_FALSE(manager.StopEffectSound(1));
    manager.RecycleEffectSound(1);
    // Seven calls leave five complaints, and Times(5) below makes sure that each of the five has
    // the same text.
    EXPECT_EQ(world.complaints.size(), 5u);
    EXPECT_THAT(world.complaints, Contains(testing::HasSubstr(NotReady)).Times(5));

    const auto start = manager.StartRoutine(manager.InitSoundEngine());
    while (start.IsRunning()) world.Step();
    // One more frame gives the waiting events time to go out; they keep their order, and CITY
    // stays there twice.
    world.Step();
    EXPECT_THAT(world.Heard(), ElementsAre("load bank Init", "CITY", "BM", "CITY"));
    manager.PlayUISound(EVENTS::UI_GENERAL);
    EXPECT_THAT(world.Heard(), ElementsAre("UI_GENERAL"));
}

TEST(AudioManagerSoundEngineTest, TheStoredMuteActsASecondAfterTheStart) {
    SoundWorld world;
    GameConfig::SetMusicMute(true);
    AudioManagerSoundEngine& manager = world.Manager();
    const auto start = manager.StartRoutine(manager.InitSoundEngine());
    while (start.IsRunning()) world.Step();
    // The two skips put the second between them: after 0.9 s just the bank is loaded, after 1.1 s
    // the stored settings have been sent behind INIT.
    world.Skip(0.9);
    EXPECT_THAT(world.Heard(), ElementsAre("load bank Init"));
    world.Skip(0.2);
    EXPECT_THAT(world.Heard(), ElementsAre("INIT", "BGM_OFF", "SFX_ON"));
    EXPECT_TRUE(manager.IsBackgroundMusicMute());
    manager.SetBackgroundMusicMute(false);
    manager.SetEffectSoundMute(true);
    EXPECT_THAT(world.Heard(), ElementsAre("BGM_ON", "SFX_OFF"));
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST(AudioManagerSoundEngineTest, WithoutASoundEngineTheGameGoesOn) {
    SoundWorld world;
    // The settings still name this asset, so the start looks for a layer that is gone.
    std::filesystem::remove(world.folder.path / "content/Assets/Sounds/Layer.asset");
    const auto start = world.Manager().StartRoutine(world.Manager().InitSoundEngine());
    while (start.IsRunning()) world.Step();
    EXPECT_THAT(world.complaints, Contains(testing::HasSubstr("Audio Setting loading failed !!")));
    EXPECT_FALSE(world.Manager().IsEngineReady());
}

TEST(AudioManagerSoundEngineTest, TheContentHasSound) {
    Engine::TestWorld world;
    auto& manager = *AudioManagerSoundEngine::Instance();
    const auto start = manager.StartRoutine(manager.InitSoundEngine());
    // The checks below need a finished start, so ASSERT leaves the test when it does not come.
    ASSERT_TRUE(world.PumpUntil([&] { return start.IsDone(); }));
    EXPECT_TRUE(manager.IsEngineReady());
    EXPECT_GT(manager.PlayEffectSoundOnTarget(EVENTS::PVP_BOMBER, nullptr, 0, true, true), 0);
    EXPECT_THAT(world.complaints, IsEmpty());
}

/// The application begins anew when the player returns to the first scene, and drops all templates then.
TEST(AudioManagerSoundEngineTest, SoundsAtAPlaceOutliveANewStart) {
    SoundWorld world;
    world.StartSound();
    // Drops the loaded templates between two starts; the second start has to bring the source for
    // placed sounds back.
    Resource::LoadManager::Instance()->UnloadAllPreload();
    world.StartSound();
    EXPECT_GT(world.Manager().PlayEffectSoundOnTarget(EVENTS::PVP, nullptr, 0, true, true), 0);
    EXPECT_THAT(world.Heard(), ElementsAre("PVP on AudioSource"));
}

TEST(AudioManagerSoundEngineTest, SoundsAtAPlaceEndWithTheirScene) {
    SoundWorld world;
    Scene::SceneManager& scenes = world.StartScenes();
    world.StartSound();
    world.Manager().Initialize();

    world.Manager().PlayEffectSoundOnTarget(EVENTS::PVP, nullptr, 0, true, true);
    world.Manager().PlayUISound(EVENTS::CITY);
    world.Heard();
    scenes.LoadScene(Scene::SceneType::MainScene);
    // PVP lasts 3 s, so a stop within this half second comes from the change of scene. CITY has no
    // place and gets no stop.
    world.Skip(0.5);
    EXPECT_EQ(scenes.CurrentSceneType(), Scene::SceneType::MainScene);
    EXPECT_THAT(world.Heard(), ElementsAre("stop PVP on AudioSource"));
}

}  // namespace
}  // namespace Utility::Audio
