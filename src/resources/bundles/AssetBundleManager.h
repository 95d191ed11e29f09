#pragma once

#include <cstddef>
#include <list>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/singleton/Singleton.h"
#include "core/types/OrderedMap.h"
#include "engine/assets/BundleManifest.h"
#include "engine/loop/Routine.h"
#include "resources/bundles/AssetBundleInfo.h"
#include "resources/bundles/AssetBundleRequest.h"

class AssetBundleDataInExecutionFile;

namespace Utility::Resource {

/// Knows every bundle of the content and which version of it is present, and loads bundles on request, with all that
/// they depend on.
///
/// The catalogue comes from the manifests of the bundle groups and is renewed by UpdateManifest. Until it is complete,
/// requests wait.
class AssetBundleManager : public Singleton<AssetBundleManager> {
public:
    using AssetBundleInfo = Resource::AssetBundleInfo;
    using AssetBundleRequest = Resource::AssetBundleRequest;
    using VarientType = Resource::VarientType;
    using Manifests = Core::OrderedMap<std::string, std::shared_ptr<Engine::BundleManifest>>;

    static constexpr std::string_view AssetBundleExtension = ".assetbundle";
    static constexpr std::string_view BUNDLE_VARANT_HD = "hd";
    static constexpr std::string_view PATH_VARANT_HD = ".hd";
    static constexpr std::string_view BUNDLE_VARANT_SD = "sd";
    static constexpr std::string_view PATH_VARANT_SD = ".sd";
    /// Part of the names of the bundles that hold shader collections.
    static constexpr std::string_view SHADER_COLLECTION_BUNDLE = "shadercollection";

    /// Once per process: prepares the cache and fetches the catalogue.
    void Initialize();
    bool IsInitialized() const { return _isInitialized; }

    // The catalogue. Bundles go by the whole name of their file.
    /// Fetches the manifests anew, however often that takes, and unloads all bundles. Joins a refresh that is running.
    Engine::Routine UpdateManifest();
    bool IsManifestDownloaded() const { return _isManifestDownloaded; }
    /// Null for an unknown name. The next refresh makes new ones.
    std::shared_ptr<AssetBundleInfo> GetAssetBundleInfo(std::string_view name) const;
    bool HasAssetbundle(std::string_view name) const { return GetAssetBundleInfo(name) != nullptr; }
    bool IsAssetBundleDownloaded(std::string_view name) const;
    /// In memory. True for an unknown name, for which there is nothing to load.
    bool IsAssetBundleLoaded(std::string_view name) const;
    /// Both members of variant pairs count.
    bool AllAssetBundlecached() const;
    /// Appends the bundles that this device uses and lacks; answers how many.
    int GetAllUncachedAssetBundleList(std::vector<std::string>& names) const;
    /// Direct and indirect ones, in the definition that this device uses.
    std::vector<std::string> GetManifestDependencies(const Engine::BundleManifest& manifest,
                                                     std::string_view name) const;
    const Manifests& CurrentManifests() const { return _groupToManifestDic; }
    /// The bundles that are shipped with the application; null when there is no list.
    const AssetBundleDataInExecutionFile* LocalBundleDatas();
    /// The folder of shipped bundles for this platform, ending in "/". Throws std::out_of_range on other platforms.
    static std::string GetStreamingAssetPath();

    // Requests.
    /// Never null. Done at once when the bundle is in memory.
    std::shared_ptr<AssetBundleRequest> GetAssetBundle(const std::string& name);
    /// Releases one use of the bundle and of its dependencies. They stay in memory until a change of scenes.
    void Unload(std::string_view name);
    /// Requests are being served.
    bool BundleDownloading() const;

    // The bundles that a change of scenes loads ahead.
    bool IsPreloading() const { return _isPreloading; }
    int TotalPreloadCount() const { return _totalPreloadCount; }
    int CurrentPreloadedCount() const { return _preloadedCount; }

private:
    friend class Resource::AssetBundleRequest;
    void CancelGetAssetBundle(const AssetBundleRequest& request);

    bool _isInitialized = false;
    bool _isManifestDownloaded = false;
    bool _isPreloading = false;
    int _totalPreloadCount = 0;
    int _preloadedCount = 0;
    std::shared_ptr<AssetBundleDataInExecutionFile> _localBundleDatas;
    Manifests _groupToManifestDic;
    Core::OrderedMap<std::string, std::shared_ptr<AssetBundleInfo>> _assetbundleInfos;
    std::list<std::shared_ptr<AssetBundleRequest>> _requests;
    int _requestIndex = 0;
};

}  // namespace Utility::Resource
