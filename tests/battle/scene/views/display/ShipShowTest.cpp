/*
 * Lets two fleets of four ships, one of each kind, fight until one side is gone, and notes which
 * weapons were seen on the way.
 */
#include "battle/scene/views/display/ShipShow.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "engine/TestWorld.h"

namespace {

TEST(ShipShow, ShipsOfTheContentFightWithTheirWeapons) {
    Engine::TestWorld world;
    ShipShow show(world);
    show.AddFleets(4, 1300);
    std::set<std::string> weapons;
    const auto left = [&](bool enemies) {
        return std::ranges::count_if(show.ships, [&](const auto& ship) {
            return ship.display.GetObject().IsActive() && ship.mind.IsEnemy() == enemies;
        });
    };
    // Stops when a side is empty or after 120 seconds, in which case the first check below fails.
    // Weapons are noted once a second, so one that is active only between two looks is missed.
    for (int second = 0; second < 120 && left(true) && left(false); ++second) {
        world.Skip(1);
        for (const auto* const weapon : world.GetScenes().FindAll<WeaponSystem::BaseWeapon>())
            if (weapon->GetObject().IsActive()) weapons.insert(weapon->GetClass().Name());
    }
    EXPECT_TRUE(left(true) == 0 || left(false) == 0);
    // Each of the 8 ships that is no longer active must have sunk exactly once: with 3 left there
    // are 5 wrecks.
    EXPECT_EQ(show.wrecks, 8 - left(true) - left(false));
    EXPECT_THAT(weapons, testing::IsSupersetOf({"WeaponSystem::AirPlaneWeapon", "WeaponSystem::LaserWeapon",
                                                "WeaponSystem::MissileWeapon", "WeaponSystem::TorpdeoWeapon"}));
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
