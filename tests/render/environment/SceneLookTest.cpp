/*
 * Checks the components that shape how a scene looks: fog and camera effects, levels of detail,
 * shadow distance, dissolving, sky domes and the change flag of transforms. Each test builds its
 * objects from JSON with Make and moves the shared camera or the time. It then reads the render
 * settings, the renderers or the transforms to see what the components did.
 */
#include "render/environment/SceneLook.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/view/Camera.h"
#include "engine/view/MeshRenderer.h"
#include "render/environment/DistanceLODSwitcher.h"
#include "render/environment/EnvironmentSetting.h"
#include "render/environment/EnvironmentWorld.h"

namespace {

class SceneLookTest : public testing::Test {
protected:
    Engine::SceneObject& Make(std::string_view json) { return world.Read(json)->Instantiate(); }

    // The camera below is built through Make, so the world has to come first.
    EnvironmentWorld world;
    Engine::Transform& camera = Make(R"({"tag": "MainCamera", "components": {"Camera": {}},
        "children": [{"name": "VFX_Rain"}, {"name": "Lamp"}, {"name": "Old_VFX_Snow"}]})")
                                    .GetTransform();
};

TEST_F(SceneLookTest, ASceneSetsItsAirEffectAndSceneryWheneverItIsEnabled) {
    Engine::SceneObject& scene = Make(R"({"active": false, "components": {"EnvironmentSetting":
        {"_enableFog": true, "_density": 0.5, "dayAndNight": "Night", "standEnv": "@Plain", "highEnv": "@Fine"}},
        "children": [{"name": "Plain"}, {"name": "Fine"}, {"name": "Directional light", "components": {"Light": {}}}]})");
    auto& setting = *scene.Get<EnvironmentSetting>();
    // The scene starts inactive so that the effect can be given before it is first enabled.
    setting.cameraEffect = world.Read(R"({"name": "VFX_Mist"})");
    for (const auto level : {GameConfig::QuilityLevel::Good, GameConfig::QuilityLevel::Beautiful}) {
        world.SetLevel(level);
        // Clearing the fog makes the second round prove that it is set again, not merely left
        // over.
        world.settings.fog = {};
        scene.SetActive(true);
        EXPECT_TRUE(world.settings.fog.on);
        EXPECT_EQ(world.settings.fog.density, 0.5f);
        EXPECT_EQ(world.Service<Engine::Graphics>().values.Number("_IsNight"), 1);
        EXPECT_EQ(setting.highEnv->IsActive(), level == GameConfig::QuilityLevel::Beautiful);
        EXPECT_NE(setting.standEnv->IsActive(), setting.highEnv->IsActive());
        // Rain and Snow are gone because their names contain VFX_, wherever it stands, and Lamp
        // stays. In the second round the count also shows that the old mist was replaced and not
        // doubled.
        ASSERT_EQ(camera.ChildCount(), 2);
        EXPECT_TRUE(camera.Find("Lamp") && camera.Find("VFX_Mist"));
        scene.SetActive(false);
    }
    setting.SetStageLightSetting({.lightIntensity = 4});
    // The scene is inactive by now, so its light is found only when inactive objects are included.
    EXPECT_EQ(scene.GetInChildren<Engine::Light>(Engine::Inactive::Include)->intensity, 4.0f);
}

