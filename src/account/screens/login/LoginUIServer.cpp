// How the login screen finds the server.

#include "account/screens/login/LoginUI.h"
#include "account/sdk/OrvGameId.h"
#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/GameApp.h"
#include "app/GameAppPlugin.h"
#include "app/settings/StaticGameSetting.h"
#include "core/config/GameSetting.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/text/ParseInteger.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceClasses.h"
#include "engine/device/Random.h"
#include "engine/device/StoredSettings.h"
#include "engine/script/Hotfix.h"
#include "net/connection/HostAddressHelper.h"
#include "protocol/messages/Session.h"
#include "services/localisation/LocalizationManager.h"

using Utility::GameSetting;
using Utility::ServerHost;
using Utility::StaticGameSetting;

namespace {

// The two settings under which an address typed by hand outlives the session. StoreAddress writes
// both and OnToggleValueChanged reads them back, so under other names an address stored earlier
// would no longer be found.
constexpr const char* CustomIpKey = "CustomIpKey";
constexpr const char* CustomPortKey = "CustomPortKey";

/// The number of the installed build; empty where the device does not know it.
std::string VersionCode() {
    // The plugin is asked for the number only after the device has confirmed that it has the
    // method. Elsewhere GetIPAddress and GetPort get an empty build.
    const bool isKnown = Engine::Service<Engine::DeviceClasses>().Has("getVersionCode");
    return isKnown ? GameAppPlugin::Instance()->GetVersionID() : std::string();
}

/// The configured server of this kind, or else any.
const ServerHost* FindServer(const GameSetting& setting, RemoteServerType type) {
    // Tries the wanted kind, then Public, and at last takes the first server in the list. So a
    // kind that is not configured still leads to a server, and null means that the list is empty.
    for (const RemoteServerType wanted : {type, RemoteServerType::Public})
        if (const ServerHost* const server = setting.GetServerData(wanted)) return server;
    return setting.ServerDataList().empty() ? nullptr : &setting.ServerDataList().front();
}

}  // namespace

const GameSetting* LoginUI::FindGameSetting() {
    // Hands out a bare pointer that does not keep the setting alive; the callers here use it
    // within one call and do not store it. The check for the application comes first, since
    // toggles and fields may report changes before it has started.
    HOTFIX_STATIC(LoginUI, FindGameSetting);
    return GameApp::IsInitialized() ? GameApp::GameSettings().get() : nullptr;
}

RemoteServerType LoginUI::GetServerType() const {
    HOTFIX(GetServerType);
    // The first toggle that is on decides, in the order of the table. With none on, the choice
    // counts as Custom.
    for (const auto& [toggle, type] : ServerToggles)
        if ((this->*toggle)->IsOn()) return type;
    return RemoteServerType::Custom;
}

std::string LoginUI::GetIPAddress(const std::string& host, const std::string& version, const std::string& build) const {
    HOTFIX(GetIPAddress, host, version, build);
    // The host passes unchanged here; version and build are there only for a script that takes
    // over at the line above. CreateParameter and DeveloperServer both go through this method, so
    // such a change reaches the login and the check of the address alike.
    return host;
}

int LoginUI::GetPort(int port, const std::string& version, const std::string& build) const {
    HOTFIX(GetPort, port, version, build);
    return port;
}

void LoginUI::OnToggleValueChanged() {
    HOTFIX(OnToggleValueChanged);
    const GameSetting* const setting = FindGameSetting();
    if (!setting) return;
    const auto& stored = Engine::Service<Engine::StoredSettings>();
    const ServerHost* const server = setting->GetServerData(GetServerType());
    // Without a configured server for the choice, the fields show what StoreAddress saved last.
    ipInputField->SetText(server ? server->host : stored.Text(CustomIpKey));
    portInputField->SetText(std::to_string(server ? server->port : stored.Integer(CustomPortKey)));
}

void LoginUI::OnIpTextChanged() {
    HOTFIX(OnIpTextChanged);
    OnIpOrPortChanged();
}

void LoginUI::OnPortTextChanged() {
    HOTFIX(OnPortTextChanged);
    OnIpOrPortChanged();
}

void LoginUI::OnIpOrPortChanged() {
    HOTFIX(OnIpOrPortChanged);
    const GameSetting* const setting = FindGameSetting();
    if (!setting) return;
    // A port that is empty or not a number counts as 0. It then matches only a server configured
    // with port 0, and otherwise is stored as 0.
    const Address typed{ipInputField->GetText(), Core::ParseInteger<int>(portInputField->GetText()).value_or(0)};
    for (const ServerHost& server : setting->ServerDataList()) {
        if (server.host != typed.host || server.port != typed.port) continue;
        // The address belongs to a known server, so its toggle goes on and the stored custom
        // address stays untouched. The first server with this host and port ends the search. One
        // of kind Custom switches no toggle.
        for (const auto& [toggle, type] : ServerToggles)
            if (type == server.serverType && type != RemoteServerType::Custom) (this->*toggle)->SetOn(true);
        return;
    }
    // Must come before the toggle goes on: that can call OnToggleValueChanged, which fills the
    // fields from the stored address when no custom server is configured. In the other order the
    // older address would replace what was just typed.
    StoreAddress(typed);
    customToggle->SetOn(true);
}

