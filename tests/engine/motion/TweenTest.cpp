/*
 * Drives tweens through a simulated world and checks the values they write, the order of their
 * callbacks and the ways in which they end. A tween is started on a target, configured by chained
 * calls and then advanced by the world's steps, so a test reads results after Step or Skip.
 * Callbacks append to a log that shows which tweens reached their end and in what order. The curve
 * test at the end needs no world and covers reading, evaluating and writing back a curve.
 */
#include "engine/motion/Tween.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/loop/Routine.h"
#include "engine/motion/Curve.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::FloatNear;

class TweenTest : public testing::Test {
protected:
    /// An entry for the log when something happens.
    auto Note(std::string text) {
        // The text moves into the callable, but the log is reached through the fixture, so the
        // callable must not run after the fixture is gone.
        return [this, text = std::move(text)] { heard.push_back(text); };
    }

    // Declared before the object, because members are initialised in this order and the object is
    // created in this world.
    TestWorld world;
    SceneObject& object = SceneObject::Create("crane");
    Transform& transform = object.GetTransform();
    std::vector<std::string> heard;
};

TEST_F(TweenTest, GoesFromWhereTheValueStandsWhenTheDelayIsOver) {
    MoveTo(transform, {10, 0, 0}, 1).After(0.5f).With(Ease::Linear).OnEnd(&object, Note("there"));
    world.Step(0.25);
    // Set during the delay, so this is the start value: a quarter of the way from 2 to 10 is 4. A
    // start taken at the call would give 2.5.
    transform.SetPosition({2, 0, 0});
    world.Step(0.25);
    world.Step(0.25);
    EXPECT_EQ(transform.Position(), Vector3(4, 0, 0));
    world.Step(0.25);
    EXPECT_THAT(heard, ElementsAre());
    world.Skip(0.5, 0.25);
    EXPECT_EQ(transform.Position(), Vector3(10, 0, 0));
    EXPECT_THAT(heard, ElementsAre("there"));
}

// Stopping leaves the value where it is and completing jumps to the end. Of these ways just
// completing calls OnEnd. The callbacks belong to the parent object, which lives on, so their
// silence does not come from a lost owner.
TEST_F(TweenTest, EachWayOfEndingOneDoesWhatItSays) {
    SceneObject& child = SceneObject::Create("hook", &object);
    const auto start = [&](Transform& target, const char* name) {
        return MoveTo(target, {8, 0, 0}, 1).With(Ease::Linear).OnEnd(&object, Note(name));
    };
    Tween byHandle = start(transform, "stopped");
    world.Step(0.25);
    byHandle.Stop();
    // A second stop on a finished tween does nothing.
    byHandle.Stop();
    EXPECT_EQ(transform.Position(), Vector3(2, 0, 0));
    start(transform, "stopped by target");
    StopTweens(transform);

    Tween completed = start(transform, "completed");
    completed.Complete();
    EXPECT_TRUE(completed.IsDone());
    EXPECT_EQ(transform.Position(), Vector3(8, 0, 0));

    const Tween orphan = start(child.GetTransform(), "target gone");
    // The tween ends along with its target, without a callback and without a complaint in the log.
    child.DestroyNow();
    EXPECT_TRUE(orphan.IsDone());
    world.Skip(2);
    EXPECT_THAT(heard, ElementsAre("completed"));
    EXPECT_THAT(world.complaints, ElementsAre());
}

TEST_F(TweenTest, CallbacksMayStopItAndStartTheNext) {
    float line = 0, card = 0;
    Tween growing = TweenNumber(
        0, 1, 1,
        {&object, [&](float value) {
             line = value;
             if (value < 0.9f) return;
             // The setter stops the tween that is calling it and then goes on, so its captures
             // must stay alive until it returns.
             growing.Stop();
             TweenNumber(0, 1, 0.5f, {&object, [&](float alpha) { card = alpha; }}).OnEnd(&object, Note("shown"));
         }});
    growing.OnEnd(&object, Note("never"));
    world.Skip(0.9);
    EXPECT_GT(line, 0.9f);
    EXPECT_LT(line, 1);
    // The second tween began within the first 0.9 seconds and takes half a second, so it is over
    // by 1.5.
    world.Skip(0.6);
    EXPECT_EQ(card, 1);
    EXPECT_THAT(heard, ElementsAre("shown"));
}

TEST_F(TweenTest, TheLastStepMayStillStopItOrAskForItsEnd) {
    // With no duration the first step is also the last. A stop from within it still prevents the
    // end callback.
    Tween stopped = MoveTo(transform, {1, 0, 0}, 0).OnEnd(&object, Note("stopped"));
    stopped.OnStep(&object, [&] { stopped.Stop(); });
    Tween completed = MoveTo(transform, {1, 0, 0}, 1).OnEnd(&object, Note("completed"));
    // Completing from inside a step must report the end once, not a second time when the step
    // returns.
    completed.OnStep(&object, [&] { completed.Complete(); });
    world.Step();
    EXPECT_THAT(heard, ElementsAre("completed"));
    EXPECT_EQ(transform.Position(), Vector3(1, 0, 0));
}

