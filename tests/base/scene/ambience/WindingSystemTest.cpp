/*
 * Checks the system that makes boats, binds them to paths and moves them from a worker, while the
 * test changes the paths and switches the system off and on. AddSystem has to run before a test
 * uses the system pointer, which is null until then. The boats are children of the system, and one
 * taken off its path can stay there hidden, so BoatsAfter counts active children. The worker moves
 * boats in real time, whereas boats that are still to come follow the frames the test plays.
 */
#include "base/scene/ambience/WindingSystem.h"

#include <gmock/gmock.h>

#include "base/scene/ambience/AmbienceWorld.h"
#include "base/scene/ambience/WindingBot.h"
#include "base/scene/ambience/WindingShipController.h"

namespace {

using Engine::SceneObject;
using Engine::Vector3;
using testing::ElementsAre;
using testing::HasSubstr;

class WindingSystemTest : public testing::Test {
protected:
    /// Its boats sail 0.08 a step from the first step on.
    WindingSystem& AddSystem() {
        SceneObject& object = SceneObject::Create("System");
        // Inactive until the settings are filled in, so that the system wakes with them in place.
        object.SetActive(false);
        system = &object.Add<WindingSystem>();
        WindingBugSetting& boat = *system->settings.Add();
        boat.name = "Boat";
        boat.templatePath = WindingBugSetting::WindingTemplate("Boats/Boat");
        boat.template_ = world.Read(R"({"name": "Boat"})");
        // One step of 0.04 seconds would gain 40, far more than maxSpeed, so the boat does 2 *
        // 0.04 = 0.08 from the start.
        boat.accelerate = 1000;
        boat.maxSpeed = 2;
        object.SetActive(true);
        return *system;
    }
    int BoatsAfter(double seconds) {
        world.Skip(seconds, 0.05);
        return world.CountActiveChildren(*system);
    }
    /// Runs frames until the worker has moved the boat, and answers how far.
    float NextMoveOf(const Engine::Transform& boat) {
        const Vector3 before = boat.Position();
        world.PumpUntil([&] { return boat.Position() != before; });
        return Distance(before, boat.Position());
    }

    AmbienceWorld world;
    Engine::Transform& ring = world.AddRing({{50, 0, 0}, {50, 0, 50}, {0, 0, 0}});
    WindingSystem* system = nullptr;
};

TEST_F(WindingSystemTest, BoatsNeverCatchUpAndGoOnAfterARest) {
    const Engine::Transform& boat = *AddSystem().BindTarget("Boat", {}, ring)->Transform();
    EXPECT_NEAR(NextMoveOf(boat), 0.08f, 0.001f);
    // 200 milliseconds are worth five steps, so a worker that made up for lost time would move the
    // boat by about 0.4.
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    EXPECT_NEAR(NextMoveOf(boat), 0.08f, 0.001f);

    system->SetEnabled(false);
    system->SetEnabled(true);
    for (int step = 0; step < 2; ++step) EXPECT_NEAR(NextMoveOf(boat), 0.08f, 0.001f);
}

TEST_F(WindingSystemTest, TheBeginPointOnlyDecidesBetweenTheFirstAndTheLastNode) {
    AddSystem();
    // The ring's first node lies at x = 50 and its last at 0. A begin point right on the last node
    // gives that node both times, while 7 gives the first node and then the last.
    for (const auto& [beginX, startX] : {std::pair{0.0f, 0}, {0.0f, 0}, {7.0f, 50}, {7.0f, 0}})
        EXPECT_EQ(system->BindTarget("Boat", {beginX, 0, 0}, ring)->Transform()->Position(), Vector3(startX, 0, 0));
}

TEST_F(WindingSystemTest, BoatsComeOneByOneUntilThePathIsEmptied) {
    AddSystem().AddBugsOnRandomNode("Boat", &ring, 3, 1);
    // No frame has run since the request, yet the path already counts as bound. Emptying it now
    // must also call off the boats still to come.
    EXPECT_TRUE(system->IsBinded(ring));
    system->UnbindAll(&ring, true);
    EXPECT_EQ(BoatsAfter(2), 0);

    for (int request = 0; request < 2; ++request) system->AddBugsOnRandomNode("Boat", &ring, 3, 1);
    // Each request sends a boat a second: one each by 0.5 seconds and two each by 1.5, in spite of
    // the switch between. The third pair would be due soon after, so 0 boats 3 seconds later shows
    // that nothing is left waiting.
    EXPECT_EQ(BoatsAfter(0.5), 2);
    for (const bool isShown : {false, true}) system->GetObject().SetActive(isShown);
    EXPECT_EQ(BoatsAfter(1), 4);
    const Engine::Transform* const first = system->GetTransform().Child(0);
    system->UnbindAll(&ring, true);
    EXPECT_EQ(BoatsAfter(3), 0) << "both requests have ended";

    system->SetTargetBugsCount("Boat", {}, ring, 4, 0.1f);
    EXPECT_EQ(BoatsAfter(1), 4);
    EXPECT_THAT(std::vector(system->GetTransform().Children().begin(), system->GetTransform().Children().end()),
                testing::Contains(first));
    system->SetTargetBugsCount("Boat", {}, ring, 1, 0);
    EXPECT_EQ(BoatsAfter(0.1), 1);
    system->ClearAllData();
    EXPECT_EQ(BoatsAfter(0.1), 0);
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(WindingSystemTest, BadNamesAndPathsLeaveNoBoat) {
    Engine::Transform& dead = SceneObject::Create("Dead").GetTransform();
    world.AddNode(&dead.GetObject(), {});
    EXPECT_THROW(AddSystem().BindTarget("Raft", {}, ring), std::invalid_argument);
    system->AddBugsOnRandomNode("Raft", &ring, 1, 0);
    system->SetTargetBugsCount("Boat", {}, dead, 1, 0);
    system->AddBugsOnRandomNode("Boat", &dead, 5, 0);
    EXPECT_EQ(BoatsAfter(1), 0);
    // The list is compared whole and in order, so the request for five boats on the dead path may
    // complain once, not five times.
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("setting [Raft] not found"), HasSubstr("這個物件(Dead)"),
                                              HasSubstr("leads nowhere")));
}

