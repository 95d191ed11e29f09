/*
 * Holds a scene change in a state machine that runs once per frame until the change may go on.
 * Some states poll a condition; others show a box, sign in or download, and a callback makes the
 * transition later. The way from the initial scene to the login runs through the version,
 * maintenance, shader and download states, while a change between two later scenes goes from
 * GameAppInit through ShaderBundleInit to Done. Polling and callbacks share _bundleDownLoad, so a
 * state without a transition holds the whole change.
 */
#include "app/loading/EmptySceneEntry.h"

#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/GameApp.h"
#include "app/loading/AppUpdateBox.h"
#include "app/loading/MaintainanceMessageBoxUI.h"
#include "app/loading/NotificationIcons.h"
#include "app/loading/ServiceTime.h"
#include "app/scenes/SceneManager.h"
#include "core/log/Debug.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/media/VideoLoadManager.h"
#include "resources/patch/PatchManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

using OrvSdk::OrvSdkCross;
using Utility::Resource::AppUpdate;
using Utility::Resource::AssetBundleManager;
using Utility::Resource::PatchManager;
using Utility::Resource::VideoLoadManager;
using Utility::Scene::PrepareState;

ENGINE_COMPONENT(EmptySceneEntry);

namespace {

constexpr const char* UpdateBox = "CheckAppVersionAtEmptySceneEntry";
constexpr const char* FirstBundleErrorBox = "FirstBundleErrorMsgBox";

/// In megabytes, with decimals only for a small download.
std::string SizeText(std::int64_t bytes) {
    // The shift gives whole kilobytes and the division megabytes. 5767168 bytes are 5632 KB or 5.5
    // MB, shown as "5" because the fraction is cut off; 524288 bytes are 0.5 MB, shown as "0.50".
    const float size = float(bytes >> 10) / 1024;
    return size > 1 ? std::to_string(int(size)) : Core::FormatValue(size, "F2");
}

/// For what the player must see whatever lies on the screen.
MessageBoxRequest CreateCriticalBox() {
    MessageBoxRequest request = MessageBoxRequest::CreateDefault();
    request.IsDismissAfterClick = request.IsCritical = request.IsSystem = true;
    // The waiting states go on through the buttons, so a touch beside the box must not close it.
    request.IsTouchOutsideCancelable = false;
    return request;
}

}  // namespace

void EmptySceneEntry::OnCreated() {
    SceneManager* const scenes = SceneManager::Instance();
    // Asking for the GameApp instance also creates it on first use. Without it, or without one of
    // the managers, this entry does not join in scene changes.
    if (!scenes || !MessageBoxManager::Instance())
        Debug::LogError("Scene Manager and MessageBox Manager is not Ready!", LogTag::System);
    else if (GameApp::Instance())
        scenes->AddChangeSceneProcessor(*this, SceneManager::Front);
    RegisterListener(&EmptySceneEntry::OnFirstBundleDownloadFailed);
    RegisterListener(&EmptySceneEntry::OnManifestDownloadFailed);
}

void EmptySceneEntry::OnDisableFromBase() {
    if (SceneManager* const scenes = SceneManager::Instance()) scenes->RemoveChangeSceneProcessor(*this);
}

// Succeeds at once; this entry does its waiting in LoadingProcess.
PrepareState EmptySceneEntry::PrepareProcess(SceneType, SceneType, const SceneBundle&) {
    return PrepareState::Success;
}

float EmptySceneEntry::InitProcess(SceneType, SceneType, const SceneBundle&) {
    return 1;
}

// A bundle with "ForInitializeGameApp" must pass without waiting: GameAppInit would hold the
// change for an application that the coming scene has yet to start.
Engine::Routine EmptySceneEntry::LoadingProcess(SceneType from, SceneType to, SceneBundle bundle) {
    // The initial scene, to which the change leads then, starts the application.
    if (bundle && bundle->contains("ForInitializeGameApp")) co_return;
    while (!RunState(from, to)) co_await Engine::NextFrame();
}

