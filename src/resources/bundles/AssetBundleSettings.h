#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/scenes/SceneType.h"
#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

namespace Utility::Resource {

/// How a bundle, or a pair of variants, is held in memory.
struct AssetBundleSetting : Engine::Record {
    /// Without the extension.
    Engine::Field<std::string> name{this, "name"};
    Engine::Field<bool> preloadBeforeEnterScene{this, "preloadBeforeEnterScene"};
    Engine::Field<bool> keepInAllScenes{this, "keepInAllScenes"};
    /// The same, but weak devices unload the bundle with each change of scenes.
    Engine::Field<bool> keepInAllScenesWithoutLowDevice{this, "keepInAllScenesWithoutLowDevice"};
    /// All assets are loaded and held from the entry into the scene below.
    Engine::Field<bool> preloadAndHoldBundleAssets{this, "preloadAndHoldBundleAssets"};
    Engine::Field<Scene::SceneType> preloadBundleAssetEnterScene{this, "preloadBundleAssetEnterScene"};
    Engine::Field<std::vector<Scene::SceneType>> keepInScenes{this, "keepInScenes"};
    /// The bundle exists in high and in standard definition.
    Engine::Field<bool> hasVariant{this, "hasVariant"};

    // For the content build.
    Engine::Field<std::string> nodeName{this, "nodeName"};  ///< the folder that the setting was made for
    /// The application is shipped with the bundle.
    Engine::Field<bool> saveInStreamingAssets{this, "saveInStreamingAssets"};

    /// The name of the bundle's file. Those of a pair have ".hd" and ".sd" behind it.
    std::string BundleName() const;

    AssetBundleSetting() = default;
    /// The same setting for another bundle.
    AssetBundleSetting(std::string name, std::string nodeName, const AssetBundleSetting& source);
};

/// Comes with the first bundle.
class AssetBundleSettings : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr std::string_view Path = "Assets/PublicAssets/Config/FirstBundle/";
    static constexpr std::string_view FileName = "AssetBundleSettings";
    static constexpr std::string_view FileNameWithExtension = "AssetBundleSettings.asset";

    Engine::FieldList<AssetBundleSetting> list{this, "list"};
};

}  // namespace Utility::Resource
