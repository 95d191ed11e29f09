#pragma once

#include "app/scenes/SceneEntry.h"
#include "core/state/FiniteState.h"
#include "engine/template/Field.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "tutorial/LessonlessScene.h"

namespace OrvSdk {
struct ORVAgreementSigningFile;
}  // namespace OrvSdk

/// Opens the login screen. Once the player is logged in and the server has told how far he is in the tutorial, it leads
/// him on: past the agreements and the first film to his port or into the tutorial.
class LoginSceneEntry : public Utility::Scene::SceneEntry {
public:
    using SceneType = Utility::Scene::SceneType;
    using SceneBundle = Utility::Scene::SceneBundle;

    enum class LoginSceneInitState { None = 0, LoadUi = 1, Language = 2, Env = 3, Ready = 4 };
    enum class LoginProcessState {
        Initiialize = 0,
        PrivacyPolicy = 1,
        CheckSocialCenter = 2,
        WaitNewbieFlag = 3,
        PlayFirstVideo = 4,
        OnFirstVideoFinish = 5,
        ChangeScene = 6,
        ChangeSceneComplete = 7,
    };

    SceneType CurrentSceneType() const override { return SceneType::LoginScene; }
    float InitProcess(SceneType from, SceneType to, const SceneBundle& bundle) override;

    void OnFrame() override;
    void OnPause(bool paused) override;

protected:
    void OnAwake() override;

private:
    void ShowLoginUi();

    void OnNewbieQuestLoaded();
    void CheckPrivacyPolicy();
    void OnAgreementFile(bool success, const OrvSdk::ORVAgreementSigningFile& file);
    void ShowAgreements(const OrvSdk::ORVAgreementSigningFile& file);
    void OnAgreementSigned();
    void OfferSocialCenter();
    void CheckFirstVideo();
    void OnVideoEnd();
    void DoTransitScene();

    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer"};
    Utility::FiniteState<LoginSceneInitState> _initState{LoginSceneInitState::None};
    Utility::FiniteState<LoginProcessState> _loginState{LoginProcessState::Initiialize};
    LessonlessScene _wayOut;
    bool _isUiLoaded = false;
    bool _hasCheckSocial = false;
    bool _isInterrupted = false;  ///< on the way into the game, by a stay in the background
};
