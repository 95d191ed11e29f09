/*
 * Checks that a pinned label, drawn on a sheet with a camera of its own, stays over its place in
 * the world while the main camera moves.
 */
#include "world/scene/labels/LabelPin.h"

#include <gtest/gtest.h>

#include "engine/ui/Canvas.h"
#include "render/post/RenderSystem.h"
#include "ui/windows/WindowWorld.h"
#include "world/scene/labels/LabelSheet.h"

namespace {

using Engine::SceneObject;
using Engine::Vector3;

TEST(LabelPin, ALabelStaysOverThePlaceWhereItWasLastPut) {
    Utility::UI::WindowWorld world;
    auto& camera = SceneObject::Create("Camera").Add<Engine::Camera>();
    camera.GetTransform().SetLocalEulerAngles({45, 0, 0});
    RenderSystem::ChangeMainCamera(&camera);
    auto& canvas = SceneObject::Create("Sheet").Add<Engine::Canvas>();
    canvas.GetObject().Add<LabelSheet>();
    Engine::Transform& label = SceneObject::Create("Label", &canvas.GetObject()).Add<LabelPin>().GetTransform();

    for (const Vector3 place : {Vector3(0, 0, 0), Vector3(2, 0, 1)}) {
        // The position is set once for each place. The camera then stands at 0 and at 1.5, so the
        // pin has to remember the place by itself.
        label.SetPosition(place);
        for (const float x : {0.f, 1.5f}) {
            camera.GetTransform().SetPosition({x, 10, -10});
            world.Step();
            const Vector3 expected = camera.WorldToScreenPoint(place);
            // After a step the label's position is one on the sheet, so it goes through the
            // canvas's camera, and only the screen points can be compared.
            const Vector3 shown = canvas.WorldCamera()->WorldToScreenPoint(label.Position());
            EXPECT_NEAR(shown.x, expected.x, 0.1f);
            EXPECT_NEAR(shown.y, expected.y, 0.1f);
        }
    }
}

}  // namespace
