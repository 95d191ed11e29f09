#pragma once

#include <cstdint>

#include "core/log/Debug.h"
#include "core/singleton/Singleton.h"
#include "engine/loop/Routine.h"

namespace Utility::Audio {

/// The sounds of the game. There is no sound engine yet, so it keeps silent.
class AudioManagerSoundEngine : public Singleton<AudioManagerSoundEngine> {
public:
    void Initialize() {}
    /// Ends when sounds can be played, or when there is no sound engine.
    Engine::Routine InitSoundEngine() { co_return; }
    void PlayUISound([[maybe_unused]] std::uint32_t id) {
        CommonUtility::Debug::LogError("AudioManager is not ready !!", Log::LogTagEx::Audio);
    }
};

}  // namespace Utility::Audio
