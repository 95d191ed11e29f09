#include "core/sockets/IPAddress.h"

#include <arpa/inet.h>

namespace NetSystem {

std::optional<IPAddress> IPAddress::Parse(const std::string& text) {
    Bytes bytes{};
    if (inet_pton(AF_INET, text.c_str(), bytes.data()) == 1) return IPAddress(AddressFamily::IPv4, bytes);
    if (inet_pton(AF_INET6, text.c_str(), bytes.data()) == 1) return IPAddress(AddressFamily::IPv6, bytes);
    return {};
}

std::string IPAddress::ToString() const {
    char text[INET6_ADDRSTRLEN];
    return inet_ntop(_family == AddressFamily::IPv6 ? AF_INET6 : AF_INET, _bytes.data(), text, sizeof text);
}

}  // namespace NetSystem
