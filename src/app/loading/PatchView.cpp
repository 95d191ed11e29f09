/*
 * Covers the screen with a picture while a scene change or another routine runs, and uncovers it
 * afterwards by fading. The patch manager starts the processes here as routines, while OnFrame
 * drives the film and the progress bar beside them. The two sides meet in shared state: the fading
 * flags keep the bar hidden, _fillUpText tells the closing process to fill the bar first, and the
 * film's state tells PlayFirstVideo when to stop waiting.
 */
#include "app/loading/PatchView.h"

#include "app/CommonNames.h"
#include "app/web/WebViewManager.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/device/Random.h"
#include "engine/device/StoredSettings.h"
#include "engine/motion/Tween.h"
#include "engine/script/Hotfix.h"
#include "resources/loading/LoadManager.h"
#include "resources/patch/PatchManager.h"
#include "services/input/LocalPmCmdEvent.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/player/NotificationSettings.h"

using Utility::Resource::PatchManager;

ENGINE_COMPONENT(PatchView);

namespace {

constexpr double VideoPatience = 10;  // seconds until a film must have begun

/// Without a picture the template's own scene is seen.
void ShowPicture(Engine::RawImage& image, const std::shared_ptr<Engine::Texture>& picture) {
    image.SetTexture(picture);
    image.SetEnabled(picture != nullptr);
}

void ShowIn(const PatchView& view, UISortingLayer layer) {
    view.Get<Engine::Canvas>()->sortingLayerName = std::string(Core::EnumName(layer));
}

}  // namespace

PatchView::PatchView() {
    sortingLayer = UISortingLayer::LoadingView;
    dontDestroy = true;
}

void PatchView::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    ShowBar(false);
    splash->SetActive(false);
    // This also switches the view off, so it stays unseen until the first cover.
    PatchManager::Instance()->SetPatchView(*this);
    // The command forgets that the film was seen, so that the next change from the login to the
    // main scene plays it again.
    RegisterListenerWithTag<LocalPmCmdEvent>(
        [] {
            auto& settings = Engine::Service<Engine::StoredSettings>();
            settings.Remove(FirstVideoPrefsKey);
            settings.Save();
        },
        std::string("clearfirstvideoflag"));
    videoPlayer->onFailed.Add(this, &PatchView::OnVideoFailed);
}

void PatchView::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    // Left set, a flag would make OnFrame hide the bar for good, since the routine that clears it
    // no longer runs.
    _isFadingIn = _isFadingOut = false;  // what was under way has ended with the view
    if (videoPlayer) StopVideo();
}

void PatchView::OnFrame() {
    HOTFIX(OnFrame);
    RunVideo();
    if (IsFading())
        ShowBar(false);
    else
        ShowProgress();
}

void PatchView::OnLoginUIClick() {
    HOTFIX(OnLoginUIClick);
    // HidePatchView leaves the view on after the first change, so it is switched off here, at the
    // player's wish.
    IsRequestLoginUI = true;
    videoRawImage->SetEnabled(false);
    videoRawImage->SetTexture(nullptr);
    GetObject().SetActive(false);
}

void PatchView::OnHelpClick() {
    HOTFIX(OnHelpClick);
    if (const std::string url = ORVUtility::GetHelpURL(); !url.empty()) WebViewManager::Instance()->OpenURL(url);
}

void PatchView::SetBackLoginBtnVisible(bool visible) {
    HOTFIX(SetBackLoginBtnVisible, visible);
    backLogin->SetActive(false);
}

// What happens during a change.

Engine::Routine PatchView::StartBeginProcess(SceneType from, SceneType to, SceneBundle bundle) {
    HOTFIX_ROUTINE(StartBeginProcess, from, to, bundle);
    _from = from;
    _to = to;
    // A text left from an earlier change would make StartCloseProcess fill the bar for work that
    // was not done.
    _fillUpText = {};
    Debug::LogFormat("Begin Patch View Process {0} => {1}", from, to);
    _tempTargetPercentage = Engine::Service<Engine::Random>().Between(60, 75);
    // The bar is not emptied here but by the first progress shown for a scene's initialisation,
    // through ResetBarOnce.
    _initSceneResetFirst = true;

    const bool isFirst = from == SceneType::InitialScene && to == SceneType::LoginScene;
    ShowLoadingEvent.Raise(!isFirst);
    _isFadingIn = true;
    // Counted before the first wait, so that a closing process still under way sees the new cover
    // and does not hide it.
    ++_covers;
    HidePictures();
    // The default picture is at hand without loading, so the first cover can begin at once.
    if (isFirst)
        ShowPicture(*bgImage, defualtBg);
    else
        co_await LoadBackground();
    co_await Cover();
    // The film's image goes only when the picture has faded in completely; until then it may still
    // be seen.
    videoRawImage->SetEnabled(false);
    videoPlayer->GetObject().SetActive(false);
    _isFadingIn = false;
}

