#pragma once

#include <vector>

#include "engine/motion/StateBehaviour.h"
#include "services/audio/AudioPlayerSoundEngine.h"

/// Plays sounds when an animator enters a certain state. Those with `stopOnDisable` end with it.
class AnimatorSoundEngineState : public Engine::StateBehaviour {
public:
    /// Only those with `playOnEnable`.
    Engine::FieldList<Utility::Audio::AudioPlayerSoundEngine::AudioPlayData> onEnterEvents{this, "onEnterEvents"};

    void OnStateEntered(Engine::Animator& animator) override;
    void OnStateLeft(Engine::Animator& animator) override;

private:
    void StopSounds();

    std::vector<std::int32_t> _stopAudioIds;  ///< keys
};
