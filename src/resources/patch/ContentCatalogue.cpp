/*
 * Builds lookup maps from the three tables of the first bundle and answers questions about assets
 * and bundles from them. The maps for file data and settings hold plain pointers into the lists,
 * so each list is kept in a shared pointer beside its map and the two are replaced together.
 * Pointers handed out by the lookups last only as long as that list does.
 */
#include "resources/patch/ContentCatalogue.h"

#include "engine/assets/AssetNames.h"
#include "resources/bundles/AssetBundleFileDataList.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/bundles/AssetBundleSettings.h"
#include "resources/bundles/AssetPathToAssetBundleData.h"

namespace Utility::Resource {

namespace {

// Gives a default value for an unknown key: an empty string for names, null for the pointer maps.
template <class Map>
typename Map::mapped_type Find(const Map& map, std::string_view key) {
    const auto found = map.find(key);
    return found == map.end() ? typename Map::mapped_type() : found->second;
}

}  // namespace

void ContentCatalogue::FetchAssetPathToAssetBundleData(const AssetPathToAssetBundleData& data) {
    _assetToBundleMap.clear();
    for (const auto& pair : data.assetBundlePairs)
        _assetToBundleMap.try_emplace(pair->assetPath, pair->assetBundleName);
}

void ContentCatalogue::FetchAssetBundleSizeData(std::shared_ptr<const AssetBundleFileDataList> list) {
    _assetBundleNameToSizeDic.clear();
    for (const auto& data : list->datas) _assetBundleNameToSizeDic.try_emplace(data->name, &data.Get());
    // Moved last, because the loop still reads the list. The old list is let go only when no entry
    // of the map points into it any more.
    _fileDataList = std::move(list);
}

void ContentCatalogue::FetchAssetBundleSettingData(std::shared_ptr<const AssetBundleSettings> settings) {
    _shaderCollectionBundleNameList.clear();
    _assetBundleNameToSettingDic.clear();
    for (const auto& setting : settings->list) {
        const std::string file = setting->BundleName();
        if (setting->hasVariant) {
            // Both variant files share one setting, so the map gets two keys with the same
            // pointer, and a walk over the map meets that setting twice.
            for (const std::string_view variant :
                 {AssetBundleManager::PATH_VARANT_HD, AssetBundleManager::PATH_VARANT_SD})
                _assetBundleNameToSettingDic.try_emplace(file + std::string(variant), &setting.Get());
        } else if (_assetBundleNameToSettingDic.try_emplace(file, &setting.Get()).second &&
                   setting->name->find(AssetBundleManager::SHADER_COLLECTION_BUNDLE) != std::string::npos) {
            // Reached only when the name was newly inserted, so a repeated entry does not list the
            // bundle twice. Bundles with variants never get here.
            _shaderCollectionBundleNameList.push_back(file);
        }
    }
    _settings = std::move(settings);
}

// Tries the path as given, then once more with the leading "assets/" removed or added.
// "Assets/UI/A.prefab" is looked up as "assets/ui/a.prefab" and then as "ui/a.prefab";
// "UI/A.prefab" goes the other way round. Scene paths keep their case.
std::string ContentCatalogue::GetAssetBundleName(std::string_view assetPath, bool isScene) const {
    constexpr std::string_view Root = "assets/";
    const std::string path = isScene ? std::string(assetPath) : Engine::LowerCase(assetPath);
    if (const auto found = _assetToBundleMap.find(path); found != _assetToBundleMap.end()) return found->second;
    return Find(_assetToBundleMap, path.starts_with(Root) ? path.substr(Root.size()) : std::string(Root) + path);
}

const AssetBundleFileData* ContentCatalogue::FindFileData(std::string_view bundleName) const {
    return Find(_assetBundleNameToSizeDic, bundleName);
}

const AssetBundleSetting* ContentCatalogue::FindSetting(std::string_view bundleName) const {
    return Find(_assetBundleNameToSettingDic, bundleName);
}

std::set<std::string> ContentCatalogue::GetAllBundleGroup() const {
    std::set<std::string> groups;
    for (const auto& [name, data] : _assetBundleNameToSizeDic) groups.insert(data->group);
    return groups;
}

std::vector<const AssetBundleSetting*> ContentCatalogue::GetPreloadAllAssetBundleSetting(Scene::SceneType scene) const {
    std::vector<const AssetBundleSetting*> settings;
    for (const auto& [name, setting] : _assetBundleNameToSettingDic)
        if (setting->preloadAndHoldBundleAssets && setting->preloadBundleAssetEnterScene == scene)
            settings.push_back(setting);
    return settings;
}

}  // namespace Utility::Resource
