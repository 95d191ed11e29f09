/*
 * Follows a plane from its carrier to an enemy and back, in a scene built by hand from bare
 * components. The templates and the animator are written into fields by name before the first
 * frame, then StartWeapon launches the plane and the test looks at it at set times. A second
 * flight loses its target on the way.
 */
#include "battle/scene/views/display/AirShipDisplay.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/scene/views/display/AirPlaneWeapon.h"
#include "battle/views/display/ShipAI.h"
#include "engine/TestWorld.h"
#include "engine/motion/Animator.h"

namespace {

using Engine::SceneObject;

TEST(AirShipDisplay, ItsPlaneFliesToTheEnemyOnceTheDoorsAreOpen) {
    Engine::TestWorld world;
    auto& templates = world.Service<Engine::Templates>();
    const auto plane = templates.Read(R"({"components": {"WeaponSystem::AirPlaneWeapon": {}}})", "Plane");
    const auto bomb = templates.Read(R"({"components": {"WeaponSystem::BaseWeapon": {}}})", "Bomb");
    // Written into the prototype, so every plane made from this template carries the bomb.
    Engine::WriteField(*plane->Prototype().Get<WeaponSystem::AirPlaneWeapon>(), "_shootFireTemplate",
                       Engine::ToValue(bomb));
    SceneObject& carrier = SceneObject::Create("Carrier");
    auto& doors = carrier.Add<Engine::Animator>();
    auto& display = carrier.Add<AirShipDisplay>();
    Engine::WriteField(display, "_weaponTemplate", Engine::ToValue(plane));
    Engine::WriteField(display, "_targetAnimator", Engine::ToValue(&doors));
    auto& enemy = SceneObject::Create("Enemy").Add<ShipDisplay>();
    enemy.SetPosition({1000, 0});
    auto mind = std::make_unique<AISystem::ShipAI>();
    mind->DisplayInterface = &enemy;
    world.Step();
    world.Step();

    EXPECT_EQ(display.StartWeapon(*mind), 3 + 1);
    const auto* const weapon = world.GetScenes().FindFirst<WeaponSystem::AirPlaneWeapon>();
    ASSERT_TRUE(weapon);
    struct Moment {
        const char* name;
        double seconds;
        Engine::Vector3 place;
        bool areDoorsOpen;
    };
    // The seconds are waits that add up, so the checks fall at 0.9, 1.6, 2.6 and 3.6 seconds. The
    // doors are open at the start and for the return, and shut in between.
    for (const Moment& moment :
         {Moment{"the doors open", 0.9, {0, 0, 0}, true}, Moment{"aloft", 0.7, {0, 600, 0}, false},
          Moment{"short of the enemy", 1, {700, 600, 0}, false}, Moment{"back", 1, {0, 600, 0}, true}}) {
        world.Skip(moment.seconds);
        const Engine::Vector3 way = weapon->GetTransform().Position() - moment.place;
        // A place counts as reached within 150 units, which leaves room for the curve of the
        // flight.
        EXPECT_LT(Length(way), 150) << moment.name;
        EXPECT_EQ(doors.Flag("apron_state"), moment.areDoorsOpen) << moment.name;
    }
    const auto hasBomb = [&] {
        const auto shots = world.GetScenes().FindAll<WeaponSystem::BaseWeapon>();
        // The plane is a BaseWeapon too and would be found as well, so it has to be left out.
        return std::ranges::any_of(shots, [&](const auto* shot) { return shot != weapon; });
    };
    EXPECT_TRUE(hasBomb());
    world.Skip(0.6);
    EXPECT_FALSE(weapon->GetObject().IsActive());

    // It drops nothing on an enemy that is gone by then.
    for (auto* const shot : world.GetScenes().FindAll<WeaponSystem::BaseWeapon>()) shot->GetObject().SetActive(false);
    // The shots of the first flight were switched off before this, so a bomb found later can only
    // come from this one.
    display.StartWeapon(*mind);
    mind = nullptr;
    // Three seconds go past the moment at which the first flight was near the enemy, 2.6, so a
    // bomb would have fallen by now.
    world.Skip(3);
    EXPECT_FALSE(hasBomb());
}

}  // namespace
