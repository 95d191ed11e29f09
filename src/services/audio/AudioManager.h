/*
 * Keeps three independent mute flags, for music, effects and clicks, all off at the start. The
 * setters only store the value and send nothing to a sound engine, so a flag acts only where a
 * caller reads it.
 */
#pragma once

#include "core/singleton/Singleton.h"

namespace Utility::Audio {

/// The game's sounds, by kind.
class AudioManager : public Singleton<AudioManager> {
public:
    bool IsBackgroundMusicMute() const { return _isBackgroundMusicMute; }
    void SetBackgroundMusicMute(bool mute) { _isBackgroundMusicMute = mute; }
    bool IsEffectSoundMute() const { return _isEffectSoundMute; }
    void SetEffectSoundMute(bool mute) { _isEffectSoundMute = mute; }
    bool IsClickSoundMute() const { return _isClickSoundMute; }
    void SetClickSoundMute(bool mute) { _isClickSoundMute = mute; }

private:
    bool _isBackgroundMusicMute = false;
    bool _isEffectSoundMute = false;
    bool _isClickSoundMute = false;
};

}  // namespace Utility::Audio
