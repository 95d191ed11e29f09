/*
 * Flies missiles by stepping the engine and checks how a flight begins and ends. A missile tracks
 * its target until it arrives, runs out of time or loses the target; each end calls the hit
 * delegate with the missile's index. Afterwards it waits, inactive, at its starting place until it
 * is put back into the tracking state.
 */
#include "battle/scene/views/weapons/TheMissleControler.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/scene/views/weapons/MissleStates.h"
#include "engine/TestWorld.h"
#include "engine/motion/ParticleSystem.h"

namespace {

using Engine::SceneObject;

struct MissileControllers : testing::Test, Engine::TestWorld {
    TheMissleControler& Launch(Engine::Vector3 target) {
        SceneObject& goal = SceneObject::Create("Target");
        goal.GetTransform().SetPosition(target);
        auto& missile = SceneObject::Create("Missile").Add<TheMissleControler>();
        missile.GetTransform().SetPosition({0, 2, 0});
        missile.TargetTransform = goal.GetTransform();
        missile.Index = 3;
        // Reports end up in the fixture's list, which all missiles of a test share.
        missile.PlayHitEffectDelegate = {&missile, [this](int index) { hits.push_back(index); }};
        return missile;
    }

    std::vector<int> hits;
};

TEST_F(MissileControllers, AMissileFliesHitsAndWaitsInItsPlaceToFlyAgain) {
    auto& missile = Launch({0, 2, 100});
    for (int flight = 1; flight <= 2; ++flight) {
        // One second in which the missile must get under way, followed by four in which it must
        // arrive.
        for (int frame = 0; frame < 20; ++frame) Step(0.05);
        EXPECT_GT(missile.GetTransform().Position().z, 5);
        for (int frame = 0; frame < 80; ++frame) Step(0.05);
        // The list holds one 3 for each flight, so a hit told twice would show.
        EXPECT_EQ(hits, std::vector(std::size_t(flight), 3));
        EXPECT_FALSE(missile.GetObject().IsActive());
        EXPECT_EQ(missile.GetTransform().Position(), Engine::Vector3(0, 2, 0));
        missile.ChangeState(TrackMissleState::Name);
        EXPECT_TRUE(missile.GetObject().IsActive());
    }
}

TEST_F(MissileControllers, AFlightEndsWhenItsTimeIsOverOrItsTargetIsGone) {
    auto& slow = Launch({0, 2, 100});
    // At this speed 100 units are out of reach, so the life time of 2 s must end the flight: not
    // after 1.5 s, but by 2.1 s.
    slow._maxMoveSpeed = 0.001f;
    slow._maxLifeTime = 2;
    Skip(1.5);
    EXPECT_THAT(hits, testing::IsEmpty());
    Skip(0.6);
    EXPECT_EQ(hits.size(), 1u);

    auto& lost = Launch({0, 2, 100});
    Step(0.1);
    lost.TargetTransform->GetObject().DestroyNow();
    Step(0.1);
    EXPECT_EQ(hits.size(), 2u);
}

TEST_F(MissileControllers, ATorpedosBurnerDiesOutInsteadOfVanishing) {
    SceneObject& burner = SceneObject::Create("Burner");
    auto& particles = burner.Add<Engine::ParticleSystem>();
    particles.loops = true;
    auto& torpedo = SceneObject::Create("Torpedo").Add<TheTorpedoControler>();
    // Comes before the burner is assigned, as a torpedo without one has to bear the call too.
    torpedo.SetBurnerEffectShowState(true);
    torpedo._burnerEffect = burner;
    for (const bool show : {true, false}) {
        torpedo.SetBurnerEffectShowState(show);
        EXPECT_EQ(particles.IsPlaying(), show);
        // The object stays active when the burner is switched off; otherwise the particles already
        // in the air would vanish with it.
        EXPECT_TRUE(burner.IsActive());
    }
}

}  // namespace
