#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>

#include "app/scenes/SceneType.h"
#include "core/types/EnumNames.h"
#include "engine/assets/Hash128.h"
#include "resources/bundles/VarientType.h"

namespace Engine {
class Bundle;
}

namespace Utility::Resource {

/// A bundle in the catalogue of the AssetBundleManager.
class AssetBundleInfo {
public:
    std::string Name;
    /// This version is on the device: in the cache or shipped with the application.
    bool IsDownloaded = false;
    Engine::Hash128 Hash;
    std::shared_ptr<Engine::Bundle> AssetBundle;  ///< null unless it is in memory
    std::int64_t FileSize = 0;                    ///< in bytes; 0 when it is unknown
    std::uint32_t Crc = 0;                        ///< 0 leaves the file unchecked
    bool KeepInAllScenes = false;
    /// Weak devices unload the bundle with each change of scenes, whatever else it says.
    bool keepInAllScenesWithoutLowDevice = false;
    bool PreloadBeforeEnterScene = false;
    VarientType Variant = VarientType::None;
    std::string Group;
    /// `Url` is a path on the device.
    bool UseStreamingAsset = false;
    std::string Url;
    bool IsDownloading = false;

    /// For people: nothing is decided by it. Not below 0 while the bundle is in memory.
    int UseCount() const { return _useCount; }
    void SetUseCount(int count);
    const std::set<Scene::SceneType>& KeepInScenes() const { return _sceneSet; }
    template <class Scenes>
    void AddKeepInScenes(const Scenes& scenes) {
        _sceneSet.insert(scenes.begin(), scenes.end());
    }

    /// Whether the device uses this bundle.
    bool NowActive() const { return Variant == VarientType::None || Variant == DeviceVariant(); }
    /// What the present quality of the graphics uses; None when that is unknown.
    static VarientType DeviceVariant();
    /// Takes the bundle out of memory; assets that came from it live on.
    void Unload();

private:
    int _useCount = 0;
    std::set<Scene::SceneType> _sceneSet;
};

}  // namespace Utility::Resource
