/*
 * Post effects are judged here by the pixels they leave in a small picture that is really drawn.
 * The fixture starts with a black background and all passes of the prefab switched off; a test
 * adds squares, takes a plain picture with Take() and compares it with one from TakeWith(), which
 * enables a single pass for one frame. Expectations are loose bounds where shading or filtering
 * decides the exact value. After each test the destructor checks that nothing was logged.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/template/Template.h"
#include "engine/view/MeshRenderer.h"
#include "opengl/Offscreen.h"
#include "render/ocean/ScreenSpaceProjector.h"
#include "render/post/PostEffectBloom.h"
#include "render/post/PostEffectColorGrading.h"
#include "render/post/PostWorld.h"

namespace {

class DrawnPassesTest : public testing::Test {
protected:
    static constexpr int Side = 96;

    DrawnPassesTest() {
        Engine::DrawOffscreen(world);
        world.manager.SelfCamera()->clearMode = Engine::ClearMode::Color;
        world.manager.SelfCamera()->backgroundColor = Engine::Color{0, 0, 0, 1};
        // Each test is to see the effect of one pass alone.
        for (Engine::Transform* const pass : passes.GetTransform().Children()) pass->GetObject().SetActive(false);
    }
    ~DrawnPassesTest() override { EXPECT_THAT(world.complaints, testing::IsEmpty()); }

    Engine::SceneObject& Pass(std::string_view name) { return passes.GetTransform().Find(name)->GetObject(); }
    // Adds a square facing along the z axis and returns its transform, so that a test can turn it.
    // Each square gets a material of its own, which keeps the colours independent.
    Engine::Transform& AddSquare(Engine::Vector3 place, float size, Engine::Color color, const char* shader = "Unlit") {
        auto& square = PostWorld::Make<Engine::MeshRenderer>();
        square.mesh = Engine::AssetAt<Engine::Mesh>("Meshes/Square");
        square.SetMaterial(std::make_shared<Engine::Material>(shader));
        square.SharedMaterial()->Set("_Color", color);
        square.GetTransform().SetPosition(place);
        square.GetTransform().SetLocalScale({size, size, 1});
        return square.GetTransform();
    }
    Engine::Texture Take() {
        world.Step();
        return world.graphics.ReadScreen();
    }
    // The pass is switched off again before returning, so pictures taken later do not include it.
    Engine::Texture TakeWith(std::string_view pass) {
        Pass(pass).SetActive(true);
        Engine::Texture picture = Take();
        Pass(pass).SetActive(false);
        return picture;
    }
    // Pixels are stored row by row and the row length is taken to be Side, so the picture must
    // have that width. Without y, the middle row is read.
    static Engine::Pixel At(const Engine::Texture& picture, int x, int y = Side / 2) {
        return picture.pixels.at(std::size_t(y * Side + x));
    }
    // Pixels between dark and bright reveal blended edges when the scene holds just black and
    // white.
    static auto CountGreys(const Engine::Texture& picture) {
        return std::ranges::count_if(picture.pixels, [](Engine::Pixel pixel) { return pixel.g > 20 && pixel.g < 235; });
    }

    PostWorld world{Side, Side};
    Engine::SceneObject& passes = world.Load<Engine::Template>("Prefab/PostEffects.prefab")->Instantiate();
};

TEST_F(DrawnPassesTest, OnlyWhatIsBrightGlows) {
    AddSquare({-2.5f, 0, 10}, 2, Engine::Color::White());
    AddSquare({2.5f, 0, 10}, 2, {0.7f, 0.7f, 0.7f});
    Pass("Bloom").Get<PostEffectBloom>()->blurwidth = 12;  // the picture is small
    // The two columns mirror each other about the middle, as the squares do: 96 - 1 - 36 = 59. A
    // difference between them is thus due to brightness, not distance.
    constexpr int besideWhite = 36, besideGrey = Side - 1 - besideWhite;
    // Without a pass the column beside the square is black, so any light found there later is
    // glow.
    ASSERT_EQ(At(Take(), besideWhite).g, 0);
    for (const char* const bloom : {"Bloom", "StdBloom"}) {
        const Engine::Texture picture = TakeWith(bloom);
        EXPECT_GT(At(picture, besideWhite).g, 8) << bloom;
        EXPECT_EQ(At(picture, besideGrey).g, 0) << bloom;
    }
}

TEST_F(DrawnPassesTest, FxaaSmoothsSlantedEdgesAndLeavesFacesAlone) {
    AddSquare({0, 0, 10}, 6, Engine::Color::White()).SetEulerAngles({0, 0, 12});
    ASSERT_EQ(CountGreys(Take()), 0);
    const Engine::Texture picture = TakeWith("FXAA");
    // The lower bound demands that the edges are smoothed, the upper one that the change stays
    // near them.
    EXPECT_THAT(CountGreys(picture), testing::AllOf(testing::Gt(80), testing::Lt(450)));
    EXPECT_EQ(At(picture, Side / 2).g, 255);
}

TEST_F(DrawnPassesTest, GradingKeepsColoursUntilItsSettingsChange) {
    AddSquare({0, 0, 10}, 6, {0.8f, 0.5f, 0.3f});
    // Each channel may differ by up to 13, since the colours pass through a grading table.
    const auto middleIs = [&](int red, int green, int blue) {
        const Engine::Pixel got = At(TakeWith("ColorGrading"), Side / 2);
        EXPECT_THAT((std::array<int, 3>{got.r - red, got.g - green, got.b - blue}),
                    testing::Each(testing::AllOf(testing::Gt(-14), testing::Lt(14))));
    };
    // 0.8, 0.5 and 0.3 of 255 are 204, 128 and 77, the colour of the square itself.
    middleIs(204, 128, 77);
    ColorGradingPostEffectData& data = *Pass("ColorGrading").Get<PostEffectColorGrading>()->GetColorGradingData();
    // A third of the colour circle moves each channel's value to the next one, so red's 204
    // appears in green.
    data.basicSetting->hueShift = 120;
    // The fields are changed directly, so the pass has to be told.
    data.OnValuesChanged();
    middleIs(77, 204, 128);
    data.basicSetting->postExposure = -2;
    data.OnValuesChanged();
    // The hue shift is still in force, so the darker colour keeps green as its strongest channel.
    middleIs(32, 102, 57);
}

TEST_F(DrawnPassesTest, DepthOfFieldBlursWhatIsFartherThanTheMiddle) {
    constexpr const char* lit = "CustomShader/DiffuseSpecEmissionMap";
    world.Load<Engine::Material>("PostEffects/DOF.mat")->Set("_BlurStep", 0.01f);
    AddSquare({0, 0, 10}, 2, Engine::Color::White(), lit);
    AddSquare({12, 0, 40}, 8, Engine::Color::White(), lit);
    const Engine::Texture sharp = Take(), picture = TakeWith("DOF");
    // Both columns lie just inside the left edge of a square, where blurring would mix in the
    // black background. The near square fills the middle of the picture and sets the focus.
    constexpr int nearEdge = 40, farEdge = 65;
    EXPECT_EQ(At(picture, nearEdge), At(sharp, nearEdge));
    EXPECT_LT(At(picture, farEdge).g, At(sharp, farEdge).g - 20);
}

TEST_F(DrawnPassesTest, OcclusionDarkensAWallBesideWhatStandsBeforeIt) {
    constexpr const char* lit = "CustomShader/DiffuseSpecEmissionMap";
    AddSquare({0, 0, 5}, 20, Engine::Color::White(), lit);
    AddSquare({0, 0, 4.5f}, 2, Engine::Color::White(), lit);
    const Engine::Texture plain = Take(), picture = TakeWith("SSAO");
    // Column 28 shows the wall right beside the small square, column 3 the wall far away from it,
    // where the brightness must hardly change.
    EXPECT_LT(At(picture, 28).r, At(plain, 28).r - 20);
    EXPECT_NEAR(At(picture, 3).r, At(plain, 3).r, 2);
}

TEST_F(DrawnPassesTest, TheProjectorShadesWhatIsSeenFromItsSecondFrameOnAndAfterAResize) {
    world.manager.SelfCamera()->backgroundColor = Engine::Color::White();
    AddSquare({0, 0, 10}, 6, Engine::Color::White(), "CustomShader/DiffuseSpecEmissionMap").SetEulerAngles({45, 0, 0});
    const int plain = At(Take(), Side / 2).r;
    auto& projector = PostWorld::Make<ScreenSpaceProjector>();
    projector._quadMesh = Engine::AssetAt<Engine::Mesh>("Meshes/Square");
    projector._selfMaterial = world.Load<Engine::Material>("PostEffects/Projector.mat");
    projector.GetMaterial()->Set("_MainTex", RenderTexturePtr());
    // In its first frame the projector has no effect yet.
    EXPECT_EQ(At(Take(), Side / 2).r, plain);
    for (const int size : {Side, 2 * Side}) {
        // The first round keeps the size and the second doubles it. A single frame after each must
        // be enough to shade the square again.
        world.manager.ReInitialize(size, size);
        const Engine::Texture picture = Take();
        EXPECT_LT(At(picture, Side / 2).r, plain - 30);
        // Only background is seen in this column, so there is nothing to shade.
        EXPECT_EQ(At(picture, 2).r, 255);
    }
    projector.DestroyNow();
    RenderSystem::ChangeMainCamera(&world.camera);
    EXPECT_NEAR(At(Take(), Side / 2).r, plain, 2);
}

}  // namespace
