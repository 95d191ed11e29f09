#pragma once

#include <memory>
#include <string>

#include "engine/object/Callback.h"
#include "engine/render/Texture.h"
#include "engine/template/Field.h"

namespace Engine {

/// A film that data refers to.
class VideoClip : public Asset {
public:
    float seconds = 1;
    int width = 1280, height = 720;
    float frameRate = 30;
};

/// Plays a film: it is prepared, plays, and is over or fails, as each of the events tells. There are no pictures: the
/// texture has the film's size and no pixels.
///
/// A film file (or the asset of a clip) may describe itself as JSON, {"seconds": 12, "width": 1920, "height": 1080,
/// "frameRate": 25}; real films count as one with the defaults of VideoClip.
class VideoPlayer : public Component {
public:
    Field<std::shared_ptr<VideoClip>> clip{this, "clip"};
    /// The path of the film's file. Used when there is no clip.
    Field<std::string> file{this, "file"};
    Field<bool> loop{this, "loop"};
    /// Frames are reported only on request.
    Field<bool> sendFrames{this, "sendFrames"};

    /// Gets ready to play; ends with onPrepared or onFailed in a later frame.
    void Prepare();
    bool IsPrepared() const { return _film != nullptr; }
    /// Goes on where it paused. Prepares first when needed.
    void Play();
    void Pause() { _playing = false; }
    /// Back to the beginning, and no longer prepared.
    void Stop();
    bool IsPlaying() const { return _playing && IsPrepared(); }

    /// Seconds since the film's beginning, up to its end.
    double Time() const { return _time; }
    /// The picture shown now; null until the film is prepared.
    const std::shared_ptr<Texture>& CurrentTexture() const { return _texture; }

    void EnableAudioTrack(int track, bool enabled) {
        _silentTracks = enabled ? _silentTracks & ~(1u << track) : _silentTracks | 1u << track;
    }

    CallbackList<VideoPlayer&> onPrepared;
    /// With the number of the frame shown.
    CallbackList<VideoPlayer&, std::int64_t> onFrame;
    /// The film has reached its end; one that loops begins again.
    CallbackList<VideoPlayer&> onEnd;
    CallbackList<VideoPlayer&, const std::string&> onFailed;

    void OnFrame() override;
    void OnDisabled() override { Pause(); }

private:
    void FinishPreparing();

    std::shared_ptr<const VideoClip> _film;
    std::shared_ptr<Texture> _texture;
    double _time = 0;
    std::int64_t _frame = -1;
    bool _playing = false;
    int _preparing = 0;  ///< counts the calls, so that a stopped one is told from the latest
    std::uint32_t _silentTracks = 0;
};

}  // namespace Engine
