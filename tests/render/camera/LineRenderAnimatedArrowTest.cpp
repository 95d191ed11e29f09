/*
 * Checks that an arrow line takes a material of its own, sets its texture repeat and speed from
 * the line, and later follows a target through a second component on the same object.
 */
#include "render/camera/LineRenderAnimatedArrow.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/view/LineRenderer.h"
#include "render/camera/LinerRenderControler.h"

namespace Engine {
namespace {

TEST(LineRenderAnimatedArrow, ItsTexturesRepeatWithTheLengthOfItsLine) {
    TestWorld world;
    SceneObject& object = SceneObject::Create("Route");
    auto& arrow = object.Add<LineRenderAnimatedArrow>();
    // An update before there is a LineRenderer must do no harm.
    arrow.UpdateLine({{}, {}}, 1);
    auto& line = object.Add<LineRenderer>();
    const auto shared = std::make_shared<Material>("Unlit");
    line.SetMaterial(shared);
    for (int i = 0; i < 4; ++i) arrow.ColorTextures.Add() = std::make_shared<Texture>();

    arrow.SetAnimate({{}, {0, 0, 1}}, 1, LineRenderAnimatedArrow::ColorIndex::Red);
    // The first two points are 10 apart (6, 0, 8), and the third is dropped, as the points below
    // show.
    arrow.UpdateLine({{}, {6, 0, 8}, {9, 9, 9}}, 2);
    const Material& material = *line.SharedMaterial();
    EXPECT_NE(&material, shared.get());
    EXPECT_EQ(material.GetTexture("_MainTex"), arrow.ColorTextures[3].Get());
    EXPECT_EQ(
        std::tuple(material.AreaScale("_MainTex").x, material.AreaScale("_MainTex2").x, material.Number("Speed2")),
        std::tuple(2.5f, 40.f, 12.f));
    EXPECT_EQ(line.points.Get(), (std::vector<Vector3>{{}, {6, 0, 8}}));

    // From here the line runs from the object's own position to the shared target.
    object.Add<LinerRenderControler>();
    object.GetTransform().SetPosition({1, 0, 0});
    Service<LinerRenderControler::Target>()._targetPosition = {0, 5, 0};
    world.Step();
    EXPECT_EQ(line.points.Get(), (std::vector<Vector3>{{1, 0, 0}, {0, 5, 0}}));
}

}  // namespace
}  // namespace Engine
