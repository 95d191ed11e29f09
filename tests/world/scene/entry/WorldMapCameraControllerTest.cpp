/*
 * Checks how the map camera finds the place it looks at, moves, follows and shakes, and how it
 * affects the HUD and effects. The controller sits on a rig with the eye as its child: travel
 * shows in the rig's position, shaking in the eye's local one. Commands arrive as direct calls, as
 * events through the global event system or as touches, and listeners record the fades and closed
 * panels that come back.
 */
#include "world/scene/entry/WorldMapCameraController.h"

#include "base/model/MainUIEvents.h"
#include "engine/device/StoredSettings.h"
#include "events/bus/EventSystemEntry.h"
#include "events/catalogue/WorldMapEvents.h"
#include "render/camera/CameraWorld.h"
#include "render/effects/EffectManager.h"
#include "services/settings/GameConfig.h"
#include "world/WorldTypes.h"
#include "world/marches/MarchEvents.h"
#include "world/sync/WorldMapSystemEvents.h"

namespace {

using CommonUtility::EventSystem::EventSystem;
using Engine::Vector3;
using testing::ElementsAre;
using testing::IsEmpty;

/// The camera hangs 20 above the map and looks down at 45 degrees along +z, to a sea at the height 2.
struct MapCameraWorld : CameraWorld {
    MapCameraWorld() {
        eye.SetParent(&rig);
        eye.SetLocalEulerAngles({45, 0, 0});
        rig.SetPosition({50, 20, 50});
        controller.mainCamera = camera;
        controller.cameraTranslateTransform = rig;
        // Centre and size, so the box goes from 0 to 200 on x and z.
        controller.translateBound = Engine::Bounds{{100, 20, 100}, {200, 20, 200}};
        controller.smoothMoveCurve = Engine::Curve::Straight({0, 1}, {1, 1});
        controller.smoothMoveSpeed = 500;
        controller.oceanPlaneY = 2;
        controller.defaultShakeDuration = 1;
        controller.defaultShakeStrength = 3;
        controller.defaultShakeVibrato = 8;
        EventSystemEntry::Instance()->Initialize();
        EventSystem::Instance().RegisterListener<MainUIFadeEvent>(
            [this](const MainUIFadeEvent& event) { fades.push_back(event.Alpha); });
        EventSystem::Instance().RegisterListener<CloseTroopFocusUIEvent>([this] { ++closedPanels; });
        Step(0);
    }
    template <class Event>
    void Send(Event event) {
        EventSystem::Instance().SendEvent(std::move(event), true);
    }
    /// With one finger over the sea, for half a second.
    void Drag(float pixels) {
        Engine::Vector2 finger{640, 360};
        input.TouchDown(0, finger);
        Step(0.05);
        for (int frame = 0; frame < 10; ++frame) {
            // The finger goes left by a tenth of the way each frame. A drag of 1500 pixels ends at
            // x = -860, beyond the screen's edge.
            input.TouchMove(0, finger -= {pixels / 10, 0});
            Step(0.05);
        }
        // The finger rests for 0.2 seconds, so it is not moving when it lifts.
        Steps(10, 0.02);
        input.TouchUp(0, finger);
        Step(0.02);
    }

