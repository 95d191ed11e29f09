#pragma once

#include <string>
#include <vector>

#include "core/singleton/LocalScriptableConfigSingleton.h"
#include "core/types/EnumNames.h"
#include "engine/template/Field.h"

namespace Utility::Resource {

/// Where the assets come from.
class LoadConfigData : public Engine::Record {
public:
    /// The bundles, the content project (not in a built game), and what is packed inside the application.
    NESTED_NAMED_ENUM(Category, AssetBundle = 0, EditorDatabase = 1, BuiltinAssets = 2);

    const std::string& Name() const { return _name; }
    /// The sources that a request tries, in order.
    const std::vector<Category>& Categories() const { return _categories; }
    const std::string& Comment() const { return _comment; }
    /// Of the content, below the server's base address.
    const std::string& PrefixUrl() const { return _prefixUrl; }
    /// The bundles that came with the application are looked through before the downloaded ones.
    bool UseLocalAssetBundle() const { return _useLocalAssetBundle; }
    /// Bundles come from the content server, otherwise from the application's own data.
    bool UpdateFromServer() const { return _updateFromServer; }

    /// Without bundles there is nothing to download.
    bool UseAssetBundle() const;
    /// The address of the content for this platform, environment and version, with "/" at its end. Throws
    /// std::out_of_range when there is no server for the environment or no content for the platform.
    std::string FinalPrefixUrl();
    /// The address is made anew; the environment has changed.
    void ResetFinalPrefixUrl() { _finalPrefixUrl = std::string(); }

private:
    friend class LoadConfigSaveData;
    std::string ServerPrefixUrl();
    static std::string LocalPrefixUrl();

    Engine::Field<std::string> _name{this, "_name"};
    Engine::Field<std::vector<Category>> _categories{this, "_categories"};
    Engine::Field<std::string> _comment{this, "_comment"};
    Engine::Field<std::string> _prefixUrl{this, "_prefixUrl"};
    Engine::Field<bool> _useLocalAssetBundle{this, "_useLocalAssetBundle"};
    Engine::Field<bool> _updateFromServer{this, "_updateFromServer"};
    Engine::Field<std::string> _finalPrefixUrl{this, "_finalPrefixUrl"};  ///< empty until it is asked for
};

/// The load configurations of all platforms, of which each platform uses one; a settings asset.
class LoadConfigSaveData : public LocalScriptableConfigSingleton<LoadConfigSaveData>, public Engine::FieldOwner {
public:
    NESTED_NAMED_ENUM(Platform, Windows = 0, Android = 1, iOS = 2);

    /// The one that the running platform uses. Throws std::out_of_range on an unknown platform.
    static LoadConfigData& ActiveConfigData();

    /// Uses another one until the application ends. False when there is none of this index.
    bool SwitchActiveConfig(int index);
    int GetCurrentPlatformActiveIndex() const;

private:
    Engine::FieldList<LoadConfigData>& ConfigsOf(Platform platform);

    /// By platform.
    Engine::Field<std::vector<int>> _activePlatformIndex{this, "_activePlatformIndex", {0, 0, 0}};
    Engine::FieldList<LoadConfigData> _androidConfigList{this, "_androidConfigList"};
    Engine::FieldList<LoadConfigData> _iosConfigList{this, "_iosConfigList"};
    Engine::FieldList<LoadConfigData> _windowsConfigList{this, "_windowsConfigList"};
};

}  // namespace Utility::Resource