void LoginUI::StoreAddress(const Address& server) {
    HOTFIX_STATIC(LoginUI, StoreAddress, server);
    auto& stored = Engine::Service<Engine::StoredSettings>();
    stored.Set(CustomIpKey, server.host);
    stored.Set(CustomPortKey, server.port);
}

bool LoginUI::UsesTypedAddress() const {
    HOTFIX(UsesTypedAddress);
    using Engine::Platform;
    const Platform platform = Engine::Service<Engine::Device>().facts.platform;
    // On other platforms than these two the fields always count. On a phone they count only if
    // neither the build nor the toggle asks for the SDK's configuration; a missing build setting
    // counts as not asking.
    if (platform != Platform::Android && platform != Platform::IOS) return true;
    const StaticGameSetting* const build = StaticGameSetting::Instance();
    return !(build && build->BuildVersion().UseLoginServerConfig()) && !userLoginServerConfigToggle->IsOn();
}

std::optional<LoginUI::Address> LoginUI::ChooseLoginServer() {
    HOTFIX(ChooseLoginServer);
    if (UsesTypedAddress()) {
        // Only the port is checked here; the host goes on as it was typed.
        if (const auto port = Core::ParseInteger<int>(portInputField->GetText()))
            return Address{ipInputField->GetText(), *port};
        ShowMessage("請輸入您的Server Port");
        return {};
    }

    std::vector<Address> servers;
    // Entries whose port is not a number are left out before the draw. Of three entries with the
    // ports "9001", "abc" and "9003", two remain to choose from.
    for (const auto& [host, port] : OrvSdk::OrvSdkCross::Instance()->CurrentAppConfig().CustomConfig().LoginServer)
        if (const auto number = Core::ParseInteger<int>(port)) servers.push_back({host, *number});
    // Picks one at random, which spreads the players over the configured servers.
    if (!servers.empty())
        return servers[std::size_t(Engine::Service<Engine::Random>().Between(0, int(servers.size())))];

    const std::shared_ptr<GameSetting> setting = GameApp::GameSettings();
    const StaticGameSetting* const build = StaticGameSetting::Instance();
    // Reached when the SDK names no usable server. The kind then comes from the build, or is
    // Public without a build setting.
    const ServerHost* const server =
        setting ? FindServer(*setting, build ? build->BuildVersion().ServerType() : RemoteServerType::Public) : nullptr;
    if (server) return Address{server->host, server->port};
    // FindServer settles for any server, so this point means that the settings are missing or list
    // none at all.
    CommonUtility::Debug::LogError("No login server is configured");
    ShowMessage("{MainUI_internetcheck}");
    return {};
}

std::optional<LoginUI::Address> LoginUI::DeveloperServer(bool mayBeName) const {
    HOTFIX(DeveloperServer, mayBeName);
    const std::shared_ptr<GameSetting> setting = GameApp::GameSettings();
    // A server configured for the chosen toggle wins, and the typed fields are then not even
    // looked at.
    if (const ServerHost* const server = setting ? setting->GetServerData(GetServerType()) : nullptr)
        return Address{server->host, server->port};
    const std::string& host = ipInputField->GetText();
    const std::string target =
        GetIPAddress(host, Engine::Service<Engine::Device>().facts.applicationVersion, VersionCode());
    // With mayBeName the helper looks up the address; without it the text itself must parse as an
    // IP address, so a host name yields nothing.
    const auto address =
        mayBeName ? NetSystem::HostAddressHelper::GetServerIP(target) : NetSystem::IPAddress::Parse(target);
    const auto port = Core::ParseInteger<int>(portInputField->GetText());
    // Both parts must be valid. The result carries the host as typed, not the target that was
    // checked, because CreateParameter applies GetIPAddress itself and would otherwise do so
    // twice.
    return address && port ? std::optional(Address{host, *port}) : std::nullopt;
}

NetSystem::LoginParameter LoginUI::CreateParameter(const Address& server) const {
    HOTFIX(CreateParameter, server);
    using Wire::ClientVersion;
    const std::string& version = Engine::Service<Engine::Device>().facts.applicationVersion;
    const std::string build = VersionCode();
    const int languageId = LocalizationManager::CurrentLanguageId();
    const StaticGameSetting* const setting = StaticGameSetting::Instance();

    NetSystem::LoginParameter parameter;
    // Host and port are redirected here, at the last step, so callers pass the server as they
    // chose it.
    parameter.host = GetIPAddress(server.host, version, build);
    parameter.port = GetPort(server.port, version, build);
    parameter.language = std::uint32_t(languageId);
    // The game id depends on the language and on whether the build is a beta; without a build
    // setting it counts as none.
    parameter.gameId = OrvSdk::OrvGameId::GetGameId(languageId, setting && setting->IsBeta());
    parameter.clientVersion = std::make_shared<ClientVersion>(ORVUtility::GetApplicationVersion<ClientVersion>());
    // The field may be absent from the scene, and then the parameter keeps its default kingdom. An
    // empty or unreadable entry gives 0.
    if (kingdomInputField)
        parameter.kingdomId = Core::ParseInteger<std::int32_t>(kingdomInputField->GetText()).value_or(0);
    return parameter;
}
