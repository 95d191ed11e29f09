/*
 * Checks two tools for those who build scenes: the record of an obstacle's place and size, and the
 * drawing of the navigable water. Both run in a TestWorld with real scene objects, where
 * components do their work only as the world steps or skips time. The second test reads the drawn
 * mesh back from the graphics service and compares its area with the sea that was loaded.
 */
#include "battle/navigation/TestSea.h"
#include "battle/navigation/authoring/NAVShower.h"
#include "battle/navigation/authoring/NAVloader.h"
#include "battle/navigation/authoring/ObstacleRecord.h"
#include "battle/navigation/authoring/ObstacleSettingRoot.h"
#include "engine/TestWorld.h"
#include "engine/render/Graphics.h"
#include "engine/view/MeshRenderer.h"

namespace Engine {
namespace {

TEST(ObstacleRecord, MeasuresItsObjectAsIfItWereNotTurned) {
    TestWorld world;
    SceneObject& root = SceneObject::Create("obstacles");
    root.Add<ObstacleSettingRoot>();
    root.GetTransform().SetLocalPosition({9, 9, 9});
    world.Step();

    SceneObject &rock = SceneObject::Create("rock", &root), &model = SceneObject::Create("model", &rock);
    auto& record = rock.Add<ObstacleRecord>();
    record.nowUseTemplatePath = "Rock.prefab";
    rock.GetTransform().SetPosition({10, 0, 20});
    rock.GetTransform().SetLocalEulerAngles({0, 90, 0});
    EXPECT_EQ(record.GetObstacleData().bounds.Get(), Bounds());

    const auto mesh = std::make_shared<Mesh>();
    mesh->bounds = {.center = {3, 1, 0}, .size = {2, 2, 2}};
    model.Add<MeshRenderer>().mesh = mesh;
    const ObstacleData data = record.GetObstacleData();
    // The mesh spans 2 to 4 in x, and the box also takes in the object's own origin, so it reaches
    // from 0 to 4 with its middle at 2. Had the quarter turn counted, x and z would have changed
    // places.
    EXPECT_EQ(data.bounds.Get(), (Bounds{.center = {2, 1, 0}, .size = {4, 2, 2}}));
    EXPECT_EQ(data.templateFullPath.Get(), "Rock.prefab");
    EXPECT_EQ(data.localPosition.Get(), Vector3(10, 0, 20));
    EXPECT_EQ(data.localRotation.Get(), Quaternion::Euler({0, 90, 0}));
}

TEST(NAVShower, DrawsTheWaterThatWasLoadedAndFollowsItsChanges) {
    TestWorld world;
    float area = 0;
    world.AddStep(Stage::Visibility, [&] {
        // The vertices are read as separate triangles, three at a time. Half the cross product's y
        // is the signed area seen from above, so triangles facing down would lower the sum.
        const std::vector<Vector3>& corners = world.Service<Graphics>().DrawnInFrame().back().drawing.mesh->vertices;
        area = 0;
        for (std::size_t first = 0; first < corners.size(); first += 3)
            area += Cross(corners[first + 1] - corners[first], corners[first + 2] - corners[first]).y / 2;
    });
    SceneObject& object = SceneObject::Create("navigation");
    object.Add<NAVShower>().usedSceneID = "0";
    const auto file = std::make_shared<TextAsset>();
    file->bytes = SeaChart::FromPicture(TestSea::Island).ToBytes();
    object.Add<NAVloader>()._targetNAVFile = file;
    world.Skip(0.1);
    EXPECT_EQ(area, 60 * 60 - 20 * 20);

    NAVMeshSystem::RemoveNAVMeshData(0);
    // The old water may still be shown a tenth of a second after its removal, but a second later
    // it must be gone.
    world.Skip(0.1);
    EXPECT_GT(area, 0);
    world.Skip(1);
    EXPECT_EQ(area, 0);
}

}  // namespace
}  // namespace Engine
