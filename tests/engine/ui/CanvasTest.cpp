/*
 * Tests how a canvas gets its size, scale and place from the screen or from a camera. The fixture
 * has one canvas and a screen of 1000 by 500, and each test changes the mode, the scale or the
 * screen and reads the canvas's rectangle. Changes to the screen or the scaler are checked after
 * world.Step().
 */
#include "engine/ui/Canvas.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/view/Camera.h"

namespace Engine {
namespace {

class CanvasTest : public testing::Test {
protected:
    // The body runs after the members are initialised, so the canvas already exists when the
    // screen gets its size.
    CanvasTest() { world.Service<Device>().screen.Resize(1000, 500); }

    TestWorld world;
    Canvas& canvas = SceneObject::Create("canvas").Add<Canvas>();
    RectTransform& rect = *canvas.GetTransform().AsRect();
};

TEST_F(CanvasTest, AnOverlayCoversTheScreen) {
    canvas.SetScaleFactor(2);
    // The size is the screen divided by the scale, 1000 / 2 by 500 / 2, while the world corners
    // stay in pixels.
    EXPECT_EQ(rect.Size(), (Vector2{500, 250}));
    EXPECT_EQ(rect.WorldCorners()[2], (Vector3{1000, 500, 0}));
    world.Service<Device>().screen.Resize(800, 400);
    world.Step();
    EXPECT_EQ(rect.Size(), (Vector2{400, 200}));
}

TEST_F(CanvasTest, AScalerKeepsTheShareOfTheScreen) {
    auto& scaler = canvas.GetObject().Add<CanvasScaler>();
    scaler.uiScaleMode = CanvasScaler::Mode::ScaleWithScreenSize;
    scaler.referenceResolution = Vector2{2000, 500};
    struct Case {
        CanvasScaler::Match match;
        float mixture;
        Vector2 size;
    };
    using Match = CanvasScaler::Match;
    // Fitting the width gives a scale of 1000 / 2000 = 0.5 and so a size of 2000 by 1000. Fitting
    // the height gives 500 / 500 = 1 and 1000 by 500. Expand takes the smaller scale, Shrink the
    // larger.
    for (const Case& c : {Case{Match::WidthOrHeight, 0, {2000, 1000}}, Case{Match::WidthOrHeight, 1, {1000, 500}},
                          Case{Match::Expand, 0, {2000, 1000}}, Case{Match::Shrink, 0, {1000, 500}}}) {
        scaler.screenMatchMode = c.match;
        scaler.matchWidthOrHeight = c.mixture;
        world.Step();
        EXPECT_EQ(rect.Size(), c.size);
    }
}

/// The window manager shows and hides windows by such places and compares them exactly.
TEST_F(CanvasTest, FillsTheViewOfItsCameraAndStaysThereInTheWorld) {
    Camera& camera = SceneObject::Create("camera").Add<Camera>();
    camera.flat = true;
    camera.GetTransform().SetPosition({-10000, -10000, 0});
    canvas.SetWorldCamera(&camera);
    canvas.SetMode(Canvas::Mode::ScreenCamera);
    EXPECT_EQ(rect.LocalPosition(), (Vector3{-10000, -10000, 100}));
    EXPECT_EQ(rect.Size(), (Vector2{1000, 500}));
    // The view is 10 units high, and the canvas's 500 are scaled down to fill it.
    EXPECT_FLOAT_EQ(rect.LocalScale().y, 10.0f / 500);
    EXPECT_TRUE(Canvas::Contains(rect, {10, 10}));

    // Leaving the camera mode keeps the last place and size. After the canvas is moved 20000 to
    // the side, the same screen point no longer hits it.
    canvas.SetMode(Canvas::Mode::World);
    world.Step();
    EXPECT_EQ(rect.LocalPosition(), (Vector3{-10000, -10000, 100}));
    EXPECT_EQ(rect.Size(), (Vector2{1000, 500}));
    rect.SetLocalPosition({10000, -10000, 100});
    EXPECT_FALSE(Canvas::Contains(rect, {10, 10}));
}

TEST_F(CanvasTest, InnerCanvasesAreDrawnWithTheOuterOneUnlessTheyOverride) {
    auto& inner = SceneObject::Create("inner", &canvas.GetObject()).Add<Canvas>();
    EXPECT_EQ(&inner.SortedWith(), &canvas);
    EXPECT_EQ(&inner.Root(), &canvas);
    inner.overrideSorting = true;
    EXPECT_EQ(&inner.SortedWith(), &inner);
    EXPECT_EQ(inner.GetTransform().AsRect()->Size(), (Vector2{100, 100})) << "only the outermost one covers the screen";
}

}  // namespace
}  // namespace Engine
