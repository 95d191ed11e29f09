#pragma once

#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "net/messages/Header.h"

namespace NetSystem {

/// Received bytes, given out again frame by frame.
class ReceiveBuffer {
public:
    struct Frame {
        NetSystem::Header Header;
        /// Nothing when the frame is only a header. Holds until the buffer is used again.
        std::optional<std::string_view> body;
    };

    /// Bodies can be as long as `bufferSize`. The memory for that is taken only when so much arrives.
    explicit ReceiveBuffer(int bufferSize) : _largestFrame(std::size_t(bufferSize) + Header::HeaderSize) {}

    /// Where the next bytes go. Never empty once all complete frames were taken.
    std::span<char> GetReceiveSegment();
    void IncreaseReceivedSize(std::size_t receiveSize) { _end += receiveSize; }

    /// The next frame, or nothing until all of it is there. Throws std::length_error when no frame can be as short or
    /// as long as the header says.
    std::optional<Frame> TakeFrame();

    void Reset() { _begin = _end = 0; }

private:
    std::size_t _largestFrame;
    std::vector<char> _bytes;
    std::size_t _begin = 0;  ///< of what was received and not yet taken
    std::size_t _end = 0;
};

}  // namespace NetSystem
