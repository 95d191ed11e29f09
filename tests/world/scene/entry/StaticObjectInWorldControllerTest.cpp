/*
 * Checks which scenery objects are active around the camera as it moves over a map divided into
 * cells. IslandWorld hands the map to the shared resource manager and sets up camera and scenery.
 * SeenFrom then moves the camera, sends its move event and collects the positions of the active
 * children. Init has to follow once the camera controller is set; without one nothing is shown.
 */
#include "world/scene/entry/StaticObjectInWorldController.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/template/Template.h"
#include "engine/view/Camera.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/WorldMapEvents.h"
#include "render/grid/MapData.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"

namespace {

using Engine::SceneObject;
using Engine::Vector3;

/// A map with an island in the middle of each cell of 150 × 80 tiles: 8 columns and 15 rows.
struct IslandWorld : Engine::TestWorld {
    IslandWorld() {
        island.name = "Island";
        auto map = std::make_shared<GridMap::MapData>();
        // The deleter does nothing because the template is a member of this world, so the pointer
        // must not be used once the world is gone.
        map->templates.push_back(std::shared_ptr<Engine::Template>(&island, [](auto*) {}));
        for (int z = 40; z < 1200; z += 80)
            for (int x = 75; x < 1200; x += 150)
                map->staticMapObject.push_back({"Island", {float(x), 0, float(z)}, {}});
        // No template has this name. It shares a cell with an island, so the count of 4 at the
        // corner also shows that nothing appears for it.
        map->staticMapObject.push_back({"Lost", {75, 0, 40}, {}});
        WorldSceneSharedResourceManager::Instance()->worldMapData = map;

        camera.mainCamera = camera.GetObject().Add<Engine::Camera>();
        camera.cameraTranslateTransform = camera.GetTransform();
        camera.GetTransform().SetEulerAngles({90, 0, 0});
        scenery.displayRange = Engine::Vector2{150, 80};
        scenery.precreateCount = 2;
    }
    /// Where islands are seen while the camera looks at this place.
    std::vector<Vector3> SeenFrom(Vector3 place) {
        camera.GetTransform().SetPosition(place + Vector3{0, 20, 0});
        auto move = WorldMapCameraMoveEvent::Allocate(&camera, std::nullopt);
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(std::move(move), true);
        std::vector<Vector3> seen;
        for (const Engine::Transform* const child : scenery.GetTransform().Children())
            if (child->GetObject().IsActive()) seen.push_back(child->Position());
        return seen;
    }

    Engine::Template island{SceneObject::Create("prototype")};
    WorldMapCameraController& camera = SceneObject::Create("camera").Add<WorldMapCameraController>();
    StaticObjectInWorldController& scenery = SceneObject::Create("scenery").Add<StaticObjectInWorldController>();
};

TEST(StaticObjectInWorldController, FillsTheCellsAroundTheViewWithTheSameObjects) {
    IslandWorld world;
    world.scenery.Init();
    EXPECT_TRUE(world.SeenFrom({600, 0, 600}).empty()) << "there is no camera yet";
    world.scenery.cameraController = world.camera;
    world.scenery.Init();
    // The cell looked at is shown with its neighbours as far as the map goes: 3 x 3 in the middle,
    // 2 x 3 at the right edge, 2 x 2 in the corner. At x = -400 the neighbours lie outside too.
    for (const auto& [place, count] : {std::pair(Vector3{10, 0, 10}, 4u),
                                       {Vector3{1199, 0, 600}, 6u},
                                       {Vector3{600, 0, 600}, 9u},
                                       {Vector3{-400, 0, 600}, 0u}})
        EXPECT_EQ(world.SeenFrom(place).size(), count) << place.x << " " << place.z;

    const auto before = world.SeenFrom({610, 0, 610});
    const auto made = world.scenery.GetTransform().Children().size();
    EXPECT_EQ(world.SeenFrom({740, 0, 630}), before) << "within a cell nothing changes";
    // 760 / 150 falls into column 5, while 610 and 740 are in column 4. One column of 3 islands
    // comes into view and another leaves, and the unchanged number of children shows that objects
    // are reused.
    const auto after = world.SeenFrom({760, 0, 630});
    EXPECT_EQ(std::ranges::count_if(after, [&](Vector3 place) { return std::ranges::count(before, place) == 0; }), 3);
    EXPECT_EQ(world.scenery.GetTransform().Children().size(), made);
}

}  // namespace
