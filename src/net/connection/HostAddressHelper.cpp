/*
 * Resolves a server to an address in three steps: text that already is an address, then the
 * addresses found before, then the system's name resolver. Only successes are stored, so a host
 * that failed is looked up again at the next call.
 */
#include "net/connection/HostAddressHelper.h"

#include <map>

#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"

using CommonUtility::Debug;

namespace NetSystem {

namespace {

struct KnownAddresses {
    std::map<std::pair<std::string, AddressFamily>, IPAddress> addresses;
};

}  // namespace

std::optional<IPAddress> HostAddressHelper::GetServerIP(const std::string& server, AddressFamily family) {
    if (const auto address = IPAddress::Parse(server)) return address;
    auto& known = Engine::Service<KnownAddresses>().addresses;
    const std::pair key(server, family);
    if (const auto found = known.find(key); found != known.end()) return found->second;

    std::optional<IPAddress> address;
    // IPv6 is a wish, not a demand: a host without such an address falls back to IPv4.
    if (family == AddressFamily::IPv6) address = GetIPAddress(server, AddressFamily::IPv6);
    if (!address) address = GetIPAddress(server, AddressFamily::IPv4);
    if (!address) {
        Debug::LogError("Can't get IP address");
        return {};
    }
    Debug::LogFormat("Converting to {0}, protocol {1}", address->ToString(),
                     address->Family() == AddressFamily::IPv6 ? "IPv6" : "IPv4");
    // The key holds the family asked for, not the one found, so an IPv4 fallback also answers the
    // next IPv6 request.
    known.emplace(key, *address);
    return address;
}

std::optional<IPAddress> HostAddressHelper::GetIPAddress(const std::string& hostName, AddressFamily family) {
    return IPAddress::OfHost(hostName, family);
}

}  // namespace NetSystem
