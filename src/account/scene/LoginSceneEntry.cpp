/*
 * Runs two state machines. InitProcess drives _initState, which loads the window, the languages
 * and the environment one after the other before the scene reports itself ready. OnFrame drives
 * _loginState, which rests until a NewbieQuestEvent arrives and then leads through agreements,
 * social sign-in and first film to the scene change. Many steps end in a callback from the SDK, a
 * window or a message box, and that callback makes the transition, so a state may last for many
 * frames. OnPause breaks off this second way and can start it again from the agreements.
 */
#include "account/scene/LoginSceneEntry.h"

#include "account/sdk/OrvSdkCross.h"
#include "account/social/SocialCenter.h"
#include "app/CommonNames.h"
#include "app/GameApp.h"
#include "app/loading/PatchView.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "app/web/MovieViewUI.h"
#include "app/web/WebViewManager.h"
#include "core/log/Debug.h"
#include "engine/device/StoredSettings.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Store.h"
#include "render/environment/GlobalEnvironment.h"
#include "services/localisation/LanguageDataManager.h"
#include "services/localisation/LocalizationManager.h"
#include "tutorial/NewbieQuestEvent.h"
#include "tutorial/NewbieSystem.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/NewbieChecks.h"
#include "ui/windows/UIManager.h"

using OrvSdk::OrvSdkCross;
using Utility::SocialCenter::SocialCenter;

ENGINE_COMPONENT(LoginSceneEntry);

namespace {

constexpr const char* AgreementBox = "PrivacyPolicy";
constexpr int FirstMovie = 100;

NewbieSystem* FindNewbieSystem() {
    return GetSubsystem<NewbieSystem>();
}

}  // namespace

void LoginSceneEntry::OnAwake() {
    HOTFIX(OnAwake);
    RegisterListener<NewbieQuestEvent>(&LoginSceneEntry::OnNewbieQuestLoaded);
}

// Preparing the scene.

float LoginSceneEntry::InitProcess(SceneType from, SceneType to, const SceneBundle& bundle) {
    HOTFIX(InitProcess, from, to, bundle);
    using enum LoginSceneInitState;
    const LoginSceneInitState state = _initState.Tick();
    // Work is started only on entering a state; the later calls just poll for its end. Without
    // this each call would start another load.
    const bool isEntering = _initState.Entering();
    switch (state) {
        case None:
            _initState.Transit(LoadUi);
            break;
        case LoadUi:
            // If the window is already open, ShowLoginUi sets _isUiLoaded at once and the next
            // line moves on in the same call.
            if (isEntering) ShowLoginUi();
            if (_isUiLoaded) _initState.Transit(Language);
            break;
        case Language: {
            LanguageDataManager& languages = LanguageDataManager::Instance();
            if (isEntering) StartTask(languages.Initialize());
            // Both the language data and the localisation have to be there; either one alone keeps
            // the state.
            if (languages.IsInitialized() && Localization::LocalizationManager::IsLoadFinished())
                _initState.Transit(Env);
            break;
        }
        case Env:
            if (isEntering) StartTask(GlobalEnvironment::LoadGlobaleEnv(EnvionmentSceneType::None));
            if (GlobalEnvironment::IsInitialized()) _initState.Transit(Ready);
            break;
        case Ready:
            // The result is 0 until everything is loaded and 1 from then on, with no steps in
            // between.
            return 1;
    }
    return 0;
}

void LoginSceneEntry::ShowLoginUi() {
    HOTFIX(ShowLoginUi);
    MessageBoxManager::Instance()->LoadMessageBox();
    UIManager& windows = *UIManager::Instance();
    _isUiLoaded = windows.IsShow(UIName::LoginUI);
    if (_isUiLoaded) return;
    // On failure the callback enters LoadUi anew, which makes InitProcess call this method again.
    // There is no limit to the attempts.
    windows.Show(UIName::LoginUI, nullptr, {this, [this](bool isOK, const auto&, auto) {
                                                _isUiLoaded = isOK;
                                                if (!isOK)
                                                    _initState.Transit(LoginSceneInitState::LoadUi);  // once more
                                            }});
}

// The way into the game.

void LoginSceneEntry::OnFrame() {
    HOTFIX(OnFrame);
    using enum LoginProcessState;
    const LoginProcessState state = _loginState.Tick();
    switch (state) {
        case PrivacyPolicy:
            // The answer comes through callbacks, so the request must go out once and not on each
            // frame. OnAgreementFile or OnAgreementSigned leaves the state.
            if (_loginState.Entering()) CheckPrivacyPolicy();
            break;
        case CheckSocialCenter:
            // The sign-in is only started here; the way goes on without its result.
            OfferSocialCenter();
            _loginState.Transit(WaitNewbieFlag);
            break;
        case WaitNewbieFlag:
            CheckFirstVideo();
            break;
        case OnFirstVideoFinish:
            _loginState.Transit(ChangeScene);
            break;
        case ChangeScene:
            // DoTransitScene may return without a transition. The state then stays and the next
            // frame tries again.
            if (const SceneManager* const scenes = SceneManager::Instance(); scenes && !scenes->IsChangingScene())
                DoTransitScene();
            break;
        case ChangeSceneComplete:
            _wayOut.Step();
            break;
        // Nothing to poll: the first state is left by the quest event or a return from the
        // background, the second by the callbacks of the film.
        case Initiialize:
        case PlayFirstVideo:
            break;
    }
}

