/*
 * Rocks are placed at chosen cells around a moving camera, and after each frame the test reads
 * which of their renderers are enabled. The result is a string with one character for each rock,
 * in the order of the places, so that a failure shows the whole pattern.
 */
#include "render/grid/GridPartitionProcessor.h"

#include "engine/view/MeshRenderer.h"
#include "render/camera/CameraWorld.h"

namespace {

TEST(GridPartitionProcessor, ShowsTheCellsAroundTheCameraAndNoneBeyondTheEdge) {
    CameraWorld world;
    // Cells are 44 wide, from -1100 on. The last two follow each other by index, on opposite edges.
    const std::vector<Engine::Vector2> places{{-50, 0},  {-10, -10}, {50, 80},   {100, 0},
                                              {5000, 0}, {1090, 0},  {-1090, 50}};
    std::vector<Engine::Renderer*> rocks;
    for (const Engine::Vector2 place : places) {
        Engine::SceneObject& rock = Engine::SceneObject::Create("Rock");
        rock.tag = "ConvertGridMap";
        rock.GetTransform().SetPosition({place.x, 0, place.y});
        rocks.push_back(&rock.Add<Engine::MeshRenderer>());
    }
    Engine::SceneObject::Create("Grid").Add<GridPartitionProcessor>();

    // At x = 0 the camera is in column 1100 / 44 = 25, so columns 24 to 26 show: -10 is in column
    // 24 and 50 in 26, but -50 is in 23. The rock at 5000 lies outside the grid and stays visible
    // throughout. At 1e30 the camera itself is outside, and no cell is shown.
    for (const auto& [x, expected] : {std::pair{0.0f, "-xx-x--"},
                                      {10.0f, "-xx-x--"},
                                      {50.0f, "--xxx--"},
                                      {1090.0f, "----xx-"},
                                      {1e30f, "----x--"},
                                      {-1090.0f, "----x-x"}}) {
        world.eye.SetPosition({x, 30, 0});
        world.Step();
        std::string shown;
        for (const auto* const rock : rocks) shown += rock->IsEnabled() ? 'x' : '-';
        EXPECT_EQ(shown, expected) << x;
    }
}

}  // namespace