Engine::Routine PatchView::StartCloseProcess(SceneType from, SceneType to, SceneBundle bundle) {
    HOTFIX_ROUTINE(StartCloseProcess, from, to, bundle);
    // ShowProgress sets the text when loading or initialising calls for a full bar. The view is
    // not uncovered until the bar has got there.
    if (!_fillUpText.empty()) co_await Engine::Until([this] { return FillUp(); });
    ShowBar(false);
    SetBackLoginBtnVisible(false);
    if (from == SceneType::InitialScene && to == SceneType::LoginScene) {
        // Cleared for each splash, so that an earlier click does not let the login window through.
        IsRequestLoginUI = false;
        splash->SetActive(true);
        ShowIn(*this, UISortingLayer::Animation);  // below the sign that the game waits for the server
    } else {
        const bool hasSeenVideo = Engine::Service<Engine::StoredSettings>().Integer(FirstVideoPrefsKey) != 0;
        if (from == SceneType::LoginScene && to == SceneType::MainScene && !hasSeenVideo)
            co_await PlayFirstVideo();
        else
            co_await Uncover();
        videoPlayer->GetObject().SetActive(false);
    }
    _fillUpText = {};
    _isFadingOut = false;
}

// The routine starts only when the cover is complete, and the uncovering only when the routine has
// ended. _from and _to are left alone, so any progress shown meanwhile follows the last scene
// change.
Engine::Routine PatchView::StartTaskProcess(Engine::Routine routine) {
    _isFadingIn = true;
    ++_covers;
    ShowBar(false);
    videoRawImage->SetEnabled(false);
    HidePictures();
    co_await LoadBackground();
    co_await Cover();
    _isFadingIn = false;
    co_await std::move(routine);
    co_await Uncover();
    _isFadingOut = false;
}

// The pictures.

void PatchView::HidePictures() {
    HOTFIX(HidePictures);
    ShowIn(*this, UISortingLayer::LoadingView);
    SetBackLoginBtnVisible(false);
    splash->SetActive(false);
    uiCanvasGroup->SetAlpha(0);
    bgCanvasGroup->SetAlpha(0);
    // Leaving Video makes RunVideo return early, so an unfinished film is no longer advanced.
    _showType.Transit(ShowType::Image);
}

Engine::Routine PatchView::Cover() {
    HOTFIX_ROUTINE(Cover);
    // Both fades take equally long, so waiting for the second is enough.
    Engine::FadeTo(*uiCanvasGroup, 1, _fadeTime);
    const Engine::Tween fade = Engine::FadeTo(*bgCanvasGroup, 1, _fadeTime);
    co_await fade;
}

Engine::Routine PatchView::Uncover() {
    HOTFIX_ROUTINE(Uncover);
    _isFadingOut = true;
    StopVideo();
    videoRawImage->SetEnabled(false);
    // Both start fully opaque, whatever an interrupted fade has left behind.
    uiCanvasGroup->SetAlpha(1);
    bgCanvasGroup->SetAlpha(1);
    Engine::FadeTo(*uiCanvasGroup, 0, _fadeTime);
    const Engine::Tween fade = Engine::FadeTo(*bgCanvasGroup, 0, _fadeTime);
    co_await fade;
}

