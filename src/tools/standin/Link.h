#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "net/connection/ReceiveBuffer.h"

namespace Protocol {
class Object;
}

namespace Standin {

/// The server's end of one connection. It never waits.
class Link {
public:
    /// Takes the socket over.
    explicit Link(int socket);
    ~Link();
    Link(const Link&) = delete;
    Link& operator=(const Link&) = delete;

    int Socket() const { return _socket; }
    bool IsOpen() const { return _state == State::Open; }
    bool IsGone() const { return _state == State::Gone; }

    /// Reads what has arrived, as much as one buffer holds.
    void Read();
    /// Nothing once all whole frames are taken or the link is no longer open. Throws std::length_error for a bad one.
    std::optional<NetSystem::ReceiveBuffer::Frame> TakeFrame();

    // What is sent waits for Flush. A client that lets too much of it pile up is cut off.
    void Send(int messageId, std::string_view body);
    void Send(const Protocol::Object& message);
    /// Times are the server's, in milliseconds.
    void Flush(std::int64_t now);
    void HoldBackUntil(std::int64_t time) { _heldUntil = time; }
    /// What was sent since the last Flush waits for Release as well; what comes later goes ahead of it.
    void Withhold();
    void Release() { _unsent += std::exchange(_withheld, {}); }

    /// Ends the link with the next Flush.
    void Close();
    /// Ends it at once; what was not flushed is lost.
    void Cut() { _state = State::Gone; }

private:
    enum class State { Open, Closing, Gone };

    const int _socket;
    State _state = State::Open;
    NetSystem::ReceiveBuffer _received;
    std::string _unsent, _withheld;
    std::size_t _flushed = 0;  ///< how much of what is unsent was there at the last Flush
    std::int64_t _heldUntil = 0;
};

}  // namespace Standin
