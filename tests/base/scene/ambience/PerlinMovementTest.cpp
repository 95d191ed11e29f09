/*
 * Steps two rocking ships side by side through 300 steps of 0.1 seconds, one as created and one
 * with an ocean material, an angle and a range of height, and checks that their headings hold
 * while their noise differs.
 */
#include "base/scene/ambience/PerlinMovement.h"

#include "render/camera/CameraWorld.h"

namespace {

using Engine::Vector3;

TEST(PerlinMovement, ShipsRockOutOfStepAboutTheWavesAndKeepTheirPlaces) {
    CameraWorld world;
    const auto addShip = [](Vector3 place) -> PerlinMovement& {
        Engine::SceneObject& ship = Engine::SceneObject::Create("Ship");
        ship.GetTransform().SetPosition(place);
        return ship.Add<PerlinMovement>();
    };
    PerlinMovement &plain = addShip({1.3f, 2, 5}), &afloat = addShip({8.6f, 2, 3.2f});
    const auto ocean = std::make_shared<Engine::Material>("Unlit");
    ocean->Set("_WaveZSpeed", 4.0f);
    afloat.SetOceanMaterial(ocean);
    afloat.SetAngle(90);
    afloat._moveRange = 1;

    float mostTilt = 0, mostApart = 0;
    for (int frame = 0; frame < 300; ++frame) {
        world.Step(0.1);
        ASSERT_EQ(plain.GetTransform().Position(), Vector3(1.3f, 2, 5));
        ASSERT_THAT(plain.GetTransform().Right(), IsAt(Vector3(1, 0, 0)));
        ASSERT_THAT(afloat.GetTransform().Forward(), IsAt(Vector3(1, 0, 0)));
        const float tilt = std::asin(plain.GetTransform().Up().z) / Engine::RadiansPerDegree;
        const float noise = afloat.GetTransform().Position().y - 2;
        ASSERT_NEAR(noise, 0.5f, 0.5f);
        mostTilt = std::max(mostTilt, std::abs(tilt));
        // The tilt reaches at most 3.5 degrees either way, so dividing by 7 and adding 0.5 brings
        // it to the 0 to 1 of the height: -3.5 gives 0 and 3.5 gives 1. Ships in step would leave
        // almost no difference.
        mostApart = std::max(mostApart, std::abs(tilt / 7 + 0.5f - noise));
    }
    EXPECT_THAT(mostTilt, testing::AllOf(testing::Gt(1), testing::Le(3.5f)));
    EXPECT_GT(mostApart, 0.2f);
}

}  // namespace