TEST_F(WindingSystemTest, AnAreaWaitsForTheSystemAndSendsItsBoatsOnceByQuality) {
    auto& area = SceneObject::Create("Area").Add<WindingShipController>();
    // Just one of the two entries fits the quality in force; 4 boats would mean that both were
    // sent. The area exists before the system does, so its first sending has to wait.
    for (const auto level : {GameConfig::QuilityLevel::Good, GameConfig::QuilityLevel::Beautiful}) {
        auto& ships = *area.shipSettings.Add();
        ships.windingSettingName = "Boat";
        ships.windingRoot = ring;
        ships.count = 2;
        ships.quilityLevel = level;
    }
    AddSystem();
    EXPECT_EQ(BoatsAfter(0.5), 2);
    // Asking again while the boats are out may not double them.
    area.SendShips();
    EXPECT_EQ(BoatsAfter(0.5), 2);
    area.SetEnabled(false);
    EXPECT_EQ(BoatsAfter(0.5), 0);
    area.SetEnabled(true);
    EXPECT_EQ(BoatsAfter(0.5), 2);
}

// Above all for the thread sanitizer.
TEST_F(WindingSystemTest, FiveHundredBoatsWhilePathsChangeAndTheSystemIsSwitched) {
    AddSystem();
    std::deque<Engine::Transform*> paths;
    const auto addPath = [&] {
        // The nodes lie so close that boats reach one in every few steps.
        paths.push_back(&world.AddRing({{0, 0, 0}, {1.2f, 0, 0}, {1.2f, 0, 1.2f}}));
        paths.back()->Child(0)->Get<WindingNode>()->action = WindingAction::Idle;
        for (int boat = 0; boat < 50; ++boat) system->BindTarget("Boat", {}, *paths.back());
    };
    for (int path = 0; path < 10; ++path) addPath();
    const Engine::Transform& pacer = *system->BindTarget("Boat", {}, ring)->Transform();

    // The pacer sails a ring that the loop leaves alone, and so measures the worker's progress: x
    // = 2 takes at least 25 steps of 0.08. A fixed number of rounds would not show that the worker
    // ran in between.
    for (int round = 0; pacer.Position().x < 2; ++round) {
        ASSERT_LT(round, 20'000);
        // Each round empties the oldest path before destroying it, and a new path brings 50 boats.
        // Unbind then takes one boat off and BindTarget puts one on, so the total stays at 10 * 50
        // and the pacer, 501.
        system->UnbindAll(paths.front(), round % 2 == 0);
        paths.front()->GetObject().DestroyNow();
        paths.pop_front();
        addPath();
        system->Unbind(*paths.front(), true);
        system->BindTarget("Boat", {}, *paths.front());
        if (round % 40 == 39) {
            system->SetEnabled(false);
            world.Step();
            system->SetEnabled(true);
        }
        world.Step();
        std::this_thread::sleep_for(std::chrono::milliseconds(3));
    }
    EXPECT_EQ(BoatsAfter(0.1), 501);
    // Destroyed with its boats still bound, so that the shutdown meets the worker under full load.
    system->GetObject().DestroyNow();
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