bool EmptySceneEntry::RunState(SceneType from, SceneType to) {
    const bool isStart = from == SceneType::InitialScene;
    const bool isFirstLogin = isStart && to == SceneType::LoginScene;
    // State and entry flag are read once before the switch, so a transition made inside a case
    // does not alter what this frame goes by.
    const LoadingState state = _bundleDownLoad.Tick();
    const bool isEntering = _bundleDownLoad.Entering();
    switch (state) {
        case LoadingState::GameAppInit:
            if (!GameApp::IsInitialized()) break;
            // A failed first download may have left this box on the screen; once the application
            // is initialized its message is out of date.
            MessageBoxManager::Instance()->CancelByName(FirstBundleErrorBox);
            if (isFirstLogin) NotificationIcons::Export();
            // Only the way from the initial scene to the login checks version and maintenance. Any
            // other change skips both.
            _bundleDownLoad.Transit(isFirstLogin ? LoadingState::CheckAppVersion : LoadingState::ShaderBundleInit);
            break;
        case LoadingState::CheckAppVersion:
            // Done on the first frame alone, or the box would be shown again in every frame. Later
            // frames wait for the transition that the player's choice brings.
            if (isEntering) CheckAppVersion();
            break;
        case LoadingState::CheckMaintenance:
            // One sign-in is enough; its callbacks end the state.
            if (isEntering) CheckMaintenance();
            break;
        case LoadingState::ShaderBundleInit:
            // After the first change the shaders and the content are not looked at again, so the
            // change goes straight to Done.
            if (isStart)
                InitShaderBundles();
            else
                _bundleDownLoad.Transit(LoadingState::Done);
            break;
        case LoadingState::WaitShaderBundleInit:
            if (PatchManager::Instance()->IsShaderCollectionWarmEnd())
                _bundleDownLoad.Transit(LoadingState::StartDownloadBundle);
            break;
        case LoadingState::StartDownloadBundle:
            // OfferBundleDownload leaves this state on both of its paths, to Done or to
            // WaitDownloadBundle, so it runs once from here.
            if (AssetBundleManager::Instance()->IsManifestDownloaded() &&
                PatchManager::Instance()->IsFirstBundleDownloaded())
                OfferBundleDownload();
            break;
        // Nothing to poll. OnPatchFinished moves on to Done, and a failed download shows a box
        // that leads back to the offer.
        case LoadingState::WaitDownloadBundle:
            break;
        case LoadingState::Done:
            // Other changes are released at once. For the first login the entering frame exports
            // the icons and starts saving the videos, and the frames after it hold the change
            // until the VideoLoadManager is initialized.
            if (!isFirstLogin) return true;
            if (!isEntering) return VideoLoadManager::Instance()->IsInitialized();
            NotificationIcons::Export();
            VideoLoadManager::Instance()->SaveAllVideoToLocal();
            break;
    }
    return false;
}

// The version of the application.

void EmptySceneEntry::CheckAppVersion() {
    switch (ShowAppUpdateBox(UpdateBox, OrvSdkCross::Instance()->CurrentAppConfig().CustomConfig(),
                             {this, &EmptySceneEntry::SkipUpdate})) {
        // Without a transition the state stays CheckAppVersion, so the change cannot go on.
        case AppUpdate::Forced:
            Debug::LogWarning("check version, must update !!!");
            break;
        // Waits as well, but here SkipUpdate can make the transition.
        case AppUpdate::Offered:
            Debug::LogWarning("check version, can update !!!");
            break;
        case AppUpdate::None:
            _bundleDownLoad.Transit(LoadingState::CheckMaintenance);
            break;
    }
}

void EmptySceneEntry::SkipUpdate() {
    _bundleDownLoad.Transit(LoadingState::CheckMaintenance);
    // The box is found by its name, so CheckAppVersion must show it under the same constant.
    MessageBoxManager::Instance()->CancelByName(UpdateBox);
}

// Maintenance.

void EmptySceneEntry::CheckMaintenance() {
    // The state is text, and anything but exactly "1" counts as no maintenance. No sign-in is
    // needed then.
    if (OrvSdkCross::Instance()->CurrentAppConfig().CustomConfig().Update.isMaintain.state != "1") {
        _bundleDownLoad.Transit(LoadingState::ShaderBundleInit);
        return;
    }
    // The sign-in serves to find the account for the white list. Failure, cancelling and expiry
    // all count as having no account, so each of these outcomes still ends the check.
    const auto endWithoutAccount = [this](const std::string&) { EndMaintenanceCheck({}); };
    OrvSdkCross::Instance()->Login(
        {.onLoginStep1 = {},
         .onLoginStep2 = {this,
                          [this](const OrvSdk::ORVAccountSession& session) { EndMaintenanceCheck(session.ORVId); }},
         .onLoginFailed = {this, [this](auto, const auto&) { EndMaintenanceCheck({}); }},
         .onLoginCanceled = {this, endWithoutAccount},
         .onLoginSessionExpired = {this, endWithoutAccount}});
}

void EmptySceneEntry::EndMaintenanceCheck(const std::string& account) {
    // The session may also expire when the check is long over.
    if (_bundleDownLoad.Current() != LoadingState::CheckMaintenance) return;
    using Utility::UI::MaintainMsgBoxInitData;
    const OrvSdk::CustomConfig config = OrvSdkCross::Instance()->CurrentAppConfig().CustomConfig();
    // Without an account nobody is exempt, even if the list should hold an empty entry.
    const bool mayAlwaysPlay = !account.empty() && std::ranges::count(config.Update.WhiteList(), account) > 0;
    // When neither holds, the state remains CheckMaintenance and the change waits behind the
    // window shown below.
    if (mayAlwaysPlay || IsGameOpen(config)) {
        _bundleDownLoad.Transit(LoadingState::ShaderBundleInit);
        return;
    }
    // The window begins the game anew when the maintenance is over.
    Utility::UI::UIManager::Instance()->Show(
        UIName::MaintainanceMessageBoxUI,
        std::make_shared<MaintainMsgBoxInitData>(MaintainMsgBoxInitData::Type::Maintain, config), {}, true, true);
}

