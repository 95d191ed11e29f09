/*
 * Checks the mesh of a radar map, which has a centre and one corner for each value, placed along
 * that value's angle. The fixture gives the map four angles a quarter turn apart and reads the
 * corners back as whole numbers. Values are set at once or grow from the centre over time.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/UiWorld.h"
#include "ui/images/RadarMap.h"

namespace {

using testing::ElementsAre;

class RadarMapTest : public testing::Test {
protected:
    RadarMapTest() {
        Engine::SceneObject::Assembly assembly("map", &world.canvas);
        map = &assembly.Root().Add<RadarMap>();
        map->GetRect().SetSizeDelta({10, 10});
        // Removes whatever angles are there already, so that exactly four remain.
        map->PropAngles.Resize(0);
        for (const float angle : {0.0f, 90.0f, 180.0f, 270.0f}) map->PropAngles.Add() = angle;
        Engine::WriteField(*map, "_autoResize", Engine::Value(true));
    }
    /// The corners, rounded.
    std::vector<std::pair<int, int>> Corners() const {
        std::vector<std::pair<int, int>> corners;
        for (const Engine::UiVertex& vertex : map->Mesh().vertices)
            corners.emplace_back(std::lround(vertex.position.x), std::lround(vertex.position.y));
        // The first vertex is the centre and no corner.
        corners.erase(corners.begin());
        return corners;
    }

    Engine::UiWorld world;
    RadarMap* map;
};

TEST_F(RadarMapTest, EachValueHasItsCorner) {
    map->SetPropList(std::vector<float>{100, 50, 0, 200});
    // Angles run from the top to the left: 0 is up, 90 left, 180 down and 270 right. Each corner
    // lies at half its value here, so 50 at 90 degrees gives (-25, 0).
    EXPECT_THAT(Corners(), ElementsAre(std::pair(0, 50), std::pair(-25, 0), std::pair(0, 0), std::pair(100, 0)));
    // A fan around vertex 0, whose last triangle closes the ring from corner 4 back to corner 1.
    EXPECT_THAT(map->Mesh().triangles, ElementsAre(0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 1));
    // Two values for four angles are refused, and the corners stay as they were.
    EXPECT_THROW(map->SetPropList(std::vector<float>{1, 2}), std::invalid_argument);
    EXPECT_EQ(Corners().back(), std::pair(100, 0));
    map->GetRect().SetSizeDelta({20, 20});
    EXPECT_EQ(Corners().front(), std::pair(0, 2)) << "it begins anew";
}

TEST_F(RadarMapTest, GrowsFromTheCentre) {
    map->PlayAnimation(std::vector<float>{100, 100, 100, 100}, 0.3f);
    EXPECT_EQ(Corners().front(), std::pair(0, 0));
    world.Step(0.15);
    // Half of the 0.3 seconds gives half of the final 50. The next step goes beyond the end, and
    // the corner stops at 50.
    EXPECT_EQ(Corners().front(), std::pair(0, 25));
    world.Step(0.2);
    EXPECT_EQ(Corners().front(), std::pair(0, 50));
}

}  // namespace
