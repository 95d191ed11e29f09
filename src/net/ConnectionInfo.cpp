#include "net/ConnectionInfo.h"

namespace NetSystem {

void ConnectionInfo::SetReconnectToken(const std::string& token) {
    _reconnectToken = token;
    _reconnectTokenStartTime = Core::DateTime::Now();
}

bool ConnectionInfo::IsTokenAvailable() const {
    return !_reconnectToken.empty() &&
           (Core::DateTime::Now() - _reconnectTokenStartTime).TotalSeconds() < TokenAvailableSecond;
}

}  // namespace NetSystem
