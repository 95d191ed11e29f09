/*
 * Plays a crowd group with its agents and checks where they stand, how they follow a click and
 * what goes when the group goes. A click moves the group and with it the slots, and the agents
 * then travel after them over the navigation mesh. The gap between agents and slots therefore
 * tells how far a move has come. Two tests build their own objects in code to reach cases that the
 * scene does not have.
 */
#include "tools/prototypes/crowd/CrowdGroup.h"

#include "battle/navigation/NAVMeshSystem.h"
#include "engine/view/MeshRenderer.h"
#include "tools/prototypes/PrototypeScene.h"
#include "tools/prototypes/crowd/RecastCrowdAgentTester.h"

namespace {

using Engine::Vector3;

// The id of the mesh that must disappear together with the group.
constexpr int CrowdScene = 1000;

class CrowdGroupTest : public PrototypeScene {
protected:
    std::vector<RecastCrowdAgentTester*> Agents() { return world.GetScenes().FindAll<RecastCrowdAgentTester>(); }
    /// The largest distance between an agent and its slot.
    float Distance() {
        // Without agents this stays 0 and would pass any upper bound, so count the agents first.
        float largest = 0;
        for (const auto* const agent : Agents())
            largest = std::max(largest, Engine::Distance(agent->GetSelfPosition(), agent->GetTargetPosition()));
        return largest;
    }
};

TEST_F(CrowdGroupTest, AShortClickLeadsAllAgentsToTheirSlots) {
    Load("CrowdTest");
    ASSERT_EQ(Agents().size(), 5u);
    EXPECT_LT(Distance(), 1) << "they begin there";
    const auto& group = Find<CrowdGroup>();

    // Held for 0.7 seconds instead of the usual 0.1; the limit for a click lies between the two.
    Click({10, 0, -20}, 0.7);
    EXPECT_EQ(group.GetTransform().Position(), Vector3()) << "so long a press is no click";
    Click({10, 0, -20});
    EXPECT_LT(Engine::Distance(group.GetTransform().Position(), {10, 0, -20}), 0.1f);
    // The group jumps at once while the agents have hardly left, so a wide gap proves that the
    // click was taken.
    EXPECT_GT(Distance(), 15);
    world.Skip(10);
    EXPECT_LT(Distance(), 1.5f);
    const auto agents = Agents();
    // With b below a, each pair is compared once: 5 agents make 10 pairs.
    for (std::size_t a = 0; a < agents.size(); ++a)
        for (std::size_t b = 0; b < a; ++b)
            EXPECT_GT(Engine::Distance(agents[a]->GetSelfPosition(), agents[b]->GetSelfPosition()), 1);
}

TEST_F(CrowdGroupTest, TakesMeshAndAgentsAlong) {
    Load("CrowdTest");
    int ends = 0;
    CrowdGroup::ResetNAVDebugInfoEvent().Add(Engine::Callback<void()>::Unowned([&ends] { ++ends; }));
    auto& group = Find<CrowdGroup>();
    const int obstacle = NAVMeshSystem::AddCylinderObstacle(CrowdScene, {0, 0, 0}, 1, 1);
    ASSERT_GE(obstacle, 0);
    // Handed to the group through its field, so that its destruction also runs with an obstacle in
    // place.
    Engine::SetField(group, "_obstacleID", Engine::Value(std::int64_t(obstacle)));
    // Takes effect at once, so the checks below need no frame in between.
    group.GetObject().DestroyNow();
    EXPECT_TRUE(Agents().empty());
    EXPECT_FALSE(NAVMeshSystem::CheckIsValidPoly(CrowdScene, {0, 0, -20}, 1));
    EXPECT_EQ(ends, 1);
}

TEST_F(CrowdGroupTest, ASingleAgentStandsInTheMiddle) {
    Load("EmptyScene");
    {
        const Engine::SceneObject::Assembly assembly("Group");
        Engine::SceneObject::Create("Slot_Left", &assembly.Root());
        // Away from the origin, so that an agent standing at the group itself or at the left slot
        // would fail the test.
        Engine::SceneObject::Create("Slot_Center", &assembly.Root()).GetTransform().SetLocalPosition({3, 0, -20});
        auto& group = assembly.Root().Add<CrowdGroup>();
        // Both fields are set before the first frame runs, so the group finds them when it starts.
        Engine::SetField(group, "_onlyone", Engine::Value(true));
        Engine::SetField(group, "_destTemplate", Engine::Value(std::string("Editors/Prototypes/CrowdFloat")));
    }
    world.Skip(0.5);
    ASSERT_EQ(Agents().size(), 1u);
    EXPECT_LT(Engine::Distance(Agents()[0]->GetSelfPosition(), {3, 0, -20}), 0.1f);
}

TEST_F(CrowdGroupTest, AnAgentIsAsWideAsItsMeshAtItsLargest) {
    auto& object = Engine::SceneObject::Create("Agent");
    const auto mesh = std::make_shared<Engine::Mesh>();
    mesh->bounds.size = {1, 3, 1};
    object.Add<Engine::MeshRenderer>().mesh = mesh;
    object.GetTransform().SetLocalScale({2, 1, 1});
    const auto& agent = object.Add<RecastCrowdAgentTester>();
    world.Step();
    world.Step();
    // The largest side, 3 in y, times the largest scale, 2 in x, gives 6, although the two belong
    // to different axes.
    EXPECT_FLOAT_EQ(agent.GetAgentCrowdRadius(), 6);
    // Its length is 5: a limit of 10 leaves it alone, a limit of 1 shortens it to (0.6, 0, 0.8).
    Vector3 velocity(3, 0, 4);
    RecastCrowdAgentTester::TruncateScale(velocity, 10);
    EXPECT_EQ(velocity, Vector3(3, 0, 4));
    RecastCrowdAgentTester::TruncateScale(velocity, 1);
    EXPECT_NEAR(Length(velocity), 1, 1e-5);
}

}  // namespace
