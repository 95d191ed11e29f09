#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "core/sockets/IPAddress.h"
#include "core/types/DateTime.h"
#include "core/types/TimeSpan.h"
#include "net/DisconnectReason.h"

enum class EErrorCode : std::int32_t;

namespace NetSystem {

/// The game server that the login server chose.
struct GameServerInfo {
    IPAddress ipAddress;
    std::string loginSession;  ///< the login token
    int port = 0;
};

/// What the client learned as it logged in. It outlasts the connection.
class ConnectionInfo {
public:
    static constexpr int TokenAvailableSecond = 600;

    std::uint64_t PlayerId = 0;
    std::uint32_t EnterGameType = 0;
    std::int32_t ServerBuildTimeOffset = 0;  ///< seconds since 2017-01-01 00:00 UTC
    std::int32_t ServerBuildVersion = 0;
    Core::TimeSpan MessageRouteTime;  ///< from sending the last time request to handling its answer
    Core::TimeSpan NetworkLatency;    ///< from sending it to receiving its answer
    std::int64_t ServerOperatingTime = 0;
    std::int32_t ServerOperatingTimeZone = 0;
    std::optional<NetSystem::GameServerInfo> GameServerInfo;
    DisconnectReason LastDisconnectReason = DisconnectReason::User;
    EErrorCode LastErrorCode{};  ///< of the last step that failed, 0 when there was none
    std::int32_t WantKingdomId = 0;

    /// Opens the way back to the game server after a short loss of the connection; empty when there is none.
    const std::string& ReconnectToken() const { return _reconnectToken; }
    void SetReconnectToken(const std::string& token);
    /// Whether the game server still takes the token.
    bool IsTokenAvailable() const;

private:
    std::string _reconnectToken;
    Core::DateTime _reconnectTokenStartTime;
};

}  // namespace NetSystem
