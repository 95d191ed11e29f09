/*
 * Checks the walkers of the port: which nodes they may head for, how they move and carry, and how
 * they are hidden and reused. Buildings register groups of nodes under an area, an event names the
 * wanted areas in order of preference, and the manager's node map serves the first of them that
 * has a group. The tests reach the manager through the same events and then step the world until
 * the walkers have done something that can be measured.
 */
#include "base/scene/ambience/folk/FolkManager.h"

#include <gmock/gmock.h>

#include "base/scene/ambience/AmbienceWorld.h"
#include "base/scene/ambience/folk/BuildingFolkRouteInfo.h"
#include "base/scene/ambience/folk/BuildingFolkRouteLoader.h"
#include "base/scene/ambience/folk/FolkAgent.h"
#include "base/scene/ambience/folk/FolkEvents.h"
#include "base/scene/ambience/folk/FolkRegister.h"

namespace {

using Engine::SceneObject;
using Engine::Vector3;

TEST(FolkNodeMap, TheFirstWantedAreaWithAGroupGivesAllNodes) {
    AmbienceWorld world;
    WindingNode &quay = world.AddNode(nullptr, {}), &street = world.AddNode(nullptr, {}),
                &square = world.AddNode(nullptr, {});
    Folk::FolkNodeMap map;
    // Area 1 is registered twice under the same id, yet a single Unregister empties it below, so
    // repeated registrations do not add up.
    for (const int state : {1, 1, 2}) map.Register(state, 70, {quay});
    map.Register(2, 80, {street, square});
    EXPECT_EQ(map.GetNode(), nullptr) << "no area is wanted yet";

    // Area 3 has no group and is passed over, so area 1 is taken.
    map.Switch({3, 1, 2});
    EXPECT_EQ(map.State(), 1);
    EXPECT_EQ(map.GetNode(), &quay);
    map.Unregister(1, 70);
    EXPECT_EQ(map.State(), 2);
    std::set<WindingNode*> drawn;
    // Area 2 now offers three nodes from two groups. If the draws are even, 50 of them miss one of
    // the nodes about five times in a thousand million runs.
    for (int draw = 0; draw < 50; ++draw) drawn.insert(map.GetNode());
    EXPECT_THAT(drawn, testing::UnorderedElementsAre(&quay, &street, &square));

    map.UnregisterAll(80);
    // The count keeps the removed group's nodes until they are collected again.
    EXPECT_EQ(map.Count(), 3);
    map.CollectNodes();
    EXPECT_EQ(map.Count(), 1);

    map.Register(4, 90, {street});
    quay.GetObject().DestroyNow();
    // The only node of area 2 is destroyed but its group is still registered, so the map stays
    // there with nothing to give instead of moving on to area 4.
    map.Switch({2, 4});
    EXPECT_EQ(map.Count(), 0) << "a group without nodes still holds its area";
    // No wanted area has a group, so the former one is kept.
    map.Switch({5});
    EXPECT_EQ(map.State(), 2);
}

class FolkManagerTest : public testing::Test {
protected:
    FolkManagerTest() { manager._config = Folk::FolkManager::ConfigField(world.Folder + std::string("Folk.asset")); }
    ~FolkManagerTest() override { EXPECT_THAT(world.complaints, testing::IsEmpty()); }

    void WorkAt(Vector3 place, FolkArea area) {
        world.Deliver(Folk::FolkRegisterEvent::Register(int(area), 1, {world.AddNode(nullptr, place)}));
        world.Deliver(Folk::SwitchFolkArea::Get({area}));
    }
    FolkAgent& Spawn(Vector3 place) {
        const int before = world.CountActiveChildren(manager);
        world.Deliver(Folk::SpawnFolkOnPoint::Allocate(place));
        // The walker may appear some frames after the event, so the world is pumped until the
        // number of active children rises.
        EXPECT_TRUE(world.PumpUntil([&] { return world.CountActiveChildren(manager) > before; }));
        // Relies on active walkers standing before hidden ones among the children: with two
        // active, the new one is child 2.
        return *manager.GetTransform().Child(before)->Get<FolkAgent>();
    }
    /// Answers the seconds that it took, or the patience.
    float SecondsUntil(const std::function<bool()>& isOver, float frame = 1 / 60.0f) {
        float seconds = 0;
        // The condition is tested before each step, so one that already holds takes 0 seconds. The
        // limit of 30 makes a walker that is stuck fail its bound instead of hanging the test.
        for (; seconds < 30 && !isOver(); seconds += frame) world.Step(frame);
        return seconds;
    }

