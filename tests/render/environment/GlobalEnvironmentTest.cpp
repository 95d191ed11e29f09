/*
 * Checks how the global environment opens water and light for a scene and a quality level, and how
 * the records behind it are looked up, saved and applied. The fixture loads the environment once
 * through its routine, and tests then open scenes on it. Water changes with the opening itself,
 * while the light is loaded and arrives later, so Light lets time pass before it reads the name.
 * Several tests rely on that gap and open, hide or close while a light is still on its way.
 */
#include "render/environment/GlobalEnvironment.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/template/AssetFields.h"
#include "engine/view/Lighting.h"
#include "engine/view/MeshRenderer.h"
#include "render/environment/BattleEnvSettingDB.h"
#include "render/environment/EnvQualitySettingDB.h"
#include "render/environment/EnvironmentWorld.h"
#include "render/ocean/BaseOceanRTTManager.h"

namespace {

using enum EnvionmentSceneType;
using Level = GameConfig::QuilityLevel;

class GlobalEnvironmentTest : public testing::Test {
protected:
    ~GlobalEnvironmentTest() override { EXPECT_THAT(world.complaints, testing::IsEmpty()); }

    // Building is spread over frames, so Instance is asked only after half a second has passed.
    GlobalEnvironment& Load() {
        world.StartRoutine(GlobalEnvironment::LoadGlobaleEnv(None));
        world.Skip(0.5);
        return *GlobalEnvironment::Instance();
    }
    std::string Light() {
        world.Skip(0.3);
        return environment.NowEnvSetting() ? environment.NowEnvSetting()->name : "none";
    }
    std::vector<WaterType> OpenWaters() {
        std::vector<WaterType> waters;
        for (const auto* ocean : environment.GetObject().GetAllInChildren<BaseOceanRTTManager>())
            waters.push_back(ocean->GetOceanType());
        return waters;
    }

