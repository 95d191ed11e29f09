#pragma once

#include <cstdint>
#include <string>

#include "core/types/EnumNames.h"

/// The server environment of a build.
NAMED_ENUM(RemoteServerType, Public = 0, Inner = 1, Program = 2, QATest = 3, Designer = 4, ChinaReview = 5, Custom = 6,
           ServerConfig = 7);

namespace Utility {

/// A game server as the settings and the patch configuration list it.
struct ServerHost {
    std::string serverName;
    RemoteServerType serverType = RemoteServerType::Public;
    std::string host;
    std::int32_t port = 0;
    std::string serverId;

    /// Whether both lead to the same place; names and ids do not count.
    friend bool operator==(const ServerHost& a, const ServerHost& b) {
        return a.serverType == b.serverType && a.port == b.port && a.host == b.host;
    }

    template <class Self, class Visit>
    static void VisitFields(Self& server, const Visit& visit) {
        visit("serverName", server.serverName);
        visit("serverType", server.serverType);
        visit("host", server.host);
        visit("port", server.port);
        visit("serverId", server.serverId);
    }
};

}  // namespace Utility
