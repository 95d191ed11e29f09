#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "app/ServerTypes.h"
#include "core/config/FieldGroup.h"
#include "core/text/ORVUtility.h"
#include "engine/assets/Asset.h"
#include "engine/object/Callback.h"

// Where the content servers are: built into the application as a part of the static game setting, and on a server as
// the patch setting, which may tell newer addresses.

namespace Utility {

/// The content server of one environment.
struct ServerData {
    std::string serverName;
    RemoteServerType serverType = RemoteServerType::Public;
    std::string baseUrl;  ///< the root of the content

    /// Whether both lead to the same place; the name does not count.
    friend bool operator==(const ServerData& a, const ServerData& b) {
        return a.serverType == b.serverType && a.baseUrl == b.baseUrl;
    }

    template <class Self, class Visit>
    static void VisitFields(Self& server, const Visit& visit) {
        visit("serverName", server.serverName);
        visit("serverType", server.serverType);
        visit("baseUrl", server.baseUrl);
    }
};

struct PatchServerData : ServerData {
    /// What is different on one platform.
    struct PatchUrl {
        ORVUtility::RuntimePlatform platform{};
        std::string baseUrl;    ///< takes the server's place, also when it is empty
        std::string configUrl;  ///< takes the server's place unless it is empty
        std::string apkUrl;     ///< where a newer application is to be had

        friend bool operator==(const PatchUrl&, const PatchUrl&) = default;

        template <class Self, class Visit>
        static void VisitFields(Self& url, const Visit& visit) {
            visit("platform", url.platform);
            visit("baseUrl", url.baseUrl);
            visit("configUrl", url.configUrl);
            visit("apkUrl", url.apkUrl);
        }
    };

    std::string configUrl;  ///< of the patch setting
    std::vector<PatchUrl> platforms;

    /// The entry of the platform that the application runs on, or null.
    const PatchUrl* RunningPlatform() const;

    friend bool operator==(const PatchServerData&, const PatchServerData&) = default;

    template <class Self, class Visit>
    static void VisitFields(Self& server, const Visit& visit) {
        ServerData::VisitFields(server, visit);
        visit("configUrl", server.configUrl);
        visit("platforms", server.platforms);
    }
};

/// The first server of this type, or null.
const PatchServerData* FindServer(std::span<const PatchServerData> servers, RemoteServerType type);

/// The addresses for one version of the application on one platform.
struct PatchConfiguration {
    std::string version;
    ORVUtility::RuntimePlatform platform{};
    std::vector<ServerHost> remoteServerList;
    std::vector<PatchServerData> patchServerList;

    template <class Self, class Visit>
    static void VisitFields(Self& configuration, const Visit& visit) {
        visit("version", configuration.version);
        visit("platform", configuration.platform);
        visit("remoteServerList", configuration.remoteServerList);
        visit("patchServerList", configuration.patchServerList);
    }
};

/// The content of a patch setting's text.
struct PatchBundle {
    std::vector<PatchConfiguration> Bundles;

    /// The first one for exactly this version and platform, or null.
    const PatchConfiguration* GetPatchConfig(std::string_view version, ORVUtility::RuntimePlatform platform) const;

    template <class Self, class Visit>
    static void VisitFields(Self& bundle, const Visit& visit) {
        visit("Bundles", bundle.Bundles);
    }
};

/// The patch setting as it was fetched last.
class PatchSetting : public Engine::Asset, public std::enable_shared_from_this<PatchSetting> {
public:
    /// Seconds that a server has to answer.
    static constexpr int timeout = 5;

    /// Null until a text was read.
    std::shared_ptr<const PatchBundle> bundleData;

    /// Fetches the text and reads it. The completion gets this setting, or null when the server gives no text; a text
    /// that cannot be read is logged, and nobody is called.
    void UpdatePatchSettingFromWeb(const std::string& url,
                                   Engine::Callback<void(const std::shared_ptr<PatchSetting>&)> onCompleted);
    /// Null, and nothing changes, when the text is none of a patch setting.
    std::shared_ptr<const PatchBundle> ReadSettingFromJsonText(std::string_view json);
    /// Throws std::system_error when the file cannot be written.
    void WriteSettingToJsonFile(const std::filesystem::path& file) const;
};

}  // namespace Utility

template <>
struct Engine::Convert<Utility::PatchServerData::PatchUrl>
    : Core::ConvertFieldGroup<Utility::PatchServerData::PatchUrl> {};
template <>
struct Engine::Convert<Utility::PatchServerData> : Core::ConvertFieldGroup<Utility::PatchServerData> {};
