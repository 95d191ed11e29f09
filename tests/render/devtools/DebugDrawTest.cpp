/*
 * Draws debug shapes, lines and bodies, and checks them by the box around their placed vertices,
 * together with counts and colours. The drawings of a frame collect until the world steps, so a
 * test that calls the draw methods directly can read them at once, and a later box still contains
 * the earlier shapes. The mesh builder is also checked alone, by its vertex and triangle counts
 * and the directions of its normals and tangents.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/render/Graphics.h"
#include "engine/template/Template.h"
#include "render/devtools/DebugDraw.h"
#include "render/devtools/DebugDrawRuntime.h"
#include "render/devtools/DebugMeshDrawer.h"

namespace {

using Engine::SceneObject;
using Engine::Vector3;

/// The box in the world around everything that the last frame draws at once.
struct DebugShapesWorld : Engine::TestWorld {
    std::span<const Engine::Graphics::LayerDrawing> Drawings() { return Service<Engine::Graphics>().DrawnInFrame(); }

    Engine::Bounds Box() {
        // Stays empty until the first vertex, which starts a box of no size. A default box would
        // wrongly draw in the origin. Without drawings the answer is that default box.
        std::optional<Engine::Bounds> box;
        for (const auto& [drawing, layer] : Drawings())
            for (const Vector3& vertex : drawing.mesh->vertices) {
                const Vector3 place = drawing.placement.Point(vertex);
                if (!box) box = Engine::Bounds{place, {}};
                box->Include(place);
            }
        return box.value_or(Engine::Bounds());
    }
};

// Compares the two corners with a tolerance of 0.02 and names the case, since one test runs
// through many shapes.
void ExpectBox(const Engine::Bounds& box, const Vector3& min, const Vector3& max, const std::string& name) {
    EXPECT_LT(Distance(box.Min(), min), 0.02f)
        << name << " " << box.Min().x << " " << box.Min().y << " " << box.Min().z;
    EXPECT_LT(Distance(box.Max(), max), 0.02f)
        << name << " " << box.Max().x << " " << box.Max().y << " " << box.Max().z;
}

// The object is turned by 90 degrees and scaled by (4, 2, 2), yet all shapes but one keep their
// own size and direction. The local cube has half sides of (2, 1, 1) after scaling, and the turn
// swaps x and z, which gives (1, 1, 2).
TEST(DebugDraw, OnlyTheLocalCubeFollowsTurnAndScale) {
    using Type = DebugDraw::Type;
    struct Case {
        Type type;
        Vector3 min, max;  // around the object
    };
    for (const Case& c :
         {Case{Type::Arrrow, {-0.08f, 0, -0.08f}, {0.08f, 1, 0.08f}},
          Case{Type::Bounds, {-0.5f, -0.5f, -0.5f}, {0.5f, 0.5f, 0.5f}},
          Case{Type::Capsule, {-0.5f, -0.5f, -0.5f}, {0.5f, 1.5f, 0.5f}},
          Case{Type::Circle, {-0.5f, 0, -0.5f}, {0.5f, 0, 0.5f}},
          Case{Type::Cone, {-0.268f, 0, -0.268f}, {0.268f, 1, 0.268f}},
          Case{Type::Cylinder, {-0.5f, 0, -0.5f}, {0.5f, 1, 0.5f}},
          Case{Type::Point, {-0.5f, -0.5f, -0.5f}, {0.5f, 0.5f, 0.5f}},
          Case{Type::Sphere, {-0.5f, -0.5f, -0.5f}, {0.5f, 0.5f, 0.5f}},
          Case{Type::Sector, {-0.25f, 0, 0}, {0, 0, 0.5f}}, Case{Type::LocalCube, {-1, -1, -2}, {1, 1, 2}}}) {
        const std::string name(Core::EnumName(c.type));
        DebugShapesWorld world;
        auto& shape = SceneObject::Create("Shape").Add<DebugDraw>();
        shape.GetTransform().SetPosition({10, 0, 0});
        shape.GetTransform().SetEulerAngles({0, 90, 0});
        shape.GetTransform().SetLocalScale({4, 2, 2});
        shape.activeType = c.type;
        shape.useGizmo = false;
        shape.OnFrame();
        ExpectBox(world.Box(), Vector3{10, 0, 0} + c.min, Vector3{10, 0, 0} + c.max, name);

        const std::size_t drawn = world.Drawings().size();
        // Four calls that must draw nothing: a gizmo call without useGizmo, a frame and a gizmo
        // call without isDraw, and a frame with useGizmo. No step comes between them, so the count
        // would show any extra drawing.
        shape.OnDrawGizmos();
        shape.isDraw = false;
        shape.OnFrame();
        shape.useGizmo = true;
        shape.OnDrawGizmos();
        shape.isDraw = true;
        shape.OnFrame();
        EXPECT_EQ(world.Drawings().size(), drawn) << name;
        // With both switches on, the gizmo call draws, and each shape is a single drawing.
        shape.OnDrawGizmos();
        EXPECT_EQ(world.Drawings().size(), drawn + 1) << name;
    }
}

TEST(DebugDrawRuntime, DrawsInTheSpaceOfItsTarget) {
    DebugShapesWorld world;
    const DebugDrawRuntime draw;
    Engine::Transform& target = SceneObject::Create("Target").GetTransform();
    target.SetPosition({0, 5, 0});
    target.SetLocalScale({2, 2, 2});
    // The radius is in the target's space: 3 * 2 = 6 around height 5.
    draw.DrawCircle(3, target, 4, Engine::Color{1, 0, 0, 1});
    ExpectBox(world.Box(), {-6, 5, -6}, {6, 5, 6}, "circle");
    // The spoke, three sides of a square, and the closing side.
    EXPECT_EQ(world.Drawings()[0].drawing.mesh->vertices.size(), 5u * 4);
    EXPECT_EQ(world.Drawings()[0].drawing.values.GetColor("_Color"), (Engine::Color{1, 0, 0, 1}));
    draw.DrawWireSphere(4, target);
    // The radius of 8 reaches from 5 - 8 = -3 to 5 + 8 = 13. No colour is given, so it is grey.
    ExpectBox(world.Box(), {-7.8f, -3, -7.8f}, {7.8f, 13, 7.8f}, "sphere");
    EXPECT_EQ(world.Drawings()[1].drawing.values.GetColor("_Color"), DebugDrawRuntime::Grey);
    // A line without a target is in world space. The box grows only at z, because the sphere is
    // still among the drawings.
    draw.DrawLine({0, 5, 0}, {0, 0, 100});
    ExpectBox(world.Box(), {-7.8f, -3, -7.8f}, {7.8f, 13, 100}, "line");
}

TEST(DebugDrawRuntime, FindsColoursByIndexAndName) {
    Engine::TestWorld world;
    DebugDrawRuntime draw;
    for (const char* const name : {"Near", "Far"}) draw.ColorLabels.Add()->name = name;
    EXPECT_EQ(draw.GetColorLabel(1).name.Get(), "Far");
    // An index past the end gives a default label, while an unknown name gives null. Names must
    // match in case.
    EXPECT_EQ(draw.GetColorLabel(2).name.Get(), "Default");
    EXPECT_EQ(draw.GetColorLabel("Near"), &draw.GetColorLabel(0));
    EXPECT_EQ(draw.GetColorLabel("near"), nullptr);
}

TEST(DebugMeshDrawer, MakesBodies) {
    DebugMeshDrawer::MeshCreator creator;
    // Each division cuts every edge in two. A side has 4 vertices at first, 24 for the cube, and
    // then 9, which makes 54, with 4 squares of 2 triangles on each of 6 sides. Three divisions
    // give 64 squares a side: 6 * 64 * 2 = 768.
    const auto cube = creator.CreateCube(0), finer = creator.CreateCube(1), sphere = creator.CreateSphere(3);
    EXPECT_EQ(cube->vertices.size(), 24u);
    EXPECT_EQ(finer->vertices.size(), 54u);
    EXPECT_EQ(finer->triangles[0].size(), 48u * 3);
    EXPECT_EQ(sphere->triangles[0].size(), 768u * 3);
    for (const Vector3& vertex : sphere->vertices) ASSERT_NEAR(Length(vertex), 1, 1e-5f);
    for (const auto& mesh : {cube, sphere})
        for (std::size_t i = 0; i < mesh->vertices.size(); ++i) {
            // They show their outside, and the tangents lie in it.
            ASSERT_GT(Dot(mesh->normals[i], mesh->vertices[i]), 0.9f) << i;
            const auto [x, y, z, side] = mesh->tangents[i];
            ASSERT_NEAR(Length(Vector3{x, y, z}), 1, 1e-4f) << i;
            ASSERT_NEAR(Dot(mesh->normals[i], Vector3{x, y, z}), 0, 1e-4f) << i;
        }
}

TEST(DebugMeshDrawer, DrawsBodiesOfTheirSizes) {
    DebugShapesWorld world;
    // Before Setup a draw call is allowed but leaves nothing.
    DebugMeshDrawer::DrawSphere({}, 10, {1, 0, 0, 0.5f});
    EXPECT_TRUE(world.Drawings().empty());
    DebugMeshDrawer::Setup();
    DebugMeshDrawer::DrawSphere({0, 0, 5}, 10, {1, 0, 0, 0.5f});
    ExpectBox(world.Box(), {-10, -10, -5}, {10, 10, 15}, "sphere");
    // The step clears the sphere from the drawings, which would otherwise hide the cube in its
    // box.
    world.Step();
    // The size is half an edge, so a turn of 45 degrees takes the corners out to the root of 2.
    DebugMeshDrawer::DrawCube({}, Engine::Quaternion::Euler({0, 45, 0}), 1, {1, 0, 0, 1});
    ExpectBox(world.Box(), {-1.414f, -1, -1.414f}, {1.414f, 1, 1.414f}, "cube");
}

}  // namespace
