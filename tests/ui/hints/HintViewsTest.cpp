/*
 * Shows two small hint views: one that closes on a touch anywhere, and one that activates itself
 * and passes its title and content to listeners.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiWorld.h"
#include "ui/hints/InfoHintView.h"
#include "ui/hints/UIHintWindow.h"

namespace {

TEST(UIHintWindowTest, AnyTouchClosesIt) {
    Engine::UiWorld world;
    auto& window = world.Make<Engine::Image>("hint", {{0, 0}, {100, 100}}).GetObject().Add<UIHintWindow>();
    auto& input = world.Service<Engine::Input>();
    // One place lies on the hint, which covers 100 by 100, and the other far outside it.
    for (const Engine::Vector2 place : {Engine::Vector2(50, 50), Engine::Vector2(900, 400)}) {
        window.Show();
        world.Step();
        EXPECT_TRUE(window.GetObject().IsActive());
        input.TouchDown(1, place);
        world.Step();
        EXPECT_FALSE(window.GetObject().IsActive());
        // The finger has to be lifted, and a step taken, before the next round can begin a new
        // touch.
        input.TouchUp(1, place);
        world.Step();
    }
}

TEST(InfoHintViewTest, ShowsItselfWithItsTexts) {
    Engine::TestWorld world;
    auto& view = Engine::SceneObject::Create("hint").Add<InfoHintView>();
    std::string shown;
    // Both listeners append to the same string, so the result also proves that the title is sent
    // before the content.
    view.titleDisplay.Add(&view, [&](const std::string& title) { shown += title + ": "; });
    view.contentDisplay.Add(&view, [&](const std::string& content) { shown += content; });
    // Hidden first, so that InitView() itself has to make the view active.
    view.Hide();
    view.InitView("Oil", "Drives ships");
    EXPECT_TRUE(view.GetObject().IsActive());
    EXPECT_EQ(shown, "Oil: Drives ships");
}

}  // namespace
