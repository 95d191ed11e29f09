/*
 * Checks the state machine component and the movement helpers of State. Missile registers two
 * states under their names and records each Enter, Process and Exit, so the order in which the
 * engine drives them can be compared. The helpers keep no memory of their own: the caller carries
 * time and position from one call to the next.
 */
#include "core/state/StateMachine.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"

namespace StateMachine {
namespace {

using Engine::Quaternion;
using Engine::Vector3;
using testing::ElementsAre;

class Missile : public StateProcessor {
public:
    std::vector<std::string> calls;

protected:
    // One class serves both states and acts by its name. It keeps its own reference to the Missile
    // in order to reach calls.
    struct Logged : State {
        Logged(Missile& missile, std::string name) : State(missile, std::move(name)), owner(missile) {}
        void Enter(const std::string& from) override { owner.calls.push_back(_stateName + " after \"" + from + "\""); }
        void Process(float deltaTime) override {
            // Tenths of a second as a whole number, so a step of 0.2 reads "for 2".
            owner.calls.push_back(_stateName + " for " + std::to_string(int(deltaTime * 10)));
            // Track asks for the change inside its own Process, so it is left in the middle of a
            // frame.
            if (_stateName == "Track") _stateProcessor.ChangeState("Ready");
        }
        void Exit() override { owner.calls.push_back("not " + _stateName); }
        Missile& owner;
    };

    void SetStateMap() override {
        _stateMaps.Add(std::make_unique<Logged>(*this, "Track"));
        _stateMaps.Add(std::make_unique<Logged>(*this, "Ready"));
        // A name can be registered only once.
        EXPECT_THROW(_stateMaps.Add(std::make_unique<Logged>(*this, "Ready")), std::logic_error);
    }
    std::string GetDefaultStateName() const override { return "Track"; }
};
ENGINE_COMPONENT(Missile);

TEST(StateMachineTest, TheEngineStartsAndDrivesTheStates) {
    Engine::TestWorld world;
    Missile& missile = Engine::SceneObject::Create("missile").Add<Missile>();
    world.Step(0.2);
    world.Step(0.2);
    // Two steps give two Process calls, with the change complete between them: Exit of the old
    // state, then Enter of the new one with the old name.
    EXPECT_THAT(std::exchange(missile.calls, {}),
                ElementsAre("Track after \"\"", "Track for 2", "not Track", "Ready after \"Track\"", "Ready for 2"));
    // Names are compared exactly, and a failed change does not leave the current state, as the
    // calls below show.
    EXPECT_FALSE(missile.ChangeState("ready"));
    missile.ChangeUpdateAIState(false);
    world.Step(0.2);
    EXPECT_THAT(missile.calls, ElementsAre());
    // Switching the updates off stops Process but not a change asked for from outside. Changing to
    // the current state leaves it and enters it again.
    EXPECT_TRUE(missile.ChangeState("Ready"));
    EXPECT_THAT(missile.calls, ElementsAre("not Ready", "Ready after \"Ready\""));
}

TEST(StateMachineTest, AWayArrivesNearTheTargetOrPastIt) {
    // The way runs from 0 to 100 with a tolerance of 10: 50 is too far off, 95 is near enough, and
    // 120 is 20 away but past the end.
    const auto arrives = [](float next) { return State::CheckLineMoveArrive({}, {100, 0, 0}, {next, 0, 0}, 10); };
    EXPECT_FALSE(arrives(50));
    EXPECT_TRUE(arrives(95));
    EXPECT_TRUE(arrives(120));
}

TEST(StateMachineTest, AMoveSpeedsUpWhateverTheFrameTime) {
    const Engine::TestWorld world;
    const Engine::Transform& transform = Engine::SceneObject::Create("missile").GetTransform();
    Vector3 position;
    float time = 0;
    // The steps are 0.5 and then 1, because the speed grows with the time spent moving: after 1
    // second it is twice that after 0.5.
    for (const float expected : {0.5f, 1.5f}) {
        EXPECT_FALSE(State::ProcessTrackMovement(transform, 0.5f, {0, 0, 100}, 400, 1, time, position));
        EXPECT_FLOAT_EQ(position.z, expected);
    }
    EXPECT_FLOAT_EQ(time, 1);
    position.z = 91;
    EXPECT_TRUE(State::ProcessTrackMovement(transform, 0.5f, {0, 0, 100}, 400, 1, time, position));
    // Nine short of the target counts as arrived, and the position is left as it was, not moved
    // onto the target.
    EXPECT_FLOAT_EQ(position.z, 91);
}

TEST(StateMachineTest, ATurnSpeedsUpUntilItPointsAtTheTarget) {
    const Engine::TestWorld world;
    Engine::Transform& transform = Engine::SceneObject::Create("missile").GetTransform();
    const auto angleTo = [&](const Vector3& direction) {
        return Engine::Angle(transform.Rotation(), Quaternion::LookRotation(direction));
    };
    // The target lies exactly to the right of here. Measured from the origin its direction would
    // be about 4 degrees off, more than the tolerance of 0.1.
    const Vector3 here{1, 2, 3}, right = here + Vector3{50, 0, 0};
    float time = 0;
    State::ProcessFaceTarget(transform, here, 0.5f, 2, right, time);
    // The whole turn is 90 degrees; the first half second covers a quarter of it, the second all
    // the rest.
    EXPECT_NEAR(angleTo(Vector3::Forward()), 22.5f, 0.1f);
    EXPECT_FLOAT_EQ(time, 0.5f);
    State::ProcessFaceTarget(transform, here, 0.5f, 2, right, time);
    EXPECT_NEAR(angleTo(Vector3::Right()), 0, 0.1f);
    // The value -1 marks a finished turn.
    EXPECT_FLOAT_EQ(time, -1);
    // A target at the own position gives no direction, so the rotation stays.
    State::ProcessFaceTarget(transform, here, 0.5f, 2, here, time);
    EXPECT_NEAR(angleTo(Vector3::Right()), 0, 0.1f);
}

}  // namespace
}  // namespace StateMachine
