/*
 * Fires missiles, torpedoes and lasers at an enemy ship and checks when they end and where their
 * effects appear. ShootingRange is world, parameter source and weapon system in one: the weapons
 * call its play methods, and these write lines such as "missile 0 10 0" into a list. A test makes
 * a weapon from a small template, starts it, skips time and compares that list.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>

#include "battle/scene/views/display/LaserWeapon.h"
#include "battle/scene/views/display/MissileWeapon.h"
#include "battle/scene/views/display/ShipDisplay.h"
#include "battle/scene/views/display/TorpdeoWeapon.h"
#include "battle/views/display/ShiAIManager.h"
#include "engine/TestWorld.h"

namespace WeaponSystem {
namespace {

using Engine::SceneObject;
using Engine::Vector3;
using ::testing::ElementsAre;

/// Two ships with minds, and a scene that notes which effects are played, and where.
struct ShootingRange : Engine::TestWorld, AISystem::IRVOParameter, IWeaponSystem, Engine::Tracked {
    // The shared interfaces are set before the manager starts and makes the mind. The gun stands
    // at height 10 and the enemy 500 ahead of it along z, which gives the numbers in the expected
    // lines.
    ShootingRange() {
        AISystem::ShipAI::RVOParameterInterface() = this;
        BaseWeapon::WeaponSystemInterface() = this;
        minds.Initialize();
        enemy.GetTransform().SetLocalPosition({0, 0, 500});
        AISystem::ShipAIInitData data;
        data.IsEnemy = true;
        mind = minds.CreateShipAI(data);
        mind->DisplayInterface = &enemy;
        gun.SetPosition({0, 10, 0});
    }

    /// With a template for each of its effects.
    template <class Weapon>
    Weapon& Make(const std::string& fields = "") {
        // The fields are pasted into the template as JSON members, so they need their quotes and
        // commas. Without them the weapon keeps its own defaults.
        const auto weapon = templates.Read(
            R"({"components": {")" + Engine::ComponentClass::Of<Weapon>().Name() + R"(": {)" + fields + "}}}",
            "Weapon");
        // Has to be written before Instantiate, as the weapon is made from the prototype.
        Engine::WriteField(*weapon->Prototype().template Get<Weapon>(), "_hitTemplate", Engine::ToValue(effect));
        return *weapon->Instantiate().template Get<Weapon>();
    }

    void Note(const char* name, const Vector3& there) {
        // Whole numbers keep small errors of the flight out of the comparison: 499.8 is noted as
        // 500.
        const auto whole = [](float number) { return std::to_string(std::lround(number)); };
        played.push_back(std::string(name) + " " + whole(there.x) + " " + whole(there.y) + " " + whole(there.z));
    }

    float GetNeighborDistance() const override { return 100; }
    int GetMaxNeighbors() const override { return 1; }
    float GetTimeHorizon() const override { return 1; }

    void SetupMissileMeshBody(SceneObject&) override {}
    void SetupTorpdeoMeshBody(SceneObject&) override {}
    void SetupAirplaneMeshBody(SceneObject&) override {}
    void SetupMissileFireEffect(SceneObject&) override {}
    void SetupMissileSmokeEffect(SceneObject&) override {}
    void SetupTorpdeoEffect(SceneObject&) override {}
    void SetupAirplaneEffect(SceneObject&) override {}
    void SetupAirplaneTrailRender(SceneObject&) override {}
    void PlayMissileHitEffect(const Effect&, const Vector3& position, const Engine::Quaternion&, float) override {
        Note("missile hit", position);
    }
    void PlayMissileShootFireEffect(const Effect&, const Vector3& position, const Engine::Quaternion&, float) override {
        Note("missile", position);
    }
    void PlayLaserHitEffect(const Effect&, const Vector3& position, const Engine::Quaternion&, float) override {
        Note("laser hit", position);
    }
    void PlayLaserShootFireEffect(const Effect&, const Vector3& position, const Engine::Quaternion&, float) override {
        Note("laser", position);
    }
    void PlayTorpdeoHitEffect(const Effect&, const Vector3& position, const Engine::Quaternion&, float) override {
        Note("torpedo hit", position);
    }
    bool IsShowCohesionEffect() const override { return true; }
    // The only answer that a test can change, to run a laser with and without its line.
    bool IsShowLaserLinerRender() const override { return showsLine; }

    Engine::Templates& templates = Service<Engine::Templates>();
    AISystem::ShiAIManager& minds = AISystem::ShiAIManager::Instance();
    // Made with `templates`, which must therefore stay declared above it, as members are
    // initialised in that order.
    IWeaponSystem::Effect effect = templates.Read("{}", "Effect");
    ShipDisplay& enemy = SceneObject::Create("Enemy").Add<ShipDisplay>();
    // Belongs to the manager, so it must not be used once the minds have been released.
    AISystem::ShipAI* mind = nullptr;
    Engine::Transform& gun = SceneObject::Create("Gun").GetTransform();
    bool showsLine = true;
    std::vector<std::string> played;
};

TEST(ShowWeapon, AMissileHitsWhereTheEnemyWasLastSeen) {
    ShootingRange range;
    auto& missile = range.Make<MissileWeapon>();
    // Also when it is fired before its first frame.
    EXPECT_EQ(missile.StartFight(range.gun, *range.mind), 2);
    range.Skip(0.5);
    EXPECT_TRUE(missile.GetObject().IsActive());
    EXPECT_GT(missile.GetTransform().Position().z, 1);
    // The enemy breaks apart, and what is left drifts away.
    range.mind->Beaten(9999, 0);
    // Losing all its points is not enough: the mind breaks apart only in an update, which is run
    // by hand here.
    range.minds.Update(0.1f);
    ASSERT_TRUE(range.mind->IsFinishBroken());
    // Moved only after the break, so a missile that still followed the ship would hit near x -900
    // and not at z 500.
    range.enemy.GetTransform().SetLocalPosition({-900, 0, 0});
    range.Skip(6);
    EXPECT_FALSE(missile.GetObject().IsActive());
    // The hit is noted at height 30 although the ship lies at 0, as weapons aim that far above its
    // position. The other tests expect the same height.
    EXPECT_THAT(range.played, ElementsAre("missile 0 10 0", "missile hit 0 30 500"));

    // One whose enemy is gone altogether ends as well.
    missile.StartFight(range.gun, *range.mind);
    // Takes the mind away in mid-flight. The missile that was used before flies again here, so its
    // second start must not depend on how the first one ended.
    range.minds.Release();
    range.Skip(11);
    EXPECT_FALSE(missile.GetObject().IsActive());
}

TEST(ShowWeapon, AMissileOutOfReachHitsWhenItsTimeIsOver) {
    ShootingRange range;
    // At a speed of 0.1 it covers at most 0.3 units in its 3 seconds, so only the time limit can
    // end this flight.
    auto& missile = range.Make<MissileWeapon>(R"("_maxMoveSpeed": 0.1, "_maxLifeTime": 3)");
    missile.StartFight(range.gun, *range.mind);
    range.Skip(2);
    // The second start comes 2 seconds into the first flight and must set the clock back. The
    // missile is then still active 2.9 seconds later and has ended after 3.1.
    missile.StartFight(range.gun, *range.mind);
    range.Skip(2.9);
    EXPECT_TRUE(missile.GetObject().IsActive());
    range.Skip(0.2);
    EXPECT_FALSE(missile.GetObject().IsActive());
    // There are two launches but one hit, since the flight that was cut short reports none. The
    // hit is noted at the enemy although the missile never got there.
    EXPECT_THAT(range.played, ElementsAre("missile 0 10 0", "missile 0 10 0", "missile hit 0 30 500"));
}

TEST(ShowWeapon, ATorpedoRunsBelowTheSurface) {
    ShootingRange range;
    auto& torpedo = range.Make<TorpdeoWeapon>();
    torpedo.StartFight(range.gun, *range.mind);
    for (int i = 0; i < 20; ++i) {
        range.Skip(0.1);
        // The gun is at height 10, yet the torpedo must be at -30 from the first look on and stay
        // there for two seconds, not sink to it slowly.
        ASSERT_NEAR(torpedo.GetTransform().Position().y, -30, 0.01f);
    }
    range.Skip(4);
    EXPECT_FALSE(torpedo.GetObject().IsActive());
    // A torpedo reports no launch, and its hit is shown at the common height of 30, not at the
    // depth at which it ran.
    EXPECT_THAT(range.played, ElementsAre("torpedo hit 0 30 500"));
}

TEST(ShowWeapon, ALaserGathersThenShines) {
    for (const bool showsLine : {true, false}) {
        ShootingRange range;
        range.showsLine = showsLine;
        auto& laser = range.Make<LaserWeapon>(R"("_cohesionTime": 1, "_laserTime": 0.5)");
        // The line may sit on an object that is switched off until the shot, so the search
        // includes inactive ones.
        const auto& line = *laser.GetObject().GetInChildren<Engine::LineRenderer>(Engine::Inactive::Include);
        EXPECT_EQ(laser.StartFight(range.gun, *range.mind), 1);
        // The looks fall at 0.9, 1.2 and 1.7 seconds: while the laser gathers, which takes 1,
        // while it shines, which takes 0.5 more, and after its end at 1.5.
        range.Skip(0.9);
        EXPECT_FALSE(line.IsEnabled());
        range.Skip(0.3);
        EXPECT_EQ(line.IsEnabled(), showsLine);
        // The ends of the line are set even when it is not shown, so this holds in both passes.
        EXPECT_THAT(line.points.Get(), ElementsAre(Vector3(0, 10, 0), Vector3(0, 30, 500)));
        EXPECT_THAT(range.played, ElementsAre("laser 0 10 0"));
        range.Skip(0.5);
        EXPECT_FALSE(line.IsEnabled());
        // The hit is reported late: at 1.2 seconds, with the laser already shining, it was not yet
        // in the list.
        EXPECT_THAT(range.played, ElementsAre("laser 0 10 0", "laser hit 0 30 500"));
    }
}

}  // namespace
}  // namespace WeaponSystem
