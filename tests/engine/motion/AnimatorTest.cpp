/*
 * Checks the players of timed animation by the calls they make: the animator with its states and
 * conditions, the single clip, the sequence with its cues, and the tween. The fixture puts an
 * animator and a Diary on one object; events, cues and behaviours write into the Diary, and a test
 * moves the world by known times and compares the entries. Some tests build controllers and clips
 * in code, others read them from data.
 */
#include "engine/motion/Animator.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/motion/Animation.h"
#include "engine/motion/SequencePlayer.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/template/Template.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// Writes down what animations call.
struct Diary : Component {
    void OnSunk() { entries.emplace_back("sunk"); }
    void Say(const std::string& text) { entries.push_back(text); }
    void Show(float value) { entries.push_back(std::to_string(int(std::lround(value * 100)))); }
    std::vector<std::string> entries;
};
ENGINE_COMPONENT(Diary);
// Clips and tweens name an operation by its text, such as "OnSunk", so the methods they call are
// registered here.
ENGINE_OPERATION(Diary, OnSunk);
ENGINE_OPERATION(Diary, Say);
ENGINE_OPERATION(Diary, Show);

struct StateWitness : StateBehaviour {
    void OnStateEntered(Animator&) override { Note("in " + state->Text()); }
    void OnStateStaying(Animator&) override { ++stays; }
    void OnStateLeft(Animator&) override { Note("out " + state->Text()); }
    void Note(std::string text) { Get<Diary>()->entries.push_back(std::move(text)); }
    int stays = 0;
};
ENGINE_COMPONENT(StateWitness);

Value TextOf(const char* text) {
    return Value(std::string(text));
}

class AnimatorTest : public testing::Test {
protected:
    void Witnessed(const char* state) { object.Add<StateWitness>().state = NameId(state); }

    TestWorld world;
    // The order of these members matters: the object needs the world, and the components need the
    // object.
    SceneObject& object = SceneObject::Create("ship");
    Diary& diary = object.Add<Diary>();
    Animator& animator = object.Add<Animator>();
};

TEST_F(AnimatorTest, ParametersAndEndsLeadFromStateToState) {
    const auto controller = std::make_shared<AnimatorController>();
    animator.controller = controller;
    // Idle goes to Hit on the trigger, and to Die only when both conditions hold. Hit has no
    // condition and goes back when its clip is over.
    controller->Add("Idle", AnimationClip(0.25f)).LeadsTo("Hit", {"hit"}).LeadsTo("Die", {"dying", "step = 2"});
    controller->states[0]->clip.Get()->loops = true;
    controller->Add("Hit", AnimationClip(0.5f)).LeadsTo("Idle");
    controller->Add("Die", AnimationClip(0.5f).Call("OnSunk"));
    for (const char* state : {"Idle", "Hit", "Die"}) Witnessed(state);

    world.Step(0.25);
    world.Step(0.25);
    EXPECT_TRUE(animator.IsIn("Base Layer.Idle"));
    EXPECT_GE(animator.GetCurrent().progress, 1);
    animator.SetTrigger("hit");
    world.Step(0.25);
    EXPECT_TRUE(animator.IsIn("Hit"));
    world.Skip(0.5, 0.25);
    EXPECT_TRUE(animator.IsIn("Idle")) << "a trigger serves once";
    animator.SetFlag("dying", true);
    world.Step(0.1);
    EXPECT_TRUE(animator.IsIn("Idle"));
    animator.SetInteger("step", 2);
    world.Skip(1);
    EXPECT_TRUE(animator.IsIn("Die"));
    // Die leads nowhere, so no "out Die" follows. Its event was given no time and comes at the end
    // of the clip.
    EXPECT_THAT(diary.entries,
                ElementsAre("in Idle", "out Idle", "in Hit", "out Hit", "in Idle", "out Idle", "in Die", "sunk"));
    EXPECT_THAT(world.complaints, ElementsAre());
}

