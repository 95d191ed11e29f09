#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "core/sockets/IPAddress.h"
#include "protocol/messages/Forward.h"

namespace NetSystem {

/// Who logs in, and where.
struct LoginParameter {
    std::string account;  ///< the player's account id in decimal digits
    bool isForDev = false;
    std::string accessKey;  ///< proves the account to the login server; never written to a log
    std::string host;       ///< the login server
    int port = 0;
    std::uint32_t language = 0;
    std::uint64_t gameId = 0;
    std::int32_t kingdomId = 0;
    std::string email;
    std::string password;
    std::shared_ptr<Wire::ClientVersion> clientVersion;

    /// Nothing, with a warning, when `account` is no number.
    std::optional<std::uint64_t> Account() const;
    /// Nothing when the host cannot be found.
    std::optional<NetSystem::IPAddress> IpAddress() const;
    bool IsValid() const { return Account() && IpAddress(); }
};

}  // namespace NetSystem