void LoginSceneEntry::OnPause(bool paused) {
    HOTFIX(OnPause, paused);
    using enum LoginProcessState;
    if (paused) {
        MessageBoxManager::Instance()->CancelByName(AgreementBox);
        const LoginProcessState state = _loginState.Current();
        // Remembers whether the pause broke off a step that has to be repeated. In ChangeScene,
        // for example, the flag becomes true, and on return the way starts again at PrivacyPolicy
        // if the game is still connected. During the film it stays false, because OnVideoEnd can
        // still move the state on by itself. The flag is used up on return, connected or not.
        _isInterrupted = state != Initiialize && state != PlayFirstVideo && state != ChangeSceneComplete;
        _loginState.Transit(Initiialize);
    } else if (std::exchange(_isInterrupted, false) && SystemManager::Instance()->IsGameConnected()) {
        _loginState.Transit(PrivacyPolicy);  // the server tells of the tutorial again only after another login
    }
}

// Does not look at the current state, so a further event starts the way again from the agreements.
void LoginSceneEntry::OnNewbieQuestLoaded() {
    HOTFIX(OnNewbieQuestLoaded);
    _loginState.Transit(LoginProcessState::PrivacyPolicy);
    Debug::Log("OnNewbieQuestLoaded");
}

void LoginSceneEntry::CheckPrivacyPolicy() {
    HOTFIX(CheckPrivacyPolicy);
    const NewbieSystem* const newbieSystem = FindNewbieSystem();
    if (!newbieSystem) return Debug::LogError("LoginScene Update newbieSystem == null ");
    const NewbieQuestGroup& quests = newbieSystem->NewbieQuests();
    const int chapter = quests.CurrentChapterId();
    // Chapter 0 is ambiguous by itself; only together with a completed chapter does it mean that
    // the tutorial is over.
    const bool isTutorialOver = chapter == 0 && quests.IsChapterComplete();
    // The agreements come up once chapter 2 is done. Chapter 1, or chapter 2 still open, goes
    // straight to the social step; chapter 2 completed, chapter 3, or chapter 0 with the tutorial
    // over loads the file.
    if (isTutorialOver || chapter > 2 || (chapter == 2 && quests.IsChapterComplete())) {
        using OrvSdk::ORVAgreementType;
        OrvSdkCross* const sdk = OrvSdkCross::Instance();
        if (!sdk) return Debug::LogError("OrvSdkCross NULL");
        sdk->LoadAgreementSigningFile(
            {this, [this](bool success, const auto& file, const auto&) { OnAgreementFile(success, file); }},
            {int(ORVAgreementType::ORVAgreementTermsOfService), int(ORVAgreementType::ORVAgreementPrivacyPolicy)});
    } else {
        Debug::Log("pass chapter 2 first !!!");
        _loginState.Transit(LoginProcessState::CheckSocialCenter);
    }
}

void LoginSceneEntry::OnAgreementFile(bool success, const OrvSdk::ORVAgreementSigningFile& file) {
    HOTFIX(OnAgreementFile, success, file);
    // A failed request or an empty list skips the box. This test also keeps the rule that
    // ShowAgreements needs at least one agreement, as it reads the first without asking.
    if (success && !file.agreements.empty())
        ShowAgreements(file);
    else
        _loginState.Transit(LoginProcessState::CheckSocialCenter);
}

