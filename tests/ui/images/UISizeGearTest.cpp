/*
 * Checks that a target is widened along with its source.
 */
#include <gtest/gtest.h>

#include "engine/ui/Image.h"
#include "engine/ui/UiWorld.h"
#include "ui/images/UISizeGear.h"

namespace {

TEST(UISizeGearTest, TheTargetGrowsBeyondItsLeastSize) {
    Engine::UiWorld world;
    auto& target = world.Make<Engine::Image>("target", {{0, 0}, {10, 10}}).GetRect();
    auto& gear = world.Make<UISizeGear>("text", {{0, 0}, {10, 10}});
    gear.target = target;
    gear.gearWidth = true;
    gear.targetMinWidth = 50;
    gear.sourceMinWidth = 30;
    // Width beyond the source's 30 is added to the target's 50: 45 gives 50 + 15 = 65, while 20
    // and 30 leave 50. The height of 77 is not passed on.
    for (const auto& [source, expected] : {std::pair{20, 50}, {30, 50}, {45, 65}}) {
        gear.GetTransform().AsRect()->SetSizeDelta({float(source), 77});
        EXPECT_EQ(target.SizeDelta(), Engine::Vector2(float(expected), 10)) << source;
    }
}

}  // namespace
