// A war weapon as the player uses it, from the button to the hit.

#include "app/commands/PmSystem.h"
#include "startup/TakePicture.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "world/MapScreen.h"
#include "world/weapons/WorldWeaponSystem.h"

namespace {

// The fixture adds nothing of its own. The class exists so that the test runs under a name of its
// own on the map screen's helpers.
class WeaponTourTest : public MapScreen {};

TEST_F(WeaponTourTest, AWeaponIsAimedFiredAndCoolsDown) {
    constexpr int Antimatter = 35, EmpCannon = 100001;
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    Standin::Give(OnServer(), {{Antimatter, 100}});
    Get<PmSystem>().ProcessCommand("pm weapondebug 1");
    auto& kingdom = Standin::Kingdom::Of(server);
    const auto place = kingdom.FreePlaceNear({Home().x + 3, Home().y - 3, 2});
    // The target is moved next to the home port on the server, from (x + 3, y - 3), so that the
    // aiming view can show it and a tap can reach it.
    kingdom.MoveCapital(server.PlayerOf(901), place.x, place.y, {});
    PlayFor(1);

    Tap("Weapons");
    Tap("Aim");
    PlayFor(1);
    TakePicture(world, "weapon-aim");
    EXPECT_FALSE(IsHudShown());
    // A tap needs pixels, so the middle of the target's squares is projected through the map's
    // camera. This comes after aiming has begun and a second has passed, so the point belongs to
    // the view that is tapped.
    const Engine::Vector3 seen = Camera().mainCamera->WorldToScreenPoint(MiddleOf({Home().k, place.x, place.y}, 2));
    TapScreen({seen.x, seen.y});
    TakePicture(world, "weapon-target");
    Tap("OK");
    PlayFor(1);
    TakePicture(world, "weapon-hit");
    PlayFor(3);
    EXPECT_TRUE(IsHudShown()) << ShownWindows();
    EXPECT_FALSE(Get<WorldWeaponSystem>().GetWeaponInfo(EmpCannon)->CanUseNow());
    Tap("Weapons");
    TakePicture(world, "weapon-cools-down");
}

}  // namespace
