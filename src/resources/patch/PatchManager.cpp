/*
 * Fetches the first bundle, fills the catalogue from it and answers lookups by passing them on to
 * that catalogue. UpdateFirstBundle runs DoDownloadFirstBundle, which repeats FetchFirstBundle
 * until ReadFirstBundle has accepted a bundle and raised _isFirstBundleDownloaded. That flag ends
 * the loop and tells other routines that the catalogue can be used. Warming the shaders and
 * looking for bundles to load both draw on the catalogue and so find nothing before then. The
 * version check and the fetch of the patch setting work independently of it.
 */
#include "resources/patch/PatchManager.h"

#include <tuple>

#include "app/settings/LoadConfigSaveData.h"
#include "app/settings/StaticGameSetting.h"
#include "core/log/Debug.h"
#include "engine/assets/Bundles.h"
#include "engine/render/Material.h"
#include "events/bus/EventSystem.h"
#include "resources/bundles/AssetBundleFileDataList.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/bundles/AssetBundleSettings.h"
#include "resources/bundles/AssetPathToAssetBundleData.h"
#include "resources/patch/PatchEvents.h"
#include "services/settings/GameConfig.h"
#include "services/settings/QualityFilterData.h"

namespace Utility::Resource {

using CommonUtility::Debug;
using CommonUtility::EventSystem::EventSystem;

ENGINE_COMPONENT(PatchManager);

namespace {

const PatchManagerSetting& ManagerSetting() {
    return StaticGameSetting::InstanceOrDefault().PatchManagerSetting();
}

}  // namespace

// Callers that arrive during a fetch skip the reset and wait for the same routine. The flags must
// be lowered before a new start, because DoDownloadFirstBundle makes no try while
// _isFirstBundleDownloaded is set. The old catalogue stays in place until ReadFirstBundle replaces
// it.
Engine::Routine PatchManager::UpdateFirstBundle() {
    if (_firstBundleDownload.IsDone()) {
        _isFirstBundleDownloaded = false;
        _isShaderCollectionWarmEnd = false;
        _currentStatus = PatchStatus::FirstBundle;
        _firstBundleDownload = StartRoutine(DoDownloadFirstBundle());
    }
    co_await _firstBundleDownload;
}

// Leaves the flag as it is, unlike UpdateFirstBundle, so with a catalogue present the download
// loop ends before its first pass.
Engine::Routine PatchManager::ForceUpdateFirstBundle() {
    co_await DoDownloadFirstBundle();
}

Engine::Routine PatchManager::DoDownloadFirstBundle() {
    LoadConfigData& config = LoadConfigSaveData::ActiveConfigData();
    if (!config.UseAssetBundle()) {
        _isFirstBundleDownloaded = true;
        _currentStatus = PatchStatus::Idle;
        co_return;
    }
    const std::string url = config.FinalPrefixUrl() + std::string(FirstBundleName);
    Debug::LogFormat("start downloading first bundle, path = {0}", url);
    for (int failures = 0; !_isFirstBundleDownloaded;) {
        Engine::Routine fetch = FetchFirstBundle(url);
        co_await std::move(fetch);
        // With a RetryCount of 3, failures 1 to 3 just go round again; the fourth sends the event
        // and starts the count anew. The event therefore comes after every RetryCount + 1 failures
        // in a row, and the loop itself never gives up.
        if (_isFirstBundleDownloaded || ++failures <= ManagerSetting().RetryCount()) continue;
        failures = 0;
        EventSystem::Instance().SendEvent(FirstBundleDownloadFailedEvent::Allocate());
    }
}

/// One try; after a failure it also waits until the next one may begin.
Engine::Routine PatchManager::FetchFirstBundle(std::string url) {
    constexpr double Patience = 10;
    const auto fetch = Engine::Service<Engine::Bundles>().Fetch({.address = url});
    // Captures the fetch and the start time by value, so the condition stays valid however long it
    // is polled.
    const auto isOver = [this, fetch, start = GetRuntime().Time().now] {
        return fetch->IsDone() || GetRuntime().Time().now - start > Patience;
    };
    co_await Engine::Until(isOver);

    // The wait ends for either of two reasons, so the fetch is asked again. One that finished just
    // as the time ran out still counts.
    if (!fetch->IsDone()) {
        fetch->Cancel();
        Debug::LogError("first bundle time out !!!!");
    } else if (const std::shared_ptr<Engine::Bundle> bundle = fetch->Get()) {
        const bool isRead = ReadFirstBundle(*bundle);
        // ReadFirstBundle has taken what it needs by now, so the bundle goes whether or not it
        // could be read. Only a successful read returns without the pause below.
        bundle->Unload();
        if (isRead) co_return;
        Debug::LogError("text data in first bundle is null !!!!");
    } else {
        Debug::LogError(fetch->Error());
        if (fetch->Result() == Engine::FetchResult::BadContent) Debug::LogError("first bundle is null !!!!");
    }
    co_await Engine::Seconds(ManagerSetting().RetryInterval());
}

bool PatchManager::ReadFirstBundle(Engine::Bundle& bundle) {
    const auto paths = bundle.LoadNow<AssetPathToAssetBundleData>(AssetPathToAssetBundleData::FileName);
    const auto files = bundle.LoadNow<AssetBundleFileDataList>(AssetBundleFileDataList::FileName);
    const auto settings = bundle.LoadNow<AssetBundleSettings>(AssetBundleSettings::FileName);
    const auto filter = bundle.LoadNow<QualityFilterData>(QualityFilterData::FileName);
    // All four assets are checked before anything is stored, so an incomplete bundle leaves the
    // previous catalogue untouched and counts as a failed try.
    if (!paths || !files || !settings || !filter) return false;

    FetchAssetPathToAssetBundleData(*paths);
    FetchAssetBundleSizeData(files);
    FetchAssetBundleSettingData(settings);
    FetchQualityFilterData(filter);
    // The filter may suggest another quality for a device that has none stored.
    GameConfig::Initialize();
    GameConfig::InitQuality();
    _assetBundleBuildDate.SetValue(files->BuildDate());
    _assetBundleVersion.SetValue(files->VersionID());
    // Raised only after the catalogue, the quality and the version values are set, since routines
    // waiting for this flag go on to use them.
    _isFirstBundleDownloaded = true;
    Debug::Log("first bundle updated !!");
    _currentStatus = PatchStatus::Idle;
    return true;
}

// Requests all shader bundles before waiting for the first, so that their loads can overlap. A
// failed bundle is only logged and does not stop the others; the flag is set at the end all the
// same. UpdateFirstBundle lowers it again, so a new catalogue can be warmed too.
Engine::Routine PatchManager::InitBundleShaderCollection() {
    if (_isShaderCollectionWarmEnd) co_return;
    std::vector<std::shared_ptr<AssetBundleRequest>> requests;
    for (const std::string& name : _catalogue.ShaderCollectionBundles())
        requests.push_back(AssetBundleManager::Instance()->GetAssetBundle(name));
    for (const auto& request : requests) {
        co_await request;
        if (request->IsFailed()) Debug::LogError("preload failed name: " + request->Name());
    }
    for (const auto& request : requests) {
        // Loading a shader prepares it, and the graphics device keeps what it has prepared.
        if (const auto load = request->LoadAssetAllAsync<Engine::Shader>()) co_await *load;
    }
    _isShaderCollectionWarmEnd = true;
}

// Compares major, then minor, then patch: 1.9.5 is older than 1.10.0 because 9 is less than 10.
// The forced version is checked first, as an application older than both must get Forced. With
// 2.3.0 installed, 2.4.0 as the last version and 2.0.0 as the forced one, the result is Offered.
// An equal version asks for nothing.
AppUpdate PatchManager::CheckForceUpdateApp(std::string_view lastVersion, std::string_view forceVersion) {
    const auto parts = [](const ORVUtility::ApplicationVersion& version) {
        return std::tuple(version.major, version.minor, version.patch);
    };
    const auto installed = parts(ORVUtility::GetApplicationVersion());
    if (installed < parts(ORVUtility::ConvertToVersion(forceVersion))) return AppUpdate::Forced;
    if (installed < parts(ORVUtility::ConvertToVersion(lastVersion))) return AppUpdate::Offered;
    return AppUpdate::None;
}

Engine::Routine PatchManager::DoCheckPatchSetting() {
    const PatchServerData* const server = StaticGameSetting::InstanceOrDefault().CurrentServer();
    if (!server) co_return;
    const PatchServerData::PatchUrl* const platform = server->RunningPlatform();
    // The address of the running platform goes before the general one of the server. Without a
    // server or an address, the routine ends and the earlier patch setting stays.
    const std::string url = platform && !platform->configUrl.empty() ? platform->configUrl : server->configUrl;
    if (url.empty()) co_return;

    // Raised before the request starts, so that an early answer can lower it and is not
    // overwritten. The callback ignores its argument: it marks the end of the request, not its
    // success.
    _isPatchingConfig = true;
    _patchSetting = CoreScriptLib::CreateInstance<Utility::PatchSetting>();
    _patchSetting->UpdatePatchSettingFromWeb(url, {this, [this](const auto&) { _isPatchingConfig = false; }});
    const double start = GetRuntime().Time().now;
    co_await Engine::Until([this, start] {
        return !_isPatchingConfig || GetRuntime().Time().now - start > Utility::PatchSetting::timeout;
    });
    // After a timeout the callback has not lowered the flag, and IsPatchingConfig would go on
    // reporting a fetch.
    _isPatchingConfig = false;
}

void PatchManager::FetchAssetPathToAssetBundleData(const AssetPathToAssetBundleData& data) {
    _catalogue.FetchAssetPathToAssetBundleData(data);
}
void PatchManager::FetchAssetBundleSizeData(std::shared_ptr<const AssetBundleFileDataList> list) {
    _catalogue.FetchAssetBundleSizeData(std::move(list));
}
void PatchManager::FetchAssetBundleSettingData(std::shared_ptr<const AssetBundleSettings> settings) {
    _catalogue.FetchAssetBundleSettingData(std::move(settings));
}
void PatchManager::FetchQualityFilterData(std::shared_ptr<const QualityFilterData> filter) {
    // Kept here for GetQualityFilterData and also handed to GameConfig, which ReadFirstBundle asks
    // to choose the quality right afterwards.
    _qualityFilterData = std::move(filter);
    GameConfig::SetQualityFilter(_qualityFilterData);
}

std::string PatchManager::GetAssetBundleName(std::string_view assetPath, bool isScene) const {
    return _catalogue.GetAssetBundleName(assetPath, isScene);
}
std::int64_t PatchManager::GetAssetBundleSize(std::string_view bundleName) const {
    const AssetBundleFileData* const data = _catalogue.FindFileData(bundleName);
    return data ? data->totalSize : 0;
}
std::uint32_t PatchManager::GetAssetBundleCrc(std::string_view bundleName) const {
    const AssetBundleFileData* const data = _catalogue.FindFileData(bundleName);
    return data ? data->crc : 0;
}
const AssetBundleSetting* PatchManager::GetAssetBundleSetting(std::string_view bundleName) const {
    return _catalogue.FindSetting(bundleName);
}
std::set<std::string> PatchManager::GetAllBundleGroup() const {
    return _catalogue.GetAllBundleGroup();
}
std::vector<const AssetBundleSetting*> PatchManager::GetPreloadAllAssetBundleSetting(Scene::SceneType scene) const {
    return _catalogue.GetPreloadAllAssetBundleSetting(scene);
}

// Gives the first match in the order of the map. A caller can load that bundle and ask again until
// null comes back, since a loaded bundle no longer matches.
const AssetBundleSetting* PatchManager::GetNeedLoadingBundle() const {
    const AssetBundleManager& bundles = *AssetBundleManager::Instance();
    for (const auto& [file, setting] : _catalogue.Settings())
        if (setting->keepInAllScenes && !setting->hasVariant && bundles.HasAssetbundle(file) &&
            !bundles.IsAssetBundleLoaded(file))
            return setting;
    return nullptr;
}

}  // namespace Utility::Resource