bool EmptySceneEntry::IsGameOpen(const OrvSdk::CustomConfig& config) const {
    try {
        const Core::DateTime now = Core::DateTime::UtcNow();
        const Core::DateTime end = ServiceTimeToUtc(config.Update.isMaintain.endAt);
        // With a maintenance from 02:00 to 06:00, 05:00 gives false and 06:00 gives true, since
        // the end itself already counts as open.
        if (now >= ServiceTimeToUtc(config.Update.isMaintain.startAt)) return end <= now;
        Debug::LogError("CheckMaintenance not yet");
    } catch (const std::exception& error) {
        Debug::LogError(std::string("CheckMaintenance") + error.what());
    }
    // Reached before the maintenance begins and when a time cannot be read. Both count as open, so
    // an unreadable time does not shut players out.
    return true;
}

// The content.

void EmptySceneEntry::InitShaderBundles() {
    PatchManager* const patches = PatchManager::Instance();
    const AssetBundleManager* const bundles = AssetBundleManager::Instance();
    if (!patches || !bundles) return Debug::LogError("AssetBundleManager || PatchManager NULL");
    // Returns without a transition, so RunState calls this again in the next frame until both
    // downloads are there.
    if (!bundles->IsManifestDownloaded() || !patches->IsFirstBundleDownloaded()) return;
    // The state changes right after the start, so this entry does not start the warming twice;
    // WaitShaderBundleInit then polls for its end.
    if (!patches->IsShaderCollectionWarmEnd()) StartRoutine(patches->InitBundleShaderCollection());
    _bundleDownLoad.Transit(LoadingState::WaitShaderBundleInit);
}

// Also runs when the player confirms a download error. List and size are therefore taken afresh
// and leave out the bundles cached in the meantime; if none is missing any more, the change goes
// on.
void EmptySceneEntry::OfferBundleDownload() {
    std::vector<std::string> missing;
    if (AssetBundleManager::Instance()->GetAllUncachedAssetBundleList(missing) == 0) {
        _bundleDownLoad.Transit(LoadingState::Done);
        return;
    }
    // Summed in 64 bits, because all bundles together may exceed what 32 bits can hold.
    std::int64_t size = 0;
    for (const std::string& bundle : missing) size += PatchManager::Instance()->GetAssetBundleSize(bundle);

    MessageBoxRequest request = CreateCriticalBox();
    request.TitleText = "{Message_100036}";
    request.ContentText = "{MainUI_WifiCheck}";
    request.ContentParam = {SizeText(size)};
    request.PositiveText = "{MainUI_DownLoad}";
    request.NegativeText = "{MainUI_Cancel}";
    request.SetOnPositiveClick({this, &EmptySceneEntry::StartDownload});
    // Refusing the download ends the application, as no other way leads out of WaitDownloadBundle.
    request.SetOnNegativeClick({this, [this](const auto&) { GetRuntime().Quit(); }});
    MessageBoxManager::Instance()->Show(request);
    _bundleDownLoad.Transit(LoadingState::WaitDownloadBundle);
}

void EmptySceneEntry::StartDownload() {
    // The click handler cannot wait itself, so the repeated attempts run as a task.
    StartTask(DownloadBundles());
}

// Tries once a second until the PatchManager accepts the download. The end of this routine only
// means that it was accepted; the two callbacks report how it went.
Engine::Routine EmptySceneEntry::DownloadBundles() {
    // That of a change which was stopped may still be under way.
    while (!PatchManager::Instance()->StartDownloadAllBundles({this, &EmptySceneEntry::OnPatchFinished},
                                                              {this, &EmptySceneEntry::OnAssetBundleDownloadError}))
        co_await Engine::Seconds(1);
}

void EmptySceneEntry::OnPatchFinished() {
    _bundleDownLoad.Transit(LoadingState::Done);
}

// The state stays WaitDownloadBundle while the box is open.
void EmptySceneEntry::OnAssetBundleDownloadError(Utility::Resource::PatchErrorCode) {
    MessageBoxRequest request = GetMsgBoxReq("AssetBundleDownloadError");
    request.SetOnPositiveClick({this, &EmptySceneEntry::OfferBundleDownload});
    MessageBoxManager::Instance()->Show(request);
}

// Uses the same box name as a failed manifest, so the single CancelByName in GameAppInit covers
// both.
void EmptySceneEntry::OnFirstBundleDownloadFailed(Utility::Resource::FirstBundleDownloadFailedEvent&) {
    MessageBoxManager::Instance()->Show(GetMsgBoxReq(FirstBundleErrorBox));
}

void EmptySceneEntry::OnManifestDownloadFailed(Utility::Resource::ManifestDownloadFailedEvent&) {
    MessageBoxManager::Instance()->Show(GetMsgBoxReq(FirstBundleErrorBox));
}

MessageBoxRequest EmptySceneEntry::GetMsgBoxReq(std::string name) {
    MessageBoxRequest request = CreateCriticalBox();
    request.Name = std::move(name);
    request.TitleText = "{Message_100011}";
    request.ContentText = "{MainUI_internetcheck2}";
    request.HasPositiveButton = true;
    return request;
}
