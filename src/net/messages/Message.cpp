/*
 * Encodes a message on first demand and keeps the result. Header asks Serialize for the size, so
 * both describe the same bytes.
 */
#include "net/messages/Message.h"

#include "core/text/HiResDateTime.h"

namespace NetSystem {

const NetSystem::Header& Message::Header() {
    if (!_header) _header.emplace(MessageId, int(Serialize().size()));
    return *_header;
}

const std::string& Message::Serialize() {
    if (!_serializeData) _serializeData = DoSerialize();
    return *_serializeData;
}

void Message::UpdateTimestamp(std::optional<Core::DateTime> timestamp) {
    TimeStamp = timestamp ? *timestamp : ORVUtility::HiResDateTime::UtcNow();
}

void Message::Init(int messageId) {
    // A pooled object could otherwise keep the header and encoded body of its previous use.
    Clear();
    MessageId = messageId;
    IsTimeout = false;
    UpdateTimestamp();
}

void Message::Init(const NetSystem::Header& header) {
    Init(header.MessageId());
    // This has to follow the other Init, which clears the header.
    _header = header;
}

void Message::Clear() {
    Data = nullptr;
    OnSend = nullptr;
    _header.reset();
    _serializeData.reset();
}

}  // namespace NetSystem
