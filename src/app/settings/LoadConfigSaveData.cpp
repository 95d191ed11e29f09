/*
 * Works out where the application's content comes from. ActiveConfigData picks the running
 * platform's config by the active index, and FinalPrefixUrl turns it into an address: the shipped
 * folder, or the content server of the build's environment. The server address is joined once and
 * kept in the config, so whatever changes its parts has to reset it. Where RunningPlatform answers
 * nothing, ActiveConfigData throws, while reading or switching the index logs a warning and goes
 * on.
 */
#include "app/settings/LoadConfigSaveData.h"

#include <algorithm>
#include <optional>
#include <regex>
#include <stdexcept>

#include "app/settings/StaticGameSetting.h"
#include "core/log/Debug.h"
#include "core/singleton/LocalConfig.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/template/AssetFields.h"

LOCAL_CONFIG(Utility::Resource::LoadConfigSaveData);

namespace Utility::Resource {

using CommonUtility::Debug;
using Log::LogTagEx;
using ORVUtility::RuntimePlatform;
using Platform = LoadConfigSaveData::Platform;

ENGINE_ASSET(LoadConfigSaveData);

namespace {

// The editor ends in the default too; with nothing answered, each caller chooses between throwing
// and a fallback.
std::optional<Platform> RunningPlatform() {
    switch (ORVUtility::GetRuntimePlatform()) {
        case RuntimePlatform::WindowsPlayer:
            return Platform::Windows;
        case RuntimePlatform::Android:
            return Platform::Android;
        case RuntimePlatform::IOSPlayer:
            return Platform::iOS;
        default:
            return std::nullopt;
    }
}

[[noreturn]] void ThrowUnknownPlatform() {
    Debug::LogError("platform unknown !!!", LogTagEx::Resource);
    throw std::out_of_range("There is no content for this platform");
}

/// The content of a platform lies in a folder of its name.
std::string FolderOf(std::optional<Platform> platform) {
    if (!platform) ThrowUnknownPlatform();
    return std::string(Core::EnumName(*platform)) + "/";
}

std::string WithSlash(std::string address) {
    return address.ends_with('/') ? address : address + "/";
}

void WarnUnlessSecure(const std::string& address) {
    // A colon or slash must follow the local name, so plain http to localhost:8080 is exempt while
    // a host called localhost2 draws the warning.
    static const std::regex plainAndFar(R"(^http://(?!(localhost|127\.[\d.]+|\[::1\])[:/]))", std::regex::icase);
    if (std::regex_search(address, plainAndFar))
        Debug::LogWarningFormat("Others can replace what comes from {0}, also the list of game servers: it needs https",
                                address, LogTagEx::Resource);
}

}  // namespace

bool LoadConfigData::UseAssetBundle() const {
    return std::ranges::find(_categories.Get(), Category::AssetBundle) != _categories.Get().end();
}

std::string LoadConfigData::FinalPrefixUrl() {
    if (!_updateFromServer) return LocalPrefixUrl();
    if (_finalPrefixUrl->empty()) {
        // The field stays empty when ServerPrefixUrl throws, so the next call tries again.
        _finalPrefixUrl = ServerPrefixUrl();
        WarnUnlessSecure(_finalPrefixUrl);
    }
    return _finalPrefixUrl;
}

std::string LoadConfigData::ServerPrefixUrl() {
    const StaticGameSetting& setting = StaticGameSetting::InstanceOrDefault();
    const PatchServerData* const server = setting.CurrentServer();
    if (!server) throw std::out_of_range("There is no content server for the environment of this build");
    const PatchServerData::PatchUrl* const platform = server->RunningPlatform();
    const std::string& base = platform ? platform->baseUrl : server->baseUrl;

    _prefixUrl = WithSlash(_prefixUrl);
    // With base H and prefix game/ the address begins with H/game/; a prefix that already starts
    // with H is taken whole.
    const std::string address = _prefixUrl->starts_with(base) ? _prefixUrl.Get() : WithSlash(base) + _prefixUrl.Get();
    // An Android build of version 1.2.0 for the Program environment gets the ending
    // Android/Program/1.2.0/.
    return address + FolderOf(RunningPlatform()) + Core::EnumText(setting.BuildVersion().ServerType()) + "/" +
           Engine::Service<Engine::Device>().facts.applicationVersion + "/";
}

std::string LoadConfigData::LocalPrefixUrl() {
    // RunningPlatform answers nothing in the editor, so without this case FolderOf would throw
    // there.
    const bool isEditor = ORVUtility::GetRuntimePlatform() == RuntimePlatform::WindowsEditor;
    return WithSlash(Engine::Service<Engine::Folders>().Shipped().string()) +
           FolderOf(isEditor ? Platform::Windows : RunningPlatform());
}

LoadConfigData& LoadConfigSaveData::ActiveConfigData() {
    const std::optional<Platform> platform = RunningPlatform();
    if (!platform) ThrowUnknownPlatform();
    LoadConfigSaveData* const shipped = Instance();
    if (!shipped) Debug::LogWarning("there is no active load config data !!!!!");
    LoadConfigData& config =
        shipped ? shipped->ConfigsOf(*platform)[std::size_t(shipped->GetCurrentPlatformActiveIndex())].Get()
                : Engine::Service<LoadConfigData>();
    // The default order is written into the config itself, so later calls find it and do not warn
    // again.
    if (config._categories->empty()) {
        Debug::LogWarning("active load config has no loading order categories !!!!!");
        using enum LoadConfigData::Category;
        config._categories = {AssetBundle, EditorDatabase, BuiltinAssets};
    }
    return config;
}

Engine::FieldList<LoadConfigData>& LoadConfigSaveData::ConfigsOf(Platform platform) {
    switch (platform) {
        case Platform::Windows:
            return _windowsConfigList;
        case Platform::Android:
            return _androidConfigList;
        case Platform::iOS:
            return _iosConfigList;
    }
    ThrowUnknownPlatform();
}

bool LoadConfigSaveData::SwitchActiveConfig(int index) {
    const std::optional<Platform> platform = RunningPlatform();
    if (!platform) {
        Debug::LogWarning("no matching platform !!!!!");
        return false;
    }
    // With two configs, 0 and 1 are accepted; a refused index leaves the active one as it was.
    if (index < 0 || std::size_t(index) >= ConfigsOf(*platform).Size()) return false;
    // The platform's number is the position in the list, and at() throws when the list is too
    // short.
    _activePlatformIndex->at(std::size_t(*platform)) = index;
    return true;
}

int LoadConfigSaveData::GetCurrentPlatformActiveIndex() const {
    if (const std::optional<Platform> platform = RunningPlatform())
        return _activePlatformIndex.Get().at(std::size_t(*platform));
    Debug::LogWarning("no matching platform !!!!!");
    return 0;
}

}  // namespace Utility::Resource
