#pragma once

#include "engine/ui/LayoutGroup.h"
#include "ui/messages/MessageItem.h"

/// A line with its writer's name.
class ThemeOneMessageItem : public MessageItem {
public:
    using MessageItem::Setup;
    void Setup(const MessagingContentFiller::MessageInfo& messageInfo, bool hideTime, bool hideName);

private:
    Engine::Field<Engine::Text> nameText{this, "nameText"};
};

/// A line that stands on its writer's side, with a bubble of its own for each side.
class ThemeTwoMessageItem : public MessageItem {
public:
    void Setup(const MessagingContentFiller::MessageInfo& messageInfo, bool hideTime) override;

private:
    Engine::Field<Engine::HorizontalLayoutGroup> msgBodyContainerLayout{this, "msgBodyContainerLayout"};
    Engine::Field<Engine::VerticalLayoutGroup> msgBodyLayout{this, "msgBodyLayout"};
    Engine::Field<Engine::HorizontalLayoutGroup> timeContainerLayout{this, "timeContainerLayout"};
    Engine::Field<std::shared_ptr<Engine::Sprite>> yoursBackground{this, "yoursBackground"};
    Engine::Field<std::shared_ptr<Engine::Sprite>> theirsBackground{this, "theirsBackground"};
};