TEST_F(TweenTest, ACurveMayLeadBackToTheStart) {
    const Curve pop{{{0, 0, 4, 4}, {0.5f, 1, 0, 0}, {1, 0, -4, -4}}};
    ScaleTo(transform, {2, 2, 2}, 1).With(pop);
    world.Skip(0.5, 0.25);
    // The curve stands at 1 here, which means the full target. At its last key it is back at 0, so
    // the scale ends at the start value although the tween has run through.
    EXPECT_EQ(transform.LocalScale(), Vector3(2, 2, 2));
    world.Skip(0.5, 0.25);
    EXPECT_EQ(transform.LocalScale(), Vector3(1, 1, 1));
}

TEST_F(TweenTest, RepeatsBackAndForthAndMovesOneAxisAlone) {
    Tween blink = MoveLocallyTo(transform, {0, 4, 0}, 1)
                      .With(Ease::Linear)
                      .Only(Axes::Y)
                      .Times(Tween::Forever, Repeat::BackAndForth);
    // Changed after the tween was made: as it writes y alone, this x has to survive.
    transform.SetLocalPosition({7, 0, 0});
    std::vector<float> heights;
    for (int i = 0; i < 6; ++i) {
        world.Skip(0.5, 0.25);
        heights.push_back(transform.LocalPosition().y);
    }
    // Four units a second, read every half second. The way back runs 4, 2, 0 before the next way
    // out begins.
    EXPECT_THAT(heights, ElementsAre(2, 4, 2, 0, 2, 4));
    EXPECT_EQ(transform.LocalPosition().x, 7);
    EXPECT_TRUE(blink.IsRunning());
}

TEST_F(TweenTest, OneInRealTimeGoesOnWhileTheGameStandsStill) {
    // Game time stands still while the world's steps still pass real time.
    world.SetTimeScale(0);
    const Tween game = MoveTo(transform, {1, 0, 0}, 0.5f);
    const Tween window = ScaleTo(transform, {2, 2, 2}, 0.5f).InRealTime();
    world.Skip(0.5);
    EXPECT_TRUE(game.IsRunning());
    EXPECT_TRUE(window.IsDone());
}

TEST_F(TweenTest, TurnsTheShorterWayRound) {
    transform.SetEulerAngles({0, 350, 0});
    RotateTo(transform, Quaternion::Euler({0, 30, 0}), 1).With(Ease::Linear);
    world.Skip(0.5, 0.25);
    // From 350 to 30 the short way is 40 degrees forward, so the middle is 370, which reads as 10.
    // The long way would pass through 190.
    EXPECT_THAT(transform.EulerAngles().y, FloatNear(10, 0.01f));
}

TEST_F(TweenTest, WidgetsSlideGrowAndFade) {
    SceneObject& panel = SceneObject::Create("panel");
    auto& rect = panel.UseTransform<RectTransform>();
    auto& group = panel.Add<CanvasGroup>();
    auto& image = panel.Add<Image>();
    rect.SetAnchoredPosition({-300, 20});
    group.SetAlpha(0);
    image.SetColor({1, 0, 0, 1});
    MoveAnchoredTo(rect, {0, 0}, 0.5f).Only(Axes::X);
    SizeTo(rect, {200, 50}, 0.5f);
    FadeTo(group, 1, 0.5f).With(Ease::Linear);
    FadeTo(image, 0.3f, 0.5f);
    world.Step(0.25);
    EXPECT_FLOAT_EQ(group.Alpha(), 0.5f);
    // A colour set halfway keeps its red, green and blue, because the fade writes alpha alone.
    image.SetColor({0, 1, 0, image.GetColor().a});
    world.Step(0.25);
    // The target's y of 0 is ignored, since the slide was limited to x.
    EXPECT_EQ(rect.AnchoredPosition(), (Vector2{0, 20}));
    EXPECT_EQ(rect.SizeDelta(), (Vector2{200, 50}));
    EXPECT_EQ(group.Alpha(), 1);
    EXPECT_EQ(image.GetColor(), (Color{0, 1, 0, 0.3f}));

    OffsetMinTo(rect, {5, 5}, 0);
    // Read before the step, because moving the lower corner must change the size without moving
    // the upper one.
    const Vector2 upperCorner = rect.OffsetMax();
    world.Step();
    EXPECT_EQ(rect.OffsetMin(), (Vector2{5, 5}));
    EXPECT_EQ(rect.OffsetMax(), upperCorner);
}