TEST_F(AnimatorTest, WithoutAControllerAPlayedStateStillEnds) {
    std::vector<std::string> over;
    animator.onPlayedOut.Add(&object, [&](const std::string& state) { over.push_back(state); });
    world.Step(0.1);
    // With no controller to know this name, it runs as a state of length 1: not over after 0.9 s,
    // reported once by 1.1 s.
    animator.Play("LandTapOut");
    EXPECT_EQ(animator.GetCurrent().length, 1);
    world.Skip(0.9);
    EXPECT_THAT(over, ElementsAre());
    world.Skip(0.2);
    EXPECT_THAT(over, ElementsAre("LandTapOut"));
    EXPECT_GT(animator.GetCurrent().progress, 1);
    EXPECT_THAT(world.complaints, ElementsAre());
}

TEST_F(AnimatorTest, BeginsPartWayInAndAtItsOwnSpeed) {
    const auto controller = std::make_shared<AnimatorController>();
    animator.controller = controller;
    controller->Add("Attack", AnimationClip(2).Call("Say", 0.5f).Call("OnSunk"));
    controller->states[0]->clip.Get()->events[0]->argument = TextOf("early");
    world.Step(0.1);
    // Half of the 2 s clip is 1 s in, past the event at 0.5 s, which is therefore not called. At
    // double speed the length counts as 1 s, and 0.4 s of the world add 0.8 s of the clip: 1.8 / 2
    // = 0.9.
    animator.PlayFrom("Attack", 0.5f);
    animator.speed = 2;
    world.Skip(0.4, 0.1);
    EXPECT_THAT(diary.entries, ElementsAre());
    EXPECT_FLOAT_EQ(animator.GetCurrent().length, 1);
    EXPECT_NEAR(animator.GetCurrent().progress, 0.9f, 1e-4f);
    world.Skip(0.2, 0.1);
    EXPECT_THAT(diary.entries, ElementsAre("sunk"));
}

TEST_F(AnimatorTest, GoesOnAfterItWasDisabledAndStartsAnewAfterItsObjectWasInactive) {
    world.Step(0.1);
    animator.Play("Open");
    animator.SetFlag("start", true);
    world.Step(0.25);
    animator.SetEnabled(false);
    // Time while the component is disabled does not count: 0.25 s before and 0.25 s after make
    // half of a state of length 1.
    world.Skip(3);
    animator.SetEnabled(true);
    world.Step(0.25);
    EXPECT_FLOAT_EQ(animator.GetCurrent().progress, 0.5f);

    // Switching off the object, unlike the component, forgets both the state and the flags.
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_FALSE(animator.IsIn("Open"));
    EXPECT_FALSE(animator.Flag("start"));
}

TEST_F(AnimatorTest, AnEventMayBeginAnotherStateOrEndTheObject) {
    struct Finisher : StateBehaviour {
        void OnStateLeft(Animator& left) override {
            // The state being left is still the current one here. Playing from inside the callback
            // wins over the Play("B") that caused it, so B is not entered.
            if (left.GetCurrent().state == NameId("A")) left.Play("C");
        }
    };
    ENGINE_COMPONENT(Finisher);
    object.Add<Finisher>().state = NameId("A");
    Witnessed("A");
    animator.Play("A");
    world.Step(0.1);
    animator.Play("B");  // its predecessor's behaviour wants C instead
    EXPECT_TRUE(animator.IsIn("C"));
    EXPECT_THAT(diary.entries, ElementsAre("in A", "out A"));

    // C runs out after 1 s, and the listener then destroys the object whose animator is calling
    // it. The fixture's references to both are dead afterwards and must not be used.
    animator.onPlayedOut.Add(&object, [&](const std::string&) { object.DestroyNow(); });
    world.Skip(2);
    EXPECT_THAT(world.complaints, ElementsAre());
}

