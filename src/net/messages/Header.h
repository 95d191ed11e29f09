#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace NetSystem {

/// What stands in front of every body: 12 bytes, little-endian.
class Header {
public:
    static constexpr int HeaderSize = 12;
    static constexpr std::int16_t ClientServerType = 1;
    static constexpr std::int16_t ClientServerId = 1;
    static constexpr std::int16_t ReserveData = 0;

    Header() = default;
    Header(int messageId, int contentSize)
        : _totalSize(contentSize + HeaderSize), _messageId(static_cast<std::int16_t>(messageId)) {}

    /// Header and body together.
    int TotalSize() const { return _totalSize; }
    int ContentSize() const { return _totalSize - HeaderSize; }
    int MessageId() const { return _messageId; }
    int ServerType() const { return _serverType; }
    int ServerId() const { return _serverId; }
    int ReserveBytes() const { return _reserveBytes; }

    /// Adds the 12 bytes to the end of `ms`. They name this client as the sender, wherever the header came from.
    void Serialize(std::string& ms) const;
    /// Throws std::invalid_argument when there are fewer than 12 bytes.
    static Header Deserialize(std::string_view data);

private:
    std::int32_t _totalSize = HeaderSize;
    std::int16_t _messageId = 0;
    std::int16_t _serverType = ClientServerType;
    std::int16_t _serverId = ClientServerId;
    std::int16_t _reserveBytes = ReserveData;
};

}  // namespace NetSystem
