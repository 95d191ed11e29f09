/*
 * Turns pages whose left and top panels slide out of view and back, and checks positions,
 * transparency and which page objects are active. Each page is an image with two panels, wired
 * into a split through its serialized fields. A controller takes the splits as an ordered list,
 * and a page's index is its place there. Time is moved on by hand, so a test can look at the
 * start, the middle and the end of a slide.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Image.h"
#include "engine/ui/UiWorld.h"
#include "ui/effects/TransitionController.h"

namespace {

using Engine::RectTransform;
using Engine::Vector2;

class TransitionTest : public testing::Test {
protected:
    struct Page {
        TransitionSplit& split;
        RectTransform &left, &top;
    };
    Page MakePage(const std::string& name) {
        auto& split = world.Make<Engine::Image>(name, {{0, 0}, {1000, 500}}).GetObject().Add<TransitionSplit>();
        // The side serves both as the panel's name and as the name of the field it is written to,
        // so it must match a field of the split. The panel's size decides how far it slides.
        const auto panel = [&](const char* side, Vector2 size) -> RectTransform& {
            auto& image = world.Make<Engine::Image>(side, {{0, 0}, size}, &split.GetObject());
            image.GetObject().Add<Engine::CanvasGroup>();
            image.GetRect().SetAnchoredPosition({0, 0});
            Engine::WriteField(split, side, Engine::ToValue(&image.GetRect()));
            return image.GetRect();
        };
        return {split, panel("_leftSide", {200, 500}), panel("_topSide", {1000, 80})};
    }
    TransitionController& Control(std::initializer_list<TransitionSplit*> pages) {
        auto& controller = Engine::SceneObject::Create("controller").Add<TransitionController>();
        Engine::Value::List items;
        for (TransitionSplit* page : pages) items.push_back(Engine::ToValue(page));
        Engine::WriteField(controller, "_items", Engine::Value(items));
        return controller;
    }

    // Must come before the pages, because MakePage() already uses the world while they are being
    // built.
    Engine::UiWorld world;
    Page first = MakePage("first"), second = MakePage("second");
};

TEST_F(TransitionTest, TurningAPageSlidesOneOutAndTheOtherIn) {
    auto& controller = Control({&first.split, &second.split});
    // Gives the controller time to start: page 0 stands in place and the other is switched off.
    world.Skip(1);
    EXPECT_EQ(first.left.AnchoredPosition(), Vector2(0, 0));
    EXPECT_FALSE(second.split.GetObject().IsActiveSelf());

    controller.TurnPage(1);
    EXPECT_EQ(controller.Page(), 1);
    // The new page is put at its starting point at once: the left panel is out by its width of
    // 200, the top one by its height of 80. Both pages stay active until the old one has slid out.
    EXPECT_EQ(second.left.AnchoredPosition(), Vector2(-200, 0));
    EXPECT_EQ(second.top.AnchoredPosition(), Vector2(0, 80));
    EXPECT_EQ(second.left.Get<Engine::CanvasGroup>()->Alpha(), 0);
    EXPECT_TRUE(second.split.GetObject().IsActiveSelf() && first.split.GetObject().IsActiveSelf());
    world.Skip(0.4);
    EXPECT_EQ(second.left.AnchoredPosition(), Vector2(0, 0));
    EXPECT_EQ(second.left.Get<Engine::CanvasGroup>()->Alpha(), 1);
    EXPECT_EQ(first.left.AnchoredPosition(), Vector2(-200, 0));
    EXPECT_FALSE(first.split.GetObject().IsActiveSelf());

    controller.TurnPage(0);
    world.Step(0.1);
    // Calls the page back a tenth of a second into its slide out. The end of that slide must not
    // switch it off afterwards.
    controller.TurnPage(1);
    world.Skip(1);
    EXPECT_TRUE(second.split.GetObject().IsActiveSelf()) << "it came back before it was gone";
}

TEST_F(TransitionTest, ThePresentPageStaysWhenThereIsNoOther) {
    auto& controller = Control({&first.split, &second.split});
    world.Skip(1);
    // The nearest indices outside the valid 0 and 1. Each costs one complaint and moves nothing.
    for (const int missing : {-1, 2}) controller.TurnPage(missing);
    world.Skip(1);
    EXPECT_EQ(controller.Page(), 0);
    EXPECT_TRUE(first.split.GetObject().IsActiveSelf());
    EXPECT_EQ(first.left.AnchoredPosition(), Vector2(0, 0));
    EXPECT_THAT(world.complaints, testing::SizeIs(2));
}

TEST_F(TransitionTest, TheTopCanComeAndGoAtOnce) {
    Engine::WriteField(first.split, "_ignoreTopAnim", Engine::Value(true));
    first.split.TweenAnim(false);
    // With the flag set, a hundredth of a second is enough for the whole distance of 80, where an
    // ordinary slide would still be under way.
    world.Step(0.01);
    EXPECT_EQ(first.top.AnchoredPosition(), Vector2(0, 80));
    first.split.TweenAnim(true);
    world.Step(0.01);
    EXPECT_EQ(first.top.AnchoredPosition(), Vector2(0, 0));
}

}  // namespace
