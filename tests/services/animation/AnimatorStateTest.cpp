/*
 * Checks what an animator state does when the animator enters it, stays in it and leaves it. The
 * fixture puts lambdas in place of the effect functions; they write lines to a log and hand out
 * keys, while sounds go to the journal of the sound world. Enter plays a state, steps one short
 * frame and hands the log over, leaving it empty, so a check sees just what its own step caused.
 */
#include "services/animation/AnimatorState.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/motion/Animator.h"
#include "engine/template/Template.h"
#include "services/animation/EffectSource.h"
#include "services/audio/SoundWorld.h"

namespace Utility::Animations {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Smoke has a zero scale and Fire has none, and the log tells them apart: zero gives plain "play
// Smoke", no scale gives "play Fire scaled". The last enter action of Idle has no sound, and
// "none" names no effect; both must pass without a complaint.
constexpr const char* Ship = R"({"name": "ship", "components": {
    "Animator": {},
    "AnimatorState": {"state": "Idle", "id": "Idle",
        "enterActions": [
            {"enterAction": 1, "id": "smoke", "effectPath": {"path": "Smoke", "scale": [0, 0, 0]}},
            {"enterAction": 3, "soundEventInfo": {"ID": 7, "type": 2}},
            {"enterAction": 3, "soundEventInfo": {"ID": 8, "type": 3, "duration": -1}},
            {"enterAction": 3}],
        "inStateActions": [
            {"delay": 0.5, "stateAction": 1, "paramterName": "armed", "valueType": 2, "boolValue": true},
            {"delay": 2, "stateAction": 1, "paramterName": "speed", "intValue": 3, "valueType": 1}],
        "exitActions": [{"exitAction": 2, "stopEventInfo": {"ID": 8}}]},
    "AnimatorState#2": {"state": "Die", "id": "Die",
        "enterActions": [
            {"enterAction": 1, "id": "fire", "effectPath": {"path": "Fire"}},
            {"enterAction": 2, "stopEffectData": {"stopEffectId": "smoke"}},
            {"enterAction": 2, "stopEffectData": {"stopEffectId": "none"}}]}}})";

class AnimatorStateTest : public testing::Test {
protected:
    AnimatorStateTest() {
        auto& effects = world.Service<Effect::EffectSource>();
        effects.playEffect = [this](const Effect::PlayEffectParameter& effect) {
            log.push_back("play " + effect.path + (effect.needScale ? " scaled" : ""));
            // Keys count from 1, so Smoke gets 1 and Fire 2; "fade 1" and "end 2" refer to them
            // later.
            return ++lastKey;
        };
        effects.recycleEffect = [this](std::int32_t key, bool immediately) {
            log.push_back((immediately ? "end " : "fade ") + std::to_string(key));
        };
        world.StartSound();
    }
    std::vector<std::string> Enter(const char* state) {
        animator.Play(state);
        world.Step(0.01);
        return std::exchange(log, {});
    }

    std::vector<std::string> log;  // before the world, whose end is written down too
    std::int32_t lastKey = 0;
    Audio::SoundWorld world;
    Engine::SceneObject& ship = world.Service<Engine::Templates>().Read(Ship, "the test")->Instantiate();
    Engine::Animator& animator = *ship.Get<Engine::Animator>();
};

TEST_F(AnimatorStateTest, StatesPlayAndStopEffectsAndSounds) {
    EXPECT_THAT(Enter("Idle"), ElementsAre("play Smoke"));
    EXPECT_THAT(world.Heard(), ElementsAre("7", "8 on AudioSource"));
    EXPECT_THAT(Enter("Idle"), IsEmpty()) << "the smoke is there still";
    // Playing the same state again leaves it first, so its exit action stops 8 before both sounds
    // start anew.
    EXPECT_THAT(world.Heard(), ElementsAre("stop 8 on AudioSource", "7", "8 on AudioSource"));
    ship.GetAll<AnimatorState>()[0]->SetExitCallback(
        [this](AnimatorState& state) { log.push_back("left " + state.id.Get()); });
    EXPECT_THAT(Enter("Die"), ElementsAre("left Idle", "play Fire scaled", "fade 1"));
    EXPECT_THAT(world.Heard(), ElementsAre("stop 8 on AudioSource"));
    // Smoke has faded already, so just Fire is left to end, and at once.
    ship.DestroyNow();
    EXPECT_THAT(log, ElementsAre("end 2"));
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(AnimatorStateTest, ParametersAreSetOnceAfterTheirDelay) {
    Enter("Idle");
    EXPECT_FALSE(animator.Flag("armed"));
    world.Skip(1);
    EXPECT_TRUE(animator.Flag("armed"));
    animator.SetFlag("armed", false);
    // 1.51 s have passed since the entry, and the flag cleared by hand stays cleared, as the
    // action due at 0.5 s has run.
    world.Skip(0.5);
    EXPECT_FALSE(animator.Flag("armed"));
    Enter("Idle");
    // Counted from the first entry this reaches 2.52 s, past the 2 s of speed; counted from the
    // second it is 1.01 s, enough for armed alone.
    world.Skip(1);
    EXPECT_TRUE(animator.Flag("armed"));
    EXPECT_EQ(animator.Integer("speed"), 0) << "the count began again";
}

TEST_F(AnimatorStateTest, EffectsAreKnownAhead) {
    std::vector<std::string> paths;
    for (const AnimatorState* const state : ship.GetAll<AnimatorState>()) state->CollectEffectPath(paths);
    EXPECT_THAT(paths, ElementsAre("Smoke", "Fire"));
}

TEST_F(AnimatorStateTest, WithoutEffectsTheStateGoesOn) {
    // A default source takes the place of the one that holds the lambdas.
    world.Service<Effect::EffectSource>() = {};
    Enter("Idle");
    Enter("Die");
    EXPECT_THAT(world.complaints, IsEmpty());
}

}  // namespace
}  // namespace Utility::Animations
