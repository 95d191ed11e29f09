/*
 * Plays a film as a running clock, without decoding pictures. Prepare queues the loading,
 * FinishPreparing sets the film and its texture, and OnFrame moves the time on and reports frames
 * and the end. Callbacks may call back into the player, so its state is set before they are
 * raised.
 */
#include "engine/device/VideoPlayer.h"

#include <nlohmann/json.hpp>

#include "engine/assets/AssetReaders.h"
#include "engine/device/Files.h"
#include "engine/loop/LoadQueue.h"
#include "engine/loop/Runtime.h"
#include "engine/template/Operations.h"

namespace Engine {

namespace {

std::shared_ptr<VideoClip> ReadClip(std::string_view content) {
    auto clip = std::make_shared<VideoClip>();
    // With exceptions off, content that is no JSON gives a discarded value, which is no object, so
    // the defaults stay.
    const auto json = nlohmann::json::parse(content, nullptr, false);
    if (!json.is_object()) return clip;  // a real film
    clip->seconds = json.value("seconds", clip->seconds);
    clip->width = json.value("width", clip->width);
    clip->height = json.value("height", clip->height);
    clip->frameRate = json.value("frameRate", clip->frameRate);
    return clip;
}

std::shared_ptr<Asset> ReadClipAsset(const AssetFile& file) {
    return ReadClip(file.content);
}

[[maybe_unused]] const bool readsClips = AssetReaders::Add<VideoClip>({".mp4", ".webm"}, &ReadClipAsset);

}  // namespace

void VideoPlayer::Prepare() {
    Stop();
    // Stop has just raised _preparing, so an entry queued by an earlier Prepare finds another
    // number and does nothing.
    GetRuntime().Service<LoadQueue>().Add([self = Ref<VideoPlayer>(this), asked = _preparing] {
        if (self && self->_preparing == asked) self->FinishPreparing();
    });
}

void VideoPlayer::FinishPreparing() {
    try {
        _film = clip.Get() ? clip.Get() : ReadClip(MappedFile(file.Get()).Bytes());
    } catch (const std::exception& error) {
        _playing = false;
        onFailed.Raise(*this, error.what());
        return;
    }
    _texture = std::make_shared<Texture>(_film->width, _film->height);
    onPrepared.Raise(*this);
}

void VideoPlayer::Play() {
    if (!IsPrepared()) Prepare();
    if (_film && _time >= _film->seconds) _time = 0;
    // Set after Prepare, whose Stop clears it.
    _playing = true;
}

void VideoPlayer::Stop() {
    ++_preparing;
    _playing = false;
    _film = nullptr;
    _texture = nullptr;
    _time = 0;
    _frame = -1;
}

void VideoPlayer::OnFrame() {
    if (!IsPlaying()) return;
    const auto film = _film;
    _time = std::min(_time + GetRuntime().Time().realDelta, double(film->seconds));
    // At 25 frames a second, 0.5 s is frame 12. A long step skips numbers and reports only the
    // latest.
    if (const auto frame = std::int64_t(_time * film->frameRate); frame != _frame) {
        _frame = frame;
        if (sendFrames) onFrame.Raise(*this, frame);
    }
    // onFrame may have paused, stopped or replaced the film, so all of it is asked again.
    if (!IsPlaying() || _film != film || _time < film->seconds) return;
    _time = loop ? 0 : _time;
    _playing = loop;
    onEnd.Raise(*this);
}

ENGINE_COMPONENT(VideoPlayer);
ENGINE_OPERATION(VideoPlayer, Prepare);
ENGINE_OPERATION(VideoPlayer, Play);
ENGINE_OPERATION(VideoPlayer, Pause);
ENGINE_OPERATION(VideoPlayer, Stop);

}  // namespace Engine
