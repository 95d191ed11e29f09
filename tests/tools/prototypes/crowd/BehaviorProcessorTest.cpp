/*
 * Drives the crowd's behaviour processor with an agent that never moves by itself and writes down
 * what it is told. A typical test sets target and position, picks a state with ChangeState, calls
 * Update with chosen times and reads the last destination, the direction and the state's name. The
 * turning states hand back to "Move" when they are done, while "Steer" stays and also needs a
 * navigation mesh under the agent's scene id.
 */
#include "tools/prototypes/crowd/BehaviorProcessor.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/navigation/NAVMeshSystem.h"
#include "battle/navigation/SeaChart.h"
#include "tools/prototypes/crowd/BehaviorStates.h"

namespace CrowdBehavior {
namespace {

using Engine::Vector3;

MATCHER_P(IsAt, place, "") {
    return Distance(Vector3(arg), Vector3(place)) < 0.01f;
}

/// Stands still and turns at once.
struct StillAgent final : IBehaviorInterface {
    Vector3 GetTargetPosition() const override { return target; }
    Vector3 GetSelfPosition() const override { return position; }
    Vector3 GetSelfDirection() const override { return direction; }
    // Only recorded: the position stays, so a test that wants the agent elsewhere has to put it
    // there.
    void SetDestPosition(const Vector3& place) override { destinations.push_back(place); }
    void SetSelfDirection(const Vector3& forward) override { direction = Normalized(forward); }
    void DrawDebugSphere(const Vector3& center, float, const Engine::Color&) override { marks.push_back(center); }
    std::uint32_t GetSceneID() const override { return SceneId; }
    float GetAgentCrowdRadius() const override { return 2; }

    static constexpr std::uint32_t SceneId = 4711;
    Vector3 target, position, direction = Vector3::Forward();
    std::vector<Vector3> destinations, marks;
};

// Derived from the processor just to read its current state, which it does not show to outsiders.
struct TestedProcessor : BehaviorProcessor {
    std::string State() const { return _stateMaps.Current()->GetStateName(); }
};

class BehaviorProcessorTest : public testing::Test {
protected:
    BehaviorProcessorTest() { EXPECT_TRUE(processor.Initialize(std::make_shared<BehaviorInitData>(agent))); }

