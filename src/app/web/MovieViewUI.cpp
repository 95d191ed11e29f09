/*
 * Plays a film with subtitles and timed sounds and tells the caller when it is over. OnShow starts
 * PlayMovie, which loads the MovieFile, asks whether the device supports it and prepares the
 * player. From then on the player's events take over: prepared starts playback, a frame updates
 * subtitle and sounds, and end or failure leads to Skip. EndMovie does the common cleaning up and
 * may be reached more than once for one film.
 */
#include "app/web/MovieViewUI.h"

#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/settings/StaticGameSetting.h"
#include "app/web/MovieFile.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "resources/loading/LoadManager.h"
#include "resources/media/VideoLoadManager.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/settings/GameConfig.h"
#include "tables/base/ResourcePathSettings.h"

using Newbie::Movie::MovieFile;

ENGINE_COMPONENT(MovieViewUI);

namespace {

/// For the device's answer, and again until the film is prepared.
constexpr double Patience = 3;  // seconds

// Ends when the condition holds or the time is up, without telling which, so callers test the
// condition again.
Engine::Wait UntilOrTooLate(const std::function<bool()>& isOver) {
    const Engine::FrameTime& time = Engine::Runtime::Current().Time();
    // The end is fixed now, while the time is read through a reference: begun at 12, the wait is
    // over once the clock passes 15.
    const auto isOverOrLate = [isOver, &time, end = time.now + Patience] { return isOver() || time.now > end; };
    return Engine::Until(isOverOrLate);
}

}  // namespace

void MovieViewUI::OnCreated() {
    HOTFIX(OnCreated);
    _videoPlayer->onPrepared.Add(this, &MovieViewUI::OnVideoPrepared);
    _videoPlayer->onFrame.Add(this, &MovieViewUI::OnFrameReady);
    _videoPlayer->onEnd.Add(this, [this](Engine::VideoPlayer&) { Skip(); });
    _videoPlayer->onFailed.Add(this, &MovieViewUI::OnErrorOccurred);
    UIRootHandler::OnCreated();
}

void MovieViewUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _subtitleView->Clear();
    Debug::Log("初始化MovieView");
    const auto* const data = Engine::DataAs<MovieViewInitData>(InitData());
    if (!data) {
        Debug::LogError("沒有Initialize Data");
        DestroyUI();
        return;
    }
    _noCloseOnEnd = data->noCloseOnEnd;
    _onVideoEnd = data->onVideoEnd;
    // No texture and black, so nothing of an earlier film shows until OnVideoPrepared sets both.
    _rawImage->SetTexture(nullptr);
    _rawImage->SetColor(Engine::Color::Black());
    Debug::LogFormat("預備開始播放動畫[{0}]", data->movieFileId);
    // Kept so that EndMovie can stop the preparation if the view is hidden early.
    _playTask = StartTask(PlayMovie(data->movieFileId));
}

Engine::Routine MovieViewUI::PlayMovie(std::int32_t movieId) {
    HOTFIX_ROUTINE(PlayMovie, movieId);
    // By the next frame OnShow has returned and _playTask is set.
    co_await Engine::NextFrame();
    // LoadMovie leaves its target untouched when it declines, so an earlier film would otherwise
    // be played again.
    _movieFile = nullptr;
    co_await LoadMovie(movieId, _movieFile);
    if (!_movieFile) {
        // Closes even with _noCloseOnEnd, unlike Skip: there is no last picture to leave standing.
        EndMovie();
        DestroyUI();
        co_return;
    }
    bool isSupported = false;
    co_await CheckFormat(isSupported);
    if (!isSupported) {
        Skip();
        co_return;
    }
    _skipButtonGo->GetObject().SetActive(_movieFile->canSkip);
    _listAudio.clear();
    // These pointers lead into _movieFile's own list and are valid only as long as that asset is
    // held.
    for (const auto& sound : _movieFile->audioEffect) _listAudio.push_back(&sound.Get());

    Debug::Log("緩衝處理開始");
    _videoPlayer->file = Utility::Resource::VideoLoadManager::Instance()->GetVideoFilePath(_movieFile->videoPath.Get());
    _videoPlayer->Prepare();
    const std::function<bool()> isPrepared = [this] { return _videoPlayer->IsPrepared(); };
    co_await UntilOrTooLate(isPrepared);
    // When it is prepared, OnVideoPrepared does the rest and this routine has nothing more to do.
    if (_videoPlayer->IsPrepared()) co_return;
    Debug::LogError("Prepare video player timeout");
    Skip();
}

