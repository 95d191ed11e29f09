/*
 * Picks the content server for the build's environment and merges newer servers into the list.
 * Both go by server type, where the first match counts, so CurrentServer and GetApkUrl see what
 * UpdatePatchServer has changed.
 */
#include "app/settings/StaticGameSetting.h"

#include <algorithm>

#include "core/log/Debug.h"
#include "core/singleton/LocalConfig.h"
#include "engine/template/AssetFields.h"

LOCAL_CONFIG(Utility::StaticGameSetting);

namespace Utility {

ENGINE_ASSET(StaticGameSetting);

const StaticGameSetting& StaticGameSetting::InstanceOrDefault() {
    const StaticGameSetting* const shipped = Instance();
    return shipped ? *shipped : Engine::Service<StaticGameSetting>();
}

const PatchServerData* StaticGameSetting::CurrentServer() const {
    return FindServer(ServerDataList(), BuildVersion().ServerType());
}

std::string StaticGameSetting::GetApkUrl() const {
    const PatchServerData* const server = CurrentServer();
    const PatchServerData::PatchUrl* const platform = server ? server->RunningPlatform() : nullptr;
    return platform ? platform->apkUrl : std::string();
}

// Servers that the patch does not name stay. One unchanged, one with a new baseUrl and one of a
// new type give 2.
int StaticGameSetting::UpdatePatchServer(const PatchConfiguration* patch) {
    if (!patch) return 0;
    int changes = 0;
    for (const PatchServerData& server : patch->patchServerList) {
        const auto known = std::ranges::find(_serverDataList.Get(), server.serverType, &PatchServerData::serverType);
        if (known == _serverDataList->end()) {
            // May move the entries, so pointers from CurrentServer must not be kept across an
            // update.
            _serverDataList->push_back(server);
        } else {
            // The comparison leaves out serverName, so a new name alone is not taken over.
            if (*known == server) continue;
            *known = server;
            CommonUtility::Debug::LogFormat("Patch Server is updated for {0}", server.serverType);
        }
        ++changes;
    }
    return changes;
}

}  // namespace Utility
