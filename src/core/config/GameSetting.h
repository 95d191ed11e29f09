#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "app/ServerTypes.h"
#include "core/config/FieldGroup.h"
#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

template <>
struct Engine::Convert<Utility::ServerHost> : Core::ConvertFieldGroup<Utility::ServerHost> {};

namespace Utility {

/// Servers, default sounds and web pages of the game; a settings asset.
class GameSetting : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr std::string_view Path = "Assets/PublicAssets/Essentials/Config/";
    static constexpr std::string_view Extension = ".asset";
    static constexpr std::string_view FileName = "GameSetting";
    static constexpr std::string_view ResourceFileName = "Assets/PublicAssets/Essentials/Config/GameSetting";
    static constexpr std::string_view FileNameWithExtension = "GameSetting.asset";

    /// One server of each type.
    std::span<const ServerHost> ServerDataList() const { return _serverData.Get(); }
    /// Null when there is none. An update may end the pointer.
    const ServerHost* GetServerData(RemoteServerType type) const;
    /// Takes over the servers of a patch configuration. One that leads to the same place as the known server of its
    /// type is passed over; otherwise the known one gets the new address and name and keeps its id. Answers how many
    /// were added or changed.
    int UpdateServerList(std::span<const ServerHost> remoteServerList);

    /// An AudioEventCollection.
    const std::shared_ptr<Engine::Asset>& DefaultAudioEvent() const { return _defaultAudioEvents; }

    /// The address of the privacy policy in this language ("zh-TW").
    std::string GetPrivacyPolicyUrl(std::string_view languageCode) const;

private:
    Engine::Field<std::vector<ServerHost>> _serverData{this, "_serverData"};
    Engine::Field<std::shared_ptr<Engine::Asset>> _defaultAudioEvents{this, "_defaultAudioEvents"};
    Engine::Field<std::string> _privacyPolicyUrl1{this, "_privacyPolicyUrl1"};
    Engine::Field<std::string> _privacyPolicyUrl2{this, "_privacyPolicyUrl2"};  ///< for players in simplified Chinese
};

}  // namespace Utility
