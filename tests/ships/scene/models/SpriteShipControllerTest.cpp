/*
 * Checks how a ship drawn from eight sprites follows its heading. UpdateDirection takes an angle,
 * a vector or a rotation, picks the nearest lower frame and turns the renderers by what is left
 * over; its second argument decides whether the wake turns too. The first two tests use blank
 * sprites and compare which one is shown, while the last looks at the pixels of the game's own
 * ships.
 */
#include "ships/scene/models/SpriteShipController.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/template/Template.h"
#include "ships/scene/models/XraySpriteShipController.h"

namespace {

class SpriteShipControllerTest : public testing::Test {
protected:
    using Wake = SpriteShipController::Wake;

    template <class Controller>
    Controller& AddShip() {
        auto& ship = Engine::SceneObject::Create("Ship").Add<Controller>();
        for (int frame = 0; frame < 8; ++frame) ship.shipSprites.Add() = std::make_shared<Engine::Sprite>();
        return ship;
    }
    // Compares rotations by the angle between them, as the same rotation can be written with
    // different Euler angles.
    static float Turn(const Engine::Transform& place, const Engine::Vector3& angles) {
        return Angle(place.Rotation(), Engine::Quaternion::Euler(angles));
    }

    Engine::TestWorld world;
};

TEST_F(SpriteShipControllerTest, AllSpritesShowTheFrameOfTheHeadingTurnedByTheRest) {
    auto& ship = AddShip<XraySpriteShipController>();
    auto& sprite = ship.GetObject().Add<Engine::SpriteRenderer>();
    auto& xray = Engine::SceneObject::Create("Xray").Add<Engine::SpriteRenderer>();
    // Has to be set before the first step, or the controller would switch itself off as in the
    // next test.
    WriteField(ship, "_xraySpriteRenderer", Engine::ToValue(&xray));
    ship.showOccupiedSprite = true;
    ship.shipVFX = Engine::SceneObject::Create("Wake").GetTransform();
    world.Step();
    world.Step();
    EXPECT_EQ(ship.GetObject().GetAllInChildren<Engine::SpriteRenderer>().size(), 2u);

    // Each frame covers 45 degrees, and frame 0 starts at -45. The frame is the number of whole
    // 45s in heading + 45, counted modulo 8. For 187 + 720 the two full turns drop out, 232 / 45
    // gives frame 5, and 7 remain. A heading just under -45 wraps round to frame 7 with a rest of
    // almost 45.
    const struct {
        float heading;
        std::size_t frame;
        float rest;
    } cases[] = {{-45, 0, 0}, {0, 1, 0}, {44, 1, 44}, {-90, 7, 0}, {187 + 720, 5, 7}, {-45.00001f, 7, 45}};
    for (const auto& [heading, frame, rest] : cases) {
        SCOPED_TRACE(heading);
        ship.UpdateDirection(heading, Wake::Turn);
        for (const auto* renderer : {&sprite, &xray, ship.spriteRendererOccupied.Get()}) {
            EXPECT_EQ(renderer->sprite.Get(), ship.shipSprites[frame].Get());
            EXPECT_LT(Turn(renderer->GetTransform(), {90, 45 + rest, 0}), 0.1f);
        }
        EXPECT_LT(Turn(*ship.shipVFX, {-90, heading + rest, 0}), 0.1f);
    }

    // The direction is a heading of about 88 degrees, and 88 + 45 = 133 lies in frame 2.
    ship.UpdateDirection(Engine::Vector3{3, 0, 0.1f}, Wake::Keep);
    EXPECT_EQ(ship.spriteIndex, 2);
    EXPECT_GT(ship.Forward().x, 0.99f);
    const Engine::Vector3 wake = ship.shipVFX->EulerAngles();
    // 200 + 45 = 245 falls in frame 5. Keep leaves the wake as it was although the ship turns.
    ship.UpdateDirection(Engine::Quaternion::Euler({0, 200, 0}), Wake::Keep);
    EXPECT_EQ(ship.spriteIndex, 5);
    EXPECT_EQ(ship.shipVFX->EulerAngles(), wake);
}

TEST_F(SpriteShipControllerTest, WithoutItsRenderersItSwitchesItselfOff) {
    auto& bare = AddShip<SpriteShipController>();
    auto& half = AddShip<XraySpriteShipController>();
    half.GetObject().Add<Engine::SpriteRenderer>();
    world.Step();
    // `bare` lacks its own renderer and `half` the x-ray one. A heading of 90 would give frame 3,
    // so the 0 below shows that the call changed nothing.
    bare.UpdateDirection(90.f, Wake::Turn);
    EXPECT_EQ(bare.spriteIndex, 0);
    EXPECT_FALSE(bare.IsEnabled() || half.IsEnabled());
}

TEST_F(SpriteShipControllerTest, TheGamesShipsLieAlongTheirHeadingOnTheSea) {
    for (const std::string kind : {"Submarine", "Destroyer", "AircraftCarrier", "BattleShip", "Scout", "Cargo"}) {
        const auto model =
            Engine::AssetAt<Engine::Template>("Assets/PublicAssets/Prefabs/WorldShips/" + kind + ".prefab");
        auto& ship = *model->Instantiate().Get<SpriteShipController>();
        for (const float heading : {0.f, 40.f, 100.f, 205.f, 320.f}) {
            ship.UpdateDirection(Engine::Quaternion::Euler({0, heading, 0}), Wake::Turn);
            const Engine::Sprite& frame = *ship.spriteRenderer->sprite.Get();
            const auto isDrawnAt = [&](const Engine::Vector3& way) {
                const Engine::Vector3 local = ship.spriteRenderer->GetTransform().ToLocal(way * 0.3f);
                // Sprites are measured from their centre, so the local point is scaled to pixels
                // and added to the middle of the frame's rectangle.
                const Engine::Vector2 pixel = frame.rect.Center() + Engine::Vector2(local) * frame.pixelsPerUnit;
                return frame.texture->pixels.at(std::size_t(int(pixel.y) * frame.texture->width + int(pixel.x))).a >
                       128;
            };
            EXPECT_TRUE(isDrawnAt(ship.Forward()) && isDrawnAt(-ship.Forward())) << kind << ' ' << heading;
            // At this distance one side of the ship may be drawn, but not both, or it would lie
            // across its heading.
            const Engine::Vector3 side = Cross(ship.Forward(), Engine::Vector3::Up());
            EXPECT_FALSE(isDrawnAt(side) && isDrawnAt(-side)) << kind << ' ' << heading;
        }
    }
}

}  // namespace
