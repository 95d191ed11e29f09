/*
 * Launches icons from one place to another and follows them through their bursts, their waypoints
 * and the states of their flight. The fixture keeps an inactive original, which the emission
 * copies for each icon, and finds the copies among the emission's children. Settings such as the
 * speed are therefore changed on the original before a launch. A separate test checks how an
 * effect finds its icon through the item and icon tables.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/types/Format.h"
#include "engine/ui/UiWorld.h"
#include "tables/TestConstants.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/ItemSettings.h"
#include "ui/effects/TraceEffect.h"
#include "ui/effects/TraceEmission.h"

namespace {

using testing::IsEmpty;

class TraceTest : public testing::Test {
protected:
    // No random spread, so that the waypoints can be compared exactly.
    TraceTest() {
        emission.original = original;
        emission.randomRange = 0;
    }
    static TraceObject& MakeOriginal() {
        Engine::SceneObject::Assembly assembly("icon");
        // Switched off before the component is added, so the original is inactive from the start.
        assembly.Root().SetActive(false);
        return assembly.Root().Add<TraceObject>();
    }
    std::vector<TraceObject*> Flying() const { return emission.GetObject().GetAllInChildren<TraceObject>(); }
    void Launch(int count) { emission.Play(from.GetTransform(), {90, 30}, count); }

    Engine::TestWorld world;
    TraceObject& original = MakeOriginal();
    TraceEmission& emission = Engine::SceneObject::Create("emission").Add<TraceEmission>();
    Engine::SceneObject& from = Engine::SceneObject::Create("from");
};

TEST_F(TraceTest, IconsStartInBurstsAndTakeStairs) {
    // Two icons start at once, two more in the next step and the fifth in the one after.
    Launch(5);
    EXPECT_EQ(Flying().size(), 2u);
    world.Step(0);
    EXPECT_EQ(Flying().size(), 4u);
    world.Step(0);
    const auto flying = Flying();
    ASSERT_EQ(flying.size(), 5u);
    const auto way = [&](int index) {
        std::string points;
        for (const Engine::Vector3& point : flying[std::size_t(index)]->waypoints)
            points += Core::Format("{0:0},{1:0} ", point.x, point.y);
        return points;
    };
    // The climb of 30 is split into stairs. One stair is a diagonal of 30 and a level stretch of
    // 60; two stairs are diagonals of 15 with level stretches of 30. Each further stair adds two
    // points, hence 8 for the third icon, and the fourth begins again with one stair.
    EXPECT_EQ(way(0), "0,0 30,30 90,30 90,30 ");
    EXPECT_EQ(way(1), "0,0 15,15 45,15 60,30 90,30 90,30 ");
    EXPECT_EQ(flying[2]->waypoints.size(), 8u);
    EXPECT_EQ(way(3), way(0));
}

TEST_F(TraceTest, AnIconGathersFliesLingersAndGoes) {
    original.moveSpeed = 10;
    from.GetTransform().SetPosition({10, 0});
    Launch(1);
    TraceObject& icon = *Flying()[0];
    int spawned = 0, dead = 0;
    icon.onSpawn.Add(&emission, [&] { ++spawned; });
    icon.onDead.Add(&emission, [&] { ++dead; });
    // Drives the icon by hand, frame by frame, so the length of each state can be counted exactly.
    const auto pass = [&](int steps) {
        for (int i = 0; i < steps; ++i) icon.OnFixedFrame();
        return icon.traceState.Get();
    };
    EXPECT_EQ(pass(1), TraceState::Initialize);
    EXPECT_EQ(pass(1), TraceState::Ready);
    EXPECT_EQ(spawned, 1);
    // With the pass that entered it, Ready lasts 42 frames; the next one starts the move.
    EXPECT_EQ(pass(41), TraceState::Ready);
    EXPECT_EQ(pass(1), TraceState::Move);
    EXPECT_EQ(pass(30), TraceState::Dead);
    EXPECT_EQ(icon.GetTransform().Position(), Engine::Vector3(90, 30));
    // A further frame in this state must not report the death again.
    EXPECT_EQ(pass(1), TraceState::Dead);
    EXPECT_EQ(dead, 1);
    EXPECT_EQ(pass(21), TraceState::Decay);
    pass(1);
    EXPECT_THAT(Flying(), IsEmpty());

    Launch(1);
    // Ends the flight early; the icon must still clear itself away.
    Flying()[0]->TraceEnd();
    world.Skip(0.5);
    EXPECT_THAT(Flying(), IsEmpty());

    // At zero speed the icon can't reach its target, so something other than arrival has to end
    // it.
    original.moveSpeed = 0;
    Launch(1);
    world.Skip(2);
    EXPECT_THAT(Flying(), IsEmpty()) << "nothing stays on its way for ever";
}

TEST(TraceEffectTest, ShowsTheIconOfAnItem) {
    Engine::UiWorld world;
    TableManager::TestTables tables;
    tables.Load<TableManager::IconResourcesSettings>("ID|Path", {"5|Icons/Coal"});
    tables.Load<TableManager::ItemSettings>("ItemID|IconResources", {"101|5"});
    auto& image = world.Make<Engine::Image>("image", {});
    auto& effect = image.GetObject().Add<TraceEffect>();
    Engine::WriteField(effect, "_image", Engine::ToValue(Engine::Ref<Engine::Image>(&image)));
    // Neither icon 3 nor item 102 has a row, and the image is left as it was. Item 101 leads to
    // icon 5 and its path, so the image is hidden while that loads.
    effect.SetIcon(3);
    effect.SetItemType(102);
    EXPECT_TRUE(image.IsEnabled()) << "there is no such item";
    effect.SetItemType(101);
    EXPECT_FALSE(image.IsEnabled()) << "its icon is on the way";
}

}  // namespace
