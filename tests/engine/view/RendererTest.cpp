/*
 * Covers what renderers share: materials, bounds in the world and cloning. A renderer can swap its
 * shared material for a private copy, bounds must follow the transform where the drawing does, and
 * a clone must refer to its own parts. The tests need no camera and no Step, because all results
 * are read directly from the components.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/view/DetailGroup.h"
#include "engine/view/LineRenderer.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/SpriteRenderer.h"

namespace Engine {
namespace {

class RendererTest : public testing::Test {
protected:
    TestWorld world;
    SceneObject& object = SceneObject::Create("object");
};

TEST_F(RendererTest, ItsOwnMaterialIsACopyMadeOnce) {
    const auto shared = std::make_shared<Material>("Ship");
    shared->name = "Hull";
    shared->Set("_Color", 1.0f);
    MeshRenderer& renderer = object.Add<MeshRenderer>();
    EXPECT_EQ(renderer.OwnMaterial(), nullptr);
    renderer.SetMaterial(shared);
    // The first request copies the material and puts the copy in the place of the shared one, so
    // SharedMaterial returns it too and later requests make no further copy.
    const auto own = renderer.OwnMaterial();
    own->Set("_Color", 2.0f);
    EXPECT_EQ(shared->Number("_Color"), 1);
    EXPECT_THAT(own->name, testing::HasSubstr("Instance"));
    EXPECT_EQ(renderer.SharedMaterial(), own);
    EXPECT_EQ(renderer.OwnMaterial(), own);
    // Setting a material drops the private copy, and the next request makes a new one.
    renderer.SetMaterial(shared);
    EXPECT_EQ(renderer.SharedMaterial(), shared);
    EXPECT_NE(renderer.OwnMaterial(), shared);

    MeshRenderer& clone = *object.Clone().Get<MeshRenderer>();
    // The original holds a private copy by now. The clone starts out with that same material but
    // does not count it as its own, so changes to one renderer cannot show on the other.
    EXPECT_EQ(clone.SharedMaterial(), renderer.SharedMaterial());
    EXPECT_NE(clone.OwnMaterial(), renderer.OwnMaterial());
}

TEST_F(RendererTest, BoundsSurroundWhatIsDrawn) {
    object.GetTransform().SetPosition({10, 0, 0});
    object.GetTransform().SetEulerAngles({0, 90, 0});
    object.GetTransform().SetLocalScale({2, 1, 1});
    const auto mesh = std::make_shared<Mesh>();
    mesh->bounds = {{0, 0, 1}, {3, 1, 2}};
    MeshRenderer& meshRenderer = object.Add<MeshRenderer>();
    meshRenderer.mesh = mesh;
    const auto sprite = std::make_shared<Sprite>();
    sprite->rect.size = {400, 100};
    SpriteRenderer& spriteRenderer = object.Add<SpriteRenderer>();
    spriteRenderer.sprite = sprite;
    LineRenderer& line = object.Add<LineRenderer>();
    line.points = std::vector<Vector3>{{0, 0, 0}, {-4, 2, 0}};

    const auto expect = [](const Renderer& renderer, const Bounds& expected) {
        const Bounds bounds = renderer.WorldBounds();
        EXPECT_LT(Distance(bounds.center, expected.center), 1e-4f) << renderer.GetClass().Name();
        EXPECT_LT(Distance(bounds.size, expected.size), 1e-4f) << renderer.GetClass().Name();
    };
    // Scaled, the box measures (6, 1, 2); the quarter turn swaps x and z and carries the centre
    // from z = 1 to x = 1, next to the object's 10.
    expect(meshRenderer, {{11, 0, 0}, {2, 1, 6}});
    // 400 pixels at 100 to the unit and a scale of 2 make 8, which lies along z after the turn.
    expect(spriteRenderer, {{10, 0, 0}, {0, 1, 8}});
    // The points of a line are in world space, so the transform does not count. They span 4 by 2,
    // and the line's width of 1 is added on all axes.
    expect(line, {{-2, 1, 0}, {5, 3, 1}});
}

TEST_F(RendererTest, ADetailGroupIsClonedWithItsRenderers) {
    DetailGroup& group = object.Add<DetailGroup>();
    SceneObject& fine = SceneObject::Create("fine", &object);
    Field<DetailLevel>& level = group.levels.Add();
    level->screenHeight = 0.6f;
    level->renderers.Add() = fine.Add<MeshRenderer>();
    fine.GetTransform().SetPosition({0, 5, 0});
    // The group has no extent of its own here: the box is that of the child's renderer, around the
    // child's position.
    EXPECT_EQ(group.WorldBounds(), (Bounds{{0, 5, 0}, Vector3::One()}));

    SceneObject& clone = object.Clone();
    const DetailGroup& copy = *clone.Get<DetailGroup>();
    ASSERT_EQ(copy.levels.Size(), 1u);
    EXPECT_EQ(copy.levels[0]->screenHeight, 0.6f);
    // The reference inside the nested level must lead to the renderer of the cloned child, not to
    // that of the original.
    EXPECT_EQ(copy.levels[0]->renderers[0].Get(), clone.GetInChildren<MeshRenderer>());
}

}  // namespace
}  // namespace Engine
