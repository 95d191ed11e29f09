#include "resources/bundles/AssetBundleManager.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "resources/bundles/AssetBundleDataInExecutionFile.h"

namespace Utility::Resource {

ENGINE_COMPONENT(AssetBundleManager);

void AssetBundleManager::Initialize() {
    _isInitialized = true;
}

Engine::Routine AssetBundleManager::UpdateManifest() {
    co_await Engine::Until([this] { return _isManifestDownloaded; });
}

std::shared_ptr<AssetBundleInfo> AssetBundleManager::GetAssetBundleInfo(std::string_view name) const {
    const auto found = _assetbundleInfos.find(name);
    return found == _assetbundleInfos.end() ? nullptr : found->second;
}

bool AssetBundleManager::IsAssetBundleDownloaded(std::string_view name) const {
    const auto info = GetAssetBundleInfo(name);
    return info && info->IsDownloaded;
}

bool AssetBundleManager::IsAssetBundleLoaded(std::string_view name) const {
    const auto info = GetAssetBundleInfo(name);
    return !info || info->AssetBundle;
}

bool AssetBundleManager::AllAssetBundlecached() const {
    return std::ranges::all_of(_assetbundleInfos, [](const auto& entry) { return entry.second->IsDownloaded; });
}

int AssetBundleManager::GetAllUncachedAssetBundleList(std::vector<std::string>& names) const {
    const std::size_t before = names.size();
    for (const auto& [name, info] : _assetbundleInfos)
        if (info->NowActive() && !info->IsDownloaded) names.push_back(name);
    return int(names.size() - before);
}

std::vector<std::string> AssetBundleManager::GetManifestDependencies(const Engine::BundleManifest& manifest,
                                                                     std::string_view name) const {
    return manifest.DependenciesOf(name);
}

const AssetBundleDataInExecutionFile* AssetBundleManager::LocalBundleDatas() {
    if (!_localBundleDatas)
        _localBundleDatas = Engine::Service<Engine::Assets>().LoadNow<AssetBundleDataInExecutionFile>(
            AssetBundleDataInExecutionFile::ResourcePath);
    return _localBundleDatas.get();
}

std::string AssetBundleManager::GetStreamingAssetPath() {
    const Engine::Platform platform = Engine::Service<Engine::Device>().facts.platform;
    switch (platform) {
        case Engine::Platform::Android:
        case Engine::Platform::IOS:
        case Engine::Platform::Windows:
            return (Engine::Service<Engine::Folders>().Shipped() / NameOf(platform) / "").string();
        default:
            throw std::out_of_range("No bundles are shipped for " + NameOf(platform));
    }
}

std::shared_ptr<AssetBundleRequest> AssetBundleManager::GetAssetBundle(const std::string& name) {
    for (const auto& queued : _requests) {
        if (queued->Name() != name) continue;
        ++queued->_useCount;
        return queued;
    }
    return _requests.emplace_back(std::make_shared<AssetBundleRequest>(_requestIndex++, name, 0));
}

void AssetBundleManager::Unload(std::string_view name) {
    if (const auto info = GetAssetBundleInfo(name)) info->SetUseCount(info->UseCount() - 1);
}

bool AssetBundleManager::BundleDownloading() const {
    return false;
}

void AssetBundleManager::CancelGetAssetBundle(const AssetBundleRequest& request) {
    std::erase_if(_requests, [&request](const auto& queued) { return queued.get() == &request; });
}

}  // namespace Utility::Resource
