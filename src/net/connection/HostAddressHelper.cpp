#include "net/connection/HostAddressHelper.h"

#include <netdb.h>
#include <sys/socket.h>

#include <cstring>
#include <map>
#include <memory>

#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"

using CommonUtility::Debug;

namespace NetSystem {

namespace {

struct KnownAddresses {
    std::map<std::pair<std::string, AddressFamily>, IPAddress> addresses;
};

IPAddress ToAddress(const addrinfo& info) {
    IPAddress::Bytes bytes{};
    if (info.ai_family == AF_INET6) {
        const auto* const address = reinterpret_cast<const sockaddr_in6*>(info.ai_addr);
        std::memcpy(bytes.data(), &address->sin6_addr, sizeof address->sin6_addr);
        return IPAddress(AddressFamily::IPv6, bytes);
    }
    const auto* const address = reinterpret_cast<const sockaddr_in*>(info.ai_addr);
    std::memcpy(bytes.data(), &address->sin_addr, sizeof address->sin_addr);
    return IPAddress(AddressFamily::IPv4, bytes);
}

}  // namespace

std::optional<IPAddress> HostAddressHelper::GetServerIP(const std::string& server, AddressFamily family) {
    if (const auto address = IPAddress::Parse(server)) return address;
    auto& known = Engine::Service<KnownAddresses>().addresses;
    const std::pair key(server, family);
    if (const auto found = known.find(key); found != known.end()) return found->second;

    std::optional<IPAddress> address;
    if (family == AddressFamily::IPv6) address = GetIPAddress(server, AddressFamily::IPv6);
    if (!address) address = GetIPAddress(server, AddressFamily::IPv4);
    if (!address) {
        Debug::LogError("Can't get IP address");
        return {};
    }
    Debug::LogFormat("Converting to {0}, protocol {1}", address->ToString(),
                     address->Family() == AddressFamily::IPv6 ? "IPv6" : "IPv4");
    known.emplace(key, *address);
    return address;
}

std::optional<IPAddress> HostAddressHelper::GetIPAddress(const std::string& hostName, AddressFamily family) {
    if (hostName.empty()) return {};
    const addrinfo wanted{.ai_family = family == AddressFamily::IPv6 ? AF_INET6 : AF_INET, .ai_socktype = SOCK_STREAM};
    addrinfo* list = nullptr;
    if (const int error = getaddrinfo(hostName.c_str(), nullptr, &wanted, &list); error != 0) {
        Debug::LogErrorFormat("GetIPAddress error: {0}", gai_strerror(error));
        return {};
    }
    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> addresses(list, freeaddrinfo);
    while (list->ai_next) list = list->ai_next;
    return ToAddress(*list);
}

}  // namespace NetSystem
