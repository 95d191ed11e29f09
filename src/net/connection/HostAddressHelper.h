#pragma once

#include <optional>
#include <string>

#include "core/sockets/IPAddress.h"

namespace NetSystem {

/// Finds the addresses of servers.
class HostAddressHelper {
public:
    /// The address of a host name or of an address in text form; nothing when the host is unknown. Addresses that were
    /// found are remembered.
    static std::optional<IPAddress> GetServerIP(const std::string& server, AddressFamily family = AddressFamily::IPv4);

    /// Asks the system's name resolver.
    static std::optional<IPAddress> GetIPAddress(const std::string& hostName, AddressFamily family);
};

}  // namespace NetSystem