TEST_F(TweenTest, AShakeEndsWhereTheObjectBelongs) {
    transform.SetLocalPosition({1, 2, 3});
    Shake(transform, 1, 0.5f, 5);
    float farthest = 0;
    for (int i = 0; i < 30; ++i) {
        world.Step(1.0 / 60);
        // Thirty steps of 1/60 cover the first half of the shake, where it must be clearly felt
        // yet stay within its strength of 0.5.
        farthest = std::max(farthest, Distance(transform.LocalPosition(), Vector3(1, 2, 3)));
    }
    EXPECT_GT(farthest, 0.3f);
    EXPECT_LE(farthest, 0.5f);
    transform.SetLocalPosition(transform.LocalPosition() + Vector3(10, 0, 0));  // a camera follows its ship
    StopTweens(transform);
    // Stopping takes away just the shake's own offset: 1 + 10 = 11 remains, not the place where
    // the shake began.
    EXPECT_LT(Distance(transform.LocalPosition(), Vector3(11, 2, 3)), 1e-4f);
}

TEST_F(TweenTest, ASequenceRunsItsPartsInTurnAndEndsAsAWhole) {
    const auto make = [&] {
        // Each run starts from the origin, so the three endings can be compared.
        transform.SetPosition({});
        return Tween(TweenSequence()
                         .Then(MoveTo(transform, {1, 0, 0}, 0.5f).OnEnd(&object, Note("first")))
                         .Beside(ScaleTo(transform, {2, 2, 2}, 0.25f))
                         .Wait(0.5f)
                         .Then(MoveTo(transform, {3, 0, 0}, 0.5f).With(Ease::Linear)))
            .OnEnd(&object, Note("all"));
    };
    make();
    // The move is over at 0.5 and the wait lasts until 1, so 0.75 lies within the pause.
    world.Skip(0.75, 0.25);
    EXPECT_EQ(transform.Position(), Vector3(1, 0, 0));
    world.Skip(0.5, 0.25);
    // The last part takes its start when its turn comes: a quarter second into it, halfway from 1
    // to 3 is 2.
    EXPECT_EQ(transform.Position(), Vector3(2, 0, 0));
    world.Step(0.25);
    EXPECT_THAT(heard, ElementsAre("first", "all"));

    heard.clear();
    // Completing brings each part to its end in order, with the parts' own callbacks before that
    // of the whole.
    make().Complete();
    EXPECT_EQ(transform.Position(), Vector3(3, 0, 0));
    EXPECT_THAT(heard, ElementsAre("first", "all"));

    heard.clear();
    make().Stop();
    world.Skip(2);
    EXPECT_EQ(transform.Position(), Vector3());
    EXPECT_THAT(heard, ElementsAre());
}

TEST_F(TweenTest, ARoutineCanWaitForOne) {
    // The target and the log are parameters, not captures: a coroutine keeps its parameters, while
    // the lambda itself is gone after this statement.
    world.StartRoutine([](Transform& target, std::vector<std::string>& heard) -> Routine {
        const Tween move = MoveTo(target, {1, 0, 0}, 0.5f);
        co_await move;
        heard.push_back("arrived");
    }(transform, heard));
    world.Skip(0.4);
    EXPECT_THAT(heard, ElementsAre());
    world.Skip(0.2);
    EXPECT_THAT(heard, ElementsAre("arrived"));
}

TEST(CurveTest, PassesThroughItsKeysAndRepeatsBeyondThem) {
    const auto list = [](std::initializer_list<double> numbers) {
        Value::List values;
        for (const double number : numbers) values.emplace_back(number);
        return Value(std::move(values));
    };
    // A key is a time and a value, with two more numbers where they are given.
    const Value keys(Value::List{list({1, 0}), list({2, 4}), list({3, 0, 0, 0})});
    struct Case {
        const char *before, *after;
        float time, expected;
    };
    // The keys span 1 to 3. Repeating takes 3.5 to 1.5. Going back and forth, 4 mirrors to 2, and
    // 5.5 lies half a second after the return to 1, so it reads as 1.5.
    for (const auto& [before, after, time, expected] : {Case{"Hold", "Hold", 1.5f, 2},
                                                        {"Hold", "Hold", 2, 4},
                                                        {"Hold", "Hold", -5, 0},
                                                        {"Repeat", "Hold", 0, 4},
                                                        {"Hold", "Repeat", 3.5f, 2},
                                                        {"Hold", "BackAndForth", 4, 4},
                                                        {"Hold", "BackAndForth", 5.5f, 2}}) {
        const auto curve = FromValue<Curve>(Value(
            Value::Map{{"keys", keys}, {"before", Value(std::string(before))}, {"after", Value(std::string(after))}}));
        EXPECT_FLOAT_EQ(curve.At(time), expected) << before << ", " << after << ", " << time;
        EXPECT_EQ(FromValue<Curve>(ToValue(curve)), curve);
    }
    EXPECT_EQ(Curve().At(3), 0);
    // Keys that go back in time are refused.
    EXPECT_THROW(FromValue<Curve>(Value(Value::List{list({2, 0}), list({1, 0})})), WrongValue);
}

}  // namespace
}  // namespace Engine