    AmbienceWorld world;
    Folk::FolkManager& manager = SceneObject::Create("Folk").Add<Folk::FolkManager>();
};

TEST_F(FolkManagerTest, AWalkerFliesToItsNodeAndCarriesPackagesByTurnsAtAnyFrameRate) {
    WorkAt({12, 1, 5}, FolkArea::Resource);
    // The times must hold at 12, 30 and 144 frames a second; at the slowest rate the tolerance of
    // 0.25 s is just three frames.
    for (const float frame : {1 / 12.0f, 1 / 30.0f, 1 / 144.0f}) {
        SCOPED_TRACE(frame);
        const FolkAgent& walker = Spawn({0, 1, 0});
        const auto at = [&] { return walker.GetTransform().Position(); };
        EXPECT_NEAR(SecondsUntil([&] { return at() != Vector3(0, 1, 0); }, frame), 1.1f, 0.25f);
        SecondsUntil([&] { return at().x > 9; }, frame);
        // Start and goal both lie at height 1, so this shows that the walker really flies.
        EXPECT_GT(at().y, 4);
        // The straight way of 12 by 5 has a length of 13, so its direction has an x of 12 / 13,
        // about 0.92.
        EXPECT_GT(walker.GetTransform().Forward().x, 0.9f);
        EXPECT_LT(SecondsUntil([&] { return at().y < 1.001f && Distance(at(), Vector3(12, 1, 5)) < 0.317f; }, frame),
                  9);

        EXPECT_NEAR(SecondsUntil([&] { return walker._packageGo->IsActive(); }, frame), 1.6f, 0.2f);
        EXPECT_NEAR(SecondsUntil([&] { return !walker._packageGo->IsActive(); }, frame), 2.2f, 0.25f);
        // Removes the walker, so the next frame rate starts with an empty manager.
        world.Deliver(Folk::SetFolkEvent::Allocate(0));
        EXPECT_EQ(manager.GetTransform().ChildCount(), 0);
    }
}

TEST_F(FolkManagerTest, ABuffMakesWalkersHurry) {
    WorkAt({100, 0, 0}, FolkArea::IdleArea);
    const FolkAgent& walker = Spawn({});
    const auto wayOfASecond = [&] {
        // Three seconds take the walker past its wait at the start and up to full speed. The node
        // is 100 away, so it is still travelling in both measurements.
        world.Skip(3, 1.0 / 60);
        const float before = walker.GetTransform().Position().x;
        world.Skip(1, 1.0 / 60);
        return walker.GetTransform().Position().x - before;
    };
    EXPECT_NEAR(wayOfASecond(), 3, 0.1f);
    EXPECT_FALSE(walker._speedUpGo->IsActive());

    const CommonUtility::EventSystem::SubscribableField<bool> buff(true);
    CommonUtility::EventSystem::PropertyManager::Instance().AddProperty(PropertyObserve::PropertyKey::WorkerSpeedUp,
                                                                        buff);
    EXPECT_NEAR(wayOfASecond(), 6, 0.1f);
    EXPECT_TRUE(walker._speedUpGo->IsActive());
    EXPECT_FALSE(walker._normalSpeedGo->IsActive());
    // A walker that comes while the buff is on must hurry from the start.
    EXPECT_TRUE(Spawn({}).IsFever());
}

TEST_F(FolkManagerTest, HiddenWalkersComeBackBeforeNewOnesAndWaitOutOfSightWithoutNodes) {
    world.Step();
    manager.SetEnabled(false);  // while the configuration loads
    manager.SetEnabled(true);
    const FolkAgent* const first = &Spawn({});
    Spawn({});
    manager.SetEnabled(false);
    // Sent while the manager is off. The total of two children further down shows that no walker
    // was made for it later.
    world.Deliver(Folk::SpawnFolkOnPoint::Allocate({}));
    EXPECT_EQ(world.CountActiveChildren(manager), 0);

    manager.SetEnabled(true);
    EXPECT_EQ(&Spawn({}), first);
    EXPECT_EQ(manager.GetTransform().ChildCount(), 2);
    world.Skip(2);
    // Without registered nodes a walker has nowhere to go and is put far below the ground.
    EXPECT_EQ(first->GetTransform().Position(), Vector3(0, -100, 0));
}

TEST_F(FolkManagerTest, EveryBuildingHasARouteWhoseOwnAreasLastAsLongAsItDoes) {
    const auto routes = Engine::AssetAt<BuildingFolkRouteInfo>(world.Folder + std::string("FolkRoutes.asset"));
    auto& loader = SceneObject::Create("Space").Add<BuildingFolkRouteLoader>();
    for (int building = 10001; building <= 10021; ++building) {
        // One loader takes all the routes in turn, so each new route has to replace the areas of
        // the one before it.
        loader.SetRouteBind(routes->GetFolkRouteBind(building));
        ASSERT_TRUE(loader.Register() && loader.Register()->Nodes().size() > 1) << building;
    }
    const auto settled = [&] {
        // The steps let the areas of a replaced route disappear before the nodes are counted.
        world.Step();
        world.Step();
        world.Deliver(Folk::SwitchFolkArea::Get({FolkArea::Research, FolkArea::Resource}));
        return manager.NodeMap().Count();
    };
    // Nothing is left in either wanted area, so the routes loaded earlier took their nodes with
    // them.
    EXPECT_EQ(settled(), 0);
    loader.SetRouteBind(routes->GetFolkRouteBind(10005));
    const FolkRegister* const laboratory = loader.Register();
    EXPECT_EQ(settled(), int(laboratory->Nodes().size()));

    const BuildingFolkRouteBind empty;
    for (const auto* const bind : {routes->GetFolkRouteBind(10005), routes->GetFolkRouteBind(7), &empty})
        loader.SetRouteBind(bind);
    // Neither the same route again nor the two unusable ones may replace the areas already
    // registered.
    EXPECT_EQ(loader.Register(), laboratory);
    // The two complaints are expected here and taken out, since the fixture's destructor fails on
    // any that remain.
    EXPECT_EQ(std::exchange(world.complaints, {}).size(), 2u);
    loader.Clear();
    EXPECT_EQ(settled(), 0);
}

}  // namespace
