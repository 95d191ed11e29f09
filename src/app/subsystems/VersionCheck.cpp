/*
 * Looks for a newer application first and for newer content second, under one loading mask that is
 * replaced from step to step. CheckAppVersion waits for the SDK's config, its failure or a
 * timeout; the first to come clears _awaitsConfig and the others are ignored. Then a routine
 * compares build dates and asks for a newer script. If something differs, a box appears, and
 * confirming it fetches the first bundle and the manifest and returns to level 0.
 */
#include "app/subsystems/VersionCheck.h"

#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/loading/AppUpdateBox.h"
#include "app/scenes/SceneManager.h"
#include "app/scripts/LuaManager.h"
#include "app/settings/LoadConfigSaveData.h"
#include "app/settings/StaticGameSetting.h"
#include "app/subsystems/SceneManagerUtility.h"
#include "core/log/Debug.h"
#include "engine/assets/Bundles.h"
#include "resources/bundles/AssetBundleBuildTimeData.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/patch/PatchManager.h"
#include "ui/messages/MessageBoxManager.h"

namespace Subsystems {

using Utility::Resource::AppUpdate;
using Utility::Resource::AssetBundleBuildTimeData;
using Utility::Resource::AssetBundleManager;
using Utility::Resource::LoadConfigSaveData;
using Utility::Resource::PatchManager;

ENGINE_COMPONENT(VersionCheck);

namespace {

constexpr const char* NewApplicationBox = "CheckAppVersionAtSystemManager";
constexpr const char* NewContentBox = "CheckNewAssetbundle";

/// Whether there is anything to compare with; tells the log why not.
bool CanContentBeNewer() {
    // The first condition that fails decides the log entry. Running without bundles is a matter of
    // configuration, hence only a warning.
    if (!AssetBundleManager::Instance()->IsManifestDownloaded())
        Debug::LogError("asset bundle manager is not ready !!!!", LogTag::System);
    else if (!PatchManager::Instance()->IsFirstBundleDownloaded())
        Debug::LogError("patch manager is not ready !!!!", LogTag::System);
    else if (!LoadConfigSaveData::ActiveConfigData().UseAssetBundle())
        Debug::LogWarning("skip check assetbundle version, because no using assetbundle !!!", LogTag::System);
    else
        return true;
    return false;
}

}  // namespace

void VersionCheck::ShowCheckLoadingMask(const std::string& key) {
    // _checkMask holds a single request, so the former one is given back before it is overwritten.
    DismissCheckLoadingMask();
    _checkMask = Utility::LoadingMaskManager::Instance()->Show(key);
}

void VersionCheck::CancelBoxes() {
    MessageBoxManager::Instance()->CancelByName(NewApplicationBox);
    MessageBoxManager::Instance()->CancelByName(NewContentBox);
}

void VersionCheck::CheckAppVersion() {
    _checkBundleTask.Stop();  // its end would uncover the screen
    CancelBoxes();
    ShowCheckLoadingMask("CheckAppVersionAtSystemManager");
    Debug::Log("start CheckAppVersion !!!", LogTag::System);
    // Set before LoadConfig, because a callback that came at once would otherwise find false and
    // be ignored.
    _awaitsConfig = true;
    // The timeout of an earlier check would cut this one short: started 20 seconds ago, it would
    // fire after only 10 seconds of the new wait.
    _configTimeout.Stop();
    _configTimeout = StartRoutine(GiveUpOnConfig());
    OrvSdk::OrvSdkCross::Instance()->LoadConfig(
        {.onLoaded = {this, &VersionCheck::OnConfigLoaded}, .onLoadFailed = {this, &VersionCheck::OnLoadConfigFailed}});
}

Engine::Routine VersionCheck::GiveUpOnConfig() {
    // Not stopped when the config arrives; it then runs out and finds _awaitsConfig already false.
    co_await Engine::RealSeconds(30);
    OnLoadConfigFailed();
}

void VersionCheck::OnLoadConfigFailed() {
    // Reads and clears the flag in one step, so of config, failure and timeout only the first gets
    // past this line.
    if (!std::exchange(_awaitsConfig, false)) return;
    Debug::LogError("load config failed !!!", LogTag::System);
    // Without a config the application cannot be judged, but the content still can.
    CheckNewAssetbundle();
}

void VersionCheck::OnConfigLoaded(const OrvSdk::ORVAppConfig& appConfig) {
    if (!std::exchange(_awaitsConfig, false)) return;  // it comes too late
    const AppUpdate update =
        ShowAppUpdateBox(NewApplicationBox, appConfig.CustomConfig(), {this, &VersionCheck::SkipUpdate});
    // Otherwise a box is open, and the content check waits until the player skips the update.
    if (update == AppUpdate::None) CheckNewAssetbundle();
}

void VersionCheck::SkipUpdate() {
    MessageBoxManager::Instance()->CancelByName(NewApplicationBox);
    CheckNewAssetbundle();
}

void VersionCheck::CheckNewAssetbundle() {
    // Two checks at once would replace each other's mask and box.
    _checkBundleTask.Stop();
    _checkBundleTask = StartRoutine(DoCheckNewAssetbundle());
}

Engine::Routine VersionCheck::DoCheckNewAssetbundle() {
    MessageBoxManager::Instance()->CancelByName(NewContentBox);
    ShowCheckLoadingMask("CheckNewAssetbundle");
    Debug::Log("start CheckNewAssetbundle !!!", LogTag::System);
    // CompareContent writes to this through a reference, which holds because this routine waits
    // for it. It stays false if the comparison is impossible or the fetch fails.
    bool isNew = false;
    if (CanContentBeNewer()) co_await CompareContent(isNew);
    if (isNew) ShowNewContent();
    // Dismissed only after the box is requested, so the screen is not uncovered before it.
    DismissCheckLoadingMask();
}

Engine::Routine VersionCheck::CompareContent(bool& isNew) {
    const std::string url =
        LoadConfigSaveData::ActiveConfigData().FinalPrefixUrl() + std::string(PatchManager::BuildTimeBundleName);
    const auto fetch = Engine::Service<Engine::Bundles>().Fetch({.address = url});
    co_await fetch;
    const std::shared_ptr<Engine::Bundle> bundle = fetch->Get();
    if (!bundle) {
        Debug::LogErrorFormat("{0} : {1}", fetch->Error(), url, LogTag::System);
        co_return;
    }
    const auto buildTime = bundle->LoadNow<AssetBundleBuildTimeData>(AssetBundleBuildTimeData::FileName);
    // Unloaded before the null check, so the failing path gives the bundle back too.
    bundle->Unload();
    if (!buildTime) {
        Debug::LogError("assetBundleFileDataList is null !!!!", LogTag::System);
        co_return;
    }
    const std::string& present = PatchManager::Instance()->AssetBundleBuildDate().Value();
    Debug::LogFormat("CheckNewAssetbundle result, new: {0}, old: {1}", buildTime->BuildDate(), present, LogTag::System);
    // Any difference counts, not only a later date: if the server goes back to an older build, the
    // client follows.
    isNew = buildTime->BuildDate() != present;

    LuaManager& scripts = *LuaManager::Instance();
    const auto* const setting = Utility::StaticGameSetting::Instance();
    // Leaving here keeps the result of the date comparison.
    if (!scripts.IsInitialized() || !setting) co_return;
    const AssetBundleManagerSetting& retries = setting->AssetBundleManagerSetting();
    co_await scripts.DoCheckLua(retries.RetryInterval(), retries.RetryCount());
    // The script can add a reason to update but cannot take one away.
    isNew = isNew || scripts.IsLuaNeedUpdate();
}

void VersionCheck::ShowNewContent() {
    MessageBoxRequest request = MessageBoxRequest::CreateDefault();
    request.Name = NewContentBox;
    request.TitleText = "{Message_100011}";
    request.ContentText = "{MainUI_Newdata}";
    request.PositiveText = "{Message_100001}";
    request.SetOnPositiveClick({this, &VersionCheck::UpdateContent});
    request.IsCritical = true;
    request.IsTouchOutsideCancelable = false;
    MessageBoxManager::Instance()->Show(request, MessageBoxManager::Front);
}

void VersionCheck::UpdateContent() {
    // The handle is kept because IsUpdating reads it.
    _updateFirstBundleAndManifest = StartRoutine(DoUpdateFirstBundleAndManifest());
}

Engine::Routine VersionCheck::DoUpdateFirstBundleAndManifest() {
    ShowCheckLoadingMask("UpdateFirstBundleAndManifest");
    // One after the other, and the return to level 0 waits for both. The mask stays up until that
    // call is made.
    co_await PatchManager::Instance()->UpdateFirstBundle();
    co_await AssetBundleManager::Instance()->UpdateManifest();
    Utility::Scene::SceneManagerUtility::ForceGoToLevel0(*Utility::Scene::SceneManager::Instance());
    DismissCheckLoadingMask();
}

}  // namespace Subsystems
