/*
 * Checks where shots land on a ship: on a few fixed points inside its explosion area, or on a root
 * when the area is empty. Points are relative to the ship's place but turned with it, which is why
 * the ships stand away from the origin.
 */
#include "battle/scene/views/weapons/MissileTarget.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "engine/TestWorld.h"

namespace {

struct MissileTargetTest : testing::Test, Engine::TestWorld {
    MissileTarget& Make(Engine::Vector3 size) {
        auto& target = Engine::SceneObject::Create("Ship").Add<MissileTarget>();
        target.GetTransform().SetPosition({50, 0, 80});
        target.explosionArea = Engine::Bounds{{0, 1, 0}, size};
        return target;
    }
};

TEST_F(MissileTargetTest, ShotsLandOnTheSameFewPointsOfEveryShip) {
    MissileTarget &first = Make({2, 1, 10}), &second = Make({2, 1, 10});
    std::set<float> heights;
    for (int shot = 0; shot < 15; ++shot) {
        const Engine::Vector3 point = first.GetRandomAttackTargetInArea(1);
        EXPECT_LT(Distance(point, second.GetRandomAttackTargetInArea(1)), 1e-4f);
        // The limits are 0.8 of half the size around the centre: 0.8 for a width of 2, 0.4 for a
        // height of 1 and 4 for a length of 10.
        EXPECT_LE(std::abs(point.x), 0.8f);
        EXPECT_LE(std::abs(point.y - 1), 0.4f);
        EXPECT_LE(std::abs(point.z), 4);
        // Rounded to thousandths, so that a point that comes up again counts once.
        heights.insert(std::round(point.y * 1000));
    }
    EXPECT_EQ(heights.size(), 5u);
    for (int shot = 0; shot < 100; ++shot) heights.insert(std::round(first.GetRandomAttackTargetInArea(0).y * 1000));
    EXPECT_EQ(heights.size(), 5u);
}

TEST_F(MissileTargetTest, TheAreaTurnsWithTheShip) {
    MissileTarget &ahead = Make({0, 0, 10}), &across = Make({0, 0, 10});
    across.GetTransform().SetEulerAngles({0, 90, 0});
    const Engine::Vector3 point = ahead.GetRandomAttackTargetInArea(1), turned = across.GetRandomAttackTargetInArea(1);
    // With a point in the middle the turn would prove nothing.
    EXPECT_NE(point.z, 0);
    EXPECT_NEAR(turned.x, point.z, 1e-4f);
    EXPECT_NEAR(turned.z, 0, 1e-4f);
}

TEST_F(MissileTargetTest, WithoutAnAreaTheyLandOnTheRoot) {
    MissileTarget& target = Make({});
    // Without a root the answer is zero, not the centre of the empty area at height 1.
    EXPECT_EQ(target.GetRandomAttackTargetInArea(0), Engine::Vector3());
    auto& bridge = Engine::SceneObject::Create("Bridge", &target.GetObject()).GetTransform();
    bridge.SetLocalPosition({0, 3, 1});
    target.targetRoot = bridge;
    EXPECT_LT(Distance(target.GetRandomAttackTargetInArea(0), Engine::Vector3(0, 3, 1)), 1e-4f);
}

}  // namespace
