#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "core/memory/RefCountedObject.h"
#include "core/types/DateTime.h"
#include "engine/object/Callback.h"
#include "engine/object/Data.h"
#include "net/messages/Header.h"

namespace NetSystem {

/// One message to or from a server: its id, its header and its body. Pooled: hold it by a MessagePtr.
///
/// The body is encoded once, at the latest when the message is handed to a connection; changes after that are not sent.
class Message : public Utility::MemoryManagement::IRefCountedObject {
public:
    static constexpr bool AlwaysPooled = true;

    int MessageId = 0;  ///< an EMsgType
    /// Null when the frame was only a header.
    Engine::DataPtr Data;
    /// In UTC: when the message was made or received; for one with an OnSend callback, when it went to the socket.
    std::optional<Core::DateTime> TimeStamp;
    /// Called on the main thread after the message went to the socket.
    Engine::Callback<void(Message&)> OnSend;

    /// Made by the client in place of a response that did not come.
    bool IsTimeout = false;

    /// The body as a T, or null when there is none. Throws Engine::WrongDataType when it is something else.
    template <class T>
    std::shared_ptr<T> GetData() const {
        if (!Data) return nullptr;
        if (auto body = std::dynamic_pointer_cast<T>(Data)) return body;
        throw Engine::WrongDataType(typeid(T), Data.get());
    }

    /// As received, or as it will be sent.
    const NetSystem::Header& Header();
    /// The encoded body.
    const std::string& Serialize();
    /// Reads the body, whose class follows from the id.
    void Deserialize(std::string_view data) { Data = DoDeserialize(data); }
    /// Sets the time stamp, to the present moment when none is given.
    void UpdateTimestamp(std::optional<Core::DateTime> timestamp = {});

protected:
    void Init(int messageId);
    void Init(const NetSystem::Header& header);
    /// Lets go of everything that others own.
    void Clear();

    virtual Engine::DataPtr DoDeserialize(std::string_view data) const = 0;
    virtual std::string DoSerialize() const = 0;

private:
    std::optional<NetSystem::Header> _header;
    std::optional<std::string> _serializeData;
};
using MessagePtr = Utility::MemoryManagement::Counted<Message>;

/// The pooling that all kinds of messages share. T is the deriving class, Body the base of its bodies.
template <class T, class Body>
class PooledMessage : public Utility::MemoryManagement::RefCountedObject<T, Message> {
    using Base = Utility::MemoryManagement::RefCountedObject<T, Message>;

public:
    static constexpr int ReserveSize = 50;

    static Utility::MemoryManagement::Counted<T> Allocate(int messageId, std::shared_ptr<Body> message = nullptr) {
        return Start(messageId, std::move(message));
    }
    static Utility::MemoryManagement::Counted<T> Allocate(const Header& header,
                                                          std::shared_ptr<Body> message = nullptr) {
        return Start(header, std::move(message));
    }

protected:
    void OnRelease() override {
        if (this->UseCount() == 0) this->Clear();
        Base::OnRelease();
    }

private:
    template <class Origin>
    static Utility::MemoryManagement::Counted<T> Start(const Origin& origin, std::shared_ptr<Body> message) {
        auto allocated = Base::Allocate();
        PooledMessage& made = *allocated;
        made.Init(origin);
        made.Data = std::move(message);
        return allocated;
    }
};

}  // namespace NetSystem
