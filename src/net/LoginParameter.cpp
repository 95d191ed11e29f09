/*
 * Derives the account number and the server address anew at each call and stores neither, so a
 * changed field takes effect at once and IsValid may log.
 */
#include "net/LoginParameter.h"

#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "net/connection/HostAddressHelper.h"

namespace NetSystem {

std::optional<std::uint64_t> LoginParameter::Account() const {
    const auto number = Core::ParseInteger<std::uint64_t>(account);
    if (!number) CommonUtility::Debug::LogWarning("loginAccount is invalid !");
    return number;
}

std::optional<NetSystem::IPAddress> LoginParameter::IpAddress() const {
    return HostAddressHelper::GetServerIP(host);
}

}  // namespace NetSystem
