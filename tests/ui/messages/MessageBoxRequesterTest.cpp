/*
 * Checks two small pieces around messages: a component that builds a box request from its own
 * fields, and a chat item that colours itself by the kind of message. The first test loads the
 * box's view, listens to the requester's events and compares the request that arrives with the
 * expected defaults. The second sets one item up repeatedly and reads its widgets after each call.
 */
#include "ui/messages/MessageBoxRequester.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ui/messages/MessageBoxManager.h"
#include "ui/messages/MessageItem.h"
#include "ui/windows/WindowWorld.h"

namespace Utility {
namespace {

TEST(MessageBoxRequesterTest, TheBoxIsAsDataDescribesIt) {
    UI::WindowWorld world;
    auto& queue = *MessageBoxManager::Instance();
    queue.LoadMessageBox();
    world.PumpUntil([&] { return world.windows.IsSettingExist(UIName::MessageBox); });
    world.Step();

    auto& requester = Engine::SceneObject::Create("requester").Add<MessageBoxRequester>();
    std::vector<MessageBoxRequest> shown;
    std::string clicks;
    // The listeners must be added before the request, because the box is shown inside
    // RequestMessageBox.
    requester.onMessageBoxShow.Add(&requester, [&](const MessageBoxRequest& request) { shown.push_back(request); });
    requester.onPositiveClick.Add(&requester, [&](const MessageBoxRequest&) { clicks += "yes "; });
    requester.onAutoDismiss.Add(&requester, [&](const MessageBoxRequest&) { clicks += "late "; });
    requester.autoDismissDuration = 1;
    requester.RequestMessageBox();
    ASSERT_EQ(shown.size(), 1u);
    // Refers into shown, so it may be used only until the next box is added to that vector.
    const MessageBoxRequest& box = shown.front();
    EXPECT_EQ(box.TitleText, "Title");
    EXPECT_EQ(box.PositiveText, "Positive");
    EXPECT_TRUE(box.HasPositiveButton && !box.HasNegativeButton && !box.HasCancelButton);
    EXPECT_TRUE(box.IsTouchOutsideCancelable && box.IsDismissAfterClick);
    EXPECT_EQ(box.BackgroundColor, (Engine::Color{0, 0, 0, 0.8f}));
    world.Skip(3);
    EXPECT_EQ(clicks, "") << "it stays unless the data says otherwise";
    // Calls the callback directly instead of pressing the button, so the box is still up and has
    // to be dismissed before the next request.
    box.OnPositiveClick()(box);
    EXPECT_EQ(clicks, "yes ");
    queue.Dismiss();

    requester.isAutoDismiss = true;
    requester.RequestMessageBox();
    world.Skip(3);
    EXPECT_EQ(clicks, "yes late ");
}

TEST(MessageItemTest, BothSidesHaveTheirColour) {
    Engine::UiWorld world;
    auto& text = world.Make<Engine::Text>("text", {});
    auto& time = world.Make<Engine::Text>("time", {});
    auto& image = world.Make<Engine::Image>("image", {});
    auto& item = text.GetObject().Add<MessageItem>();
    item.messageText = text;
    item.timeText = time;
    item.backgroundImage = image;
    using enum MessagingContentFiller::MessageType;
    item.Setup({Yours, "Ann", "Ahoy", "09:05"}, true);
    EXPECT_EQ(text.GetText() + time.GetText(), "Ahoy09:05");
    // The time is filled in even while it is hidden.
    EXPECT_FALSE(time.GetObject().IsActive());
    EXPECT_EQ(image.GetColor(), item.yoursColour.Get());
    item.Setup({Count, "", "", ""}, false);
    EXPECT_TRUE(time.GetObject().IsActive());
    EXPECT_EQ(image.GetColor(), item.yoursColour.Get());
    // The item still has the colour of the call before, so Setup must set white explicitly.
    item.Setup({Theirs, "", "", ""}, false);
    EXPECT_EQ(image.GetColor(), Engine::Color::White());
}

}  // namespace
}  // namespace Utility
