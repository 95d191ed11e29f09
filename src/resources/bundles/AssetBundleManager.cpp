/*
 * Builds the catalogue of bundles and answers questions about it. An update unloads the old
 * bundles, fetches one manifest per group, registers each bundle with its address, version and
 * checksum, and then applies the rules for keeping bundles in memory. Sizes, checksums, groups and
 * those rules come from the PatchManager, so an update that uses bundles waits for it first. While
 * _isManifestDownloaded is false the catalogue is not to be relied on; it becomes true as the last
 * step.
 */
#include "resources/bundles/AssetBundleManager.h"

#include <algorithm>

#include "app/scenes/SceneManager.h"
#include "app/settings/LoadConfigSaveData.h"
#include "app/settings/StaticGameSetting.h"
#include "core/log/Debug.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Bundles.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "events/bus/EventSystem.h"
#include "resources/bundles/AssetBundleDataInExecutionFile.h"
#include "resources/bundles/AssetBundleSettings.h"
#include "resources/bundles/BackGroundLoadBundleManager.h"
#include "resources/patch/PatchEvents.h"
#include "resources/patch/PatchManager.h"

namespace Utility::Resource {

ENGINE_COMPONENT(AssetBundleManager);

using CommonUtility::Debug;
using Log::LogTagEx;

namespace {

constexpr float ManifestTimeout = 5;  ///< seconds

VarientType VariantOf(std::string_view name) {
    if (name.ends_with(AssetBundleManager::PATH_VARANT_HD)) return VarientType::High;
    if (name.ends_with(AssetBundleManager::PATH_VARANT_SD)) return VarientType::Standard;
    return VarientType::None;
}

}  // namespace

void AssetBundleManager::Initialize() {
    if (_isInitialized) return;
    _caches.InitResourceCaches();
    // One slot for each worker that the settings allow; the number is fixed here, once.
    _currentDownloadingTasks.resize(std::size_t(Setting().BundleWorkerCount()));
    _changeSceneListener.OnEnterEmptyScene = {this, &AssetBundleManager::OnEnterEmptyScene};
    auto* const scenes = Scene::SceneManager::Instance();
    scenes->AddChangeSceneProcessor(*this);
    scenes->AddSceneChangeListener(_changeSceneListener);
    _isInitialized = true;
    StartRoutine(UpdateManifest());
}

const AssetBundleManagerSetting& AssetBundleManager::Setting() {
    return StaticGameSetting::InstanceOrDefault().AssetBundleManagerSetting();
}

// Callers share one run: whoever calls while an update is under way waits for that same routine
// and starts no second one.
Engine::Routine AssetBundleManager::UpdateManifest() {
    BackGroundLoadBundleManager::Instance()->SetStopAction(true);
    // A routine of its own, which goes on when the caller ends.
    if (!_manifestUpdate.IsRunning()) _manifestUpdate = StartRoutine(DoUpdateManifest());
    co_await _manifestUpdate;
}

Engine::Routine AssetBundleManager::DoUpdateManifest() {
    // Without a catalogue the requests wait for this update, and not the other way round.
    co_await Engine::Until([this] { return !_isManifestDownloaded || !IsDownloading(); });
    // Lowered before the first bundle is unloaded, so that requests made from now on wait for the
    // new catalogue.
    _isManifestDownloaded = false;
    _isPreloading = false;  // left behind by a change of scenes that was broken off
    for (const auto& [name, info] : _assetbundleInfos) info->Unload();
    LoadConfigData& config = LoadConfigSaveData::ActiveConfigData();
    if (config.UseAssetBundle()) {
        using ResourceType = CacheWithPriority::ResourceType;
        const bool isHigh = AssetBundleInfo::DeviceVariant() == VarientType::High;
        const ResourceType definition = isHigh ? ResourceType::High : ResourceType::Standard;
        _caches.PrioritizeCacheForLoading(definition);
        _caches.SetResourceCacheForWriting(definition);
        // Local bundles affect loading alone; writing stays with the cache of the present quality.
        if (config.UseLocalAssetBundle()) _caches.PrioritizeCacheForLoading(ResourceType::Builtin);

        co_await Engine::Until([] {
            const auto* const patch = PatchManager::Instance();
            return patch && patch->IsServerTypeReady() && patch->IsFirstBundleDownloaded();
        });
        // Read after the wait, when the PatchManager has reported that the server type is ready.
        _downloadPrefixUrl = config.FinalPrefixUrl();
        co_await DoDownloadAssetBundleManifest();
        // Asked again because fetching the manifests can take many frames, and registering needs
        // the sizes and checksums that the PatchManager holds.
        co_await Engine::Until([] { return PatchManager::Instance()->IsFirstBundleDownloaded(); });
        // From here on the routine does not give way until it ends, so other routines do not meet
        // a half-filled catalogue.
        _assetbundleInfos.clear();
        for (const auto& [group, manifest] : _groupToManifestDic)
            RegisterBundles(group, *manifest, config.UpdateFromServer());
        ApplySettings();
    } else {
        _assetbundleInfos.clear();
    }
    ActivateDownloadingTasks();
    _isManifestDownloaded = true;
}

// Ends only when each group has its manifest, as a group is tried without limit. The new manifests
// are collected apart and replace the old ones in one step at the end.
Engine::Routine AssetBundleManager::DoDownloadAssetBundleManifest() {
    Manifests manifests;
    const std::set<std::string> groups = PatchManager::Instance()->GetAllBundleGroup();
    for (const std::string& group : groups) {
        const std::string address = _downloadPrefixUrl + group + "/" + group;
        std::shared_ptr<Engine::BundleManifest>& manifest = manifests[group];
        for (int attempts = 1;; ++attempts) {
            co_await FetchManifest(address, manifest);
            if (manifest) break;
            co_await Engine::Seconds(Setting().RetryInterval());
            // With a RetryCount of 3 the failures 1 to 3 go straight to the next attempt. The
            // fourth sends the event and sets the counter to 0, which the loop raises to 1, so the
            // event returns after every four failures.
            if (attempts <= Setting().RetryCount()) continue;
            attempts = 0;
            CommonUtility::EventSystem::EventSystem::Instance().SendEvent(ManifestDownloadFailedEvent::Allocate());
        }
    }
    _groupToManifestDic = std::move(manifests);
}

// Success shows in `manifest` alone: each failure leaves it null, and the caller tries again. Both
// arguments are references that must outlive the waiting, as the caller's locals do.
Engine::Routine AssetBundleManager::FetchManifest(const std::string& address,
                                                  std::shared_ptr<Engine::BundleManifest>& manifest) {
    Debug::Log("Get Web Request : " + address);
    const auto fetch = Engine::Service<Engine::Bundles>().Fetch({address});
    // Adds up frame times, so the limit is noticed at the first frame past it. A fetch that is
    // still running then is cancelled below.
    for (float elapsed = 0; !fetch->IsDone() && elapsed <= ManifestTimeout; elapsed += GetRuntime().Time().delta)
        co_await Engine::NextFrame();

    switch (fetch->Result()) {
        case Engine::FetchResult::Running:
            fetch->Cancel();
            Debug::LogError("Manifest bundle time out !!!!");
            break;
        case Engine::FetchResult::Success:
            manifest = fetch->Get()->LoadNow<Engine::BundleManifest>("AssetBundleManifest");
            // The bundle only carried the manifest, which lives on without it.
            fetch->Get()->Unload();
            if (manifest)
                Debug::Log("asset bundle manifest updated !!!!", LogTagEx::Resource);
            else
                Debug::LogError("AssetBundleManifest is null !!!!", LogTagEx::Resource);
            break;
        case Engine::FetchResult::BadContent:
            Debug::LogError(fetch->Error(), LogTagEx::Resource);
            Debug::LogError("Manifest bundle is null !!!!", LogTagEx::Resource);
            break;
        default:
            Debug::LogErrorFormat("{0} : {1}", fetch->Error(), address);
    }
}

void AssetBundleManager::RegisterBundles(const std::string& group, const Engine::BundleManifest& manifest,
                                         bool updateFromServer) {
    const auto& patch = *PatchManager::Instance();
    const auto& cache = Engine::Service<Engine::BundleCache>();
    const std::string shippedFolder = GetStreamingAssetPath();
    const AssetBundleDataInExecutionFile* const shippedBundles = LocalBundleDatas();
    for (const std::string& name : manifest.Names()) {
        const auto info = std::make_shared<AssetBundleInfo>();
        // The first group to name a bundle keeps it; a later entry is logged and skipped, so that
        // it cannot replace the address or the hash.
        if (!_assetbundleInfos.try_emplace(name, info).second) {
            Debug::LogWarningFormat("The bundle {0} of the group {1} is in another group as well", name, group,
                                    LogTagEx::Resource);
            continue;
        }
        info->Name = name;
        info->Hash = manifest.HashOf(name);
        // The cache is asked for name and hash together: an older version of the same bundle does
        // not count as downloaded.
        info->IsDownloaded = cache.Holds(name, info->Hash);
        info->FileSize = patch.GetAssetBundleSize(name);
        info->Crc = patch.GetAssetBundleCrc(name);
        info->Variant = VariantOf(name);
        info->Group = group;
        // Without updates from the server the prefix is taken for a path on the device.
        info->UseStreamingAsset = !updateFromServer;
        info->Url = _downloadPrefixUrl + group + "/" + name;

        const auto* const shipped = shippedBundles ? shippedBundles->GetData(name) : nullptr;
        // The shipped file serves only if its hash equals that of the manifest. Otherwise the
        // bundle has changed since, and the address set above stays.
        if (!shipped || Engine::Hash128::Parse(shipped->hash.Get()) != info->Hash) continue;
        info->Url = shippedFolder + group + "/" + name;
        info->UseStreamingAsset = true;
        info->IsDownloaded = true;
        // The checksum has to belong to the file that is read, so the shipped one replaces that of
        // the PatchManager.
        info->Crc = shipped->crc;
    }
}

void AssetBundleManager::ApplySettings() {
    for (const auto& [name, info] : _assetbundleInfos) {
        const AssetBundleSetting* const setting = PatchManager::Instance()->GetAssetBundleSetting(name);
        // A bundle without a setting keeps the defaults: it is neither kept nor preloaded on its
        // own account.
        if (!setting) continue;
        info->KeepInAllScenes = setting->keepInAllScenes;
        info->keepInAllScenesWithoutLowDevice = setting->keepInAllScenesWithoutLowDevice;
        info->PreloadBeforeEnterScene = setting->preloadBeforeEnterScene;
        info->AddKeepInScenes(setting->keepInScenes.Get());
    }
    // A dependency stays wherever a bundle that needs it stays.
    for (const auto& [name, info] : _assetbundleInfos) {
        for (const std::string& dependency : DependenciesOf(*info)) {
            const Info needed = GetAssetBundleInfo(dependency);
            if (!needed) continue;
            // One dependent without this flag is enough to clear it. Otherwise a weak device would
            // unload the dependency while the bundle that needs it stays.
            if (!info->keepInAllScenesWithoutLowDevice) needed->keepInAllScenesWithoutLowDevice = false;
            if (info->KeepInAllScenes)
                needed->KeepInAllScenes = true;
            else
                needed->AddKeepInScenes(info->KeepInScenes());
        }
    }
}

std::shared_ptr<AssetBundleInfo> AssetBundleManager::GetAssetBundleInfo(std::string_view name) const {
    const auto found = _assetbundleInfos.find(name);
    return found == _assetbundleInfos.end() ? nullptr : found->second;
}

bool AssetBundleManager::IsAssetBundleDownloaded(std::string_view name) const {
    const Info info = GetAssetBundleInfo(name);
    return info && info->IsDownloaded;
}

// An unknown bundle counts as loaded, whereas IsAssetBundleDownloaded says no to it.
bool AssetBundleManager::IsAssetBundleLoaded(std::string_view name) const {
    const Info info = GetAssetBundleInfo(name);
    return !info || info->AssetBundle;
}

// Covers the variants that this device does not use as well, unlike the list below. An empty
// catalogue gives true.
bool AssetBundleManager::AllAssetBundlecached() const {
    return std::ranges::all_of(_assetbundleInfos, [](const auto& entry) { return entry.second->IsDownloaded; });
}

// Appends and leaves earlier names alone: with 2 names in the list and 3 found it holds 5, and the
// result is 3.
int AssetBundleManager::GetAllUncachedAssetBundleList(std::vector<std::string>& names) const {
    const std::size_t before = names.size();
    for (const auto& [name, info] : _assetbundleInfos)
        if (!info->IsDownloaded && info->NowActive()) names.push_back(name);
    return int(names.size() - before);
}

// Below high quality, or when the quality is unknown, each dependency that ends in the HD suffix
// is renamed to its SD counterpart. The rest of the name stays.
std::vector<std::string> AssetBundleManager::GetManifestDependencies(const Engine::BundleManifest& manifest,
                                                                     std::string_view name) const {
    std::vector<std::string> dependencies = manifest.DependenciesOf(name);
    if (AssetBundleInfo::DeviceVariant() == VarientType::High) return dependencies;
    for (std::string& dependency : dependencies)
        if (VariantOf(dependency) == VarientType::High)
            dependency.replace(dependency.size() - PATH_VARANT_HD.size(), dependency.npos, PATH_VARANT_SD);
    return dependencies;
}

std::vector<std::string> AssetBundleManager::DependenciesOf(const AssetBundleInfo& info) const {
    const auto manifest = _groupToManifestDic.find(info.Group);
    if (manifest == _groupToManifestDic.end()) return {};
    return GetManifestDependencies(*manifest->second, info.Name);
}

const AssetBundleDataInExecutionFile* AssetBundleManager::LocalBundleDatas() {
    // Loaded at first use and then kept. A failed load leaves null, so the next call tries again,
    // and callers have to expect null.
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
            // The empty last part makes the path end in a separator, so that RegisterBundles can
            // append the group directly.
            return (Engine::Service<Engine::Folders>().Shipped() / NameOf(platform) / "").string();
        default:
            throw std::out_of_range("No bundles are shipped for " + NameOf(platform));
    }
}

}  // namespace Utility::Resource
