/*
 * Covers three kinds of hints: short messages that pile up and fade, a bubble placed beside a
 * widget, and a panel that grows with its text. Messages go through the hint manager, whose view
 * must be opened first, and are read back from the hint items in the scene. The other two are
 * checked by the geometry of their rectangles.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "ui/hints/BaseHintUI.h"
#include "ui/hints/DynamicHintPopup.h"
#include "ui/hints/HintItem.h"
#include "ui/hints/HintUi.h"
#include "ui/windows/WindowWorld.h"

namespace {

using testing::ElementsAre;

class HintTest : public testing::Test {
protected:
    void Open() {
        // The manager initializes itself in a routine, so the world has to be pumped until that is
        // done.
        const auto start = world.StartRoutine(HintManager::Instance()->Initialize());
        ASSERT_TRUE(world.PumpUntil([&] { return start.IsDone(); }));
        world.Step();
    }
    /// The hints on the screen, from back to front.
    std::vector<std::string> Shown() {
        std::vector<std::string> texts;
        for (const HintItem* item : world.GetScenes().FindAll<HintItem>()) texts.push_back(item->HintText().Text());
        return texts;
    }

    Utility::UI::WindowWorld world;
};

TEST_F(HintTest, HintsFadeByThemselvesAndTheOldestGivesWay) {
    // Before the view exists a message is dropped with a complaint. It isn't kept for later, as
    // the first list of shown hints proves.
    HintManager::PushHintMessage("Too early");
    EXPECT_THAT(world.complaints, ElementsAre(testing::HasSubstr("Hint view not exist!")));
    Open();
    // Four hints fit, so the fifth drives out the first.
    for (int i = 1; i <= 5; ++i) HintManager::PushHintMessage(HintType::War, "Hint " + std::to_string(i));
    EXPECT_THAT(Shown(), ElementsAre("Hint 2", "Hint 3", "Hint 4", "Hint 5"));
    world.Skip(3);
    HintManager::PushHintMessage("Hint 6");
    const auto* const newest = world.GetScenes().FindAll<HintItem>().back();
    world.Skip(0.5);
    EXPECT_EQ(newest->Get<Engine::CanvasGroup>()->Alpha(), 1) << "it is not fading yet";
    // Hints 2 to 5 are now 3 + 0.5 + 2.2 = 5.7 seconds old and gone, while Hint 6 has lived for
    // 2.7. Each hint runs on its own clock.
    world.Skip(2.2);
    EXPECT_THAT(Shown(), ElementsAre("Hint 6"));
    world.Skip(3);
    EXPECT_THAT(Shown(), ElementsAre());

    // A locked manager discards the message: unlocking doesn't bring it back.
    HintManager::Instance()->lockShow = true;
    HintManager::PushHintMessage("Dropped");
    HintManager::Instance()->lockShow = false;
    world.Step();
    EXPECT_THAT(Shown(), ElementsAre());
}

TEST_F(HintTest, TheBubbleStandsBesideItsWidgetAndOnTheScreen) {
    auto& bubble = world.Open<BaseHintUI>(UIName::BaseHintUI, R"("MainCanvas": "@", "ViewCanvas": "@")");
    auto& window = *bubble.GetTransform().Find("HintWindow")->AsRect();
    auto& camera = *world.windows.UICamera();
    const auto view = bubble.GetTransform().AsRect()->Size();
    // With anchors and pivot at the top left, the anchored position is the window's upper left
    // corner, and y becomes negative further down.
    window.SetAnchors({0, 1}, {0, 1});
    window.SetPivot({0, 1});
    window.SetSizeDelta({300, 100});

    auto& target =
        *Engine::SceneObject::Create("Target", &bubble.GetObject()).UseTransform<Engine::RectTransform>().AsRect();
    target.SetSizeDelta({40, 20});
    const auto placeAt = [&](float x, float y) {
        target.SetPosition(camera.ViewportToWorldPoint({x, y, 100}));
        bubble.ResizeWindow(&target);
        world.Step();
        return window.AnchoredPosition();
    };
    const auto onTheLeft = placeAt(0.25f, 0.5f);
    // On the left half the window stands to the right of the target: half the target's width of 40
    // is added to its centre. The tops are level, hence half its height of 20.
    EXPECT_NEAR(onTheLeft.x, view.x * 0.25f + 20, 0.5f);
    EXPECT_NEAR(onTheLeft.y, -view.y * 0.5f + 10, 0.5f);
    // On the right half it stands to the left, so its own width of 300 is taken off as well.
    EXPECT_NEAR(placeAt(0.75f, 0.5f).x, view.x * 0.75f - 20 - 300, 0.5f);
    EXPECT_EQ(placeAt(0.25f, 1).y, 0) << "not above the screen";
    // The lowest place at which a window 100 high still ends at the lower edge of the view.
    EXPECT_NEAR(placeAt(0.25f, 0.05f).y, 100 - view.y, 0.5f) << "not below it";
}

TEST_F(HintTest, APanelGrowsWithItsTextWithinItsLimits) {
    // The viewport is 20 lower than the filler around it. The limits apply to the viewport, so the
    // filler ends at 40 + 20 = 60 for a short text and at 100 + 20 = 120 for a long one.
    const auto made = world.Service<Engine::Templates>().Read(R"({
        "components": {"RectTransform": {}, "DynamicHintPopup": {"minHeight": 40, "maxHeight": 100}},
        "children": [{"name": "contentFiller", "components": {"RectTransform": {}}, "children": [
            {"name": "viewport", "components": {"RectTransform": {"anchorMin": [0.5, 0], "anchorMax": [0.5, 1], "sizeDelta": [200, -20]}}, "children": [
                {"name": "content", "components": {"RectTransform": {"sizeDelta": [200, 50]}}, "children": [
                    {"name": "textHandler", "components": {"RectTransform": {"sizeDelta": [200, 50]}, "Text": {"fontSize": 20}, "LanguageSwitcher": {}}}]}]}]}]})",
                                                              "popup");
    auto& panel = *made->Instantiate(&world.canvas).Get<DynamicHintPopup>();
    const auto* const filler = panel.GetTransform().Find("contentFiller")->AsRect();
    panel.SetString("Short");
    EXPECT_EQ(filler->Height(), 60);
    panel.SetString(std::string(400, 'x') + " " + std::string(400, 'y'));
    EXPECT_EQ(filler->Height(), 120);
}

}  // namespace
