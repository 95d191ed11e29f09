/*
 * Checks when a model is reported as visible or hidden, and which of its parts are watched for
 * that. The fixture has a camera and a model whose boxes are its parts; Watch adds the controller,
 * collects its reports in told and runs one frame. Parts have to be in place before Watch, and
 * MoveTo puts the model in front of the camera or behind it.
 */
#include "services/visibility/VisibilityDetectableObjectController.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/view/Camera.h"
#include "engine/view/DetailGroup.h"
#include "engine/view/Layers.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A renderer with a known size and no mesh: a cube of fixed bounds whose extent in the world
// follows the scale of its transform.
struct Box : Engine::Renderer {
    Engine::Bounds WorldBounds() const override { return ToWorld({{}, Engine::Vector3::One()}); }
};
ENGINE_COMPONENT(Box);

class VisibilityDetectableObjectControllerTest : public testing::Test {
protected:
    VisibilityDetectableObjectControllerTest() { Engine::SceneObject::Create("camera").Add<Engine::Camera>(); }

    Box& AddBox(const char* name, float size) {
        Box& box = Engine::SceneObject::Create(name, &model).Add<Box>();
        box.GetTransform().SetLocalScale(Engine::Vector3::One() * size);
        return box;
    }
    void Watch() {
        controller = &model.Add<VisibilityDetectableObjectController>();
        // The listener is registered before the first frame with the controller, so that no report
        // is missed.
        controller->onVisiblityChange.Add(controller, [this](bool isVisible) { told.push_back(isVisible); });
        world.Step();
    }
    // The camera stays at the origin, so 10 is in its view and -10 is behind it.
    void MoveTo(float distance) { model.GetTransform().SetPosition({0, 0, distance}); }
    static bool IsWatched(const Engine::Component& part) { return part.Get<VisibilityDetectableObject>() != nullptr; }

    std::vector<bool> told;  ///< outlives the world, whose end hides the model
    Engine::TestWorld world;
    Engine::SceneObject& model = Engine::SceneObject::Create("model");
    VisibilityDetectableObjectController* controller = nullptr;
};

TEST_F(VisibilityDetectableObjectControllerTest, AModelThatComesIntoViewIsReportedOnce) {
    AddBox("hull", 1);
    MoveTo(-10);
    Watch();
    MoveTo(10);
    // In view for 0.05 seconds only: a glimpse isn't reported. Small steps are used so that the
    // model is seen over several frames and not in one long one.
    world.Skip(0.05, 0.01);
    EXPECT_THAT(told, IsEmpty());
    MoveTo(-10);
    world.Skip(0.03, 0.01);
    MoveTo(10);
    // After the interruption the model stays in view long enough, which gives one report although
    // many frames show it.
    world.Skip(0.1, 0.01);
    EXPECT_THAT(told, ElementsAre(true));
    EXPECT_TRUE(controller->IsVisible());
    MoveTo(-10);
    world.Skip(0.2, 0.01);
    EXPECT_THAT(told, ElementsAre(true, false));
}

TEST_F(VisibilityDetectableObjectControllerTest, AModelThatWasSeenBeforeItIsWatchedIsReported) {
    AddBox("hull", 1);
    MoveTo(10);
    // The model is drawn once before the controller exists. It won't come into view again later,
    // so the controller has to find out by itself that it is visible.
    world.Step();
    Watch();
    world.Skip(0.2);
    EXPECT_THAT(told, ElementsAre(true));
}

TEST_F(VisibilityDetectableObjectControllerTest, AModelThatIsSwitchedOffIsInvisibleAtOnce) {
    AddBox("hull", 1);
    MoveTo(-10);
    Watch();
    model.SetActive(false);
    // It was never reported as visible, so switching it off has nothing to report.
    EXPECT_THAT(told, IsEmpty());
    model.SetActive(true);
    MoveTo(10);
    world.Skip(0.2);
    // No frame runs before the check: switching off is reported at once, without the delay of a
    // model that leaves the view. The later frames must not report it a second time.
    model.SetActive(false);
    EXPECT_THAT(told, ElementsAre(true, false));
    world.Skip(0.2);
    EXPECT_THAT(told, ElementsAre(true, false));
}

TEST_F(VisibilityDetectableObjectControllerTest, TheLargestPartStandsForTheModel) {
    const Box &mast = AddBox("mast", 1), &hull = AddBox("hull", 3);
    auto& smoke = Engine::SceneObject::Create("smoke", &model).Add<Engine::ParticleRenderer>();
    // Particles are passed over however large they are; at 100 this one would win by far. The
    // foam, at 4, is also larger than the hull and is left out for its layer.
    smoke.GetTransform().SetLocalScale(Engine::Vector3::One() * 100);
    const Box& foam = AddBox("foam", 4);
    foam.GetObject().layer = world.Service<Engine::Layers>().Number("OceanDecal");
    Watch();
    EXPECT_FALSE(IsWatched(mast));
    EXPECT_TRUE(IsWatched(hull));
    EXPECT_FALSE(IsWatched(smoke));
    EXPECT_FALSE(IsWatched(foam));
}

TEST_F(VisibilityDetectableObjectControllerTest, EachLevelOfDetailHasItsLargestPart) {
    Box &mast = AddBox("mast", 1), &hull = AddBox("hull", 3), &distant = AddBox("distant", 2);
    auto& levels = model.Add<Engine::DetailGroup>().levels;
    Engine::DetailLevel& near = *levels.Add();
    // Only one level is shown at a time, so one part for the whole model wouldn't do. The hull
    // wins its level with 3 against 1, and the distant part is watched although it is smaller than
    // the hull, as it is alone in its level.
    near.renderers.Add() = mast;
    near.renderers.Add() = hull;
    levels.Add()->renderers.Add() = distant;
    Watch();
    EXPECT_FALSE(IsWatched(mast));
    EXPECT_TRUE(IsWatched(hull));
    EXPECT_TRUE(IsWatched(distant));
}

}  // namespace
