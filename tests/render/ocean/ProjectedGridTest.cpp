/*
 * The grid that carries the water surface is tested in three parts: how the screen is cut into
 * meshes, when those meshes are rebuilt and destroyed, and whether the projected grid covers the
 * visible water. The first part calls the static functions with plain numbers. The second counts
 * draw calls over a series of changes, so its steps depend on each other. The third tries many
 * random cameras and compares points on the water plane with the corners that UpdateProjection()
 * returns.
 */
#include "render/ocean/ProjectedGrid.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <random>

#include "render/post/PostWorld.h"

namespace {

using Groups = ProjectedGrid::GridGroups;

TEST(ProjectedGridTest, NoMeshHasTooManyVertices) {
    // A side of -1 stands for one undivided mesh; otherwise it is the width in pixels of a square
    // group.
    struct Case {
        int cell;
        Groups groups;
        int width, height, side;
        std::size_t meshes, vertices;
    };
    // For 1920 by 1080 and a cell of 4, one mesh would need 480 * 270 = 129600 vertices. Groups of
    // 512 pixels have 128 * 128 each, and 4 across by 3 down make 12. In the last case a height of
    // 1 still gets two rows, so 40 * 2 = 80 vertices.
    for (const Case c :
         {Case{4, Groups::Single, 1280, 720, -1, 1, 320 * 180}, Case{4, Groups::Single, 1920, 1080, 512, 12, 128 * 128},
          Case{1, Groups::Single, 392, 200, 196, 4, 196 * 196}, Case{32, Groups(9), 200, 100, 128, 2, 16},
          Case{16, Groups::Single, 640, 1, -1, 1, 80}}) {
        Engine::TestWorld world;
        ASSERT_EQ(ProjectedGrid::ChooseGroupSize(c.cell, c.groups, c.width, c.height), c.side);
        const auto meshes = ProjectedGrid::CreateScreenQuads(c.cell, c.side, c.width, c.height);
        ASSERT_EQ(meshes.size(), c.meshes);
        ASSERT_EQ(meshes[0]->vertices.size(), c.vertices);
        // Together the meshes span the unit square, whatever the number of groups.
        EXPECT_EQ(meshes.front()->vertices.front(), Engine::Vector3(0, 0));
        EXPECT_EQ(meshes.back()->vertices.back(), Engine::Vector3(1, 1));
        EXPECT_LT(Distance(meshes.back()->coordinates.back(), {1, 1}), 0.001f);
    }
}

TEST(ProjectedGridTest, ItIsBuiltForEachSizeOfTheScreenAndOutlivesTheScene) {
    PostWorld world(128, 64);
    auto& grid = PostWorld::Make<ProjectedGrid>();
    grid.GetObject().SurviveSceneLoads();
    const auto drawn = [&] { return world.Record<Engine::DrawRenderer>().size(); };
    // This frame builds the grid while it has no material. Setting one afterwards does not change
    // the finished pieces, so nothing is drawn until the next rebuild.
    world.Step();
    grid.SetOceanTopSideMaterial(std::make_shared<Engine::Material>("Ocean/Sea"));
    EXPECT_EQ(drawn(), 0) << "it was built without a material";
    for (const int width : {256, 300}) {
        world.Service<Engine::Device>().screen.Resize(width, 64);
        // One draw call after the second size as well shows that the earlier pieces are gone.
        EXPECT_EQ(drawn(), 1);
    }
    EXPECT_EQ(world.graphics.values.GetMatrix("_ProjectedGridInterpolationMatrix"), grid.GetInterpolation());

    grid._meshResolution = ProjectedGrid::MeshResolution::Low;
    EXPECT_EQ(drawn(), 1);
    // The piece is fetched after the rebuild for the new resolution, since a rebuild replaces the
    // pieces. The reference turns empty once the object is destroyed.
    const Engine::Ref<Engine::SceneObject> shown = grid.GetAllGrids().at(0)->_top.at(0);
    EXPECT_EQ(shown->Name(), "projected Grid LOD: Low");
    EXPECT_EQ(&shown->GetScene(), &world.GetScenes().Surviving());
    grid.SetEnabled(false);
    EXPECT_EQ(drawn(), 0);
    grid.DestroyNow();
    world.Step();
    EXPECT_FALSE(shown);
}

TEST(ProjectedGridTest, ItCoversAllWaterInViewOfAnyCamera) {
    Engine::TestWorld world;
    Engine::Camera& camera = PostWorld::MakeCamera();
    // A fixed seed and plain division of the generator's output give the same cameras with any
    // standard library, which its distributions would not guarantee.
    std::mt19937 random(7);
    const auto between = [&](float least, float most) {
        return Engine::Mix(least, most, float(random()) / float(random.max()));
    };
    ProjectionProcessor projector;
    int checked = 0, missed = 0;
    for (int i = 0; i < 3000; ++i) {
        // One camera in ten looks straight down and another almost so, because those directions
        // are where a projection is most likely to degenerate. The height below runs from 1 to
        // about 400, spread evenly over its magnitudes.
        const float tilt = i % 10 == 0 ? 90 : i % 10 == 1 ? between(88, 90) : between(-30, 90);
        camera.GetTransform().SetPosition({between(-500, 500), std::exp(between(0, 6)), between(-500, 500)});
        camera.GetTransform().SetEulerAngles({tilt, between(0, 360), between(-20, 20)});
        camera.fieldOfView = between(20, 75);
        camera.SetAspect(between(0.5f, 2.4f));
        camera.nearDistance = 1;
        camera.farDistance = between(300, 3000);
        Engine::Matrix toSquare, corners;
        projector.UpdateProjection(&camera, toSquare, corners);

        // Water in view must lie within the four corners that the shader stretches the grid between.
        const auto corner = [&](std::size_t index) {
            // The index wraps so that the fourth side leads back to the first corner.
            const Engine::Vector4& row = corners.rows[index % 4];
            return Engine::Vector3{row.x, row.y, row.z} / row.w;
        };
        for (const float x : {0.01f, 0.5f, 0.99f})
            for (const float y : {0.01f, 0.3f, 0.6f, 0.99f}) {
                const Engine::Ray ray = camera.ViewportPointToRay({x, y});
                // The point where the ray meets height 0. A level ray divides by zero here, but
                // the next condition drops it.
                const Engine::Vector3 water = ray.At(-ray.origin.y / ray.direction.y);
                if (ray.direction.y >= 0 || ray.origin.y < 0 ||
                    camera.WorldToViewportPoint(water).z > camera.farDistance)
                    continue;
                ++checked;
                // With a side of length 1, the height of the cross product is the distance of the
                // point from that side, with a sign for inside or outside. Writing the test as a
                // negated comparison also counts an undefined number as missed.
                for (std::size_t side = 0; side < 4; ++side)
                    missed += !(Cross(Normalized(corner(side + 1) - corner(side)), water - corner(side)).y < 0.01f);
            }
    }
    // At most 3000 * 12 points could be checked. This bound keeps the test from passing because
    // nearly all were skipped.
    EXPECT_GT(checked, 20000);
    EXPECT_EQ(missed, 0);
}

}  // namespace
