/*
 * Checks when renderers are told that they came into view or left it, and what a camera has found
 * by the time it draws. Cubes report their changes to a journal, and Step runs one frame and
 * returns the entries of that frame alone. Changes made between two Steps are thus judged
 * together, by the state they end in.
 */
#include "engine/view/Visibility.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/view/Cameras.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Cube : Renderer {
    Bounds WorldBounds() const override { return ToWorld({{}, Vector3::One()}); }
};
ENGINE_COMPONENT(Cube);

class VisibilityTest : public testing::Test {
protected:
    VisibilityTest() {
        world.Service<Cameras>();
        // A square screen and 90 degrees let the view reach as far to each side as the depth, so
        // the edges can be worked out in the head.
        world.Service<Device>().screen.Resize(100, 100);
        camera.fieldOfView = 90;
    }

    Cube& Make(const std::string& name, const Vector3& position) {
        Cube& cube = SceneObject::Create(name).Add<Cube>();
        cube.GetTransform().SetPosition(position);
        // The name is copied because the callback outlives the argument of Make.
        cube.onVisibleChanged.Add(&cube,
                                  [&, name](bool visible) { journal.push_back(name + (visible ? " seen" : " gone")); });
        return cube;
    }
    std::vector<std::string> Step() {
        journal.clear();
        world.Step();
        return journal;
    }

    TestWorld world;
    std::vector<std::string> journal;
    Camera& camera = SceneObject::Create("camera").Add<Camera>();
};

TEST_F(VisibilityTest, ChangesAreToldOnce) {
    Cube& cube = Make("cube", {0, 0, 10});
    Make("behind", {0, 0, -10});
    EXPECT_THAT(Step(), ElementsAre("cube seen"));
    EXPECT_THAT(Step(), IsEmpty());
    // The cube spans x from 9.9 to 10.9 and z up to 10.5, where the view reaches 10.5. At x = 12
    // it begins at 11.5 and is outside; a scale of 6 brings its side back to 9.
    cube.GetTransform().SetPosition({10.4f, 0, 10});
    EXPECT_THAT(Step(), IsEmpty()) << "a part of it still reaches into the view";
    cube.GetTransform().SetPosition({12, 0, 10});
    EXPECT_THAT(Step(), ElementsAre("cube gone"));
    cube.GetTransform().SetLocalScale({6, 1, 1});
    EXPECT_THAT(Step(), ElementsAre("cube seen"));
    // Clears the bit of layer 0, where the cube is.
    camera.cullingMask = ~1;
    EXPECT_THAT(Step(), ElementsAre("cube gone"));
    SceneObject::Create("second camera").Add<Camera>();
    cube.GetTransform().SetPosition({0, 0, 10});
    EXPECT_THAT(Step(), ElementsAre("cube seen")) << "any camera will do";
}

TEST_F(VisibilityTest, SwitchingOffCountsFromTheNextFrame) {
    Cube& cube = Make("cube", {0, 0, 10});
    Cube& other = Make("other", {1, 0, 10});
    Step();
    // Off and on again within one frame leaves nothing to tell.
    cube.GetObject().SetActive(false);
    cube.GetObject().SetActive(true);
    EXPECT_THAT(Step(), IsEmpty());
    cube.GetObject().SetActive(false);
    // Visibility is settled during a frame, so the flag keeps its value until the next Step.
    EXPECT_TRUE(cube.IsVisible());
    // A destroyed renderer gets no notice that it is gone.
    other.GetObject().DestroyNow();
    EXPECT_THAT(Step(), ElementsAre("cube gone"));
    cube.GetObject().SetActive(true);
    EXPECT_THAT(Step(), ElementsAre("cube seen"));
    for (const bool active : {false, true, false}) cube.GetObject().SetActive(active);
    EXPECT_THAT(Step(), ElementsAre("cube gone")) << "a row that is recycled twice in a frame is told once";
}

TEST_F(VisibilityTest, APooledRendererIsSeenAnewByItsNextBorrower) {
    Cube& cube = Make("cube", {0, 0, 10});
    cube.GetObject().BeginLoan();
    EXPECT_THAT(Step(), ElementsAre("cube seen"));
    // The loan ends before the frame that notices the change, yet the notice still arrives; the
    // next loan then begins from unseen and is told again.
    cube.GetObject().SetActive(false);
    cube.GetObject().EndLoan();
    EXPECT_THAT(Step(), ElementsAre("cube gone"));
    cube.GetObject().BeginLoan();
    cube.GetObject().SetActive(true);
    EXPECT_THAT(Step(), ElementsAre("cube seen"));
}

TEST_F(VisibilityTest, ANoticeMayEndTheOthers) {
    Cube& first = Make("first", {0, 0, 10});
    Cube& second = Make("second", {0, 0, 11});
    // Both cubes come into view in the same frame. The second is destroyed while its notice is
    // still pending, which must then be dropped.
    first.onVisibleChanged.Add(&first, [&](bool) { second.GetObject().DestroyNow(); });
    EXPECT_THAT(Step(), ElementsAre("first seen"));
}

TEST_F(VisibilityTest, ACameraDrawsWhatItSeesAfterItsLastMove) {
    Cube& cube = Make("cube", {0, 0, -10});
    int drawn = 0;
    cube.beforeDrawing.Add(&cube, [&](Camera& by) {
        EXPECT_EQ(&by, &camera);
        ++drawn;
    });
    std::size_t seen = 0;
    camera.moments.drawing.Add(&camera, [&](Camera& by) { seen = by.Seen().size(); });
    Step();
    EXPECT_EQ(seen, 0u);
    // The camera turns to the cube behind it at the last moment before culling. That the same
    // frame finds and draws the cube shows that culling uses the transform as these callbacks
    // leave it.
    camera.moments.beforeCulling.Add(&camera, [&](Camera& by) { by.GetTransform().SetEulerAngles({0, 180, 0}); });
    Step();
    EXPECT_EQ(seen, 1u);
    EXPECT_EQ(drawn, 1);
}

}  // namespace
}  // namespace Engine
