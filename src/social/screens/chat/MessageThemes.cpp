/*
 * Lays out chat lines in two themes on top of MessageItem::Setup: one adds the writer's name, the
 * other mirrors bubble, margins and time by who wrote the line.
 */
#include "social/screens/chat/MessageThemes.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ThemeOneMessageItem);
ENGINE_COMPONENT(ThemeTwoMessageItem);

namespace {

// Reads the padding first, so top and bottom keep their values.
void SetSides(Engine::LayoutGroup& group, float left, float right) {
    Engine::Padding padding = group.GetPadding();
    padding.left = left;
    padding.right = right;
    group.SetPadding(padding);
}

}  // namespace

void ThemeOneMessageItem::Setup(const MessagingContentFiller::MessageInfo& messageInfo, bool hideTime, bool hideName) {
    HOTFIX(Setup, messageInfo, hideTime, hideName);
    MessageItem::Setup(messageInfo, hideTime);
    nameText->SetText(messageInfo.name);
    nameText->GetObject().SetActive(!hideName);
}

void ThemeTwoMessageItem::Setup(const MessagingContentFiller::MessageInfo& messageInfo, bool hideTime) {
    HOTFIX(Setup, messageInfo, hideTime);
    using enum MessagingContentFiller::MessageType;
    MessageItem::Setup(messageInfo, hideTime);
    // Other types of message have no side and keep the layout that the base class leaves.
    if (messageInfo.messageType != Theirs && messageInfo.messageType != Yours) return;
    const bool isTheirs = messageInfo.messageType == Theirs;
    constexpr float Tip = 18, Edge = 10, OtherSide = 110, Time = 20;
    backgroundImage->SetSprite(isTheirs ? theirsBackground : yoursBackground);
    // The wider margin lies on the writer's side: theirs gets 18 left and 10 right, yours 10 left
    // and 18 right.
    SetSides(*msgBodyLayout, isTheirs ? Tip : Edge, isTheirs ? Edge : Tip);
    // The 110 keep the bubble off the opposite side, so even a long text shows whose it is.
    SetSides(*msgBodyContainerLayout, isTheirs ? 0 : OtherSide, isTheirs ? OtherSide : 0);
    msgBodyContainerLayout->SetChildAlignment(isTheirs ? Engine::Alignment::UpperLeft : Engine::Alignment::UpperRight);
    SetSides(*timeContainerLayout, isTheirs ? Time : 0, isTheirs ? 0 : Time);
    timeText->SetAlignment(isTheirs ? Engine::Alignment::MiddleLeft : Engine::Alignment::MiddleRight);
}
