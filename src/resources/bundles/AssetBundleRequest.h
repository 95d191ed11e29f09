#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Bundle.h"
#include "engine/loop/Routine.h"

namespace Engine {
class BundleFetch;
}

namespace Utility::Resource {

/// Somebody's need of a bundle, answered by AssetBundleManager::GetAssetBundle. Callers that ask for the same bundle
/// may share one; each of them calls Unload when it has taken what it needs. A `co_await request` ends also when the
/// request fails.
class AssetBundleRequest {
public:
    AssetBundleRequest(int index, std::string name, std::int64_t totalSize)
        : _index(index), _name(std::move(name)), _totalSize(totalSize) {}

    /// Holds the bundle.
    bool IsDone() const { return _assetBundle != nullptr; }
    const std::shared_ptr<Engine::Bundle>& AssetBundle() const { return _assetBundle; }
    bool IsFailed() const { return _isFailed; }
    /// The last caller has released the bundle.
    bool IsUnloaded() const { return _isUnloaded; }
    bool KeepWaiting() const { return !IsDone() && !IsFailed(); }

    const std::string& Name() const { return _name; }
    int Index() const { return _index; }
    int UseCount() const { return _useCount; }
    /// In bytes; 0 when it is unknown.
    std::int64_t TotalSize() const { return _totalSize; }
    std::uint64_t DownloadedBytes() const { return _downloadedBytes; }
    /// From 0 to 1.
    float DownloadedProgress() const { return _downloadProgress; }
    /// Null unless a transfer is under way.
    const std::shared_ptr<Engine::BundleFetch>& WebRequest() const { return _webRequest; }

    // Without a bundle they answer nothing.
    template <class T = Engine::Asset>
    std::shared_ptr<T> LoadAsset(std::string_view path) const {
        return _assetBundle ? _assetBundle->LoadNow<T>(path) : nullptr;
    }
    template <class T = Engine::Asset>
    std::optional<Engine::AssetLoad<T>> LoadAssetAsync(std::string path) const {
        if (!_assetBundle) return {};
        return _assetBundle->Load<T>(std::move(path));
    }
    template <class T = Engine::Asset>
    std::optional<Engine::AllAssetsLoad<T>> LoadAssetAllAsync() const {
        if (!_assetBundle) return {};
        return _assetBundle->LoadAll<T>();
    }
    std::vector<std::string> GetAllAssetName() const;

    /// Releases the caller's use.
    void Unload();
    /// Takes the caller's use back before the request is served. It is dropped once nobody else needs it; one that is
    /// being served already goes on.
    void Cancel();

private:
    friend class AssetBundleManager;
    void SetAssetBundle(std::shared_ptr<Engine::Bundle> bundle);
    void Fail() { _isFailed = true; }
    /// Shows the progress of the transfer, or of none.
    void UpdateProgress();

    int _index;
    std::string _name;
    std::int64_t _totalSize;
    int _useCount = 1;
    std::shared_ptr<Engine::Bundle> _assetBundle;
    bool _isFailed = false;
    bool _isUnloaded = false;
    std::shared_ptr<Engine::BundleFetch> _webRequest;
    std::uint64_t _downloadedBytes = 0;
    float _downloadProgress = 0;
};

}  // namespace Utility::Resource