TEST_F(SceneLookTest, LevelsFollowTheDistanceAtEachCheck) {
    // The multiplier 2 doubles the limits: Near covers 0 to 20 and Far 20 to 200. Both belongs to
    // the two levels and must not be switched off by the one that ends.
    Engine::SceneObject& house = Make(R"({"components": {"DistanceLODSwitcher": {
        "ReferenceTransform": "@", "LODmultiplier": 2, "LODlevels": [
            {"LODObjects": ["@Far", "@Both"], "LODin": 10, "LODout": 100}, {"LODObjects": ["@Near", "@Both"], "LODout": 10}]}},
        "children": [{"name": "Near", "components": {"MeshRenderer": {}}}, {"name": "Far", "components": {"MeshRenderer": {}}},
                     {"name": "Both", "components": {"MeshRenderer": {}}}]})");
    const auto shownAt = [&](float distance, double seconds) {
        camera.SetPosition({distance, 0, 0});
        world.Skip(seconds);
        std::string shown;
        for (const auto* renderer : house.GetAllInChildren<Engine::Renderer>())
            if (renderer->IsEnabled()) shown += renderer->GetObject().Name();
        return shown;
    };
    EXPECT_EQ(shownAt(19, 0.1), "NearBoth");
    // The distance already calls for Far, but the next check is not due yet. Once it comes, 20
    // counts as Far, so a level includes its lower limit; at 200 nothing is left, so it excludes
    // the upper one.
    EXPECT_EQ(shownAt(20, 0.1), "NearBoth");
    EXPECT_EQ(shownAt(20, 1), "FarBoth");
    DistanceLODSwitcher::isUpdateImmediately() = true;
    EXPECT_EQ(shownAt(200, 0.01), "");
}

TEST_F(SceneLookTest, AShadowSettingRestoresOnlyWhatItFound) {
    world.settings.shadows.distance = 70;
    // Destroyed before its first frame, it has changed nothing and must not write back a distance
    // it never noted.
    Make(R"({"components": {"ShadowSetting": {}}})").DestroyNow();
    EXPECT_EQ(world.settings.shadows.distance, 70);
    Engine::SceneObject& setting = Make(R"({"components": {"ShadowSetting": {"shadowDistance": 300}}})");
    world.Step();
    // Putting in 5 makes sure that the 70 at the end is the remembered value and not just whatever
    // was there.
    EXPECT_EQ(std::exchange(world.settings.shadows.distance, 5), 300);
    setting.DestroyNow();
    EXPECT_EQ(world.settings.shadows.distance, 70);
}

TEST_F(SceneLookTest, ADissolveRunsDownWaitsAndBeginsAgain) {
    Engine::SceneObject& ghost = Make(R"({"components": {"DissolveScript": {"WaitIntervalTime": 0.5},
        "MeshRenderer": {"materials": ["Materials/Model.mat"]}}})");
    std::vector<float> values;
    for (int frame = 0; frame < 7; ++frame) {
        world.Step(0.25);
        values.push_back(ghost.Get<Engine::Renderer>()->SharedMaterial()->Number("_XiaoRong"));
    }
    // Four steps of 0.25 bring the value from 1 to 0, two more use up the wait of 0.5, and the
    // seventh starts over at 1 and goes down to 0.75.
    EXPECT_THAT(values, testing::ElementsAre(0.75, 0.5, 0.25, 0, 0, 0, 0.75));
}

TEST_F(SceneLookTest, SkyDomesStayOverTheCamera) {
    auto& level = Make(R"({"position": [0, 9, 0], "components": {"SkyDomeFollower": {}}})");
    auto& rising =
        Make(R"({"components": {"SkyDomeFollower": {"_enableFollowHeight": true, "_offestHeightDistance": 5}}})");
    camera.SetPosition({1, 2, 3});
    world.Step();
    // Without following the height the dome keeps its own 9. The other takes the camera's 2 plus
    // its distance of 5.
    EXPECT_EQ(level.GetTransform().Position(), Engine::Vector3(1, 9, 3));
    EXPECT_EQ(rising.GetTransform().Position(), Engine::Vector3(1, 7, 3));
}

TEST_F(SceneLookTest, ATransformTellsOfChangesAboveIt) {
    Engine::Transform& lamp = *camera.Find("Lamp");
    // The second round proves that a cleared flag can be raised again by a later move of the
    // parent.
    for (int round = 0; round < 2; ++round) {
        lamp.ClearChanged();
        EXPECT_FALSE(lamp.HasChanged());
        camera.SetPosition({float(round), 0, 0});
        EXPECT_TRUE(lamp.HasChanged());
    }
}

}  // namespace
