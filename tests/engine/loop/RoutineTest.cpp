/*
 * Checks coroutines that a component runs frame by frame: when each kind of wait ends, how
 * routines nest, and how they end by a stop, a disabled owner or an exception. The routines write
 * to one shared list, which TakeSteps empties, so that an expectation covers just the steps since
 * the last look. A Guarded inside a routine shows when its frame is destroyed.
 */
#include "engine/loop/Routine.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

std::vector<std::string> steps;

std::vector<std::string> TakeSteps() {
    return std::exchange(steps, {});
}

/// Notes the end of a routine's frame, however it ends.
struct Guarded {
    std::string name;
    ~Guarded() { steps.push_back(name + " gone"); }
};

// Has no end of its own, so "gone" shows that its frame was destroyed from outside. The name is
// taken by value because the frame must own it across the waits; a reference could dangle.
Routine Count(std::string name) {
    const Guarded guard{name};
    for (int i = 0;; ++i) {
        steps.push_back(name + " " + std::to_string(i));
        co_await NextFrame();
    }
}

class Worker : public Component {};
ENGINE_COMPONENT(Worker);

class RoutineTest : public testing::Test {
protected:
    // The list is global and would otherwise carry steps over from the test before.
    RoutineTest() { steps.clear(); }

    TestWorld world;
    Worker& worker = SceneObject::Create("worker").Add<Worker>();
};

TEST_F(RoutineTest, TheFirstStepRunsInsideTheStartCall) {
    const RoutineHandle routine = worker.StartRoutine(Count("a"));
    EXPECT_THAT(TakeSteps(), ElementsAre("a 0"));
    world.Step();
    EXPECT_THAT(TakeSteps(), ElementsAre("a 1"));
    EXPECT_TRUE(routine.IsRunning());
}

TEST_F(RoutineTest, EachWaitEndsWhenItShould) {
    world.SetTimeScale(0.5f);
    const auto note = [](std::string what, Wait wait) -> Routine {
        co_await wait;
        steps.push_back(what);
    };
    worker.StartRoutine(note("end of frame", EndOfFrame()));
    worker.StartRoutine(note("scaled second", Seconds(1)));
    worker.StartRoutine(note("real second", RealSeconds(1)));
    worker.StartRoutine(note("fixed", NextFixedFrame()));
    worker.StartRoutine(note("at once", Until([] { return true; })));
    EXPECT_THAT(TakeSteps(), ElementsAre("at once"));
    // At half speed, 0.1 s ends neither second. After 1.1 s the real second is over while the
    // scaled one stands at 0.55 s; after 2.1 s it has reached 1.05 s.
    world.Step(0.1);
    EXPECT_THAT(TakeSteps(), ElementsAre("fixed", "end of frame"));
    world.Skip(1, 0.1);
    EXPECT_THAT(TakeSteps(), ElementsAre("real second"));
    world.Skip(1, 0.1);
    EXPECT_THAT(TakeSteps(), ElementsAre("scaled second"));
}

TEST_F(RoutineTest, AConditionIsAskedOnceInEachFrame) {
    int asked = 0;
    const auto wait = [&]() -> Routine { co_await Until([&] { return ++asked == 4; }); };
    // The start call already asks once, so two steps make it 3, and the fourth question in the
    // third step ends the wait.
    const RoutineHandle routine = worker.StartRoutine(wait());
    world.Step();
    world.Step();
    EXPECT_EQ(asked, 3);
    world.Step();
    EXPECT_TRUE(routine.IsDone());
}

TEST_F(RoutineTest, AnAwaitedRoutineIsPartOfTheOuterOne) {
    const auto outer = []() -> Routine {
        const Guarded guard{"outer"};
        co_await Count("inner");
    };
    RoutineHandle routine = worker.StartRoutine(outer());
    world.Step();
    TakeSteps();
    // Count does not return, so outer is still waiting in it. Stopping destroys the frames from
    // the inside out; the second stop finds nothing left to end.
    routine.Stop();
    EXPECT_THAT(TakeSteps(), ElementsAre("inner gone", "outer gone"));
    routine.Stop();
    world.Step();
    EXPECT_THAT(TakeSteps(), testing::IsEmpty());
}

