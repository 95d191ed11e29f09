/*
 * Ocean waters and their helper views are opened from quality settings and checked by the
 * textures, shader values and pixels they produce. The fixture loads the ocean prefab into a
 * PostWorld; Open() gathers the views a setting lists, closes waters of other types and opens the
 * wanted one. Frames then run through Step(), Skip() or Record(). Most checks read recorded state,
 * while the colour test turns on real drawing first. Two companion tests at the end need no ocean
 * and build their own worlds.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/template/Template.h"
#include "engine/view/MeshRenderer.h"
#include "opengl/Offscreen.h"
#include "render/environment/EnvQualitySceneSettingData.h"
#include "render/ocean/BillboardControler.h"
#include "render/ocean/ForceRefWorldTrans.h"
#include "render/ocean/OceanManagers.h"
#include "render/ocean/OceanViews.h"
#include "render/ocean/OldNewWaterSwitcher.h"
#include "render/post/PostWorld.h"

namespace {

class OceanTest : public testing::Test {
protected:
    OceanTest() {
        world.camera.GetTransform().SetPosition({0, 12, -20});
        world.camera.GetTransform().LookAt({});
        // Layer 8 is hidden from the main camera. Foam put on it can reach the picture only by way
        // of the decal view.
        world.manager.SelfCamera()->cullingMask = ~(1 << 8);
    }

    // Inactive views are searched too, because a view may be switched off until a water uses it.
    // The result is null if the prefab has no view of that type.
    BaseRTT* View(RTTType type) const {
        for (BaseRTT* const view : ocean.GetAllInChildren<BaseRTT>(Engine::Inactive::Include))
            if (view->GetRttType() == type) return view;
        return nullptr;
    }
    // The views keep the order of the setting's list, with null for a missing one. The setting
    // must name a water that the prefab contains, since the search result is dereferenced at once.
    // A water of the same type is not closed first, so opening twice reaches OpenOcean() twice.
    BaseOceanRTTManager& Open(const EnvQualitySceneSettingData& setting) {
        std::vector<BaseRTT*> views;
        for (const RTTType type : *setting.EnableRTTList) views.push_back(View(type));
        const auto waters = ocean.GetAllInChildren<BaseOceanRTTManager>(Engine::Inactive::Include);
        for (BaseOceanRTTManager* const water : waters)
            if (water->GetOceanType() != setting.UseWater) water->CloseOcean();
        auto& water = **std::ranges::find(waters, setting.UseWater.Get(), &BaseOceanRTTManager::GetOceanType);
        water.OpenOcean(setting, views);
        return water;
    }
    std::shared_ptr<EnvQualitySceneSettingData> Setting(const std::string& level) {
        return world.Load<EnvQualitySceneSettingData>("Ocean/" + level + ".asset");
    }
    // Runs a frame and returns the pixel at which a world point appears. The point must be within
    // the picture, or at() throws.
    Engine::Pixel Seen(Engine::Vector3 place) {
        world.Step();
        const Engine::Texture picture = world.graphics.ReadScreen();
        const Engine::Vector3 point = world.camera.WorldToScreenPoint(place);
        return picture.pixels.at(std::size_t(int(point.y) * picture.width + int(point.x)));
    }

    // The world is declared before the ocean because the ocean is loaded through it.
    PostWorld world{160, 90};
    Engine::SceneObject& ocean = world.Load<Engine::Template>("Prefab/Ocean.prefab")->Instantiate();
};

TEST_F(OceanTest, ViewsAreDrawnOnceBeforeTheSceneAndLeaveNothingBehind) {
    const int lent = world.graphics.LentTextures();
    const auto setting = Setting("simple");
    // The second opening must not borrow textures or register handlers again, which the counts
    // below would reveal.
    Open(*setting);
    BaseOceanRTTManager& water = Open(*setting);
    const Engine::Material& material = *setting->OceanMaterial.Get();
    std::vector<std::shared_ptr<Engine::Texture>> drawn;
    for (const auto& targets : world.Record<Engine::RenderTargets>())
        if (targets.colors[0]) drawn.push_back(targets.colors[0]);
    // Later passes of the frame are cut off. If there were fewer than four, the list would be
    // filled with null and the comparison would fail.
    drawn.resize(4);
    EXPECT_THAT(drawn, testing::ElementsAre(material.GetTexture("_RefractionMap"), material.GetTexture("_DecalMap"),
                                            material.GetTexture("_ReflectionMap"), world.manager.SelfRT()));
    // A mirrored view turns the winding of faces around, so the setting has to be restored before
    // the scene is drawn.
    EXPECT_FALSE(world.graphics.settings.facesAreInverted);
    EXPECT_FLOAT_EQ(world.graphics.values.Number("_ReciprocalDepthLimit"),
                    1 / setting->OceanSetting.Get()->MaxOceanDepth);
    EXPECT_EQ(View(RTTType::OceanDecalCaster)->Get<Engine::Camera>()->Projection(), world.camera.Projection());
    // One texture for each of the three views, in spite of the two openings.
    EXPECT_EQ(world.graphics.LentTextures(), lent + 3);

    water.CloseOcean();
    EXPECT_EQ(world.graphics.LentTextures(), lent);
    EXPECT_EQ(material.GetTexture("_DecalMap"), nullptr);
    EXPECT_THAT(world.manager.Get<CameraEventHandler>()->EventHandlerList, testing::IsEmpty());
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(OceanTest, ClosingAClosedOceanLeavesTheViewsOfTheOpenOne) {
    BaseOceanRTTManager& closed = Open(*Setting("simple"));
    const auto setting = Setting("good");
    Open(*setting);
    // Open() closes waters of other types, so this is a second close. It must not take away the
    // textures that the open water now uses.
    closed.CloseOcean();
    EXPECT_NE(setting->OceanMaterial.Get()->GetTexture("_ReflectionMap"), nullptr);
}

TEST_F(OceanTest, AMissingViewIsLoggedAndTheOthersWork) {
    EnvQualitySceneSettingData setting;
    setting.Copy(*Setting("fast"));
    // No view has this type, so View() returns null for it. It is put first to show that the views
    // after it are still handled.
    setting.EnableRTTList->insert(setting.EnableRTTList->begin(), RTTType::RTTNullType);
    const auto decals = setting.EnvCameraList->emplace_back(std::make_shared<EnvCameraData>());
    decals->CameraRttType = RTTType::OceanDecalCaster;
    // The camera entry of a setting replaces the culling mask of the view with the same type.
    decals->_cullingMask = 12;
    Open(setting);
    world.Step();
    EXPECT_EQ(View(RTTType::OceanDecalCaster)->Get<Engine::Camera>()->cullingMask.Get(), 12);
    EXPECT_THAT(world.complaints,
                testing::ElementsAre(testing::HasSubstr("A view of the ocean SimpleWater is missing")));
}

TEST_F(OceanTest, TheMirrorLiesAnOffsetBelowItsPlaneAndShowsNothingUnderIt) {
    BaseOceanRTTManager& water = Open(*Setting("simple"));
    auto& mirror = static_cast<OceanReflectionRTT&>(*View(RTTType::ReflectionCaster));
    // The mirror plane is at height 3 - 1 = 2. The camera at height 12 is therefore mirrored to 2
    // * 2 - 12 = -8, and a point at height 5 appears where one at -1 would be.
    mirror._planeOffest = 3;
    water._clipPlaneOffset = 1;
    world.Step();
    const Engine::Camera& camera = *mirror.Get<Engine::Camera>();
    EXPECT_LT(Distance(camera.GetTransform().Position(), {0, -8, -20}), 0.001f);
    EXPECT_LT(Distance(camera.WorldToViewportPoint({1, 5, 2}), world.camera.WorldToViewportPoint({1, -1, 2})), 0.001f);
    // The clipping plane coincides with the mirror plane, so of two points just above and below
    // height 2 only the upper one is in view.
    EXPECT_TRUE(camera.GetFrustum().Touches({{0, 2.1f, 0}, {}}));
    EXPECT_FALSE(camera.GetFrustum().Touches({{0, 1.9f, 0}, {}}));
    EXPECT_EQ(camera.backgroundColor.Get(), water.GetDeepWaterColor() * (Engine::Color{1, 1, 1, 0}));

    world.camera.GetTransform().SetRotation({});
    // The offset moves the plane from 13 down to 12, the height of the camera, where its distance
    // would be 0. The result is held slightly below zero instead.
    EXPECT_EQ(mirror.CameraSpacePlane(world.camera, {0, 13, 0}, {0, -1, 0}, 1).w, -0.00001f);
}

TEST_F(OceanTest, EveryWaterIsBlueFromAboveAndThoseWithTheDecalViewShowFoam) {
    // Pixels are compared here, so the world has to draw for real.
    Engine::DrawOffscreen(world);
    auto& foam = PostWorld::Make<Engine::MeshRenderer>();
    foam.GetObject().layer = 8;
    foam.mesh = Engine::AssetAt<Engine::Mesh>("Meshes/Square");
    foam.SetMaterial(world.Load<Engine::Material>("Ocean/Foam.mat"));
    foam.SharedMaterial()->Set("_Color", Engine::Color{3, 0, 0, 1});
    foam.GetTransform().SetEulerAngles({90, 0, 0});
    foam.GetTransform().SetLocalScale({6, 6, 1});
    world.camera.GetTransform().SetPosition({0, 20, 0});
    world.camera.GetTransform().SetEulerAngles({90, 30, 0});
    for (const std::string level : {"fastest", "fast", "simple", "good", "beautiful"}) {
        SCOPED_TRACE(level);
        Open(*Setting(level));
        // Two opposite corners of the picture, moved 1% towards the middle so that they fall on a
        // pixel inside it. The distance of 20 is the camera's height, so the points lie at sea
        // level.
        for (const Engine::Vector3 corner : {Engine::Vector3{0, 0, 20}, Engine::Vector3{1, 1, 20}}) {
            const Engine::Pixel sea = Seen(world.camera.ViewportToWorldPoint(Mix(corner, {0.5f, 0.5f, 20}, 0.01f)));
            EXPECT_GT(sea.b, sea.r + 60);
        }
        // The foam lies at the origin, in the middle of the picture. It must appear red for all
        // levels but the lowest.
        EXPECT_EQ(Seen({}).r > 150, level != "fastest");
    }
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(OceanTest, TheFftWaterTurnsItsFramesAndPublishesItsValues) {
    world.graphics.settings.reflectionIntensity = 0.5f;
    const auto setting = Setting("beautiful");
    auto& water = static_cast<FFTOceanRTTManager&>(Open(*setting));
    water.GetTransform().SetPosition({0, 2, 0});
    // Two and a half frame times avoid the moment of a change, where rounding could decide which
    // texture is current.
    world.Skip(2.5 / water._FPS);
    EXPECT_EQ(setting->OceanMaterial.Get()->GetTexture("_SparkleMap"), water._targetTextureFrames.Get()[1]);
    EXPECT_EQ(world.graphics.values.Number("_WaterHeight"), 2);
    EXPECT_EQ(world.graphics.values.Vector("_GlossyEnvironmentColor"), (Engine::Vector4{0.5f, 0.5f, 0.5f, 0.5f}));
}

TEST(OceanCompanionsTest, ABillboardTurnsOnlyWhileItIsSeen) {
    PostWorld world;
    Engine::SceneObject& board = PostWorld::Make<Engine::MeshRenderer>().GetObject();
    board.Add<BillboardControler>();
    board.GetTransform().SetPosition({0, 0, 10});
    auto& follower = PostWorld::Make<ForceRefWorldTrans>();
    // Angles are read through the follower, so one value tests both that the board turned and that
    // the follower copied it.
    follower.refTransform = board.GetTransform();
    const auto turnCameraTo = [&](float degrees) {
        world.camera.GetTransform().SetEulerAngles({0, degrees, 0});
        world.Skip(0.2);
        return follower.GetTransform().EulerAngles().y;
    };
    EXPECT_NEAR(turnCameraTo(20), 20, 0.01f);
    // At 150 degrees the board is behind the camera. The two hidden angles are compared with each
    // other, so whatever the board did while leaving the view does not matter.
    const float last = turnCameraTo(150);
    EXPECT_EQ(turnCameraTo(200), last);
    EXPECT_EQ(follower.GetTransform().Position(), board.GetTransform().Position());
}

TEST(OceanCompanionsTest, TheSwitcherShowsTheNewWaterWithoutAnOldOne) {
    Engine::TestWorld world;
    auto& switcher = PostWorld::Make<OldNewWaterSwitcher>();
    switcher.newWater = Engine::SceneObject::Create("New");
    switcher.newWater->SetActive(false);
    world.Step();
    EXPECT_TRUE(switcher.newWater->IsActive());
}

}  // namespace
