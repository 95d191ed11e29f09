/*
 * Checks how a camera converts between world, viewport and screen points, and in what order the
 * cameras of a world draw. The conversions are compared with positions worked out by hand for a
 * perspective view, a flat view and matrices set from outside. The tests of drawing hang callbacks
 * on the moments of the Cameras service and of single cameras; these write to a journal, which is
 * compared after a Step of the world. The fixture fixes the screen at 1600 x 900, and the expected
 * pixels depend on that.
 */
#include "engine/view/Camera.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/view/Cameras.h"

namespace Engine {

// GoogleTest finds this by argument-dependent lookup to print vectors in failure messages, so it
// must stand in the namespace of Vector3 and not in the unnamed one below.
void PrintTo(const Vector3& v, std::ostream* out) {
    *out << "(" << v.x << ", " << v.y << ", " << v.z << ")";
}

namespace {

using testing::ElementsAre;

// The tolerance bounds the distance between the two points, not the error of each coordinate. For
// screen points, pixels and depth therefore share one tolerance.
MATCHER_P2(Near, expected, tolerance, "") {
    return Distance(arg, Vector3(expected)) <= tolerance;
}

class CameraTest : public testing::Test {
protected:
    CameraTest() { world.Service<Device>().screen.Resize(1600, 900); }

    Camera& Make(const std::string& name, float depth = 0) {
        Camera& camera = SceneObject::Create(name).Add<Camera>();
        camera.depth = depth;
        return camera;
    }

