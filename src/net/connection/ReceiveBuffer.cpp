/*
 * Cuts a stream of bytes into frames. A reader fills the segment from GetReceiveSegment and
 * reports the count to IncreaseReceivedSize; TakeFrame then hands out frames until one is
 * incomplete.
 */
#include "net/connection/ReceiveBuffer.h"

#include <algorithm>
#include <stdexcept>
#include <string>

namespace NetSystem {

std::span<char> ReceiveBuffer::GetReceiveSegment() {
    constexpr std::size_t firstSize = 16 * 1024;
    // Full memory doubles up to the largest frame: 16384 bytes become 32768 if that limit allows.
    if (_end == _bytes.size()) _bytes.resize(std::min(std::max(firstSize, 2 * _end), _largestFrame));
    if (_begin > 0) {
        // Moving the rest to the front overwrites the bytes that earlier bodies point to.
        std::copy(_bytes.data() + _begin, _bytes.data() + _end, _bytes.data());
        _end -= _begin;
        _begin = 0;
    }
    return std::span(_bytes).subspan(_end);
}

std::optional<ReceiveBuffer::Frame> ReceiveBuffer::TakeFrame() {
    const std::string_view received(_bytes.data() + _begin, _end - _begin);
    if (received.size() < Header::HeaderSize) return {};
    const auto header = Header::Deserialize(received);
    if (header.ContentSize() < 0 || std::size_t(header.TotalSize()) > _largestFrame)
        throw std::length_error("a frame cannot have " + std::to_string(header.TotalSize()) + " bytes");

    const auto totalSize = std::size_t(header.TotalSize());
    // Nothing is taken yet, so the next call reads the same header again.
    if (received.size() < totalSize) return {};
    _begin += totalSize;
    Frame frame{header, {}};
    if (header.ContentSize() > 0) frame.body = received.substr(Header::HeaderSize, std::size_t(header.ContentSize()));
    return frame;
}

}  // namespace NetSystem
