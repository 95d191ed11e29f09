#pragma once

#include <optional>
#include <string_view>

#include "net/messages/IStructMessage.h"
#include "net/messages/Message.h"

namespace Protocol {
struct RecordSchema;
}

namespace NetSystem {

/// The class of a body: a protocol-buffers message or a struct message.
struct MessageType {
    const Protocol::RecordSchema* schema = nullptr;
    std::shared_ptr<IStructMessage> (*deserializeStruct)(std::string_view body) = nullptr;

    /// Throws when the body breaks its format.
    Engine::DataPtr Deserialize(std::string_view body) const;
};

/// Knows the class of body for every message id and makes messages from what arrives. Any thread may use it.
class MessageFactory {
public:
    // The first registration of an id counts.
    static void RegisterProtocolBufferMessage(int messageId, const Protocol::RecordSchema& type);
    template <class T>
    static void RegisterCustomerClassMessge(int messageId) {
        Register(messageId, {.deserializeStruct = [](std::string_view body) -> std::shared_ptr<IStructMessage> {
                     return T::Deserialize(body);
                 }});
    }

    /// Throws std::out_of_range for an id that is not registered.
    static MessageType GetMessageType(int messageId);

    /// The message with this id, or of a frame with this header. Without `body` it has no Data. Null, with a warning,
    /// for an unknown id; throws when the body breaks its format.
    static MessagePtr CreateMessage(int messageId, std::optional<std::string_view> body);
    static MessagePtr CreateMessage(const Header& header, std::optional<std::string_view> body);

private:
    static void Register(int messageId, const MessageType& type);
    template <class Origin>
    static MessagePtr Create(const Origin& origin, int messageId, std::optional<std::string_view> body);
};

}  // namespace NetSystem