void LoginSceneEntry::ShowAgreements(const OrvSdk::ORVAgreementSigningFile& file) {
    HOTFIX(ShowAgreements, file);
    // The url is copied, since the file is only a reference here and the click comes later.
    const auto openPage = [this](const OrvSdk::ORVAgreement& agreement) {
        return MessageBoxRequest::Callback(
            this, [url = agreement.url](const auto&) { WebViewManager::Instance()->OpenURL(url); });
    };
    MessageBoxRequest request = MessageBoxRequest::CreateDefault();
    request.Name = AgreementBox;
    request.IsCritical = true;
    // Reading an agreement must not close the box, so no click dismisses it and the confirm
    // handler has to do that by name.
    request.IsTouchOutsideCancelable = request.IsDismissAfterClick = false;
    request.TitleText = file.localizedTitle;
    request.ContentText = file.localizedCaption;
    request.SetOnCancelClick({this, [this](const auto&) { GetRuntime().Quit(); }});
    request.HasCancelButton = false;  // only the back key cancels
    request.NegativeText = file.agreements[0].localizedName;
    request.SetOnNegativeClick(openPage(file.agreements[0]));
    // Two types are asked for, but the file may hold just one; the third button then stays unused.
    if (file.agreements.size() > 1) {
        request.NeutralText = file.agreements[1].localizedName;
        request.SetOnNeutralClick(openPage(file.agreements[1]));
    }
    request.PositiveText = file.localizedAction;
    request.SetOnPositiveClick(
        {this, [this](const auto&) {
             // The state changes only when the SDK calls OnAgreementSigned, not with the click
             // itself.
             OrvSdkCross::Instance()->SignAgreementFile({this, &LoginSceneEntry::OnAgreementSigned});
             MessageBoxManager::Instance()->CancelByName(AgreementBox);
         }});
    MessageBoxManager::Instance()->Show(request);
}

void LoginSceneEntry::OnAgreementSigned() {
    HOTFIX(OnAgreementSigned);
    _loginState.Transit(LoginProcessState::CheckSocialCenter);
}

void LoginSceneEntry::OfferSocialCenter() {
    HOTFIX(OfferSocialCenter);
    // Only the first call in the life of this scene gets past here, even if a later test stops it.
    // A way that starts again after a pause therefore does not ask the player twice.
    if (std::exchange(_hasCheckSocial, true)) return;
    Debug::Log("On Check Social Center");
    SocialCenter& service = *SocialCenter::Instance();
    NewbieSystem* const newbieSystem = FindNewbieSystem();
    if (!newbieSystem || !service.IsEnable() || !service.CanAskLogin()) return;
    // Requested before the sign-in and whatever its outcome, so the flag records that the player
    // was asked, not that he accepted.
    newbieSystem->RequestFinishNewbie(int(NewbieFlag::HasAskGoogleSocial));
    service.SignIn();
}

void LoginSceneEntry::CheckFirstVideo() {
    HOTFIX(CheckFirstVideo);
    // Any value but 0 means that the film has been played to its end on this device.
    if (Engine::Service<Engine::StoredSettings>().Integer(PatchView::FirstVideoPrefsKey) != 0) {
        _loginState.Transit(LoginProcessState::ChangeScene);
        return;
    }
    const auto film = std::make_shared<MovieViewInitData>();
    film->movieFileId = FirstMovie;
    film->noCloseOnEnd = true;
    film->onVideoEnd = {this, &LoginSceneEntry::OnVideoEnd};
    // Has to come before Show: if the callback ran at once with a failure, a transition made
    // afterwards would overwrite its result, and the state would wait for a film that never
    // starts.
    _loginState.Transit(LoginProcessState::PlayFirstVideo);
    UIManager::Instance()->Show(UIName::MovieViewUI, film,
                                {this, [this](bool isOK, const auto&, auto) {
                                     // The stored key is left alone here, so a film that could not
                                     // be opened is tried again another time.
                                     if (!isOK) _loginState.Transit(LoginProcessState::OnFirstVideoFinish);
                                 }});
    audioPlayer->PlayAudioSingle();
}

void LoginSceneEntry::OnVideoEnd() {
    HOTFIX(OnVideoEnd);
    _loginState.Transit(LoginProcessState::OnFirstVideoFinish);
    auto& settings = Engine::Service<Engine::StoredSettings>();
    settings.Set(PatchView::FirstVideoPrefsKey, 1);
    settings.Save();
}

void LoginSceneEntry::DoTransitScene() {
    HOTFIX(DoTransitScene);
    const NewbieSystem* const newbieSystem = FindNewbieSystem();
    // The tables and the tutorial flags may arrive later than this state. Returning without a
    // transition makes OnFrame ask again.
    if (!SystemManager::Instance()->GetSubsystem(SubsystemType::TableSystem) || !newbieSystem ||
        !newbieSystem->HasNewbieFlags())
        return;
    GameApp::Instance()->ApplyPerformanceSetting();
    // Leaving the state before anything is started ensures that the next frame does not start it a
    // second time.
    _loginState.Transit(LoginProcessState::ChangeSceneComplete);
    const auto& startLesson = Engine::Service<NewbieChecks>().checkNewbieTeach;
    // The function may be unset. If it returns true, the lesson takes over and the main scene must
    // not be loaded as well; in the other cases the player goes there directly.
    if (startLesson && startLesson(NewbieSourceType::Scene, int(SceneType::LoginScene), 0)) {
        Debug::Log("新帳號 跑新手教學");
    } else {
        Debug::Log("非新帳號 轉場到MainScene");
        SceneManager::Instance()->LoadScene(SceneType::MainScene);
    }
}
