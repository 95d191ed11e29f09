/*
 * Checks that a step can add further steps to the stage that is running it, and that these still
 * run within the same world step.
 */
#include <gtest/gtest.h>

#include "engine/TestWorld.h"

namespace Engine {
namespace {

TEST(Runtime, AStepMayAddStepsToItsOwnStage) {
    for (const Stage stage : {Stage::Fixed, Stage::Input}) {
        TestWorld world;
        int added = 0;
        const std::string marker(100, 'x');
        world.AddStep(stage, [&world, &added, stage, marker, done = false]() mutable {
            if (std::exchange(done, true)) return;
            // So many additions make the stage's list grow; if that relocated the running lambda,
            // marker would be read from a dead object.
            for (int i = 0; i < 100; ++i) world.AddStep(stage, [&added] { ++added; });
            EXPECT_EQ(marker, std::string(100, 'x')) << "the step under way stays where it is";
        });
        world.Step(0.03);
        EXPECT_EQ(added, 100);
    }
}

}  // namespace
}  // namespace Engine
