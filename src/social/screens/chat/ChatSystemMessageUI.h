#pragma once

#include <memory>
#include <string>

#include "engine/template/Field.h"
#include "engine/ui/Text.h"

class ChatData;
class SpriteCollection;
class UITextHandler;

/// What the game itself says in the chat.
class ChatSystemMessageUI : public Engine::Component {
public:
    void Init(const std::shared_ptr<ChatData>& chatData);

private:
    Engine::Field<Engine::Text> Message{this, "Message"};
    Engine::Field<UITextHandler> Timer{this, "Timer"};
};

/// A short notice between the lines.
class ChatAlertMessageUI : public Engine::Component {
public:
    /// Its pictures.
    enum Picture { NewMessages = 0, Members = 1 };

    void Init(int index, const std::string& text);

private:
    Engine::Field<SpriteCollection> AlertImage{this, "AlertImage"};
    Engine::Field<Engine::Text> AlertText{this, "AlertText"};
};