    // This must be declared before environment, whose initializer runs Load and needs the world.
    EnvironmentWorld world;
    GlobalEnvironment& environment = Load();
};

TEST_F(GlobalEnvironmentTest, IsBuiltOnceAndOpensNothingByItself) {
    EXPECT_TRUE(GlobalEnvironment::IsInitialized());
    // A second load must neither build another environment nor open the PVP scene it is given.
    world.StartRoutine(GlobalEnvironment::LoadGlobaleEnv(PVP));
    environment.ReloadNowOcean();
    EXPECT_EQ(Light(), "none");
    EXPECT_THAT(OpenWaters(), testing::IsEmpty());
    // The reference environment is dead from here on, so the rest of the test asks static
    // functions only.
    environment.GetObject().DestroyNow();
    EXPECT_FALSE(GlobalEnvironment::IsInitialized());

    EXPECT_EQ(GlobalEnvironment::Instance(), nullptr);
    EXPECT_THAT(std::exchange(world.complaints, {}),
                testing::ElementsAre(testing::HasSubstr("Global Setting Set Faild So Destroy")));
}

TEST_F(GlobalEnvironmentTest, EverySceneHasWaterAndLightAtEveryLevel) {
    for (const auto scene : {PVE, PVP, Shipyard, MainScene, BigMap, BigMapUI, PVPNebwie})
        for (const Level level : {Level::Fastest, Level::Fast, Level::Simple, Level::Good, Level::Beautiful}) {
            const std::string path = GlobalEnvironment::GetEnvSceneSettingPath(scene, level);
            // Scene and water have changed by the time StartRoutine returns. The list must hold
            // exactly one water, which also proves that the one of the previous scene was closed.
            world.StartRoutine(environment.OpenOcean(scene, level, ""));
            EXPECT_EQ(environment.NowSceneType(), scene);
            EXPECT_EQ(
                OpenWaters(),
                std::vector{environment.EnvQualitySettingDB()->GetNowQualitySetting(level, scene)->UseWater.Get()});
            // PVE takes its light from the battle table, not from the path, and is expected to
            // show Day at each level.
            EXPECT_THAT(scene == PVE ? "/Day.asset" : path, testing::EndsWith("/" + Light() + ".asset"));
            EXPECT_NE(world.Service<Engine::Lighting>().SunOf(4), nullptr) << path;
        }
    EXPECT_EQ(GlobalEnvironment::GetEnvSceneSettingPath(BigMapUI, Level::Fastest, "Rain"),
              "Assets/PublicAssets/Env/bigmapui/bigmapui_fastest_Rain.asset");
}

TEST_F(GlobalEnvironmentTest, EveryStageHasALightAndAnUnknownOneKeepsTheLast) {
    auto& assets = world.Service<Engine::Assets>();
    const auto stages = assets.LoadNow<BattleEnvSettingDB>(GlobalEnvironment::GetBattleEnvSettingPath());
    for (const std::string& file : assets.Files()) {
        const std::size_t name = file.find("BattleUseData/Pve");
        if (name == file.npos) continue;
        // The name is cut behind the 17 characters of "BattleUseData/Pve"; the next 7 are the
        // stage, such as 001_010. The numbers 0 to 4 stand for the five levels.
        for (int level = 0; level < 5; ++level)
            EXPECT_NE(stages->GetEnvSetting(Level(level), file.substr(name + 17, 7)), nullptr) << file;
    }

    environment.DoOpenOcean(PVE, "001_010");
    EXPECT_EQ(Light(), "Evening");
    // A stage without an entry leaves the light as it was.
    environment.DoOpenOcean(PVE, "099_001");
    EXPECT_EQ(Light(), "Evening");

    const std::size_t rows = stages->EnvMapping.Size();
    // "Dusk" names no known light, so no row is added and the index stays -1. "Day" does add one,
    // which makes rows + 1 after both calls, and it holds for Good alone.
    stages->SetStageSetting(Level::Good, "099_001", "Dusk");
    EXPECT_EQ(stages->GetEnvSettingIndex(Level::Good, "099_001"), -1);
    stages->SetStageSetting(Level::Good, "099_001", "Day");
    EXPECT_EQ(stages->EnvMapping.Size(), rows + 1);
    EXPECT_EQ(stages->GetEnvSetting(Level::Good, "099_001"), stages->GetEnvSetting("Day"));
    EXPECT_EQ(stages->GetEnvSetting(Level::Fast, "099_001"), nullptr);
}

TEST_F(GlobalEnvironmentTest, TheLightOfAnOlderOpeningNeverWins) {
    // The third joins the load of the first, so the second may arrive after it.
    for (const auto scene : {PVP, MainScene, PVP}) environment.DoOpenOcean(scene);
    EXPECT_EQ(Light(), "pvp_good");
    environment.DoOpenOcean(Shipyard);
    // The unknown stage brings no light of its own, yet it still outdates the Shipyard light that
    // is loading, so the old one stays.
    environment.DoOpenOcean(PVE, "unknown");
    EXPECT_EQ(Light(), "pvp_good");
}

TEST_F(GlobalEnvironmentTest, ALightOnItsWaySurvivesHidingButNotClosing) {
    environment.DoOpenOcean(MainScene);
    // Hiding does not cancel the load: the light arrives while the environment is inactive.
    environment.SetActive(false);
    EXPECT_EQ(Light(), "mainscene_good");

    environment.DoOpenOcean(PVP);
    EXPECT_TRUE(environment.GetObject().IsActive());
    // Opening has shown the environment again, and closing before the light arrives discards it,
    // so the light of the main scene remains.
    environment.CloseOcean();
    EXPECT_EQ(Light(), "mainscene_good");
    EXPECT_THAT(OpenWaters(), testing::IsEmpty());
}

TEST_F(GlobalEnvironmentTest, FollowsAChangeOfQuality) {
    environment.DoOpenOcean(BigMap);
    world.SetLevel(Level::Fast);
    // No scene is opened anew here; the change of quality alone must fetch the light of the
    // current scene for the new level.
    GameConfig::SetupNowQualitySetting();
    EXPECT_EQ(Light(), "bigmap_fast");

    world.SetLevel(Level::Fastest);  // which the quality settings lack
    // The opening is dropped as a whole, so even the scene type stays BigMap.
    environment.DoOpenOcean(PVP);
    EXPECT_EQ(environment.NowSceneType(), BigMap);
}

TEST_F(GlobalEnvironmentTest, AWeakDeviceGetsTheSimplestWater) {
    // The environment was loaded before this, so the device has to be asked at the time of
    // opening.
    world.Service<Engine::Device>().facts.shaderLevel = 20;
    environment.DoOpenOcean(PVP);
    EXPECT_EQ(environment.NowBaseOceanRTT()->GetOceanType(), WaterType::GLES2Water);
}

TEST_F(GlobalEnvironmentTest, CallsBackAFrameAfterTheWaterHasChanged) {
    int calls = 0;
    environment.doWhenOpenOceanDone = {&environment, [&] { ++calls; }};
    // Nothing changes inside the call. The first frame swaps the water and the second one calls
    // back.
    environment.DoOpenOceanWithActivateStaticSceneObject(BigMap);
    EXPECT_EQ(environment.NowSceneType(), None);
    world.Step();
    EXPECT_EQ(environment.NowSceneType(), BigMap);
    EXPECT_EQ(calls, 0);
    world.Step();
    EXPECT_EQ(calls, 1);
}

TEST(EnvRecordsTest, OnlyTheFirstEntryOfALevelIsAsked) {
    EnvironmentWorld world;
    EnvQualitySettingDB database;
    // Good is listed twice. The search stops at the first entry, so PVE in the second is not
    // found, and a level that is not listed gives null as well.
    Engine::ReadFields(database, R"({"envQualitySettingList": [
        {"QuilityLevel": "Good", "QualitySceneSettingList": [{"EnvSceneType": "PVP"}]},
        {"QuilityLevel": "Good", "QualitySceneSettingList": [{"EnvSceneType": "PVE"}]}]})");
    EXPECT_NE(database.GetNowQualitySetting(Level::Good, PVP), nullptr);
    EXPECT_EQ(database.GetNowQualitySetting(Level::Good, PVE), nullptr);
    EXPECT_EQ(database.GetNowQualitySetting(Level::Fast, PVP), nullptr);
}

