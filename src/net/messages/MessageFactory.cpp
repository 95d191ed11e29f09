/*
 * Keeps a table from message id to kind of body and builds messages from it. Registration fills
 * the table under an exclusive lock, while lookups share theirs. An entry with a schema leads to a
 * GoogleProtocolBufMessage, one without to a CustomerClassMessage, and both come back here to
 * decode their bodies.
 */
#include "net/messages/MessageFactory.h"

#include <mutex>
#include <shared_mutex>
#include <stdexcept>
#include <unordered_map>

#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "net/messages/CustomerClassMessage.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "protocol/codec/Codec.h"

namespace NetSystem {

namespace {

struct RegisteredTypes {
    std::shared_mutex Lock;
    std::unordered_map<int, MessageType> types;
};

std::optional<MessageType> FindType(int messageId) {
    auto& registered = Engine::Service<RegisteredTypes>();
    const std::shared_lock guard(registered.Lock);
    const auto found = registered.types.find(messageId);
    if (found == registered.types.end()) return {};
    // The caller gets a copy, which stays valid after the lock is released.
    return found->second;
}

}  // namespace

Engine::DataPtr MessageType::Deserialize(std::string_view body) const {
    if (schema) return Protocol::Decode(*schema, body);
    return deserializeStruct(body);
}

void MessageFactory::RegisterProtocolBufferMessage(int messageId, const Protocol::RecordSchema& type) {
    Register(messageId, {.schema = &type});
}

void MessageFactory::Register(int messageId, const MessageType& type) {
    auto& registered = Engine::Service<RegisteredTypes>();
    const std::lock_guard guard(registered.Lock);
    // An id that is already there keeps its entry.
    registered.types.try_emplace(messageId, type);
}

MessageType MessageFactory::GetMessageType(int messageId) {
    if (const auto type = FindType(messageId)) return *type;
    throw std::out_of_range("unknown message id");
}

MessagePtr MessageFactory::CreateMessage(int messageId, std::optional<std::string_view> body) {
    return Create(messageId, messageId, body);
}

MessagePtr MessageFactory::CreateMessage(const Header& header, std::optional<std::string_view> body) {
    return Create(header, header.MessageId(), body);
}

// The origin is an id or a received header. Given an id, the message works out its header later
// from the encoded body; a received header is kept as it came.
template <class Origin>
MessagePtr MessageFactory::Create(const Origin& origin, int messageId, std::optional<std::string_view> body) {
    const auto type = FindType(messageId);
    if (!type) {
        CommonUtility::Debug::LogWarningFormat("unknown message id: {0}", messageId, CommonUtility::LogTag::Network);
        return nullptr;
    }
    MessagePtr message;
    if (type->schema)
        message = GoogleProtocolBufMessage::Allocate(origin);
    else
        message = CustomerClassMessage::Allocate(origin);
    // Allocate has set the id by now, which Deserialize needs to look up the type.
    if (body) message->Deserialize(*body);
    return message;
}

}  // namespace NetSystem
