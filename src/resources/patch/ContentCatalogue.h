#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "app/scenes/SceneType.h"
#include "core/types/OrderedMap.h"

namespace Utility::Resource {

struct AssetBundleFileData;
class AssetBundleFileDataList;
struct AssetBundleSetting;
class AssetBundleSettings;
class AssetPathToAssetBundleData;

/// Which asset lies in which bundle, and what the first bundle tells of each bundle. Of two entries under one name the
/// first holds.
class ContentCatalogue {
public:
    // Each takes the place of what was there.
    void FetchAssetPathToAssetBundleData(const AssetPathToAssetBundleData& data);
    void FetchAssetBundleSizeData(std::shared_ptr<const AssetBundleFileDataList> list);
    void FetchAssetBundleSettingData(std::shared_ptr<const AssetBundleSettings> settings);

    std::string GetAssetBundleName(std::string_view assetPath, bool isScene) const;
    /// Null for an unknown bundle.
    const AssetBundleFileData* FindFileData(std::string_view bundleName) const;
    const AssetBundleSetting* FindSetting(std::string_view bundleName) const;
    std::set<std::string> GetAllBundleGroup() const;
    std::vector<const AssetBundleSetting*> GetPreloadAllAssetBundleSetting(Scene::SceneType scene) const;

    /// By the names of the bundle files; one with variants stands there once for each.
    const Core::OrderedMap<std::string, const AssetBundleSetting*>& Settings() const {
        return _assetBundleNameToSettingDic;
    }
    const std::vector<std::string>& ShaderCollectionBundles() const { return _shaderCollectionBundleNameList; }

private:
    std::shared_ptr<const AssetBundleFileDataList> _fileDataList;  ///< holds what the maps refer to
    std::shared_ptr<const AssetBundleSettings> _settings;
    Core::OrderedMap<std::string, std::string> _assetToBundleMap;
    Core::OrderedMap<std::string, const AssetBundleFileData*> _assetBundleNameToSizeDic;
    Core::OrderedMap<std::string, const AssetBundleSetting*> _assetBundleNameToSettingDic;
    std::vector<std::string> _shaderCollectionBundleNameList;
};

}  // namespace Utility::Resource
