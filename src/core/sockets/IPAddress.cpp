/*
 * Turns text, socket structures and host names into one byte form, and tells public addresses from
 * local ones. Bytes stay in network order throughout, so they are copied and never swapped. Parse
 * and Of start from zeroed bytes, which lets IPv4 addresses compare equal over the whole array.
 */
#include "core/sockets/IPAddress.h"

#include <arpa/inet.h>
#include <netdb.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <span>

#include "core/log/Debug.h"

namespace NetSystem {

std::optional<IPAddress> IPAddress::Parse(const std::string& text) {
    Bytes bytes{};
    if (inet_pton(AF_INET, text.c_str(), bytes.data()) == 1) return IPAddress(AddressFamily::IPv4, bytes);
    if (inet_pton(AF_INET6, text.c_str(), bytes.data()) == 1) return IPAddress(AddressFamily::IPv6, bytes);
    return {};
}

// Every family but AF_INET6 is read as IPv4, so pass only these two.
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
    // Naming one socket type keeps the resolver from listing an address once for each type.
    const addrinfo wanted{.ai_family = family == AddressFamily::IPv6 ? AF_INET6 : AF_INET, .ai_socktype = SOCK_STREAM};
    addrinfo* list = nullptr;
    if (const int error = getaddrinfo(hostName.c_str(), nullptr, &wanted, &list); error != 0) {
        CommonUtility::Debug::LogErrorFormat("GetIPAddress error: {0}", gai_strerror(error));
        return {};
    }
    // This holds the head for freeing, while `list` itself moves on to the last entry, whose
    // address is the answer.
    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> addresses(list, freeaddrinfo);
    while (list->ai_next) list = list->ai_next;
    return Of(*list->ai_addr);
}

std::string IPAddress::ToString() const {
    char text[INET6_ADDRSTRLEN];
    return inet_ntop(_family == AddressFamily::IPv6 ? AF_INET6 : AF_INET, _bytes.data(), text, sizeof text);
}

bool IPAddress::IsPublic() const {
    const std::uint8_t* number = _bytes.data();
    if (_family == AddressFamily::IPv6) {
        // The last bytes may be an IPv4 address, as it is or for a gateway.
        static constexpr std::array<std::uint8_t, 12> Mapped{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0xFF, 0xFF},
            Gateway{0, 0x64, 0xFF, 0x9B};
        // Both sides must have twelve bytes to be equal; those that Gateway leaves out are zero.
        const auto beginsWith = [number](const auto& prefix) {
            return std::ranges::equal(prefix, std::span(number, 12));
        };
        // Other IPv6 addresses are public when their top three bits are 001: 0x20 to 0x3F give 1,
        // while 0xFD gives 7.
        if (!beginsWith(Mapped) && !beginsWith(Gateway)) return number[0] >> 5 == 1;
        number += 12;
    }
    const int a = number[0], b = number[1];
    return a != 0 && a != 10 && a != 127 && a < 224 && !(a == 100 && b >> 6 == 1) && !(a == 169 && b == 254) &&
           !(a == 172 && b >> 4 == 1) && !(a == 192 && b == 168);
}

}  // namespace NetSystem
