#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace ProtocolDefine {
struct ScrollingText;
}

/// An announcement that waits for its turn. Texts of the game are played once, those of the server once or again and
/// again during some time. Times are in seconds as in messages (WireTime.h).
class MarqueeMessageRequest {
public:
    explicit MarqueeMessageRequest(const ProtocolDefine::ScrollingText& text);

    std::int32_t SerialId = 0;  ///< by arrival, from 1 on
    std::uint32_t Id = 0;       ///< the server's name for it, or 0
    std::int32_t Priority = 0;  ///< lower ones go first
    bool PlayOneTime = false;
    std::string Content;  ///< a text or a key
    std::vector<std::string> Parameters;

    bool IsPlayable(std::int32_t now) const;
    /// It will not be played again.
    bool IsRemovable(std::int32_t now) const { return PlayOneTime || _endTimeOffset < now; }
    /// It has been played.
    void UpdatePlayTime(std::int32_t now) { _lastPlayTime = now; }

private:
    static std::int32_t NextSerialId();

    std::int32_t _beginTimeOffset = 0;
    std::int32_t _endTimeOffset = 0;  ///< exclusive
    std::int32_t _period = 0;         ///< the least time between two plays
    std::int32_t _lastPlayTime = 0;
};
