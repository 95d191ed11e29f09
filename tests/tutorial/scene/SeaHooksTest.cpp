/*
 * Tests components that lessons use in the sea scene: a switch for camera input, a click passed to
 * a tappable object and a timed voyage. Each test builds its objects from a small template text
 * and drives the hook directly, without playing a lesson.
 */
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/template/Template.h"
#include "render/camera/CameraControllerBase.h"
#include "services/input/TapableObejct.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/scene/NewbieMarch.h"
#include "tutorial/scene/TapableObejctPlugin.h"
#include "tutorial/scene/TouchSwitch.h"

namespace {

class SeaHooksTest : public testing::Test {
protected:
    Engine::SceneObject& Make(const char* text) {
        return world.Service<Engine::Templates>().Read(text, "the test")->Instantiate();
    }

    Engine::TestWorld world;
    const TableManager::PerformSetting step;
};

TEST_F(SeaHooksTest, FingersMoveTheCameraOnlyAfterEverySecondSwitch) {
    // In these templates "@" refers to the object itself and "@from" to its child of that name.
    const Engine::SceneObject& rig =
        Make(R"({"components": {"CameraControllerBase": {}, "TouchSwitch": {"_camController": "@"}}})");
    for (const bool isIgnored : {true, false}) {
        // Each run flips the flag: the first makes the camera ignore input, the second lets it
        // listen again.
        world.StartRoutine(rig.Get<TouchSwitch>()->Execute(step));
        EXPECT_EQ(rig.Get<CameraControllerBase>()->ignoreUseInput, isIgnored);
    }
}

TEST_F(SeaHooksTest, AClickTapsTheObjectBelowTheHook) {
    const Engine::SceneObject& target = Make(
        R"({"components": {"TapableObejctPlugin": {"_effectId": 7}}, "children": [{"components": {"TapableObejct": {}}}]})");
    int taps = 0;
    target.GetInChildren<Utility::Input::TapableObejct>()->onTap.Add(
        Engine::Callback<void(const Engine::FingerPtr&)>::Unowned([&taps](const auto&) { ++taps; }));
    target.Get<TapableObejctPlugin>()->OnPointerClick();
    EXPECT_EQ(taps, 1);
}

TEST_F(SeaHooksTest, AVoyageThatNoMapShowsTakesItsTimeToo) {
    const Engine::SceneObject& voyage = Make(
        R"({"components": {"NewbieMarch": {"_from": "@from", "_to": "@to", "_duration": 3}},
            "children": [{"name": "from"}, {"name": "to"}]})");
    bool hasEnded = false;
    // Captures nothing and takes references as parameters, since a coroutine does not keep its
    // lambda's captures alive. What they refer to must outlast the routine.
    const auto sail = [](NewbieMarch& march, const TableManager::PerformSetting& setting,
                         bool& ended) -> Engine::Routine {
        co_await march.Execute(setting);
        ended = true;
    };
    world.StartRoutine(sail(*voyage.Get<NewbieMarch>(), step, hasEnded));
    // The voyage lasts 3 seconds: unfinished after 2, it must be over by 10.
    world.Skip(2);
    EXPECT_FALSE(hasEnded);
    world.Skip(8);
    EXPECT_TRUE(hasEnded);
}

}  // namespace
