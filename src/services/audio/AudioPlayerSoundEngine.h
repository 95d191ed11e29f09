#pragma once

#include <cstdint>

#include "engine/object/Component.h"

namespace Utility::Audio {

/// Plays the sounds that are configured on it. There is no sound engine yet, so it keeps silent.
class AudioPlayerSoundEngine : public Engine::Component {
public:
    /// The first sound.
    void PlayAudioSingle() {}
    /// Any event.
    void PlayAudioById(std::uint32_t) {}
};

}  // namespace Utility::Audio
