#include "engine/loop/Runtime.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"

namespace Engine {
namespace {

/// The first use of a service inside a step adds the service's own step: the one under way must not move in memory.
TEST(Runtime, AStepMayAddOthers) {
    TestWorld world;
    int ran = 0;
    world.AddStep(Stage::Loads, [&world, &ran] {
        if (ran > 0) return;
        for (int i = 0; i < 100; ++i) world.AddStep(Stage::Loads, [&ran] { ++ran; });
        ++ran;
    });
    world.Step();
    EXPECT_EQ(ran, 101);
}

}  // namespace
}  // namespace Engine
