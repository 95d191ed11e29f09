#include "core/sockets/IPAddress.h"

#include <arpa/inet.h>
#include <netdb.h>

#include <cstring>
#include <memory>

#include "core/log/Debug.h"

namespace NetSystem {

std::optional<IPAddress> IPAddress::Parse(const std::string& text) {
    Bytes bytes{};
    if (inet_pton(AF_INET, text.c_str(), bytes.data()) == 1) return IPAddress(AddressFamily::IPv4, bytes);
    if (inet_pton(AF_INET6, text.c_str(), bytes.data()) == 1) return IPAddress(AddressFamily::IPv6, bytes);
    return {};
}

IPAddress IPAddress::Of(const sockaddr& address) {
    Bytes bytes{};
    if (address.sa_family == AF_INET6) {
        const auto& number = reinterpret_cast<const sockaddr_in6&>(address).sin6_addr;
        std::memcpy(bytes.data(), &number, sizeof number);
        return IPAddress(AddressFamily::IPv6, bytes);
    }
    const auto& number = reinterpret_cast<const sockaddr_in&>(address).sin_addr;
    std::memcpy(bytes.data(), &number, sizeof number);
    return IPAddress(AddressFamily::IPv4, bytes);
}

std::optional<IPAddress> IPAddress::OfHost(const std::string& hostName, AddressFamily family) {
    if (hostName.empty()) return {};
    const addrinfo wanted{.ai_family = family == AddressFamily::IPv6 ? AF_INET6 : AF_INET, .ai_socktype = SOCK_STREAM};
    addrinfo* list = nullptr;
    if (const int error = getaddrinfo(hostName.c_str(), nullptr, &wanted, &list); error != 0) {
        CommonUtility::Debug::LogErrorFormat("GetIPAddress error: {0}", gai_strerror(error));
        return {};
    }
    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> addresses(list, freeaddrinfo);
    while (list->ai_next) list = list->ai_next;
    return Of(*list->ai_addr);
}

std::string IPAddress::ToString() const {
    char text[INET6_ADDRSTRLEN];
    return inet_ntop(_family == AddressFamily::IPv6 ? AF_INET6 : AF_INET, _bytes.data(), text, sizeof text);
}

}  // namespace NetSystem
