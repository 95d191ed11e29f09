#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/device/VideoPlayer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/windows/UIRootHandler.h"

namespace Newbie::Movie {
struct AudioInfo;
class MovieFile;
}  // namespace Newbie::Movie

/// Which film is to be shown.
struct MovieViewInitData : Engine::Data {
    std::int32_t movieFileId = 0;         ///< of the AnimationResources table
    Engine::Callback<void()> onVideoEnd;  ///< called once, however the film ends
    bool noCloseOnEnd = false;
};

/// Plays one of the game's films with its subtitles and sounds. A device that is too weak for films goes on at once.
class MovieViewUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;
    void OnCreated() override;
    void OnFrame() override;

    /// Ends the film.
    void Skip();

private:
    Engine::Routine PlayMovie(std::int32_t movieId);
    /// Null, with a line in the log, when the film is not to be played or is missing.
    Engine::Routine LoadMovie(std::int32_t movieId, std::shared_ptr<Newbie::Movie::MovieFile>& movie);
    Engine::Routine CheckFormat(bool& isSupported);
    void EndMovie();

    void OnVideoPrepared(Engine::VideoPlayer& player);
    void OnFrameReady(Engine::VideoPlayer& player, std::int64_t frame);
    void OnErrorOccurred(Engine::VideoPlayer& player, const std::string& message);

    Engine::Field<Engine::Button> _skipButtonGo{this, "_skipButtonGo", &MovieViewUI::Skip};
    Engine::Field<Engine::VideoPlayer> _videoPlayer{this, "_videoPlayer"};
    Engine::Field<Engine::RawImage> _rawImage{this, "_rawImage"};
    Engine::Field<LanguageSwitcher> _subtitleView{this, "_subtitleView"};

    std::shared_ptr<Newbie::Movie::MovieFile> _movieFile;
    std::vector<const Newbie::Movie::AudioInfo*> _listAudio;  ///< sounds of the film that are still to come
    Engine::Callback<void()> _onVideoEnd;                     ///< until the film has ended
    bool _noCloseOnEnd = false;
    bool _isPlaying = false;
    Engine::RoutineHandle _playTask;
};
