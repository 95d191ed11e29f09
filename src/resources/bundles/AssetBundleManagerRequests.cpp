/*
 * Turns the name of a wanted bundle into a loaded bundle by way of a queue and a set of worker
 * routines. GetAssetBundle answers at once when the bundle and its dependencies are in memory;
 * otherwise the request joins _requests, and a worker takes it through Serve and Load,
 * dependencies first. Failure travels as a null AssetBundle in the shared bundle info, which Serve
 * turns into a failed request. Workers that want the same bundle meet at its IsDownloading flag,
 * so that one transfer serves them. Other code can run during a co_await, so state read before it
 * may be out of date afterwards.
 */
#include <algorithm>

#include "core/log/Debug.h"
#include "core/types/Stopwatch.h"
#include "engine/assets/BundleCache.h"
#include "engine/assets/Bundles.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/bundles/AssetBundleManagerSetting.h"
#include "resources/bundles/BackGroundLoadBundleManager.h"
#include "resources/loading/LoadManager.h"
#include "resources/patch/PatchManager.h"
#include "services/settings/GameConfig.h"
#include "services/settings/QualitySettingDB.h"

// How the bundle manager serves requests, and what changes of scenes do to the bundles in memory.

namespace Utility::Resource {

using CommonUtility::Debug;
using Log::LogTagEx;

// A request that still waits in the queue is shared: two callers get the same object with a use
// count of 2. Once a worker has taken it, FindQueued no longer sees it, and the next caller gets a
// request of its own.
std::shared_ptr<AssetBundleRequest> AssetBundleManager::GetAssetBundle(const std::string& name) {
    if (const Request queued = FindQueued(name)) {
        ++queued->_useCount;
        return queued;
    }
    const Request request = GetAssetBundleRequest(name);
    if (const Info info = GetAssetBundleInfo(name); info && IsWhole(*info)) {
        request->SetAssetBundle(info->AssetBundle);
        return request;
    }
    // The request has to be in the queue before the workers start, as a worker ends when it finds
    // the queue empty.
    _requests.push_back(request);
    ActivateDownloadingTasks();
    return request;
}

AssetBundleManager::Request AssetBundleManager::GetAssetBundleRequest(const std::string& name) {
    const auto* const patch = PatchManager::Instance();
    return std::make_shared<AssetBundleRequest>(_requestIndex++, name, patch ? patch->GetAssetBundleSize(name) : 0);
}

AssetBundleManager::Request AssetBundleManager::FindQueued(std::string_view name) const {
    const auto found = std::ranges::find(_requests, name, &AssetBundleRequest::Name);
    return found == _requests.end() ? nullptr : *found;
}

// A request that a worker has taken is not in the queue and keeps its use count. With two callers,
// the first Cancel lowers the count from 2 to 1 and the request stays; the second removes it.
void AssetBundleManager::CancelGetAssetBundle(AssetBundleRequest& request) {
    const auto queued = std::ranges::find(_requests, &request, &Request::get);
    if (queued != _requests.end() && --request._useCount <= 0) _requests.erase(queued);
}

// A dependency that the catalogue does not know counts as missing, so the request goes to the
// queue, where Serve logs the name and fails it.
bool AssetBundleManager::IsWhole(const AssetBundleInfo& info) const {
    return info.AssetBundle && std::ranges::all_of(DependenciesOf(info), [this](const std::string& dependency) {
               const Info needed = GetAssetBundleInfo(dependency);
               return needed && needed->AssetBundle;
           });
}

bool AssetBundleManager::BundleDownloading() const {
    return std::ranges::any_of(_currentDownloadingTasks, &Engine::RoutineHandle::IsRunning);
}

bool AssetBundleManager::IsDownloading() const {
    return BundleDownloading() || BackGroundLoadBundleManager::Instance()->IsWorking();
}

// Running workers find new requests in their own loop; those that have ended are started anew in
// their old place. There are thus no more workers than _currentDownloadingTasks has handles.
void AssetBundleManager::ActivateDownloadingTasks() {
    for (Engine::RoutineHandle& worker : _currentDownloadingTasks)
        if (!worker.IsRunning()) worker = StartRoutine(DoGetAssetBundle());
}

Engine::Routine AssetBundleManager::DoGetAssetBundle() {
    // Reads the plain flag, since IsManifestDownloaded() is also false for as long as an update is
    // running.
    co_await Engine::Until([this] { return _isManifestDownloaded; });
    while (!_requests.empty()) {
        const Core::Stopwatch watch;
        const Request request = _requests.front();
        _requests.pop_front();
        co_await Serve(request);
        if (request->IsDone())
            LoadManager::AddInfo(LoadManager::LoadManagerType::Bundle, request->Name(), watch.Elapsed());
    }
}

Engine::Routine AssetBundleManager::Serve(const Request& request) {
    const std::string& name = request->Name();
    const Info info = GetAssetBundleInfo(name);
    if (!info) {
        Debug::LogError("AssetBundle doesn't exist! name: " + name, LogTagEx::Resource);
        request->Fail();
        co_return;
    }
    // Holds the bundles whose use count this request has raised, so that fail lowers just these.
    // If dependency B loads and C does not, both have been counted and both are lowered, while the
    // wanted bundle has not been counted yet.
    std::vector<Info> used;
    const auto use = [&used](const Info& bundle) {
        bundle->SetUseCount(bundle->UseCount() + 1);
        used.push_back(bundle);
    };
    const auto fail = [&used, &request] {
        for (const Info& bundle : used) bundle->SetUseCount(bundle->UseCount() - 1);
        request->Fail();
    };

    const std::vector<std::string> dependencies = DependenciesOf(*info);
    for (const std::string& dependency : dependencies) {
        const Info needed = GetAssetBundleInfo(dependency);
        if (!needed) {
            Debug::LogErrorFormat("Dependency AssetBundle doesn't exist! name: {0}", dependency, LogTagEx::Resource);
            fail();
            co_return;
        }
        use(needed);
        // Who asked for the dependency itself sees its progress; that request is served in its own turn.
        Request waiting = FindQueued(dependency);
        if (!waiting) waiting = GetAssetBundleRequest(dependency);
        co_await Load(needed, waiting);
        if (!needed->AssetBundle) {
            Debug::LogErrorFormat("Dependency AssetBundle loading failed ! name: {0}", dependency, LogTagEx::Resource);
            fail();
            co_return;
        }
    }
    use(info);
    co_await Load(info, request);
    // A change of scenes may have unloaded what had come before.
    for (const Info& bundle : std::vector(used))
        if (info->AssetBundle && !bundle->AssetBundle) co_await Load(bundle, request);
    if (info->AssetBundle) {
        request->SetAssetBundle(info->AssetBundle);
    } else {
        Debug::LogErrorFormat("AssetBundle loading failed ! name: {0}", name, LogTagEx::Resource);
        fail();
    }
}

// Whoever waits for a running transfer does not start another when that one fails, so callers have
// to look at AssetBundle afterwards.
Engine::Routine AssetBundleManager::Load(const Info& info, const Request& request) {
    if (info->IsDownloading)
        co_await Engine::Until([&info] { return !info->IsDownloading; });
    else if (!info->AssetBundle)
        co_await DoDownloadAndLoadAssetBundle(info, request);
}

Engine::Routine AssetBundleManager::DoDownloadAndLoadAssetBundle(const Info& info, const Request& request) {
    // Set before the wait for a free slot, so that another worker that wants this bundle in the
    // meantime waits in Load and does not start a second transfer.
    info->IsDownloading = true;
    co_await Engine::Until([this] { return _downloadingTask < Setting().MaxDownloadingTask(); });
    ++_downloadingTask;
    if (info->UseStreamingAsset) co_await LoadShipped(*info);
    if (!info->AssetBundle) co_await Download(*info, *request);
    // Both have to be undone whatever the outcome: a flag left set would keep others waiting in
    // Load, and a count left raised would take a slot away from later transfers.
    info->IsDownloading = false;
    --_downloadingTask;
}

Engine::Routine AssetBundleManager::LoadShipped(AssetBundleInfo& info) {
    const auto fetch = Engine::Service<Engine::Bundles>().FetchCached({info.Url, info.Crc}, info.Name, info.Hash);
    co_await fetch;
    info.AssetBundle = fetch->Get();
    if (info.AssetBundle) {
        info.IsDownloaded = true;
        co_return;
    }
    Debug::LogError(fetch->Error(), LogTagEx::Resource);
    Debug::LogErrorFormat("assetbundle({0}) not exist at: {1}", info.Name, info.Url, LogTagEx::Resource);
    // From here on the bundle is one to download: the caller goes on to Download with the new
    // address, and later loads with this info skip the shipped file because UseStreamingAsset is
    // false.
    info.Url = _downloadPrefixUrl + info.Group + "/" + info.Name;
    info.UseStreamingAsset = false;
    info.IsDownloaded = Engine::Service<Engine::BundleCache>().Holds(info.Name, info.Hash);
    info.Crc = PatchManager::Instance()->GetAssetBundleCrc(info.Name);
}

// With a RetryCount of 3 there are three tries, with a pause after the first and the second. Even
// a count of 0 gives one try, because the limit is looked at after the fetch.
Engine::Routine AssetBundleManager::Download(AssetBundleInfo& info, AssetBundleRequest& request) {
    bool isChecked = true;
    for (int attempt = 1;; ++attempt) {
        const auto fetch =
            Engine::Service<Engine::Bundles>().FetchCached({info.Url, isChecked ? info.Crc : 0}, info.Name, info.Hash);
        request._webRequest = fetch;
        while (!fetch->IsDone()) {
            request.UpdateProgress();
            co_await Engine::NextFrame();
        }
        // Takes the final numbers while the transfer is still attached; without it UpdateProgress
        // does nothing.
        request.UpdateProgress();
        request._webRequest = nullptr;
        info.AssetBundle = fetch->Get();
        if (info.AssetBundle) {
            info.IsDownloaded = true;
            co_return;
        }
        if (fetch->Result() == Engine::FetchResult::BadContent) {
            Debug::LogError(fetch->Error(), LogTagEx::Resource);
            Debug::LogErrorFormat("download assetbundle failed!! bundle is null !! name: {0}, retry = {1}", info.Name,
                                  attempt, LogTagEx::Resource);
        } else {
            Debug::LogErrorFormat("download assetbundle failed!! name: {0}, www error: {1}, retry = {2}", info.Name,
                                  fetch->Error(), attempt, LogTagEx::Resource);
        }
        isChecked = Recover(info, attempt);
        if (attempt >= Setting().RetryCount()) co_return;
        co_await Engine::Seconds(Setting().RetryInterval());
    }
}

bool AssetBundleManager::Recover(const AssetBundleInfo& info, int attempt) {
    auto& cache = Engine::Service<Engine::BundleCache>();
    switch (attempt) {
        // The first failure removes the entry by name and hash, the second by name alone, whatever
        // the hash.
        case 1:
            cache.Remove(info.Name, info.Hash);
            return true;
        case 2:
            cache.RemoveAll(info.Name);
            return true;
        case 3:
            Debug::LogWarningFormat("Skip CRC Checking of assetbundle {0}", info.Url, LogTagEx::Loading);
            return false;
        default:
            Debug::LogWarningFormat("Skip CRC Checking and Cache of assetbundle {0}", info.Url, LogTagEx::Loading);
            cache.RemoveAll(info.Name);
            return false;
    }
}

void AssetBundleManager::Unload(std::string_view name) {
    const Info info = GetAssetBundleInfo(name);
    if (!info) return;
    info->SetUseCount(info->UseCount() - 1);
    for (const std::string& dependency : DependenciesOf(*info))
        if (const Info needed = GetAssetBundleInfo(dependency)) needed->SetUseCount(needed->UseCount() - 1);
}

// Use counts play no part here: a bundle that is not kept is unloaded even while a request is
// using it. That is why Serve looks through its bundles again before it finishes.
void AssetBundleManager::OnEnterEmptyScene(Scene::SceneType, Scene::SceneType to, const Scene::SceneBundle&) {
    const auto* const quality = QualitySettingDB::Instance();
    const bool isLowDevice = quality && quality->GetNowQualityLevel() <= GameConfig::QuilityLevel::Fast;
    for (const auto& [name, info] : _assetbundleInfos) {
        if (!info->AssetBundle) continue;
        const bool isKept = info->KeepInAllScenes || info->KeepInScenes().contains(to);
        // On a low device the flag outweighs the reasons to keep a bundle: one with both
        // KeepInAllScenes and the flag stays at higher quality levels and goes at Fast or below.
        if (isKept && !(isLowDevice && info->keepInAllScenesWithoutLowDevice)) continue;
        info->Unload();
        Debug::LogFormat("Unload assetBundle when enter EmptyScene name: {0}", name, LogTagEx::Resource);
    }
}

Engine::Routine AssetBundleManager::LoadingProcess(Scene::SceneType, Scene::SceneType to, Scene::SceneBundle) {
    if (to == Scene::SceneType::InitialScene) co_return;
    co_await Engine::Until(
        [this] { return IsManifestDownloaded() && PatchManager::Instance()->IsFirstBundleDownloaded(); });
    std::vector<Request> requests;
    for (const auto& [name, info] : _assetbundleInfos) {
        if (!info->PreloadBeforeEnterScene || info->AssetBundle || info->IsDownloading || !info->NowActive()) continue;
        if (info->KeepInAllScenes || info->KeepInScenes().contains(to)) requests.push_back(GetAssetBundle(name));
    }
    _preloadedCount = 0;
    _totalPreloadCount = int(requests.size());
    _isPreloading = !requests.empty();
    // Waits one frame even when there are no requests. Failed ones end the wait but are not
    // counted: of 5 requests with one failure, the count ends at 4.
    do {
        co_await Engine::NextFrame();
        _preloadedCount = int(std::ranges::count_if(requests, &AssetBundleRequest::IsDone));
    } while (std::ranges::any_of(requests, &AssetBundleRequest::KeepWaiting));
    for (const Request& request : requests) {
        Debug::LogFormat("Preload assetBundle when LoadingProcess name: {0}", request->Name(), LogTagEx::Resource);
        // Gives back only the use; the bundle stays in memory for the coming scene. A failed
        // request holds no bundle, and Serve has already lowered its counts.
        request->Unload();
    }
    _isPreloading = false;
}

}  // namespace Utility::Resource