    WorldMapCameraController& controller = Engine::SceneObject::Create("Rig").Add<WorldMapCameraController>();
    Engine::Transform& rig = controller.GetTransform();
    std::vector<float> fades;  ///< of the main HUD
    int closedPanels = 0;
};

TEST(WorldMapCameraController, FindsTheSeaUnderTheScreen) {
    MapCameraWorld world;
    // At 45 degrees the view goes as far forward as down: from 20 to the sea at 2 is 18, and 50 +
    // 18 = 68. The screen point (640, 360) gives the same, being the middle.
    EXPECT_THAT(world.controller.CameraForwardHitSeaLevelPosition(), IsAt(Vector3{50, 2, 68}));
    EXPECT_THAT(world.controller.GetPositionOnOceanFromScreenPosition({640, 360}), IsAt(Vector3{50, 2, 68}));
}

TEST(WorldMapCameraController, OnlySmoothMovesLeaveTheBox) {
    MapCameraWorld world;
    const WorldMapPosition corner(1, 0, 0);
    // The middle of the tiles is at (1, 1). To see it on the ground from a height of 20, the rig
    // would need z = 1 - 20 = -19, which the box cuts to 0. The smooth move below passes that
    // edge.
    world.controller.MoveWorldPositionToCenter(corner, 2);
    EXPECT_THAT(world.rig.Position(), IsAt(Vector3{1, 20, 0})) << "the middle of 2 x 2 tiles, but not beyond the box";
    world.controller.MoveWorldPositionToCenterSmoothly(corner, 2);
    world.Steps(120);
    EXPECT_LT(world.rig.Position().z, -15);
}

TEST(WorldMapCameraController, ShowsATileBesideAWindow) {
    MapCameraWorld world;
    world.controller.MoveWorldPositionToLeft({1, 100, 100}, 2);
    // Two tiles from 100 on have their middle at 101. In the viewport, which runs from 0 to 1, it
    // belongs in the middle of the left half.
    const Vector3 seen = world.camera.WorldToViewportPoint({101, 0, 101});
    EXPECT_NEAR(seen.x, 0.25, 0.001);
    EXPECT_NEAR(seen.y, 0.5, 0.001);
}

TEST(WorldMapCameraController, StopsFollowingForAnotherPlaceAndClosesThePanelOnce) {
    MapCameraWorld world;
    Engine::Transform& ship = Engine::SceneObject::Create("Ship").GetTransform();
    ship.SetPosition({90, 0, 90});
    // With nothing followed, a cancel closes no panel: the count is still 0 below.
    world.Send(WorldMapCameraCancelFollowEvent::Allocate());
    world.controller.SetFollowTarget(&ship);
    world.Steps(5);
    EXPECT_THAT(world.rig.Position(), IsAt(Vector3{90, 20, 70}));
    EXPECT_EQ(world.closedPanels, 0);

    world.Send(MoveWorldCameraToEvent::Allocate({1, 40, 60}, 2, true));
    EXPECT_THAT(world.rig.Position(), IsAt(Vector3{90, 20, 70})) << "it glides there";
    world.Steps(60);
    EXPECT_THAT(world.rig.Position(), IsAt(Vector3{41, 20, 41}));
    // The first move has ended the following, so this one finds none to end and the panel is
    // closed once.
    world.Send(MoveWorldCameraToEvent::Allocate({1, 60, 60}, 2, false));
    EXPECT_THAT(world.rig.Position(), IsAt(Vector3{61, 20, 41}));
    world.Steps(2);
    EXPECT_EQ(world.closedPanels, 1);

    // The player has flung the map before he hears that the march is over.
    world.controller.SetFollowTarget(&ship);
    world.controller.DoMoveToSmoothly({50, 20, 50});
    // The cancel arrives after the smooth move has begun and must not stop it, though it comes
    // with the second closing of the panel.
    world.Send(WorldMapCameraCancelFollowEvent::Allocate());
    world.Steps(60);
    EXPECT_THAT(world.rig.Position(), IsAt(Vector3{50, 20, 50}));
    EXPECT_EQ(world.closedPanels, 2);
}

TEST(WorldMapCameraController, ShakesAsAskedOrAsUsual) {
    struct Case {
        std::optional<float> duration, strength;
        float isOverAfter, reach;
    };
    // What is not given falls back to the defaults of the world above, one second and a strength
    // of 3.
    for (const auto& [duration, strength, isOverAfter, reach] :
         {Case{{}, {}, 1, 3}, Case{{}, 0.5f, 1, 0.5f}, Case{0.4f, {}, 0.4f, 3}}) {
        MapCameraWorld world;
        world.Send(WorldMapCameraShakeEvent::Allocate(duration, strength, {}));
        float farthest = 0;
        // The loop ends a little before the shake does, as the eye must be off its place at each
        // sample. The 0.1 seconds after the loop then lead past the end.
        for (float seconds = 0.02f; seconds < isOverAfter - 0.03f; seconds += 0.01f) {
            world.Step(0.01);
            farthest = std::max(farthest, Length(world.eye.LocalPosition()));
            EXPECT_GT(Length(world.eye.LocalPosition()), 0);
        }
        EXPECT_GT(farthest, reach / 2);
        EXPECT_LE(farthest, reach * 1.01f);
        world.Skip(0.1);
        EXPECT_THAT(world.eye.LocalPosition(), IsAt(Vector3()));
    }
}

TEST(WorldMapCameraController, TheHudGivesWayToALongDragAndComesBackAtRest) {
    MapCameraWorld world;
    world.Drag(1500);
    world.Skip(2);
    EXPECT_THAT(world.fades, IsEmpty()) << "the player has not asked for it";

    GameConfig::SetAutoHideProgress(true);
    world.Drag(1500);
    ASSERT_THAT(world.fades, testing::Each(0));
    // Each also holds for an empty list, so this has to be asked separately.
    EXPECT_FALSE(world.fades.empty());
    world.fades.clear();
    world.Steps(15, 0.02);
    EXPECT_THAT(world.fades, IsEmpty());
    world.Skip(2);
    EXPECT_THAT(world.fades, ElementsAre(1));
    world.Drag(100);
    world.Skip(2);
    // Coming to rest sends one more 1, but no 0 came before it.
    EXPECT_THAT(world.fades, ElementsAre(1, 1)) << "a short way hides nothing";
}

TEST(WorldMapCameraController, EffectsOutOfItsSightAreRefusedWhileItIsActive) {
    MapCameraWorld world;
    auto& effects = *Utility::Effect::EffectManager::Instance();
    world.Step();
    const auto isRefused = [&](Vector3 position) {
        return effects.PlayEffect({.path = "World/Tap", .position = position}) == effects.Refused;
    };
    EXPECT_FALSE(isRefused({50, 0, 70}));
    EXPECT_TRUE(isRefused({500, 0, 70}));
    world.controller.GetObject().SetActive(false);
    EXPECT_FALSE(isRefused({500, 0, 70})) << "the player is in his port, and that camera tells nothing";
}

}  // namespace
