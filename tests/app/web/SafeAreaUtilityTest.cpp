/*
 * Checks how a screen's free area becomes anchors, which are fractions of the screen from 0 to 1.
 * One panel is fitted first to a screen without a notch, then to one with margins on both sides,
 * and at last the area simulated in the editor is read in both orientations.
 */
#include "app/web/SafeAreaUtility.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/ui/RectTransform.h"

namespace {

TEST(SafeAreaUtilityTest, HangsRectanglesOnTheFreePartOfTheScreen) {
    Engine::TestWorld world;
    auto& device = world.Service<Engine::Device>();
    auto& rect = Engine::SceneObject::Create("Panel").UseTransform<Engine::RectTransform>();
    device.screen.Resize(1000, 500);
    SafeAreaUtility::SetRectTransformSetting(rect, true);  // only where the game is made
    EXPECT_EQ(rect.AnchorMin(), Engine::Vector2(0, 0));
    EXPECT_EQ(rect.AnchorMax(), Engine::Vector2(1, 1));
    EXPECT_EQ(SafeAreaUtility::GetLocalScale(true), Engine::Vector3(1, 1, 1));

    // The pairs are position and size, so x runs from 100 to 900. Divided by the width of 1000
    // this gives the anchors 0.1 and 0.9.
    device.screen.safeArea = {{100, 0}, {800, 500}};
    SafeAreaUtility::SetRectTransformSetting(rect, false);
    EXPECT_EQ(rect.AnchorMin(), Engine::Vector2(0.1f, 0));
    EXPECT_EQ(rect.AnchorMax(), Engine::Vector2(0.9f, 1));

    device.facts.platform = Engine::Platform::WindowsEditor;
    EXPECT_NEAR(SafeAreaUtility::GetSafeArea(true).min.x, 54.187f, 0.01f);
    // Turning the screen upright moves the simulated margin from x to y.
    device.screen.Resize(500, 1000);
    EXPECT_NEAR(SafeAreaUtility::GetSafeArea(true).min.y, 41.872f, 0.01f);
}

}  // namespace