TEST(EnvRecordsTest, WhatIsCapturedComesBackButForTheNormalBias) {
    EnvironmentWorld world;
    const auto add = [] { return &Engine::SceneObject::Create("light").Add<Engine::Light>(); };
    Engine::Light *const sun = add(), *const other = add(), *const fifth = add();
    Engine::WriteField(*sun, "color", Engine::Value("#ff0000"));
    sun->intensity = sun->indirectIntensity = sun->shadowStrength = sun->shadowBias = sun->shadowNearPlane = 3.0f;
    sun->shadowResolution = sun->cullingMask = 2;
    sun->shadows = Engine::Light::ShadowKind::Soft;
    // The normal bias is saved as 7 but not applied, so the other light keeps its own 0.4 when it
    // is captured afterwards.
    sun->shadowNormalBias = 7.0f;
    sun->GetTransform().SetEulerAngles({30, 40, 0});
    Engine::SceneObject& clouds = Engine::SceneObject::Create("clouds");
    clouds.Add<Engine::MeshRenderer>().SetMaterial(std::make_shared<Engine::Material>("Clouds"));
    // Saved while inactive and switched on before the restore, so that the restore has something
    // to undo.
    clouds.SetActive(false);

    EnvSettingStage saved, again;
    saved.Reset();
    saved.SaveSetting(*sun, *sun, {sun, sun, sun, sun, sun}, &clouds);
    clouds.SetActive(true);
    // The fifth light of the list is left untouched: it keeps intensity 1 although the saved value
    // is 3.
    saved.SetUpSetting(*other, *other, {other, other, other, other, fifth}, &clouds);
    again.SaveSetting(*other, *other, {}, nullptr);

    // Puts the fields in a fixed order for comparison. Green is 0 because the light is pure red,
    // and Soft reads as 2.
    const auto numbers = [](const DirectionalLightData& data) {
        return std::vector<float>{
            data._lightColor->g,           data._lightIntensity,     data._indirectMultiplier,
            data._shadowStrength,          data._shadowBias,         data._shadowNearPlane,
            float(data._shadowResolution), float(data._cullingMask), float(data._lightShadows.Get()),
            data._shadowNormalBias};
    };
    EXPECT_THAT(numbers(*saved._directionLight), testing::ElementsAre(0, 3, 3, 3, 3, 3, 2, 2, 2, 7));
    EXPECT_THAT(numbers(*again._directionLight), testing::ElementsAre(0, 3, 3, 3, 3, 3, 2, 2, 2, 0.4f));
    EXPECT_LT(Angle(other->GetTransform().Rotation(), sun->GetTransform().Rotation()), 0.1f);
    EXPECT_EQ(fifth->intensity, 1.0f);
    EXPECT_FALSE(clouds.IsActive());
    EXPECT_NE(clouds.Get<Engine::Renderer>()->SharedMaterial(), nullptr);
}

}  // namespace
