/*
 * Plays one effect several times at different moments and checks how long each copy lasts, how
 * large it is, and that a finished copy is used again.
 */
#include "render/devtools/ParticleManager.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/template/Template.h"

namespace {

using Engine::ParticleSystem;

TEST(ParticleManager, PlaysEachEffectForItsLongestSystemAndUsesCopiesAgain) {
    Engine::TestWorld world;
    const auto effect = world.Service<Engine::Templates>().Read(R"({
        "components": {"ParticleSystem": {"duration": 1, "startSize": 2}},
        "children": [{"name": "Smoke", "components": {"ParticleSystem": {"duration": 2.5}}}]})",
                                                                "Effect");
    ParticleManager& manager = *ParticleManager::Instance();
    const auto playing = [&] {
        std::vector<ParticleSystem*> systems = world.GetScenes().FindAll<ParticleSystem>();
        // Smoke is a system too, so only those without a parent are counted, one for each copy.
        std::erase_if(systems, [](const ParticleSystem* system) { return system->GetTransform().Parent(); });
        return systems;
    };
    EXPECT_FALSE(manager.PlayParticle(nullptr, {}, {}, 1));
    EXPECT_TRUE(manager.PlayParticle(effect, {1, 2, 3}, {}, 3));
    world.Skip(1);
    EXPECT_TRUE(manager.PlayParticle(effect, {}, {}, 1));
    ASSERT_EQ(playing().size(), 2u);
    const ParticleSystem* const first = playing()[0];
    EXPECT_EQ(first->GetTransform().Position(), Engine::Vector3(1, 2, 3));
    // The scale multiplies the template's size: 2 * 3.
    EXPECT_EQ(first->startSize, 6);
    // The child's 2.5 seconds decide, not the root's 1. The first copy still plays at 2.4 and is
    // gone at 2.6, and the second, begun at 1, is gone by 3.6.
    world.Skip(1.4);
    EXPECT_EQ(playing().size(), 2u);
    world.Skip(0.2);
    EXPECT_EQ(playing().size(), 1u);
    world.Skip(1);
    EXPECT_TRUE(playing().empty());

    // The same copy, whose size begins anew.
    EXPECT_TRUE(manager.PlayParticle(effect, {}, {}, 3));
    ASSERT_EQ(playing().size(), 1u);
    EXPECT_EQ(playing()[0], first);
    // Multiplying the size left from the last use would give 18.
    EXPECT_EQ(first->startSize, 6);
    EXPECT_TRUE(first->IsPlaying());
}

}  // namespace
