#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "app/settings/BuildVersion.h"
#include "app/settings/DebugSetting.h"
#include "app/settings/ManagerSettings.h"
#include "app/settings/PatchSetting.h"
#include "core/singleton/LocalScriptableConfigSingleton.h"
#include "engine/template/Field.h"
#include "resources/bundles/AssetBundleManagerSetting.h"
#include "resources/loading/LoadManagerSetting.h"

namespace Utility {

/// What is fixed when the application is built: its content servers, its version and the settings of its managers; a
/// settings asset that ships inside the application.
class StaticGameSetting : public LocalScriptableConfigSingleton<StaticGameSetting>, public Engine::FieldOwner {
public:
    static constexpr std::string_view Path = "Assets/Resources/Config/";
    static constexpr std::string_view Extension = ".asset";
    static constexpr std::string_view FileName = "StaticGameSetting";
    static constexpr std::string_view ResourceFileName = "Config/StaticGameSetting";
    static constexpr std::string_view FileNameWithExtension = "StaticGameSetting.asset";

    /// The one that ships with the application. Without it, as in some tests, everything has its default.
    static const StaticGameSetting& InstanceOrDefault();

    /// One content server for each environment.
    std::span<const PatchServerData> ServerDataList() const { return _serverDataList.Get(); }
    /// That of the build's environment, or null.
    const PatchServerData* CurrentServer() const;
    /// Where a newer application for this build and platform is to be had; empty when nobody knows.
    std::string GetApkUrl() const;
    /// Takes over the content servers of a patch configuration, and answers how many were added or changed.
    int UpdatePatchServer(const PatchConfiguration* patch);

    const ::PatchManagerSetting& PatchManagerSetting() const { return _patchManagerSetting.Get(); }
    const ::AssetBundleManagerSetting& AssetBundleManagerSetting() const { return _assetBundleManagerSetting.Get(); }
    const ::SystemManagerSetting& SystemManagerSetting() const { return _systemManagerSetting.Get(); }
    const ::LoadManagerSetting& LoadManagerSetting() const { return _loadManagerSetting.Get(); }
    const ::LuaManagerSetting& LuaManagerSetting() const { return _luaManagerSetting.Get(); }
    const ::DebugSetting& DebugSetting() const { return _debugSetting.Get(); }
    ::DebugSetting& DebugSetting() { return _debugSetting.Get(); }
    const ::BuildVersion& BuildVersion() const { return _buildVersion.Get(); }
    ::BuildVersion& BuildVersion() { return _buildVersion.Get(); }

    bool KeepScreenOn() const { return _keepScreenOn; }
    /// The path of the layer through which the game reaches the sound engine.
    using SoundEngineObjectField = std::string;
    const SoundEngineObjectField& SoundEngineAsset() const { return _soundEngineAsset; }
    /// The time that minors may play is limited.
    bool FatigueSystemOn() const { return _fatigueSystemOn; }
    const std::string& ForumUrl() const { return _forumUrl; }
    bool ChinaMainLandVersion() const { return BuildVersion().ChinaMainLandVersion(); }
    bool IsBeta() const { return BuildVersion().IsBeta(); }

private:
    Engine::Field<std::vector<PatchServerData>> _serverDataList{this, "_serverDataList"};
    Engine::Field<::PatchManagerSetting> _patchManagerSetting{this, "_patchManagerSetting"};
    Engine::Field<::AssetBundleManagerSetting> _assetBundleManagerSetting{this, "_assetBundleManagerSetting"};
    Engine::Field<::SystemManagerSetting> _systemManagerSetting{this, "_systemManagerSetting"};
    Engine::Field<::LoadManagerSetting> _loadManagerSetting{this, "_loadManagerSetting"};
    Engine::Field<::LuaManagerSetting> _luaManagerSetting{this, "_luaManagerSetting"};
    Engine::Field<::DebugSetting> _debugSetting{this, "_debugSetting"};
    Engine::Field<::BuildVersion> _buildVersion{this, "_buildVersion"};
    Engine::Field<bool> _keepScreenOn{this, "_keepScreenOn", true};
    Engine::Field<SoundEngineObjectField> _soundEngineAsset{this, "_soundEngineAsset"};
    Engine::Field<bool> _fatigueSystemOn{this, "_fatigueSystemOn"};
    Engine::Field<std::string> _forumUrl{this, "_forumUrl"};
};

}  // namespace Utility
