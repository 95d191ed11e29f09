/*
 * Checks how a boat finds its way along a path of nodes, from the angle helpers up to two rounds
 * of each lane of the port. Voyage does the work of the system's worker on the test's own thread,
 * so the results do not depend on timing. Each Step runs the logic and then the physics of one
 * WindingSystem::Frame. The root picks the node that follows, and the bot steers the boat there
 * and changes its currentNode on arrival.
 */
#include "base/scene/ambience/WindingRoot.h"

#include <gmock/gmock.h>

#include "base/scene/ambience/AmbienceWorld.h"
#include "base/scene/ambience/WindingBot.h"
#include "base/scene/ambience/WindingShipController.h"
#include "base/scene/ambience/WindingSystem.h"
#include "base/scene/ambience/WindingUtility.h"
#include "base/scene/ambience/WorkerAction.h"
#include "engine/motion/ParticleSystem.h"

namespace {

using Engine::SceneObject;
using Engine::Vector3;

/// One boat that the test steers by itself, step by step.
struct Voyage {
    Voyage(const WindingBugSetting& setting, Engine::Transform& path) : root(path) {
        root.Add(bot = std::make_shared<WindingBot>(setting, root, &boat));
    }
    /// Answers the speed.
    float Step() {
        // The speed is taken from the distance really sailed: 0.08 in a Frame of 0.04 seconds is
        // 2.
        const Vector3 before = boat.Position();
        root.LogicUpdate(WindingSystem::Frame);
        root.PhysicalUpdate();
        return std::sqrt(WindingUtility::DistanceSqr(before, boat.Position())) / WindingSystem::Frame;
    }
    // Gives up after 5000 steps, so that a boat that never arrives fails the test instead of
    // hanging it.
    bool SailToNextNode() {
        const IWindingNode* const left = bot->currentNode;
        for (int step = 0; step < 5000 && bot->currentNode == left; ++step) Step();
        return bot->currentNode != left;
    }

