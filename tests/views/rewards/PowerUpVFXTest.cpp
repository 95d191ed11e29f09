/*
 * Drives a PowerUpVFX widget through a row of total-power values and reads back the text it shows.
 * A value is measured from the one set before it, so the steps depend on their order. The widget
 * must stay still after a fall, during a pause and in the battle scene.
 */
#include "views/rewards/PowerUpVFX.h"

#include <gtest/gtest.h>

#include "app/scenes/TestScenes.h"
#include "ui/TestWidget.h"
#include "views/rewards/PowerUpPauseEvent.h"
#include "views/stocks/TestPlayer.h"

namespace {

using Utility::Scene::SceneManager;
using Utility::Scene::SceneType;

TEST(PowerUpVFXTest, OnlyARiseIsCelebratedAndOnlyWhereThereIsRoom) {
    Utility::Scene::TestScenes world;
    SceneManager::Instance()->StartFromSceneType(SceneType::MainScene);
    auto& player = TestPlayer::Attach();
    // Power has a value before the widget exists, so the first rise is 2250 - 1000 = 1250.
    player._totalPower.SetValue(1000);
    world.Step();
    auto& effect = MakeWidget<PowerUpVFX>(
        "", R"({"name": "PowerAnimator", "components": {"Animator": {}, "EffectAnimatorPlayer": {}}},
               {"name": "PowerText", "components": {"Text": {}, "UITextHandler": {}}})");
    world.Step();
    const auto& animator = Part<EffectAnimatorPlayer>(effect, "PowerAnimator");
    const auto shownAt = [&](std::int64_t power) {
        player._totalPower.SetValue(power);
        world.Step();
        world.Step();
        // The text counts only while the animator plays; otherwise what an earlier rise left there
        // would pass for a new one.
        const std::string text = animator.IsPlaying() ? Part<Engine::Text>(effect, "PowerText").GetText() : "";
        world.Skip(3);
        EXPECT_FALSE(animator.IsPlaying());
        return text;
    };
    const auto pause = [&](bool isPause) {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(PowerUpPauseEvent::Allocate(isPause), true);
    };
    EXPECT_EQ(shownAt(2250), "+1,250");
    EXPECT_EQ(shownAt(2150), "");
    // 2550 - 2150 = 400: the fall moved the baseline down although nothing was shown.
    EXPECT_EQ(shownAt(2550), "+400");
    pause(true);
    EXPECT_EQ(shownAt(2850), "");
    pause(false);
    EXPECT_EQ(shownAt(2860), "+10") << "what rose meanwhile is not made up for";
    SceneManager::Instance()->StartFromSceneType(SceneType::BattleScene);
    EXPECT_EQ(shownAt(3000), "");
}

}  // namespace