/// One of the pictures in use, by chance.
Engine::Routine PatchView::LoadBackground() {
    HOTFIX_ROUTINE(LoadBackground);
    std::vector<const TableManager::PatchViewBGSetting*> pictures;
    for (const auto& picture : TableManager::PatchViewBGSettings::GetAll())
        if (picture.Use) pictures.push_back(&picture);

    std::shared_ptr<Engine::Texture> background;
    if (!pictures.empty()) {
        // The upper bound must be excluded here: with 3 pictures the choices are 0, 1 and 2.
        const int choice = Engine::Service<Engine::Random>().Between(0, int(pictures.size()));
        if (const auto* const icon = pictures[std::size_t(choice)]->IconResouce()) {
            const auto request = LoadManager::Instance()->LoadResource<Engine::Texture>(icon->Path);
            co_await request;
            background = request->LoadedAsset();
        }
    }
    // The default picture stands in when no setting is in use, the icon has no entry or loading
    // gives nothing.
    ShowPicture(*bgImage, background ? background : defualtBg.Get());
}

// The film.

void PatchView::RunVideo() {
    // Moves the film from Preparing through Playing to Finished, one step per frame at most. It
    // runs from OnFrame, so the film advances only while the view gets its frames.
    HOTFIX(RunVideo);
    if (_showType.Tick() != ShowType::Video) return;
    if (_showType.Entering()) {
        videoPlayer->EnableAudioTrack(0, true);
        videoPlayer->Prepare();
    }
    switch (_videoProcess.Tick()) {
        case VideoProcess::Preparing:
            if (!videoPlayer->IsPrepared()) break;
            // The picture is kept until the film is ready and then made transparent, so that it
            // does not cover the film.
            bgCanvasGroup->SetAlpha(0);
            videoRawImage->SetEnabled(true);
            videoRawImage->SetTexture(videoPlayer->CurrentTexture());
            videoRawImage->SetColor(Engine::Color::White());
            videoPlayer->Play();
            _videoProcess.Transit(VideoProcess::Playing);
            break;
        case VideoProcess::Playing:
            if (videoPlayer->IsPlaying()) {
                videoRawImage->SetTexture(videoPlayer->CurrentTexture());
                break;
            }
            _videoProcess.Transit(VideoProcess::Finished);
            // Black again instead of the film's last image, until PlayFirstVideo switches the
            // image off.
            videoRawImage->SetTexture(blockSprite);
            videoRawImage->SetColor(Engine::Color::Black());
            break;
        case VideoProcess::Finished:
            break;
    }
}

// Shows black, sets the film going and waits for RunVideo to finish it. The time limit counts only
// while preparing: asked for at second 100, a film not begun after second 110 is given up, but one
// that began at 109 plays to its end.
Engine::Routine PatchView::PlayFirstVideo() {
    HOTFIX_ROUTINE(PlayFirstVideo);
    videoPlayer->GetObject().SetActive(true);
    videoPlayer->clip = firstLoginVideo.Get();
    videoPlayer->loop = false;
    videoRawImage->SetEnabled(true);
    videoRawImage->SetTexture(blockSprite);
    videoRawImage->SetColor(Engine::Color::Black());
    uiCanvasGroup->SetAlpha(1);
    bgCanvasGroup->SetAlpha(1);
    // Without this a Finished left from an earlier film would end the wait below at once.
    _videoProcess.Init();
    _showType.Transit(ShowType::Video);

    const double giveUpAt = GetRuntime().Time().realNow + VideoPatience;
    co_await Engine::Until([this, giveUpAt] {
        const VideoProcess process = _videoProcess.Current();
        return process == VideoProcess::Finished ||
               (process == VideoProcess::Preparing && GetRuntime().Time().realNow > giveUpAt);
    });
    // A film that never began is shown another time.
    if (_videoProcess.Previous() == VideoProcess::Playing) {
        auto& settings = Engine::Service<Engine::StoredSettings>();
        settings.Set(FirstVideoPrefsKey, 1);
        settings.Save();
    }
    videoRawImage->SetEnabled(false);
}

void PatchView::StopVideo() {
    HOTFIX(StopVideo);
    videoPlayer->Stop();
    videoPlayer->clip = nullptr;
    videoPlayer->loop = false;
}

void PatchView::OnVideoFailed(Engine::VideoPlayer& player, const std::string& error) {
    HOTFIX(OnVideoFailed, player, error);
    Debug::LogError(error);
    // Only needed before the film begins. While it plays, RunVideo notices by itself that the
    // player has stopped.
    if (_videoProcess.Current() == VideoProcess::Preparing) _videoProcess.Transit(VideoProcess::Finished);
}
