/*
 * Declares the data of a message and the component that shows it, with one background colour for
 * each side of the conversation.
 */
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

/// What fills the list of a conversation.
struct MessagingContentFiller {
    enum class MessageType { Theirs, Yours, Count };
    struct MessageInfo {
        MessageType messageType = MessageType::Theirs;
        std::string name;
        std::string message;
        std::string timeStr;
    };
};

/// A line of a conversation.
class MessageItem : public Engine::Component {
public:
    Engine::Field<Engine::Text> messageText{this, "messageText"};
    Engine::Field<Engine::Text> timeText{this, "timeText"};
    Engine::Field<Engine::Image> backgroundImage{this, "backgroundImage"};
    Engine::Field<Engine::Color> yoursColour{this, "yoursColour", {0.7607843f, 0.8666667f, 0.8235294f, 1}};
    Engine::Field<Engine::Color> theirsColour{this, "theirsColour", Engine::Color::White()};

    // Can be called again for another message: the time's object is switched on or off each time,
    // so an earlier hideTime leaves no trace.
    virtual void Setup(const MessagingContentFiller::MessageInfo& messageInfo, bool hideTime);
};
