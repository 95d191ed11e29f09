#pragma once

#include <string>
#include <string_view>

#include "net/messages/Message.h"

namespace NetSystem {

/// Frames on their way to the socket, packed one behind the other.
class SendBuffer {
public:
    explicit SendBuffer(int bufferSize) : BufferSize(std::size_t(bufferSize)) {}

    const std::size_t BufferSize;

    /// Adds the message's frame. False when there is no room left for it.
    bool WriteToBuffer(Message& message);
    void Reset();

    std::string_view Unsent() const { return std::string_view(_bytes).substr(_sentSize); }
    bool IsAllSended() const { return _sentSize == _bytes.size(); }
    /// Throws std::out_of_range when more was sent than there is.
    void IncreaseSendedSize(std::size_t sentSize);

private:
    std::string _bytes;
    std::size_t _sentSize = 0;
};

}  // namespace NetSystem
