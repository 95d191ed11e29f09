#pragma once

#include "app/scenes/ChangeScene.h"
#include "core/state/FiniteState.h"
#include "events/component/BaseComponent.h"
#include "resources/patch/PatchEvents.h"
#include "ui/messages/MessageBoxRequest.h"

namespace OrvSdk {
struct CustomConfig;
}

namespace Utility::Resource {
enum class PatchErrorCode;
}

/// The scene between two others. It holds the change until the application has started.
///
/// On the way from the initial scene it also sees to it that the application is new enough, that the game is open and
/// that all content is on the device. Each of these may end with the player in front of a message.
class EmptySceneEntry : public BaseComponent, public Utility::Scene::IChangeSceneProcessor {
public:
    using SceneType = Utility::Scene::SceneType;
    using SceneBundle = Utility::Scene::SceneBundle;

    enum class LoadingState {
        GameAppInit = 0,
        CheckAppVersion = 1,
        CheckMaintenance = 2,
        ShaderBundleInit = 3,
        WaitShaderBundleInit = 4,
        StartDownloadBundle = 5,
        WaitDownloadBundle = 6,
        Done = 7,
    };

    Utility::Scene::PrepareState PrepareProcess(SceneType from, SceneType to, const SceneBundle& bundle) override;
    Engine::Routine LoadingProcess(SceneType from, SceneType to, SceneBundle bundle) override;
    float InitProcess(SceneType from, SceneType to, const SceneBundle& bundle) override;

    void OnCreated() override;

protected:
    void OnDisableFromBase() override;

private:
    /// One frame of the present state; true once the change may go on.
    bool RunState(SceneType from, SceneType to);

    void CheckAppVersion();
    void SkipUpdate();
    void CheckMaintenance();
    /// The account is empty when nobody has signed in.
    void EndMaintenanceCheck(const std::string& account);
    /// False when the game is closed now.
    bool IsGameOpen(const OrvSdk::CustomConfig& config) const;

    void InitShaderBundles();
    void OfferBundleDownload();
    void StartDownload();
    Engine::Routine DownloadBundles();
    void OnPatchFinished();
    void OnAssetBundleDownloadError(Utility::Resource::PatchErrorCode errorCode);

    void OnFirstBundleDownloadFailed(Utility::Resource::FirstBundleDownloadFailedEvent& event);
    void OnManifestDownloadFailed(Utility::Resource::ManifestDownloadFailedEvent& event);
    static Utility::MessageBoxRequest GetMsgBoxReq(std::string name);

    Utility::FiniteState<LoadingState> _bundleDownLoad{LoadingState::GameAppInit};
};
