/*
 * Fills one line of a conversation with its text and time and colours its background by the
 * message type.
 */
#include "ui/messages/MessageItem.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(MessageItem);

void MessageItem::Setup(const MessagingContentFiller::MessageInfo& messageInfo, bool hideTime) {
    HOTFIX(Setup, messageInfo, hideTime);
    using enum MessagingContentFiller::MessageType;
    messageText->SetText(messageInfo.message);
    timeText->SetText(messageInfo.timeStr);
    // A type that is neither of the two, such as Count, leaves the colour as it was.
    if (messageInfo.messageType == Theirs) backgroundImage->SetColor(theirsColour);
    if (messageInfo.messageType == Yours) backgroundImage->SetColor(yoursColour);
    timeText->GetObject().SetActive(!hideTime);
}
