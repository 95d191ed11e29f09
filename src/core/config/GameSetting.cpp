/*
 * Looks up and merges the game's servers by type and picks the privacy page by language. Both
 * server searches take the first entry of a type, so the list works as one entry for each.
 */
#include "core/config/GameSetting.h"

#include <algorithm>

#include "engine/template/AssetFields.h"

namespace Utility {

ENGINE_ASSET(GameSetting);

const ServerHost* GameSetting::GetServerData(RemoteServerType type) const {
    const auto found = std::ranges::find(_serverData.Get(), type, &ServerHost::serverType);
    return found == _serverData->end() ? nullptr : &*found;
}

int GameSetting::UpdateServerList(std::span<const ServerHost> remoteServerList) {
    int changes = 0;
    for (const ServerHost& server : remoteServerList) {
        const auto known = std::ranges::find(_serverData.Get(), server.serverType, &ServerHost::serverType);
        if (known == _serverData->end()) {
            // Later entries see this one: a second server of the same new type, if it differs,
            // changes it and counts again.
            _serverData->push_back(server);
        } else {
            if (*known == server) continue;
            known->host = server.host;
            known->port = server.port;
            known->serverName = server.serverName;
        }
        ++changes;
    }
    return changes;
}

std::string GameSetting::GetPrivacyPolicyUrl(std::string_view languageCode) const {
    // Only these exact codes add a query; any other, such as "en", gets the first address bare.
    if (languageCode == "zh-TW") return _privacyPolicyUrl1.Get() + "?lang=tw";
    if (languageCode == "zh-CN") return _privacyPolicyUrl2.Get() + "?lang=cn";
    return _privacyPolicyUrl1;
}

}  // namespace Utility
