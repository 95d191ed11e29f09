/*
 * Draws a small scene onto a screen 8 pixels wide and compares its row of colour letters with an
 * expected string: m where red sun and blue ambient light add up, b where ambient light alone
 * arrives. The fixture builds the world, camera, sun and ground; a test adds plates or changes
 * settings, and Look then draws a frame and reads it. One test checks the description of the
 * graphics hardware instead. After a test the fixture also demands that the world has gathered no
 * complaints.
 */
#include "engine/view/Lighting.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/render/Light.h"
#include "engine/view/Camera.h"
#include "engine/view/MeshRenderer.h"
#include "opengl/DrawnWorld.h"
#include "opengl/Machine.h"

namespace Engine {
namespace {

/// A white ground of 8 x 1 units seen from above, a unit to a pixel. The sun stands 45 degrees high on the left, so the
/// ground shows its colour at full strength; ambient light is blue.
class LightingTest : public testing::Test {
protected:
    LightingTest() {
        camera.flat = true;
        camera.flatSize = 0.5f;
        camera.GetTransform().SetPosition({4, 10, 0});
        camera.GetTransform().SetEulerAngles({90, 0, 0});
        settings.ambient = {AmbientLight::Mode::OneColor, {0, 0, 0.5f, 1}};
        settings.shaderDetail = 200;  // no gloss
        sun.shadows = Light::ShadowKind::Hard;
    }
    ~LightingTest() override { EXPECT_THAT(world.complaints, testing::IsEmpty()); }

    static Light& AddSun(Color color) {
        Light& light = SceneObject::Create("sun").Add<Light>();
        light.color = color;
        // Light that falls at 45 degrees gives level ground only cos 45 = 0.707 of its strength,
        // so sqrt(2) brings the product back to 1. The yaw of 90 sends it towards positive x: a
        // shadow lands as far to the right of its plate as the plate is high.
        light.intensity = std::sqrt(2.0f);
        light.GetTransform().SetEulerAngles({45, 90, 0});
        return light;
    }

    static MeshRenderer& AddPlate(float left, float right, float height,
                                  std::string_view shader = "CustomShader/DiffuseSpecEmissionMap") {
        const auto mesh = std::make_shared<Mesh>();
        mesh->vertices = {{left, height, -2}, {left, height, 2}, {right, height, 2}, {right, height, -2}};
        mesh->colors.assign(4, {1, 1, 1, 0});
        mesh->triangles = {{0, 1, 2, 2, 3, 0}};
        mesh->FindNormals();
        mesh->FitBounds();
        MeshRenderer& plate = SceneObject::Create("plate").Add<MeshRenderer>();
        plate.mesh = mesh;
        plate.SetMaterial(std::make_shared<Material>(shader));
        return plate;
    }

    std::string Look() {
        world.Step();
        return world.SpellScreen().front();
    }