TEST_F(AnimatorTest, DataDescribesAController) {
    const Value clip(Value::Map{
        {"length", Value(2.0)},
        {"events", Value(Value::List{Value(Value::Map{{"operation", TextOf("Say")}, {"argument", TextOf("gone")}})})}});
    // Both conditions must hold: the flag is set and 0.6 is above 0.5, so In is left, and the 2 s
    // clip of Out speaks at its end.
    const Value leave(
        Value::Map{{"to", TextOf("Out")}, {"when", Value(Value::List{TextOf("end"), TextOf("speed > 0.5")})}});
    const Value states(
        Value::List{Value(Value::Map{{"name", TextOf("In")}, {"transitions", Value(Value::List{leave})}}),
                    Value(Value::Map{{"name", TextOf("Out")}, {"clip", clip}})});
    WriteRecord(animator, Value(Value::Map{{"controller", Value(Value::Map{{"states", states}})}}));
    world.Step(0.1);
    animator.SetFlag("end", true);
    animator.SetNumber("speed", 0.6f);
    world.Skip(2.2);
    EXPECT_THAT(diary.entries, ElementsAre("gone"));

    // Text that makes no condition is refused on construction; a condition that was read gives its
    // text back unchanged.
    for (const char* broken : {"", "step =", "step = two", "!"})
        EXPECT_THROW(AnimatorCondition{broken}, WrongValue) << broken;
    for (const char* text : {"dying", "!dying", "step = 2", "speed < 0.5"})
        EXPECT_EQ(AnimatorCondition(text).Text(), text);
}

TEST_F(AnimatorTest, DataNamesControllersAndClipsByTheirPaths) {
    // The paths in data are relative to this folder and leave out the .asset ending.
    world.Service<Folders>().content = world.folder.path;
    world.folder.Write("Ships/Cutter.asset", R"({"states": [{"name": "Sink", "clip": "Clips/Sink"}]})");
    world.folder.Write("Clips/Sink.asset", R"({"length": 0.5, "events": [{"operation": "OnSunk"}]})");
    world.folder.Write("Ships/Broken.asset", R"({"states": [{"name": "Sink", "clop": "Clips/Sink"}]})");
    WriteField(animator, "controller", TextOf("Ships/Cutter"));
    world.Skip(1);
    EXPECT_THAT(diary.entries, ElementsAre("sunk"));

    for (const auto& [path, complaints] : {std::pair{"Ships/Broken", std::vector{"Ships/Broken.asset", "clop"}},
                                           {"Ships/None", std::vector{"controller", "Ships/None"}}})
        try {
            WriteField(animator, "controller", TextOf(path));
            ADD_FAILURE() << path;
        } catch (const WrongValue& error) {
            for (const char* complaint : complaints) EXPECT_THAT(error.what(), HasSubstr(complaint));
        }
}

TEST_F(AnimatorTest, AClipRepeatsWithItsEventsOrEnds) {
    Animation& animation = object.Add<Animation>();
    const auto clip = std::make_shared<AnimationClip>(0.5f);
    animation.clip = clip;
    // With a round of 0.5 s the event falls at 0.25, 0.75 and 1.25 s, three times within 1.3 s.
    clip->Call("OnSunk", 0.25f);
    clip->loops = true;
    animation.Play();
    world.Skip(1.3, 0.1);
    EXPECT_THAT(diary.entries, ElementsAre("sunk", "sunk", "sunk"));
    // The animation shares the clip, so the change reaches it and the next run ends after 0.5 s.
    clip->loops = false;
    animation.Stop();
    animation.Play();
    EXPECT_TRUE(animation.IsPlaying());
    world.Skip(0.6, 0.1);
    EXPECT_FALSE(animation.IsPlaying());
}

TEST_F(AnimatorTest, ASequencePausesGoesOnAndReachesItsCues) {
    SequencePlayer& player = object.Add<SequencePlayer>();
    player.duration = 2;
    player.cues.Resize(2);
    player.cues[0]->time = 0.5f;
    player.cues[0]->onReached.Add(&diary, [&] { diary.Say("shot 1"); });
    player.cues[1]->time = 1.5f;
    player.cues[1]->onReached.Add(&diary, [&] { diary.Say("shot 2"); });
    player.onEnd.Add(&diary, [&] { diary.Say("end"); });
    player.Play();
    world.Skip(1, 0.25);
    player.Pause();
    // The pause does not count: the player stays at 1 s, between the cues, and the next second
    // brings the cue at 1.5 s and the end at 2 s.
    world.Skip(5);
    EXPECT_THAT(diary.entries, ElementsAre("shot 1"));
    player.Play();
    world.Skip(1, 0.25);
    EXPECT_THAT(diary.entries, ElementsAre("shot 1", "shot 2", "end"));
    EXPECT_FALSE(player.IsPlaying());
}

