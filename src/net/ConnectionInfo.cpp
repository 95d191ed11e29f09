/*
 * Stamps a new reconnect token with the current UTC time, so that a token that is not empty counts
 * as available for less than 600 seconds.
 */
#include "net/ConnectionInfo.h"

namespace NetSystem {

void ConnectionInfo::SetReconnectToken(const std::string& token) {
    _reconnectToken = token;
    _reconnectTokenStartTime = Core::DateTime::UtcNow();
}

bool ConnectionInfo::IsTokenAvailable() const {
    return !_reconnectToken.empty() &&
           (Core::DateTime::UtcNow() - _reconnectTokenStartTime).TotalSeconds() < TokenAvailableSecond;
}

}  // namespace NetSystem