    // The order of these members counts: settings is bound to a part of world, so world must be
    // built first.
    DrawnWorld world{8, 1};
    RenderSettings& settings = world.graphics.settings;
    Camera& camera = SceneObject::Create("camera").Add<Camera>();
    Light& sun = AddSun({0.5f, 0, 0, 1});
    MeshRenderer& ground = AddPlate(0, 8, 0);
};

TEST_F(LightingTest, AShadowFallsAwayFromTheSunAlsoOfWhatIsOutOfSight) {
    // This shadow moves 3 to the right, from 2..3 to 5..6, and darkens pixel 5. The next plate
    // lies left of the view, but its shadow moves by 4 to 0..1 and darkens pixel 0.
    AddPlate(2, 3, 3);
    AddPlate(-4, -3, 4);
    EXPECT_EQ(Look(), "bmmmmbmm");
    // The light now runs to the left: the plate at 6..7 with height 2 darkens pixel 4, while the
    // shadows of the older two land left of the screen.
    sun.GetTransform().SetEulerAngles({45, -90, 0});
    AddPlate(6, 7, 2);
    EXPECT_EQ(Look(), "mmmmbmmm");
}

TEST_F(LightingTest, EverySwitchOfShadowsCounts) {
    MeshRenderer& roof = AddPlate(2, 3, 3);
    // Each switch alone must be enough to remove the shadow, so it is turned on again before the
    // next is tried. For the distance, the ground lies 10 below the camera: 9 ends before it, 12
    // reaches it.
    const std::pair<const char*, std::function<void(bool on)>> switches[] = {
        {"caster", [&](bool on) { roof.shadowCasting = on ? ShadowCasting::On : ShadowCasting::Off; }},
        {"receiver", [&](bool on) { ground.receivesShadows = on; }},
        {"sun", [&](bool on) { sun.shadows = on ? Light::ShadowKind::Soft : Light::ShadowKind::None; }},
        {"strength", [&](bool on) { sun.shadowStrength = on ? 1.0f : 0.0f; }},
        {"quality", [&](bool on) { settings.shadows.kind = on ? Shadows::Kind::Hard : Shadows::Kind::None; }},
        {"distance", [&](bool on) { settings.shadows.distance = on ? 12 : 9; }}};
    for (const auto& [name, set] : switches) {
        set(false);
        EXPECT_EQ(Look(), "mmmmmmmm") << name;
        set(true);
        EXPECT_EQ(Look(), "mmmmmbmm") << name;
    }
}

TEST_F(LightingTest, EachLayerHasItsOwnSun) {
    sun.cullingMask = 1;
    AddSun({0, 0.5f, 0, 1}).cullingMask = 1 << 4;
    // This plate gets only the green sun, hence c. Its shadow from the red sun would reach 1..3,
    // yet pixel 2 stays m: what a sun's mask leaves out casts no shadow from it either. Layer 5 is
    // in neither mask and keeps the ambient blue.
    AddPlate(0, 2, 1).GetObject().layer = 4;
    AddPlate(6, 8, 1).GetObject().layer = 5;
    EXPECT_EQ(Look(), "ccmmmmbb");
}

TEST_F(LightingTest, FogOfEveryModeHidesWhatIsFar) {
    for (const auto mode : {Fog::Mode::Linear, Fog::Mode::Exponential, Fog::Mode::ExponentialSquared}) {
        // The ground is 10 away, past the linear end of 5, and a density of 2 leaves nothing of it
        // in the other modes. The second setting starts at 20 and is almost without density, so
        // the same ground stays clear.
        settings.fog = {true, {0, 0.5f, 0, 1}, mode, 2, 1, 5};
        EXPECT_EQ(Look(), "gggggggg");
        settings.fog = {true, {0, 0.5f, 0, 1}, mode, 0.00001f, 20, 30};
        EXPECT_EQ(Look(), "mmmmmmmm");
    }
}

TEST_F(LightingTest, ADissolveShowsNothingAtZeroAndAllAtOne) {
    for (const char* shader : {"CustomShader/DiffuseSpecEmissionMapBuild", "CustomShader/EnvEmissionGlassBuild"})
        for (const char* value : {"Dissolve", "_XiaoRong"}) {
            MeshRenderer& roof = AddPlate(2, 3, 3, shader);
            // Red vertices swallow the blue ambient light, so the roof reads r and can be told
            // from the ground. At zero its shadow on pixel 5 must vanish with it.
            roof.mesh.Get()->colors.assign(4, {1, 0, 0, 0});
            roof.SharedMaterial()->Set(value, 0.0f);
            EXPECT_EQ(Look(), "mmmmmmmm") << shader << value;
            roof.SharedMaterial()->Set(value, 1.0f);
            EXPECT_EQ(Look(), "mmrmmbmm") << shader << value;
            roof.GetObject().DestroyNow();
        }
}

TEST_F(LightingTest, TheMachineTellsItsGraphicsButKeepsWhatWasSet) {
    SystemFacts facts{.memory = 123};
    DescribeMachine(facts);
    EXPECT_EQ(facts.memory, 123);
    EXPECT_NE(facts.graphicsName, SystemFacts().graphicsName);
    EXPECT_EQ(facts.graphicsMemory == 0, facts.graphicsName.starts_with("llvmpipe"));
}

}  // namespace
}  // namespace Engine
