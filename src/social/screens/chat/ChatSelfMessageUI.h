#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "ui/UIName.h"

class ChatData;
class EmojiText;
class UITextHandler;

/// What the player wrote himself, word for word.
class ChatSelfMessageUI : public Engine::Component {
public:
    void Init(UIName mainUIName, const std::shared_ptr<ChatData>& chatData);
    /// Opens the link in it, if there is one.
    void OnClickContent();

private:
    void CloseMainUI();

    Engine::Field<EmojiText> Message{this, "Message"};
    Engine::Field<UITextHandler> Timer{this, "Timer"};

    UIName _mainUIName = UIName::None;
    std::shared_ptr<ChatData> _chatData;
};
