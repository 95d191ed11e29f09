/*
 * Moves objects through a simulated world and compares what particles and trails report with
 * values worked out by hand. The world is made first in each test, since the objects are created
 * in it. Time passes through Step and Skip, and results are read afterwards from the particle
 * callback, the bounds or the filled shape. Several expected numbers rest on a default lifetime of
 * one second for particles and trails.
 */
#include "engine/motion/ParticleSystem.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/motion/TrailRenderer.h"
#include "engine/view/RendererShape.h"

namespace Engine {
namespace {

std::vector<Particle> ParticlesOf(const ParticleSystem& system) {
    std::vector<Particle> particles;
    system.ForParticles([&](const Particle& particle) { particles.push_back(particle); });
    return particles;
}

/// Along x, at ten units a second.
void Sail(TestWorld& world, const Component& component, int frames) {
    for (int frame = 0; frame < frames; ++frame) {
        // The move comes before the step, so the step already sees the new place: 0.2 units in
        // 0.02 seconds.
        component.GetTransform().SetPosition(component.GetTransform().Position() + Vector3{0.2f, 0, 0});
        world.Step(0.02);
    }
}

TEST(ParticleSystemTest, ABurstFliesByDragAndForceAndStaysInItsBounds) {
    TestWorld world;
    auto& sparks = SceneObject::Create("sparks").Add<ParticleSystem>();
    sparks.GetTransform().SetLocalScale({2, 2, 2});
    sparks.burst = 20;
    sparks.speed = {10, 10};
    sparks.cone = {90, 90};
    sparks.drag = 2;
    sparks.force = {0, -8, 0};
    sparks.sizes = {0, 1, 0};
    sparks.colors = {Color::White(), Color::Black()};
    world.Skip(0.75);
    const Bounds bounds = sparks.Get<Renderer>()->WorldBounds();
    ASSERT_EQ(ParticlesOf(sparks).size(), 20u);
    for (const Particle& spark : ParticlesOf(sparks)) {
        // With drag 2 a spark covers 10 * (1 - e^-1.5) / 2 = 3.88 units in 0.75 seconds, and the
        // scale of 2 makes that 7.77.
        EXPECT_NEAR(std::hypot(spark.position.x, spark.position.z), 7.77, 0.01);
        // The fall tends to -8 / 2 = -4 units a second: -4 * (0.75 - 0.388) = -1.45, doubled by
        // the scale.
        EXPECT_NEAR(spark.position.y, -2.89, 0.01);
        // At three quarters of its life the size is halfway from 1 back to 0, and the scale
        // doubles that 0.5.
        EXPECT_NEAR(spark.size, 1, 0.01);
        EXPECT_NEAR(spark.color.r, 0.25, 0.01);
        Bounds widened = bounds;
        // Including a point that lies inside leaves the box unchanged, so its size must stay the
        // same.
        widened.Include(spark.position);
        EXPECT_NEAR(Distance(widened.size, bounds.size), 0, 0.001);
    }
    sparks.Stop();
    sparks.Play();
    // The first burst is now 0.85 seconds old, still within its lifetime of one second.
    world.Skip(0.1);
    EXPECT_EQ(ParticlesOf(sparks).size(), 40u) << "a new play leaves those of the last one";
    sparks.Clear();
    EXPECT_TRUE(ParticlesOf(sparks).empty());
}

TEST(ParticleSystemTest, SmokeStaysBehindAShipUnlessItFollows) {
    TestWorld world;
    auto& smoke = SceneObject::Create("smoke").Add<ParticleSystem>();
    smoke.loops = true;
    smoke.rate = 10;
    Sail(world, smoke, 153);
    ASSERT_EQ(ParticlesOf(smoke).size(), 10u);
    // A puff stays where it was born, which is ten units behind the ship for each second of its
    // age.
    for (const Particle& puff : ParticlesOf(smoke)) EXPECT_NEAR(puff.position.x, 30.6 - 10 * puff.age, 0.05);
    EXPECT_LT(smoke.Get<Renderer>()->WorldBounds().Min().x, 21);
    smoke.follows = true;
    // No step lies between: the switch moves even the puffs that are already out.
    EXPECT_NEAR(ParticlesOf(smoke).back().position.x, 30.6, 0.05);
    smoke.rate = 1e9f;
    EXPECT_LE(ParticlesOf(smoke).size(), std::size_t(ParticleSystem::MostParticles));
}

TEST(TrailRendererTest, AWakeCoversTheWayOfItsLifetime) {
    TestWorld world;
    auto& wake = SceneObject::Create("ship").Add<TrailRenderer>();
    wake.liesFlat = true;
    wake.widths = {1, 3};
    Sail(world, wake, 150);
    RendererShape shape;
    wake.FillShape(shape, {});
    ASSERT_FALSE(shape.triangles.empty());
    const Vector3 newest = shape.vertices.front().position, oldest = shape.vertices.back().position;
    EXPECT_NEAR(newest.x, 30, 0.05);
    EXPECT_NEAR(std::abs(newest.z), 0.5, 0.01);
    // The wake keeps one second of the way, ten units at this speed. Its full width there is 3, so
    // the edge lies 1.5 from the middle.
    EXPECT_NEAR(oldest.x, 20, 0.05);
    EXPECT_NEAR(std::abs(oldest.z), 1.5, 0.01);
}

TEST(TrailRendererTest, StaysWhereItIsWhenItsObjectIsPutAwayFarOff) {
    TestWorld world;
    auto& trail = SceneObject::Create("missile").Add<TrailRenderer>();
    Sail(world, trail, 50);
    // The jump must not become part of the trail, or its bounds would be thousands of units high.
    trail.GetTransform().SetPosition({0, -10000, 0});
    world.Skip(0.5);
    EXPECT_LT(trail.WorldBounds().size.y, 2);
    RendererShape shape;
    trail.FillShape(shape, {});
    EXPECT_NEAR(shape.vertices.front().position.x, 10, 0.05);
    // The trail held x from 0 to 10, and half a second later its older half has faded.
    EXPECT_NEAR(shape.vertices.back().position.x, 5, 0.3);
}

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
    // Play and Stop on the parent's system reach the one on the child object as well.
    EXPECT_FALSE(smoke.IsPlaying() || sparks.IsPlaying());
    // The smoke's last puffs live for 2 seconds and outlast this wait, while the sparks' single
    // second is over.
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
    // The length stops at the lifetime of half a second, however long the object lives.
    world.Skip(1);
    EXPECT_FLOAT_EQ(trail.Seconds(), 0.5f);
    trail.Clear();
    EXPECT_EQ(trail.Seconds(), 0);
}

}  // namespace
}  // namespace Engine