TEST_F(RoutineTest, StoppingFromInsideEndsAtTheNextWait) {
    const auto inner = [this]() -> Routine {
        const Guarded guard{"inner"};
        co_await NextFrame();
        // Code that is running cannot be cut off: it goes on to its next co_await, where its frame
        // is destroyed, and outer is not resumed.
        worker.StopRoutines();
        steps.push_back("still here");
        co_await NextFrame();
        steps.push_back("never");
    };
    const auto outer = [&]() -> Routine {
        co_await inner();
        steps.push_back("never either");
    };
    const RoutineHandle routine = worker.StartRoutine(outer());
    world.Step();
    EXPECT_THAT(TakeSteps(), ElementsAre("still here", "inner gone"));
    EXPECT_TRUE(routine.IsDone());
}

TEST_F(RoutineTest, DisablingTheComponentEndsItsRoutinesForGood) {
    SceneObject& object = worker.GetObject();
    for (const auto& [name, stop, undo] :
         {std::tuple<const char*, std::function<void()>, std::function<void()>>{
              "disabled", [&] { worker.SetEnabled(false); }, [&] { worker.SetEnabled(true); }},
          {"inactive", [&] { object.SetActive(false); }, [&] { object.SetActive(true); }}}) {
        const RoutineHandle routine = worker.StartRoutine(Count(name));
        stop();
        EXPECT_TRUE(routine.IsDone()) << name;
        // A disabled or inactive owner takes no new routine; the handle is done at once.
        EXPECT_TRUE(worker.StartRoutine(Count("refused")).IsDone());
        undo();
        TakeSteps();
        world.Step();
        EXPECT_THAT(TakeSteps(), testing::IsEmpty()) << name;
    }
}

TEST_F(RoutineTest, AnExceptionReachesTheOuterRoutineOrTheLog) {
    const auto failing = [](std::string text) -> Routine {
        co_await NextFrame();
        throw std::runtime_error(text);
    };
    const auto outer = [&]() -> Routine {
        try {
            co_await failing("caught");
        } catch (const std::runtime_error& error) {
            steps.push_back(error.what());
        }
        // Nobody catches this one, so it becomes the world's single complaint, while "other" runs
        // on.
        co_await failing("logged");
    };
    worker.StartRoutine(outer());
    worker.StartRoutine(Count("other"));
    world.Skip(0.1);
    EXPECT_THAT(TakeSteps(), testing::IsSupersetOf({"caught", "other 2"}));
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("logged")));
}

TEST_F(RoutineTest, AConditionMayStopItsOwnRoutine) {
    const auto wait = [this]() -> Routine {
        const Guarded guard{"a"};
        int asked = 0;
        co_await Until([&] {
            // True for the second question, in the step after the start. The frame must outlive
            // this call, because asked lives in it; afterwards the routine ends here although the
            // condition returns true.
            if (asked == 1) worker.StopRoutines();
            steps.push_back("asked " + std::to_string(++asked));
            return asked == 2;
        });
        steps.push_back("never");
    };
    const RoutineHandle routine = worker.StartRoutine(wait());
    world.Step();
    EXPECT_THAT(TakeSteps(), ElementsAre("asked 1", "asked 2", "a gone"));
    EXPECT_TRUE(routine.IsDone());
}

TEST_F(RoutineTest, WaitsForLoadsAndOtherRoutines) {
    world.GetScenes().Define("port", [](Scene&) {});
    // A coroutine refers to its lambda object and does not copy the captures. This lambda captures
    // nothing and may be a temporary; the one below has captures and must stay alive under its
    // name.
    const RoutineHandle other = worker.StartRoutine([]() -> Routine { co_await Seconds(0.5); }());
    const auto wait = [&]() -> Routine {
        co_await world.GetScenes().Load("port", LoadScene::Beside);
        steps.push_back("loaded");
        co_await other;
        steps.push_back("after the other");
    };
    worker.StartRoutine(wait());
    world.Step();
    world.Step();
    EXPECT_THAT(TakeSteps(), ElementsAre("loaded"));
    world.Skip(1);
    EXPECT_THAT(TakeSteps(), ElementsAre("after the other"));
}

}  // namespace
}  // namespace Engine
