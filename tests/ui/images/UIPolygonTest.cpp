/*
 * Checks the fan of triangles that shows a list of values as distances from a middle point, and
 * the component that shows sprites in turn. The polygon tests set values, let the test world's
 * clock run where something grows, and then read the mesh back. The sprite test reads the name of
 * the sprite on show after each step of the clock.
 */
#include "ui/images/UIPolygonSample.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/UiWorld.h"
#include "ui/images/UISpriteAnimation.h"

namespace {

class UIPolygonTest : public testing::Test {
protected:
    /// The distance of a corner from the middle.
    float Corner(std::size_t index) {
        // Vertex 0 is the middle, so corner 0 is vertex 1; at() throws where a corner is missing.
        const Engine::Vector3& point = polygon.Mesh().vertices.at(index + 1).position;
        return std::hypot(point.x, point.y);
    }

    Engine::UiWorld world;
    // The rect is 200 by 200, so a value of 1 puts a corner 100 from the middle.
    UIPolygon& polygon = world.Make<UIPolygon>("polygon", {{0, 0}, {200, 200}});
};

TEST_F(UIPolygonTest, HasACornerForEachValue) {
    polygon.SetPropList({1, 1, 1, 1, 1});
    const auto& vertices = polygon.Mesh().vertices;
    EXPECT_NEAR(vertices.at(1).position.x, 0, 0.01);
    EXPECT_NEAR(vertices.at(1).position.y, 100, 0.01);
    EXPECT_LT(vertices.at(2).position.x, 0) << "the next ones follow counter-clockwise";
    for (std::size_t i = 0; i < 5; ++i) EXPECT_NEAR(Corner(i), 100, 0.01);
    // Vertex 0 is in each triangle, and the last one closes the ring by going back to vertex 1.
    EXPECT_THAT(polygon.Mesh().triangles, testing::ElementsAre(0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 1));

    polygon.SetPropList({0, 0.5f, 1, 0, 0, 0});
    EXPECT_EQ(polygon.Mesh().vertices.size(), 7u);
    EXPECT_NEAR(Corner(0), 0, 0.01);
    EXPECT_NEAR(Corner(1), 50, 0.01);
    // With six values the third corner lies at 2 * 60 = 120 degrees, and 100 * cos(120) = -50.
    EXPECT_NEAR(polygon.Mesh().vertices.at(3).position.y, -50, 0.01) << "120 degrees from the first";
    polygon.SetPropList({});
    EXPECT_TRUE(polygon.Mesh().vertices.empty());
}

TEST_F(UIPolygonTest, GrowsFromItsMiddle) {
    polygon.SetPropList({1, 1, 1});
    polygon.PlayAnimation(0.8f);
    world.Skip(0.4, 0.1);
    EXPECT_NEAR(Corner(0), 50, 0.01);
    // New values show with the next step and do not start the growth again: at 0.6 of 0.8 seconds,
    // 100 * 0.5 * 0.75 = 37.5.
    polygon.SetPropList({0.5f, 1, 1});
    EXPECT_NEAR(Corner(0), 50, 0.01);
    world.Step(0.2);
    EXPECT_NEAR(Corner(0), 37.5, 0.01);
    world.Step(0.3);
    EXPECT_NEAR(Corner(1), 100, 0.01);
    EXPECT_EQ(polygon.Status(), UIPolygon::AnimationStatus::FINISH);
}

TEST_F(UIPolygonTest, ASampleLeavesMissingValuesAtZero) {
    polygon.GetObject().Add<UIPolygonSample>().ValueArray = std::vector<float>{0.5f};
    world.Step();
    EXPECT_NEAR(Corner(0), 50, 0.01);
    EXPECT_NEAR(Corner(4), 0, 0.01);
}

TEST(UISpriteAnimationTest, ShowsOneSpriteAfterAnother) {
    Engine::UiWorld world;
    auto& animation = world.Make<UISpriteAnimation>("animation", {});
    UISpriteAnimation::Sprites sprites;
    for (const char* name : {"a", "b", "c"}) sprites.emplace_back(std::make_shared<Engine::Sprite>())->name = name;
    animation.sprites = sprites;
    const auto play = [&](int frames, double seconds) {
        std::string shown;
        for (int i = 0; i < frames; ++i) {
            // The name is read after the step, so the first one in "bcabc" is b, not a.
            world.Step(seconds);
            shown += animation.Get<Engine::Image>()->GetSprite()->name;
        }
        return shown;
    };
    EXPECT_EQ(play(5, 0.05), "bcabc") << "it falls behind, but leaves out none";
    animation.ChangeSprites({sprites[2], sprites[0]});
    EXPECT_EQ(play(1, 0.1), "c");
    animation.loop = false;
    // Without the loop it stays on the last sprite, here a.
    EXPECT_EQ(play(4, 0.4), "aaaa");
    animation.SetEnabled(false);
    animation.SetEnabled(true);
    EXPECT_EQ(play(1, 0.01), "c") << "it starts again from the first";

    auto& empty = world.Make<UISpriteAnimation>("empty", {});
    world.Step();
    EXPECT_FALSE(empty.IsEnabled());
}

}  // namespace