// Leaves movie null if films are switched off, the quality is below Good, the index is unknown or
// the asset fails to load. The caller treats these alike; only the log tells them apart.
Engine::Routine MovieViewUI::LoadMovie(std::int32_t movieId, std::shared_ptr<MovieFile>& movie) {
    const auto* const setting = Utility::StaticGameSetting::Instance();
    if (!setting || !setting->DebugSetting().PlayVideo()) {
        Debug::Log("並未開啟播放影片");
        co_return;
    }
    if (GameConfig::CurrentQuality() < GameConfig::QuilityLevel::Good) {
        Debug::Log("手機太爛了");
        co_return;
    }
    const auto* const row = TableManager::AnimationResourcesSettings::Get(movieId);
    if (!row) {
        Debug::LogWarningFormat("錯誤的影片索引[{0}]", movieId);
        co_return;
    }
    const auto request = LoadManager::Instance()->LoadResource<MovieFile>(row->Path);
    co_await request;
    movie = request->LoadedAsset();
    if (!movie) Debug::LogErrorFormat("取索引[{0}]的影片失敗 => 路徑[{1}]", row->ID, row->Path);
}

Engine::Routine MovieViewUI::CheckFormat(bool& isSupported) {
    // The answer may still come when nobody waits for it any more.
    const auto answer = std::make_shared<std::optional<bool>>();
    OrvSdk::OrvSdkCross::Instance()->IsVideoSupported(_movieFile->videoPath,
                                                      {this, [answer](bool supported) { *answer = supported; }});
    Debug::Log("檢查影片格式");
    const std::function<bool()> isAnswered = [answer] { return answer->has_value(); };
    co_await UntilOrTooLate(isAnswered);
    if (!*answer) Debug::LogError("Check video format timeout");
    // No answer in time counts as unsupported, so the film is skipped rather than tried.
    isSupported = answer->value_or(false);
    if (isSupported) Debug::Log("檢查影片格式: OK");
}

void MovieViewUI::OnVideoPrepared(Engine::VideoPlayer& player) {
    HOTFIX(OnVideoPrepared, player);
    Debug::Log("緩衝處理完成!");
    // White shows the texture in its own colours; the black from OnShow would hide it.
    _rawImage->SetColor(Engine::Color::White());
    _rawImage->SetTexture(player.CurrentTexture());
    // OnFrameReady depends on these events, so they are switched on before the first picture
    // plays.
    player.sendFrames = true;
    Debug::Log("開始播放動畫");
    player.Play();
    _isPlaying = true;
}

void MovieViewUI::OnFrameReady(Engine::VideoPlayer& player, std::int64_t frame) {
    HOTFIX(OnFrameReady, player, frame);
    const auto time = float(player.Time());
    if (const auto* const line = _movieFile->GetSubtitleByFrame(time))
        _subtitleView->SetStringKey(line->content.Get());
    else
        _subtitleView->Clear();
    // Each sound is tested once per frame and leaves the list when played, so it sounds once.
    // Skipped frames lose none: with sounds at 1.0 and 1.2 and a frame at 1.3, both start now.
    std::erase_if(_listAudio, [time](const Newbie::Movie::AudioInfo* sound) {
        if (sound->second > time) return false;
        Utility::Audio::AudioManagerSoundEngine::Instance()->PlayUISound(sound->audioEffectId->AudioId());
        return true;
    });
}

void MovieViewUI::OnErrorOccurred(Engine::VideoPlayer& player, const std::string& message) {
    HOTFIX(OnErrorOccurred, player, message);
    Debug::LogError("[MovieViewUI]Error Message: " + message);
    Skip();
}

void MovieViewUI::OnFrame() {
    HOTFIX(OnFrame);
    // _isPlaying says the film should run, IsPlaying whether it does. If the player has halted in
    // between, it is started again.
    if (!_isPlaying || _videoPlayer->IsPlaying()) return;
    Debug::Log("MovieViewUI _videoPlayer continue play");
    _videoPlayer->Play();
}

void MovieViewUI::Skip() {
    HOTFIX(Skip);
    EndMovie();
    // With _noCloseOnEnd the view stays open on the last picture, and closing it is left to
    // others.
    if (!_noCloseOnEnd) DestroyUI();
}

void MovieViewUI::EndMovie() {
    HOTFIX(EndMovie);
    _playTask.Stop();
    // Cleared before the player stops, or OnFrame would take the stop for a halt and start the
    // film again.
    _isPlaying = false;
    _videoPlayer->Stop();  // the last picture stays
    // Taken out before the call, so the caller hears of the end once, although Skip and a later
    // OnHide both come through here.
    std::exchange(_onVideoEnd, {})();
}

void MovieViewUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    // Hiding the view in the middle of a film also counts as its end, so a waiting caller still
    // gets its callback.
    EndMovie();
    _rawImage->SetTexture(nullptr);
}