    TestWorld world;
};

TEST_F(CameraTest, PointsOfTheViewAreWhereTheyAreSeen) {
    // Looks forward from (0, 10, 0). A square angle of view spans twice the distance from bottom to top.
    Camera& camera = Make("camera");
    camera.GetTransform().SetPosition({0, 10, 0});
    camera.fieldOfView = 90;
    struct Case {
        const char* name;
        Vector3 world, viewport, screen;
    };
    // At a depth of 20 the view reaches 20 up and down, so its bottom edge is at y = 10 - 20 =
    // -10. At a depth of 10 the top is at y = 20 and the right edge at 10 * 16 / 9 = 17.8, which
    // is 32 * 5 / 9. The third coordinate of viewport and screen points is the depth in world
    // units, which lets the same row be checked in both directions.
    for (const auto& [name, inWorld, inViewport, onScreen] :
         {Case{"centre", {0, 10, 20}, {0.5f, 0.5f, 20}, {800, 450, 20}},
          Case{"bottom edge", {0, -10, 20}, {0.5f, 0, 20}, {800, 0, 20}},
          Case{"top right corner", {32 * 5 / 9.0f, 20, 10}, {1, 1, 10}, {1600, 900, 10}}}) {
        EXPECT_THAT(camera.WorldToViewportPoint(inWorld), Near(inViewport, 1e-3f)) << name;
        EXPECT_THAT(camera.WorldToScreenPoint(inWorld), Near(onScreen, 1e-2f)) << name;
        EXPECT_THAT(camera.ViewportToWorldPoint(inViewport), Near(inWorld, 1e-2f)) << name;
        EXPECT_THAT(camera.ScreenToWorldPoint(onScreen), Near(inWorld, 1e-2f)) << name;
        // Measuring from the ray's own origin keeps the check independent of where along the line
        // of sight the ray begins.
        const Ray ray = camera.ScreenPointToRay(Vector2(onScreen));
        EXPECT_THAT(ray.At(Distance(ray.origin, inWorld)), Near(inWorld, 1e-2f)) << name;
    }
    EXPECT_LT(camera.WorldToScreenPoint({0, 10, -5}).z, 0) << "behind the camera";
}

TEST_F(CameraTest, AFlatViewHasNoPerspective) {
    Camera& camera = Make("camera");
    camera.flat = true;
    // Half the height of the view: 9 up and 9 down. The viewport is 800 pixels wide for 900 high,
    // which gives 9 * 8 / 9 = 8 to either side.
    camera.flatSize = 9;
    camera.viewport = Rect{{0.5f, 0}, {0.5f, 1}};  // 800 x 900 pixels: 16 wide, 18 high
    camera.GetTransform().SetPosition({100, 0, 0});
    camera.GetTransform().SetEulerAngles({0, 90, 0});  // right is now -z
    // Both distances expect the same pixels, and only the depth differs. The top right corner is 9
    // up and 8 to the right, which is z = -8 after the turn; the bottom left one is at z = 8 and
    // at pixel x = 800, because screen points count from the edge of the screen and not of the
    // viewport.
    for (const float distance : {1.0f, 500.0f}) {
        EXPECT_THAT(camera.WorldToScreenPoint({100 + distance, 9, -8}), Near(Vector3(1600, 900, distance), 0.05f));
        EXPECT_THAT(camera.ScreenToWorldPoint({800, 0, distance}), Near(Vector3(100 + distance, -9, 8), 0.01f));
    }
    EXPECT_THAT(camera.ScreenPointToRay({800, 0}).direction, Near(Vector3::Right(), 1e-5f));
}

TEST_F(CameraTest, MatricesMayBeTakenFromElsewhere) {
    Camera& main = Make("main");
    main.GetTransform().SetPosition({3, 8, -2});
    main.GetTransform().SetEulerAngles({40, 20, 0});
    Camera& mirror = Make("mirror");
    mirror.SetProjection(main.Projection());
    // Mirrored at the ground, a point is seen where its mirror image would be.
    mirror.SetWorldToCamera(main.WorldToCamera() *
                            Matrix{{Vector4{1, 0, 0, 0}, {0, -1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}}});
    EXPECT_THAT(mirror.WorldToViewportPoint({4, 1, 5}), Near(main.WorldToViewportPoint({4, -1, 5}), 1e-4f));

    // The near plane of the oblique projection lies on the plane given, here 2 in front of the camera.
    const Matrix oblique = main.ObliqueProjection({0, 0.6f, -0.8f, -2});
    EXPECT_NEAR(oblique.Point({0, 0, -2.5f}).z, -1, 1e-4f);
    EXPECT_NEAR(oblique.Point({1, 1, -1.75f}).z, -1, 1e-4f);
    EXPECT_NEAR(oblique.Point({1, 1, -1.75f}).x, main.Projection().Point({1, 1, -1.75f}).x, 1e-5f);
}

TEST_F(CameraTest, TheMainCameraIsTheEnabledOneWithTheTag) {
    Cameras& cameras = world.Service<Cameras>();
    Camera &first = Make("first"), &second = Make("second");
    EXPECT_EQ(cameras.Main(), nullptr);
    // With two candidates the one made first is expected; disabling or destroying a camera must
    // hand the role on at once, without a Step.
    first.GetObject().tag = second.GetObject().tag = "MainCamera";
    EXPECT_EQ(cameras.Main(), &first);
    first.SetEnabled(false);
    EXPECT_EQ(cameras.Main(), &second);
    second.GetObject().DestroyNow();
    EXPECT_EQ(cameras.Main(), nullptr);
}

TEST_F(CameraTest, CamerasDrawInTheOrderOfTheirDepthAndOnRequest) {
    Cameras& cameras = world.Service<Cameras>();
    std::vector<std::string> journal;
    const auto note = [&](std::string_view moment) {
        // The moment is captured by value because the parameter ends when note returns, while the
        // journal outlives the Steps and is captured by reference.
        return Callback<void(Camera&)>::Unowned(
            [&, moment](Camera& camera) { journal.push_back(camera.GetObject().Name() + " " + std::string(moment)); });
    };
    cameras.moments.beforeCulling.Add(note("culls"));
    cameras.moments.drawing.Add(note("draws"));
    Camera &front = Make("front", 1), &back = Make("back", -1), &reflection = Make("reflection");
    Make("off", 5).SetEnabled(false);
    reflection.SetEnabled(false);
    back.moments.beforeDrawing.Add(&back, [&](Camera&) { reflection.Render(); });
    back.moments.afterDrawing.Add(&back, [&](Camera&) { journal.push_back("back is done"); });
    // A camera that asks for itself while it is drawing must not start over: the journal holds a
    // single pair of entries for the reflection.
    reflection.moments.drawing.Add(&reflection, [&](Camera& camera) { camera.Render(); });
    world.Step();
    // Depth -1 comes before depth 1. The reflection is disabled and so has no turn of its own; it
    // appears between the culling and the drawing of the back camera, whose callback requests it.
    EXPECT_THAT(journal, ElementsAre("back culls", "reflection culls", "reflection draws", "back draws", "back is done",
                                     "front culls", "front draws"));

    journal.clear();
    // The front camera is destroyed while the frame is under way and its own turn is still to
    // come, so the frame must cope with a camera that vanishes from its list.
    back.moments.beforeCulling.Add(&back, [&](Camera&) { front.GetObject().DestroyNow(); });
    world.Step();
    EXPECT_THAT(journal, testing::Not(testing::Contains("front culls")));
}

}  // namespace
}  // namespace Engine
