/*
 * Reads a body with the function registered for the message id and writes it through the body's
 * own Serialize, or as nothing without one.
 */
#include "net/messages/CustomerClassMessage.h"

#include "net/messages/MessageFactory.h"

namespace NetSystem {

Engine::DataPtr CustomerClassMessage::DoDeserialize(std::string_view data) const {
    return MessageFactory::GetMessageType(MessageId).Deserialize(data);
}

std::string CustomerClassMessage::DoSerialize() const {
    const auto body = GetData<IStructMessage>();
    return body ? body->Serialize() : std::string();
}

}  // namespace NetSystem
