/*
 * Downloads the bundles missing from the cache, reports progress and then clears old bundles out
 * of the cache. StartDownloadAllBundles stores the callbacks and starts DoDownloadAllAssetBundles,
 * which waits for the catalogue, requests every missing bundle and polls the requests. The run
 * ends in OnBundleGroupFinished or, at the first failed request, in ErrorOccur; both lower
 * _isDownloading, which until then keeps a second run from replacing the callbacks and requests.
 */
#include "core/log/Debug.h"
#include "engine/assets/BundleCache.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/patch/PatchManager.h"

// The download of all bundles that the device lacks.

namespace Utility::Resource {

using CommonUtility::Debug;

namespace {

// 15 days, or 1,296,000 seconds.
constexpr double UnusedBundlesLast = 15 * 24 * 60 * 60;  // seconds

/// However long the player was away, he will need what the catalogue names.
void RemoveUnusedBundles() {
    // The use of each active bundle's cached files must be noted before RemoveUnused runs, or
    // those not touched for 15 days would be removed too.
    auto& cache = Engine::Service<Engine::BundleCache>();
    const auto& bundles = *AssetBundleManager::Instance();
    for (const auto& [group, manifest] : bundles.CurrentManifests())
        for (const std::string& name : manifest->Names())
            if (const auto info = bundles.GetAssetBundleInfo(name); info && info->NowActive())
                for (const auto& file : cache.Find(name, info->Hash)) cache.NoteUse(file);
    cache.RemoveUnused(UnusedBundlesLast);
}

// An unloaded request counts as well, so that it cannot hold up the loop that waits for all of
// them.
bool HasArrived(const std::shared_ptr<AssetBundleRequest>& request) {
    return request->IsDone() || request->IsUnloaded();
}

}  // namespace

bool PatchManager::StartDownloadAllBundles(OnFinished onFinished, OnError onError, OnProgress onProgress) {
    if (_isDownloading) {
        Debug::LogWarning("Now is downloading, please wait for seconds !!!!");
        return false;
    }
    _isDownloading = true;
    _downloadingBundleRequests.clear();
    _onPatchFinishedCallback = std::move(onFinished);
    _onPatchErrorCallback = std::move(onError);
    _onProgressChangedCallback = std::move(onProgress);
    _currentStatus = PatchStatus::PatchingAll;
    StartRoutine(DoDownloadAllAssetBundles());
    return true;
}

Engine::Routine PatchManager::DoDownloadAllAssetBundles() {
    co_await Engine::Until([this] { return _isFirstBundleDownloaded; });

    std::vector<std::string> names;
    if (AssetBundleManager::Instance()->GetAllUncachedAssetBundleList(names) > 0)
        Debug::LogWarningFormat("PatchManager DownloadAllAssetBundles count: {0}", names.size());
    for (const std::string& name : names) {
        Debug::LogWarningFormat("PatchManager DownloadAllAssetBundles name: {0}", name);
        _downloadingBundleRequests.push_back(AssetBundleManager::Instance()->GetAssetBundle(name));
    }

    const auto& requests = _downloadingBundleRequests;
    const double start = GetRuntime().Time().realNow;
    for (bool haveAllArrived = false; !haveAllArrived;) {
        // Failures are looked for before arrivals in each pass, so one failed bundle ends the
        // whole run even if the rest are done. The others are cancelled, and those already loaded
        // are unloaded.
        if (const auto failed = std::ranges::find_if(requests, &AssetBundleRequest::IsFailed);
            failed != requests.end()) {
            Debug::LogErrorFormat("bundle is null !!!!!, bundleName: {0}", (*failed)->Name());
            for (const auto& request : requests) {
                request->Cancel();
                if (request->IsDone()) request->Unload();
            }
            ErrorOccur(PatchErrorCode::BundleNull);
            co_return;
        }
        // True for an empty list, so with nothing to download the run reports 1 and finishes after
        // a single pass.
        haveAllArrived = std::ranges::all_of(requests, HasArrived);
        ProgressUpdate();
        co_await Engine::Seconds(0.5);
        // Once a minute of real time has passed, each pass logs the bundles still missing, but the
        // download goes on.
        if (GetRuntime().Time().realNow - start <= 60) continue;
        for (const auto& request : requests)
            if (!HasArrived(request)) Debug::Log("not yet !  " + request->Name());
    }
    for (const auto& request : requests) request->Unload();
    OnBundleGroupFinished();
    RemoveUnusedBundles();
}

// Adds up both sizes afresh each time. With one bundle of 100 bytes arrived and 150 of 300 bytes
// loaded of another, it reports 250 / 400 = 0.625. A total of 0 counts as complete, which also
// avoids dividing by zero.
void PatchManager::ProgressUpdate() {
    _currentDownloadedSize = _totalDownloadSize = 0;
    for (const auto& request : _downloadingBundleRequests) {
        const auto size = std::uint64_t(request->TotalSize());
        _totalDownloadSize += size;
        _currentDownloadedSize += HasArrived(request) ? size : request->DownloadedBytes();
    }
    _percentage = _totalDownloadSize == 0 ? 1 : float(double(_currentDownloadedSize) / double(_totalDownloadSize));
    _onProgressChangedCallback(_percentage);
}

void PatchManager::OnBundleGroupFinished() {
    // The flag and the status change before the callback runs, so that code called from it already
    // sees the download as over.
    _isDownloading = false;
    _currentStatus = PatchStatus::Idle;
    _onPatchFinishedCallback();
}

void PatchManager::ErrorOccur(PatchErrorCode error) {
    _isDownloading = false;
    _currentStatus = PatchStatus::PatchAllFailed;
    _onPatchErrorCallback(error);
}

}  // namespace Utility::Resource