    // Declared before the processor that works on it, so it is destroyed after it.
    StillAgent agent;
    TestedProcessor processor;
};

TEST_F(BehaviorProcessorTest, BeginsWithTheCrowdAloneAndKnowsFourStates) {
    EXPECT_EQ(processor.State(), "Move");
    // A refused name returns false and leaves the current state as it was.
    EXPECT_FALSE(processor.ChangeState("Idle"));
    EXPECT_FALSE(processor.ChangeState("Preforward"));
    EXPECT_EQ(processor.State(), "Move");
    TestedProcessor other;
    // The base class of the init data carries no agent, so the processor's cast to its own type
    // throws.
    EXPECT_THROW(other.Initialize(std::make_shared<StateSystem::InitData>()), std::bad_cast);
}

TEST_F(BehaviorProcessorTest, RotateMoveToTargetCreepsAheadUntilTheRestOfTheTurnFitsIntoAFrame) {
    agent.target = {50, 0, 0};
    processor.ChangeState("RotateMoveToTarget");
    agent.target = {};  // it was read at the beginning
    // The target lies 90 degrees to the side. Each update of 0.25 seconds turns by 30 degrees and
    // sends the agent 6 units along its new heading. After 60 degrees the remaining 30 fit into
    // one frame, so the third update goes straight for the target.
    for (const float degrees : {30.0f, 60.0f}) {
        processor.Update(0.25f);
        const Vector3 ahead{std::sin(degrees * Engine::RadiansPerDegree), 0,
                            std::cos(degrees * Engine::RadiansPerDegree)};
        EXPECT_THAT(agent.direction, IsAt(ahead));
        EXPECT_THAT(agent.destinations.back(), IsAt(ahead * 6));
    }
    processor.Update(0.25f);
    EXPECT_THAT(agent.destinations.back(), IsAt(Vector3(50, 0, 0)));
    EXPECT_EQ(processor.State(), "Move");
}

TEST_F(BehaviorProcessorTest, TurnTakesItsTime) {
    const float angle = 140 * Engine::RadiansPerDegree;
    agent.target = Vector3(std::sin(angle), 0, std::cos(angle)) * 10;
    processor.ChangeState("Turn");
    processor.Update(1);
    // Half of the 140 degrees are done after 1 second, and until the end the destination lies 100
    // units out along the current heading.
    EXPECT_THAT(agent.destinations.back(), IsAt(Vector3(std::sin(angle / 2), 0, std::cos(angle / 2)) * 100));
    // The whole turn takes about 2 seconds: at 1.9 it is still going on, at 2.1 it is over.
    processor.Update(0.9f);
    EXPECT_EQ(processor.State(), "Turn");
    processor.Update(0.2f);
    EXPECT_THAT(agent.destinations.back(), IsAt(agent.target));
    EXPECT_EQ(processor.State(), "Move");
}

TEST_F(BehaviorProcessorTest, ATurnOfNothingIsOverAtOnce) {
    agent.target = {0, 0, 10};
    for (const char* const turn : {"Turn", "RotateMoveToTarget"}) {
        processor.ChangeState(turn);
        // Neither an angle of 0 nor a time step of 0 may keep the state waiting or spoil the
        // destination by a division.
        processor.Update(0);
        EXPECT_THAT(agent.destinations.back(), IsAt(agent.target)) << turn;
        EXPECT_EQ(processor.State(), "Move") << turn;
    }
}

TEST_F(BehaviorProcessorTest, SteerGoesToTheFirstCornerAndMarksTheWay) {
    // The middle of the picture is blocked, and agent and target are on opposite sides of it, so
    // the way has to bend round a corner.
    ASSERT_TRUE(NAVMeshSystem::BuildNAVFromMemoryData(StillAgent::SceneId,
                                                      SeaChart::FromPicture("square 100\n...\n.#.\n...").ToBytes()));
    agent.position = {0, 0, -100};
    agent.direction = Vector3::Forward();
    agent.target = {10, 0, 100};
    processor.ChangeState("Steer");
    processor.Update(0.1f);
    ASSERT_GE(agent.marks.size(), 4u) << "the corner, the point ahead, a second corner and the end";
    const Vector3 corner = agent.marks.front(), next = agent.marks[2];
    // Far from the corner, the destination is a point 100 units from the agent and not the corner
    // itself.
    EXPECT_NEAR(Distance(agent.destinations.back(), agent.position), 100, 0.1);
    // Three units away, the corner itself becomes the destination. The second frame shows that
    // being near does not move the agent on to the next corner.
    agent.position = corner + Vector3(3, 0, 0);
    for (int frame = 0; frame < 2; ++frame) {
        agent.marks.clear();
        processor.Update(0.1f);
        EXPECT_THAT(agent.destinations.back(), IsAt(corner));
        EXPECT_EQ(processor.State(), "Steer");
        EXPECT_THAT(agent.marks.front(), IsAt(corner));
        EXPECT_THAT(agent.marks[2], IsAt(next)) << "the others are never approached";
    }
    // Tidies up and at the same time sets the stage for the last case, in which no destination may
    // be given.
    NAVMeshSystem::RemoveNAVMeshData(StillAgent::SceneId);
    agent.destinations.clear();
    processor.ChangeState("Steer");
    processor.Update(0.1f);
    EXPECT_THAT(agent.destinations, testing::IsEmpty()) << "there is no way";
}

TEST(TurnTest, ReckonsWithAngles) {
    // These angles start at the x axis and grow towards z: (0, 0, 1) is 90, and (0, 0, -1) is 270
    // rather than -90.
    EXPECT_FLOAT_EQ(Turn::GetVectorYawAngle({0, 0, -1}), 270);
    EXPECT_FLOAT_EQ(Turn::GetVectorYawAngle({1, 0, 0}), 0);
    // Whole turns are dropped and the sign is kept: -400 + 360 = -40.
    EXPECT_FLOAT_EQ(Turn::FilterAngle(-400), -40);
    EXPECT_FLOAT_EQ(Turn::FilterAngle(360), 0);
    EXPECT_THAT(Turn::GetDirectionFromAngle(90), IsAt(Vector3(0, 0, 1)));
    for (const auto& [length, expected] : {std::pair(2.0f, 0.5f), {8.0f, 8.0f}}) {
        Vector3 vector(length, 0, 0);
        Turn::TruncateScale(vector, 4);
        EXPECT_FLOAT_EQ(vector.x, expected);
    }
}

}  // namespace
}  // namespace CrowdBehavior
