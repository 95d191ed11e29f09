/*
 * Holds a bundle on behalf of its callers and tells the manager when the last of them has released
 * it.
 */
#include "resources/bundles/AssetBundleRequest.h"

#include "engine/assets/Bundles.h"
#include "resources/bundles/AssetBundleManager.h"

namespace Utility::Resource {

std::vector<std::string> AssetBundleRequest::GetAllAssetName() const {
    return _assetBundle ? _assetBundle->AssetNames() : std::vector<std::string>();
}

// With two callers the first call lowers the count from 2 to 1 and returns; the second reaches 0
// and releases the bundle. A request that failed has none, so the manager is not told.
void AssetBundleRequest::Unload() {
    _useCount = std::max(_useCount - 1, 0);
    if (!_assetBundle || _useCount > 0) return;
    if (auto* const manager = AssetBundleManager::Instance()) manager->Unload(_name);
    _assetBundle = nullptr;
    _isUnloaded = true;
}

void AssetBundleRequest::Cancel() {
    if (auto* const manager = AssetBundleManager::Instance()) manager->CancelGetAssetBundle(*this);
}

void AssetBundleRequest::SetAssetBundle(std::shared_ptr<Engine::Bundle> bundle) {
    _assetBundle = std::move(bundle);
    _isUnloaded = false;
}

void AssetBundleRequest::UpdateProgress() {
    // Without a transfer the last numbers stay as they are.
    if (!_webRequest) return;
    _downloadedBytes = _webRequest->ReceivedBytes();
    _downloadProgress = _webRequest->Progress();
}

}  // namespace Utility::Resource