TEST_F(AnimatorTest, ASequenceThatLoopsCanBeStoppedAtItsEnd) {
    SequencePlayer& player = object.Add<SequencePlayer>();
    player.loops = true;
    int rounds = 0;
    player.onEnd.Add(&player, [&] {
        // Stopping from inside the callback must keep the loop from starting another round.
        if (++rounds == 3) player.Stop();
    });
    player.Play();
    world.Skip(2.5, 0.25);
    // Steps of 0.25 s have no rounding error in binary, so an exact comparison holds.
    EXPECT_EQ(player.Seconds(), 0.5f);
    world.Skip(5, 0.25);
    EXPECT_EQ(rounds, 3);
    EXPECT_FALSE(player.IsPlaying());
}

TEST_F(AnimatorTest, DataSetsUpATween) {
    TweenAnimation& fade = object.Add<TweenAnimation>();
    // Has no argument of its own and so receives the tween's value, while Say below is given
    // "end".
    const Value show(Value::Map{{"target", ToValue(&diary)}, {"operation", TextOf("Show")}});
    const Value say(Value::Map{{"target", ToValue(&diary)}, {"operation", TextOf("Say")}, {"argument", TextOf("end")}});
    WriteRecord(fade, Value(Value::Map{{"duration", Value(0.5)},
                                       {"curve", ToValue(Curve::Straight())},
                                       {"onStep", Value(Value::List{show})},
                                       {"onEnd", Value(Value::List{say})}}));
    fade.Play();
    world.Skip(0.5, 0.25);
    // On the straight curve the first step of 0.25 s reaches 0.5 and the second reaches 1; that
    // last value is still shown before onEnd.
    EXPECT_THAT(diary.entries, ElementsAre("50", "100", "end"));
}

TEST(AnimationClipTest, TracksMoveTurnAndSizeObjectsUnderEitherPlayer) {
    // A track without a path moves the object that has the player; one whose path leads to no
    // child is passed over.
    const std::string clip = R"({"length": 2, "loops": true, "tracks": [
        {"y": [[0, 0], [2, 8]]}, {"path": "gone", "x": [[0, 1]]},
        {"path": "radar", "moves": "Turn", "y": [[0, 0], [2, 360]]}, {"path": "radar", "moves": "Size", "z": [[0, 1], [2, 5]]}]})";
    for (const std::string& player :
         {R"("Animation": {"playsAtOnce": true, "clip": )" + clip + "}",
          R"("Animator": {"controller": {"states": [{"name": "Idle", "clip": )" + clip + "}]}}"}) {
        TestWorld world;
        const std::string json =
            R"({"position": [7, 0, 0], "children": [{"name": "radar"}], "components": {)" + player + "}}";
        const Transform& ship = world.Service<Templates>().Read(json, "test")->Instantiate().GetTransform();
        // The clip repeats after 2 s, so 2.5 s is a quarter of the way through a round: height 8 /
        // 4 = 2, turn 360 / 4 = 90 degrees, size 1 + 4 / 4 = 2. No track sets the ship's x, which
        // stays 7.
        world.Skip(2.5);
        EXPECT_NEAR(Distance(ship.Position(), {7, 2, 0}), 0, 0.01) << player;
        EXPECT_NEAR(ship.Child(0)->LocalEulerAngles().y, 90, 0.1);
        EXPECT_NEAR(Distance(ship.Child(0)->LocalScale(), {1, 1, 2}), 0, 0.01);
    }
}

}  // namespace
}  // namespace Engine