    WindingRoot root;
    Engine::Transform& boat = SceneObject::Create("Boat").GetTransform();
    std::shared_ptr<WindingBot> bot;
};

TEST(WindingUtility, AnglesRunFromXTowardsZ) {
    // Height does not count, and a point right above gives 0. The third quarter goes on to 225
    // instead of -135, while straight down z is -90 and not 270.
    const std::pair<Vector3, float> cases[] = {{{0, 9, 0}, 0},    {{2, 0, 2}, 45},    {{0, 0, 1}, 90},
                                               {{-1, 0, 0}, 180}, {{-1, 0, -1}, 225}, {{0, 0, -1}, -90}};
    for (const auto& [to, angle] : cases) EXPECT_NEAR(WindingUtility::CalculateAngle({}, to), angle, 0.001f);
    // The line runs along z = 1. A greater z gives 1, a smaller one -1, and a point on the line
    // itself counts as 1.
    for (const auto& [z, side] : {std::pair{2.0f, 1}, {1.0f, 1}, {0.0f, -1}})
        EXPECT_EQ(WindingUtility::CalculatePointSide({1, 0, 1}, {5, 0, 1}, {9, 0, z}), side);
    // The short way from 350 to 30 passes 360, so the end is 390 and the middle 370, which is not
    // wrapped.
    EXPECT_FLOAT_EQ(WindingUtility::LerpAngle(350, 30, 0.5f), 370);
    // Clockwise the angle falls: from 350 down to 30 it is 320 degrees, and half of that leads to
    // 190.
    EXPECT_FLOAT_EQ(WindingUtility::ClockWiseAngle(350, 30, 0.5f, true), 190);
}

TEST(WindingRoot, WaysAreTakenByTurnsAndADeadEndLeadsBack) {
    AmbienceWorld world;
    SceneObject& path = SceneObject::Create("Path");
    WindingNode &from = world.AddNode(&path, {}), &fork = world.AddNode(&path, {}), &left = world.AddNode(&path, {}),
                &right = world.AddNode(&path, {}), &stranger = world.AddNode(nullptr, {});
    for (WindingNode* const next : {&left, &right}) fork.nextNodes.Add() = next;
    left.nextNodes.Add() = fork;
    // A hidden node remains a way to sail, so it still gets its turn below.
    right.GetObject().SetActive(false);
    WindingRoot root(path.GetTransform());

    for (const IWindingNode* const expected : {&left, &right, &left})
        EXPECT_EQ(root.GetSortedNode(&fork, &from), expected);
    // After left, right, left it would be right's turn, but the boat comes from there, so left is
    // given again.
    EXPECT_EQ(root.GetSortedNode(&fork, &right), &left) << "never back while there is another way";
    EXPECT_EQ(root.GetSortedNode(&left, &fork), &fork);
    // This node has no next nodes at all, so the boat is sent back to where it came from. The
    // stranger is no child of the path and gives null.
    EXPECT_EQ(root.GetSortedNode(&right, &fork), &fork);
    EXPECT_EQ(root.GetSortedNode(&stranger, &fork), nullptr);
}

TEST(WindingBot, SpeedsUpBrakesWaitsAndSetsOutAgain) {
    AmbienceWorld world;
    WindingBugSetting setting;
    setting.brakeRange = 60;
    setting.hasReachedEvent = true;
    Engine::Transform& path = world.AddRing({{0, 0, 0}, {200, 8, 0}});
    path.Child(1)->Get<WindingNode>()->action = WindingAction::Idle;
    Voyage voyage(setting, path);
    auto& sparks = voyage.boat.GetObject().Add<Engine::ParticleSystem>();
    sparks.Stop();
    voyage.boat.GetObject().Add<WorkerAction>().laser = sparks;

    float speed = 0;
    for (int step = 0; step < 250; ++step) speed = voyage.Step();
    // The numbers fit a gain of 0.3 a second: 250 steps of 0.04 are 10 seconds and give 3. After
    // the rest further down, one step adds 0.012 to 2, hence 2.012.
    EXPECT_NEAR(speed, 3, 0.01f);
    while (voyage.boat.Position().x < 99.5f) speed = voyage.Step();
    EXPECT_NEAR(speed, 5, 0.01f);
    // The nodes lie 200 apart with a climb of 8, so halfway the height is about 4.
    EXPECT_NEAR(voyage.boat.Position().y, 4, 0.02f);
    EXPECT_NEAR(voyage.boat.Forward().x, 1, 0.001f);
    while (voyage.boat.Position().x < 198) speed = voyage.Step();
    EXPECT_NEAR(speed, 2, 0.01f);

    EXPECT_FALSE(sparks.IsPlaying());
    ASSERT_TRUE(voyage.SailToNextNode());
    EXPECT_TRUE(sparks.IsPlaying());
    // 13 to 25 steps of 0.04 make a rest of about 0.5 to 1 second. The limit of 100 ends the loop
    // if the boat stays where it is.
    int waited = 1;
    while ((speed = voyage.Step()) == 0 && waited < 100) ++waited;
    EXPECT_THAT(waited, testing::AllOf(testing::Ge(13), testing::Le(25)));
    EXPECT_NEAR(speed, 2.012f, 0.003f);
    EXPECT_TRUE(voyage.SailToNextNode());
}

TEST(WindingBot, IsDrawnBackOntoItsLeg) {
    AmbienceWorld world;
    const auto offsetHalfway = [&](float dragRange) {
        WindingBugSetting setting;
        setting.dragRange = dragRange;
        setting.accelerate = 100;
        // It starts facing +x, and swings out as it turns to +z.
        Voyage voyage(setting, world.AddRing({{0, 0, 0}, {0, 0, 100}}));
        for (int step = 0; step < 1000 && voyage.boat.Position().z < 50; ++step) voyage.Step();
        // The leg runs along x = 0, so x alone tells how far the boat is off it.
        return std::abs(voyage.boat.Position().x);
    };
    EXPECT_LT(offsetHalfway(20), offsetHalfway(1e6f) / 10);
}

TEST(WindingBot, OutlivesItsNodesAndReportsOneOfAnotherPath) {
    AmbienceWorld world;
    WindingBugSetting setting;
    SceneObject& path = SceneObject::Create("Path");
    // The next node has no parent. The boat can sail to it, but the root finds no way on from
    // there and complains.
    world.AddNode(&path, {}).nextNodes.Add() = world.AddNode(nullptr, {3, 0, 0});
    Voyage voyage(setting, path.GetTransform());
    ASSERT_TRUE(voyage.SailToNextNode());
    EXPECT_THAT(world.complaints, testing::ElementsAre(testing::HasSubstr("GetSortedNode fail From: Node To: Node")));

    Engine::Transform& ring = world.AddRing({{0, 0, 0}, {9, 0, 0}});
    Voyage orphan(setting, ring);
    ring.GetObject().DestroyNow();
    world.Step();
    for (int step = 0; step < 500; ++step) orphan.Step();
    // The boat set out 9 away from this point, so ending within 5 of it shows that it went on to
    // the remembered place.
    EXPECT_LT(Distance(orphan.boat.Position(), Vector3(9, 0, 0)), 5);
}

TEST(WindingBot, SailsEveryLaneOfThePortTwiceWithoutCirclingOrHittingTheWall) {
    AmbienceWorld world;
    const auto ambience = world.Content("Ambience");
    const auto& system = *ambience->Prototype().GetInChildren<WindingSystem>(Engine::Inactive::Include);
    for (const char* const name : {"Basin", "Gate", "Offing", "Area2", "Area3", "Area4"}) {
        SCOPED_TRACE(name);
        SceneObject& lane = world.Content(std::string("Lanes/") + name)->Instantiate();
        const WindingBugSetting* const setting =
            system.GetBugSetting(lane.Get<WindingShipController>()->shipSettings[0]->windingSettingName);
        ASSERT_TRUE(setting && setting->template_.Get());
        Voyage voyage(*setting, lane.GetTransform());
        for (int leg = 0; leg < 2 * lane.GetTransform().ChildCount(); ++leg) {
            const IWindingNode* const from = voyage.bot->currentNode;
            // A leg may take one and a half times its straight length plus 3, so 33 for a leg of
            // 20. The length of each step is taken off, and a circling boat uses it up.
            float allowed = 1.5f * Distance(voyage.boat.Position(), voyage.bot->nextNode->GetPosition()) + 3;
            while (voyage.bot->currentNode == from) {
                ASSERT_GT(allowed -= voyage.Step() * WindingSystem::Frame, 0) << "after " << from->name();
                const Vector3 place = voyage.boat.Position();
                // The wall lies along z = -25 between x = -22 and 22, with an opening of 1.5 to
                // either side of x = 0. A boat within 2 of it has to be in that opening.
                const bool isAtWall = std::abs(place.z + 25) < 2 && std::abs(place.x) < 22;
                ASSERT_TRUE(!isAtWall || std::abs(place.x) < 1.5f) << place.x << " " << place.z;
            }
        }
    }
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
