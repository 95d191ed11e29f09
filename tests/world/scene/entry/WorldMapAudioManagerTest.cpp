/*
 * Checks that battle sounds are counted: the first start plays the sound, and the stop that
 * matches the last start ends it.
 */
#include "world/scene/entry/WorldMapAudioManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "services/audio/SoundWorld.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(WorldMapAudioManager, OneSoundServesAllBattlesAndStopsWithTheLast) {
    Utility::Audio::SoundWorld world;
    world.StartSound();
    auto& sounds = Engine::SceneObject::Create("map").Add<WorldMapAudioManager>();
    sounds.battleAudioId->ID = 11;
    sounds.stopBattleEvent->ID = 12;

    // A stop without a battle posts nothing and must not upset the count for the three starts
    // below.
    sounds.StopBattleSound();
    EXPECT_THAT(world.Heard(), IsEmpty());
    for (int battle = 0; battle < 3; ++battle) sounds.PlayBattleSound();
    for (int battle = 0; battle < 2; ++battle) sounds.StopBattleSound();
    EXPECT_THAT(world.Heard(), ElementsAre("11 on AudioSource"));
    sounds.StopBattleSound();
    EXPECT_THAT(world.Heard(), ElementsAre("12 on AudioSource"));
}

}  // namespace
