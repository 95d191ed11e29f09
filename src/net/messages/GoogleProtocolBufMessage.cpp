/*
 * Decodes a body by what is registered for the message id and encodes it with the codec; without
 * Data the frame is only a header.
 */
#include "net/messages/GoogleProtocolBufMessage.h"

#include "net/messages/MessageFactory.h"
#include "protocol/codec/Codec.h"

namespace NetSystem {

Engine::DataPtr GoogleProtocolBufMessage::DoDeserialize(std::string_view data) const {
    return MessageFactory::GetMessageType(MessageId).Deserialize(data);
}

std::string GoogleProtocolBufMessage::DoSerialize() const {
    const auto body = GetData<Protocol::Object>();
    return body ? Protocol::Encode(*body) : std::string();
}

}  // namespace NetSystem
