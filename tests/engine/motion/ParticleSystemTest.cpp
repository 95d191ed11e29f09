#include "engine/motion/ParticleSystem.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/motion/TrailRenderer.h"

namespace Engine {
namespace {

TEST(ParticleSystemTest, ParticlesOutliveTheEmission) {
    TestWorld world;
    SceneObject& effect = SceneObject::Create("effect");
    auto& smoke = effect.Add<ParticleSystem>();
    auto& sparks = SceneObject::Create("sparks", &effect).Add<ParticleSystem>();
    smoke.lifetime = 2;
    sparks.loops = true;
    world.Skip(1.1);
    EXPECT_FALSE(smoke.IsPlaying());
    EXPECT_TRUE(smoke.IsAlive());
    EXPECT_TRUE(sparks.IsPlaying());

    smoke.Play();
    world.Skip(0.5);
    smoke.Stop();
    EXPECT_FALSE(smoke.IsPlaying() || sparks.IsPlaying());
    world.Skip(1.5);
    EXPECT_TRUE(smoke.IsAlive());
    EXPECT_FALSE(sparks.IsAlive());
    smoke.Clear();
    EXPECT_FALSE(smoke.IsAlive());

    effect.SetActive(false);
    effect.SetActive(true);
    EXPECT_TRUE(smoke.IsPlaying()) << "a pooled effect plays again";
}

TEST(TrailRendererTest, GrowsUntilItsOldestPartFades) {
    TestWorld world;
    auto& trail = SceneObject::Create("missile").Add<TrailRenderer>();
    trail.lifetime = 0.5f;
    world.Skip(0.25);
    EXPECT_FLOAT_EQ(trail.Seconds(), 0.25f);
    world.Skip(1);
    EXPECT_FLOAT_EQ(trail.Seconds(), 0.5f);
    trail.Clear();
    EXPECT_EQ(trail.Seconds(), 0);
}

}  // namespace
}  // namespace Engine
