/*
 * The passes are tested by what they ask of the graphics rather than by pixels: which full-screen
 * passes are recorded, with which material, and which values that material holds. Components are
 * made one by one in a PostWorld and given their materials or settings by hand, so that missing
 * ones can be tried as well. Counting lent textures before and after shows whether a pass returns
 * what it borrows. The last test uses the table generator directly, without a component.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/render/FloatTexture.h"
#include "engine/template/AssetFields.h"
#include "render/post/PostEffectBloom.h"
#include "render/post/PostEffectColorGrading.h"
#include "render/post/PostEffectDOF.h"
#include "render/post/PostEffectFXAA.h"
#include "render/post/PostEffectSSAO.h"
#include "render/post/PostEffectSTDBloom.h"
#include "render/post/PostWorld.h"

namespace {

TEST(PassesTest, TheStandardBloomsPyramidFollowsSizeAndRadius) {
    struct Case {
        int height;
        float radius;
        int levels;
        float sampleScale;
    };
    // The expected numbers follow from the base-2 logarithm of half the height, plus the radius,
    // minus 8. For 1024 and 2.25 that is 9 + 2.25 - 8 = 3.25: three levels, and the remainder
    // added to 0.5 gives a scale of 0.75. The level count is held between 1 and 16.
    for (const Case c :
         {Case{1024, 4, 5, 0.5f}, Case{1024, 2.25f, 3, 0.75f}, Case{1, 4, 1, 0.5f}, Case{1024, 30, 16, 0.5f}}) {
        PostWorld world(1024, c.height);
        auto& bloom = PostWorld::Make<PostEffectSTDBloom>();
        bloom.SetPostEffectData(world.Load<PostEffectSTDBloomData>("PostEffects/StdBloom.asset"));
        bloom.GetPostEffectBloomData()->stdBloomBasicSetting->radius = c.radius;
        const int lent = world.graphics.LentTextures();
        std::string passes;
        for (const auto& pass : world.Record<Engine::FullScreenPass>()) passes += std::to_string(pass.pass);
        const auto further = std::size_t(c.levels - 1);
        // Passes 0 and 1 come first, then one pass 2 for each further level on the way down, as
        // many of pass 3 on the way up, and pass 4 to finish. Five levels give 01222233334.
        EXPECT_EQ(passes, "01" + std::string(further, '2') + std::string(further, '3') + "4");
        EXPECT_FLOAT_EQ(bloom.GetMaterial()->Number("_SampleScale"), c.sampleScale);
        EXPECT_NEAR(bloom.GetMaterial()->Number("_Threshold"), 0.7874f, 0.0001f);
        // The textures of the pyramid are borrowed for the frame and must all be returned.
        EXPECT_EQ(world.graphics.LentTextures(), lent);
    }
}

TEST(PassesTest, PassesThatReadDepthsFollowAResize) {
    PostWorld world;
    auto& depthOfField = PostWorld::Make<PostEffectDOF>();
    depthOfField._DOFMaterial = world.Load<Engine::Material>("PostEffects/DOF.mat");
    auto& occlusion = PostWorld::Make<PostEffectSSAO>();
    occlusion._ssaoMaterial = world.Load<Engine::Material>("PostEffects/SSAO.mat");
    world.Step();
    // The resize replaces the depth texture after both materials were bound to the old one, so the
    // next frame has to bind them again.
    world.manager.ReInitialize(20, 20);
    world.Step();
    for (const auto& material : {depthOfField.GetMaterial(), occlusion.GetMaterial()})
        EXPECT_EQ(material->GetTexture("_CameraDepthNormalsTexture"), world.manager.DepthNormalRT());
    // The same count remains in the grading test after its passes are destroyed, so these textures
    // belong to the world and not to the passes.
    EXPECT_EQ(world.graphics.LentTextures(), 4);
    EXPECT_THROW(occlusion.SetPostEffectData(nullptr), std::logic_error);
}

TEST(PassesTest, PassesThatCannotWorkCopyTheirInput) {
    PostWorld world(64, 32, 25);
    PostWorld::Make<PostEffectDOF>()._DOFMaterial = world.Load<Engine::Material>("PostEffects/DOF.mat");
    PostWorld::Make<PostEffectBloom>();
    PostWorld::Make<PostEffectSTDBloom>();
    PostWorld::Make<PostEffectFXAA>();
    PostWorld::Make<PostEffectColorGrading>()._colorGradingMaterial =
        world.Load<Engine::Material>("PostEffects/ColorGrading.mat");
    const auto passes = world.Record<Engine::FullScreenPass>();
    EXPECT_EQ(passes.size(), 5);
    // A pass without a material is a plain copy. Each effect still has to make it, or the picture
    // would be lost for the effects after it.
    for (const auto& pass : passes) EXPECT_EQ(pass.material, nullptr);
    EXPECT_THAT(world.complaints, testing::ElementsAre(testing::HasSubstr("Colour grading needs settings")));
}

TEST(PassesTest, AnFxaaPresetOutOfRangeIsLoggedAndChangesNothing) {
    PostWorld world;
    auto& fxaa = PostWorld::Make<PostEffectFXAA>();
    const auto data = world.Load<PostEffectFXAAData>("PostEffects/FXAA.asset");
    fxaa._fxaaData = data;
    world.Step();
    // The settings pass a change on to the effect they are linked with, so without this line
    // OnValuesChanged() would not reach it.
    data->TargetPostEffectFXAA = fxaa;
    // Preset 4 is the last valid one and comes first, so the values checked for 5 and -1 are those
    // it left behind. The two invalid ones account for the two complaints.
    for (const int preset : {4, 5, -1}) {
        data->settingData = FxaaPreset(preset);
        data->OnValuesChanged();
        EXPECT_EQ(fxaa.GetMaterial()->Vector("_QualitySettings"), (Engine::Vector4{1, 0.063f, 0.0312f, 0}));
        EXPECT_EQ(fxaa.GetMaterial()->Vector("_ConsoleSettings"), (Engine::Vector4{0.5f, 2, 0.125f, 0.04f}));
    }
    EXPECT_EQ(world.complaints.size(), 2);
}

TEST(PassesTest, TheGradingTableGetsItsValuesFromTheSettings) {
    struct Case {
        const char *settings, *name;
        Engine::Vector4 expected;
    };
    // Builds the settings text for one colour wheel. For "linear", "gamma" and a list it gives
    // {"colorSetting": {"linear": {"gamma": [...]}}}.
    const auto wheel = [](const char* group, const char* name, const char* color) {
        return std::string(R"({"colorSetting": {")") + group + R"(": {")" + name + R"(": )" + color + "}}}";
    };
    // The first three numbers tint the channels and the fourth shifts them all. The strings are
    // kept in variables because the cases below hold bare pointers into them.
    const std::string lessGamma = wheel("linear", "gamma", "[0, 0, 0, -1]"),
                      moreGamma = wheel("linear", "gamma", "[0, 0, 0, 2]"),
                      lessGain = wheel("linear", "gain", "[0, 0, 0, -0.5]"),
                      moreGain = wheel("linear", "gain", "[0, 0, 0, 0.5]"),
                      redLift = wheel("linear", "lift", "[1, 0, 0, 0.9]"),
                      redSlope = wheel("log", "slope", "[1, 0, 0, 0.2]"),
                      weakPower = wheel("log", "power", "[0, 0, 0, -1]"),
                      blueOffset = wheel("log", "offset", "[0, 0, 1, 0]");
    PostWorld world;
    // Shifts weigh differently by sign. A gamma of -1 gives 1 / (1 - 0.8) = 5, and 2 gives 1 / (1
    // + 2 * 5) = 0.0909. A gain of -0.5 gives 0.5, while 0.5 gives 1 + 3 * 0.5 = 2.5. The changes
    // from the blue offset add up to zero, so a tint does not shift the sum of the channels.
    for (const Case& c :
         {Case{"{}", "_NeutralTonemapperParams1", {0.2f, 0.29f, 0.24f, 0.272f}},
          Case{"{}", "_NeutralTonemapperParams2", {0.02f, 0.3f, 5.3f, 1}}, Case{"{}", "_Balance", {1, 1, 1, 0}},
          Case{R"({"basicSetting": {"temperature": -55}})", "_Balance", {0.8538f, 1.0658f, 2.2512f, 0}},
          Case{R"({"basicSetting": {"temperature": 55}})", "_Balance", {1.1041f, 1.0073f, 0.6394f, 0}},
          Case{lessGamma.c_str(), "_InvGamma", {5, 5, 5, 0}},
          Case{moreGamma.c_str(), "_InvGamma", {0.0909f, 0.0909f, 0.0909f, 0}},
          Case{lessGain.c_str(), "_Gain", {0.5f, 0.5f, 0.5f, 0}},
          Case{moreGain.c_str(), "_Gain", {2.5f, 2.5f, 2.5f, 0}}, Case{redLift.c_str(), "_Lift", {1, 0.8f, 0.8f, 0}},
          Case{redSlope.c_str(), "_Slope", {1.3f, 1, 1, 0}}, Case{weakPower.c_str(), "_Power", {2, 2, 2, 0}},
          Case{blueOffset.c_str(), "_Offset", {-0.05f, -0.05f, 0.1f, 0}}}) {
        auto& grading = PostWorld::Make<PostEffectColorGrading>();
        grading._gradingData = std::make_shared<ColorGradingPostEffectData>();
        // The shader is read first and the settings of the case on top, which leaves fields they
        // do not name as they are.
        Engine::ReadFields(*grading.GetColorGradingData(), R"({"targetShader": "PostEffect/LutGenerator"})");
        Engine::ReadFields(*grading.GetColorGradingData(), c.settings);
        // The table is drawn before anything else in the frame, so its material is that of the
        // first pass.
        const auto generator = world.Record<Engine::FullScreenPass>().front().material;
        const Engine::Vector4 got = generator->Vector(c.name);
        EXPECT_LT(Gap(got, c.expected), 0.002f) << c.settings << ' ' << got.x << ' ' << got.y << ' ' << got.z;
        EXPECT_EQ(generator->name, "PostEffect - LutGenerator");
        // Otherwise the first pass of the next round would still belong to this grading.
        grading.DestroyNow();
    }
    EXPECT_EQ(world.graphics.LentTextures(), 4);
}

TEST(PassesTest, HueCurvesWrapAroundAndEmptyOnesAreNeutral) {
    PostWorld world;
    const auto data = world.Load<ColorGradingPostEffectData>("PostEffects/ColorGrading.asset");
    // Both curves get the same two points, so the difference between them comes from how they
    // treat the ends.
    Engine::ReadFields(*data, R"({"curves": {"hueVSsat": {"curve": [[0.25, 0.2], [0.75, 0.6]]},
                                             "satVSsat": {"curve": [[0.25, 0.2], [0.75, 0.6]]}}})");
    LUTGenerator generator;
    EXPECT_EQ(generator.GetCurveTexture(), nullptr);
    generator.Init(data);
    const std::vector<Engine::Color> colors = generator.GetCurveTexture()->colors;
    // A hue curve is a circle: position 0 lies halfway between 0.75 and 1.25, so its value is (0.6
    // + 0.2) / 2 = 0.4. The saturation curve keeps its first value, 0.2. The empty curves give the
    // neutral 0.5.
    EXPECT_LT(Gap(std::bit_cast<Engine::Vector4>(colors[0]), {0.5f, 0.4f, 0.2f, 0.5f}), 0.001f);
    // The second row starts at 128. Its curves are unchanged, so entry 32 of 128 holds its own
    // position, 0.25.
    EXPECT_LT(Gap(std::bit_cast<Engine::Vector4>(colors[128 + 32]), {0.25f, 0.25f, 0.25f, 0.25f}), 0.001f);
}

}  // namespace
