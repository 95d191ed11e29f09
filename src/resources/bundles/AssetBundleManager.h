#pragma once

#include <cstddef>
#include <list>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "core/singleton/Singleton.h"
#include "core/types/OrderedMap.h"
#include "engine/assets/BundleManifest.h"
#include "engine/loop/Routine.h"
#include "resources/bundles/AssetBundleInfo.h"
#include "resources/bundles/AssetBundleRequest.h"
#include "resources/bundles/CacheWithPriority.h"

class AssetBundleDataInExecutionFile;
class AssetBundleManagerSetting;

namespace Utility::Resource {

/// Knows every bundle of the content and which version of it is present, and loads bundles on request, with all that
/// they depend on.
///
/// The catalogue comes from the manifests of the bundle groups and is renewed by UpdateManifest. Until it is complete,
/// requests wait.
class AssetBundleManager : public Singleton<AssetBundleManager>, public Scene::IChangeSceneProcessor {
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
    /// False from the call of UpdateManifest on.
    bool IsManifestDownloaded() const { return _isManifestDownloaded && !_manifestUpdate.IsRunning(); }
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

    // Changes of scenes. Some bundles are loaded ahead of the scenes that keep them; the empty scene in between unloads
    // those that the next scene does not keep.
    Scene::PrepareState PrepareProcess(Scene::SceneType, Scene::SceneType, const Scene::SceneBundle&) override {
        return Scene::PrepareState::Success;
    }
    Engine::Routine LoadingProcess(Scene::SceneType from, Scene::SceneType to, Scene::SceneBundle bundle) override;
    float InitProcess(Scene::SceneType, Scene::SceneType, const Scene::SceneBundle&) override { return 1; }
    void OnEnterEmptyScene(Scene::SceneType from, Scene::SceneType to, const Scene::SceneBundle& bundle);
    bool IsPreloading() const { return _isPreloading; }
    int TotalPreloadCount() const { return _totalPreloadCount; }
    int CurrentPreloadedCount() const { return _preloadedCount; }

private:
    friend class Resource::AssetBundleRequest;
    using Info = std::shared_ptr<AssetBundleInfo>;
    using Request = std::shared_ptr<AssetBundleRequest>;
    static const AssetBundleManagerSetting& Setting();

    // The catalogue.
    Engine::Routine DoUpdateManifest();
    Engine::Routine DoDownloadAssetBundleManifest();
    /// One try; the manifest stays null when it fails.
    Engine::Routine FetchManifest(const std::string& address, std::shared_ptr<Engine::BundleManifest>& manifest);
    void RegisterBundles(const std::string& group, const Engine::BundleManifest& manifest, bool updateFromServer);
    void ApplySettings();
    std::vector<std::string> DependenciesOf(const AssetBundleInfo& info) const;
    /// In memory with all that it depends on.
    bool IsWhole(const AssetBundleInfo& info) const;
    bool IsDownloading() const;

    // Requests.
    Request GetAssetBundleRequest(const std::string& name);
    Request FindQueued(std::string_view name) const;
    void ActivateDownloadingTasks();
    void CancelGetAssetBundle(AssetBundleRequest& request);
    /// A worker: serves requests until there are none.
    Engine::Routine DoGetAssetBundle();
    Engine::Routine Serve(const Request& request);
    /// Brings the bundle into memory if that is possible. The request only shows the progress.
    Engine::Routine Load(const Info& info, const Request& request);
    Engine::Routine DoDownloadAndLoadAssetBundle(const Info& info, const Request& request);
    Engine::Routine LoadShipped(AssetBundleInfo& info);
    Engine::Routine Download(AssetBundleInfo& info, AssetBundleRequest& request);
    /// Clears away what may have made the download fail, more with each attempt. Answers whether the checksum still
    /// counts.
    bool Recover(const AssetBundleInfo& info, int attempt);

    bool _isInitialized = false;
    CacheWithPriority _caches;
    std::shared_ptr<AssetBundleDataInExecutionFile> _localBundleDatas;
    Scene::ChangeSceneListener _changeSceneListener;

    Engine::RoutineHandle _manifestUpdate;
    bool _isManifestDownloaded = false;  ///< the catalogue is complete; while an update begins, it is the old one
    std::string _downloadPrefixUrl;
    Manifests _groupToManifestDic;
    Core::OrderedMap<std::string, Info> _assetbundleInfos;

    std::vector<Engine::RoutineHandle> _currentDownloadingTasks;  ///< the workers
    int _downloadingTask = 0;                                     ///< transfers under way
    std::list<Request> _requests;                                 ///< that no worker has taken yet
    int _requestIndex = 0;

    bool _isPreloading = false;
    int _totalPreloadCount = 0;
    int _preloadedCount = 0;
};

}  // namespace Utility::Resource
