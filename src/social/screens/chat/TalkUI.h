#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "ui/UIName.h"

class ChatAlertMessageUI;
class ChatData;
class ChatMessageUI;
class ChatSelfMessageUI;
class ChatSystemMessageUI;

/// A line of the chat window in one of its four looks.
class TalkUI : public Engine::Component {
public:
    /// `unread` is the mark before new lines, which needs no line. The window is the one that holds the list.
    void Init(bool unread, UIName mainUIName, const std::shared_ptr<ChatData>& chatData);

private:
    /// Hides the others.
    void ShowOnly(const Engine::Component& view);

    Engine::Field<ChatMessageUI> MessageUI{this, "MessageUI"};
    Engine::Field<ChatSelfMessageUI> SelfMessageUI{this, "SelfMessageUI"};
    Engine::Field<ChatAlertMessageUI> AlertMessageUI{this, "AlertMessageUI"};
    Engine::Field<ChatSystemMessageUI> SystemMessageUI{this, "SystemMessageUI"};
};
