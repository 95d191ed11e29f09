/*
 * Entering the state plays its configured sounds through the player's static PlayAudio and keeps
 * the keys of those that leaving must stop.
 */
#include "services/audio/AnimatorSoundEngineState.h"

#include <utility>

#include "services/audio/AudioManagerSoundEngine.h"

using Utility::Audio::AudioManagerSoundEngine;
using Utility::Audio::AudioPlayerSoundEngine;

ENGINE_COMPONENT(AnimatorSoundEngineState);

void AnimatorSoundEngineState::OnStateEntered(Engine::Animator&) {
    // Stops what an earlier entry left behind, before new keys join the list.
    StopSounds();
    for (const auto& sound : onEnterEvents) {
        if (!sound->playOnEnable) continue;
        const std::int32_t key = AudioPlayerSoundEngine::PlayAudio(*sound, &GetObject());
        if (sound->stopOnDisable) _stopAudioIds.push_back(key);
    }
}

void AnimatorSoundEngineState::OnStateLeft(Engine::Animator&) {
    StopSounds();
}

void AnimatorSoundEngineState::StopSounds() {
    auto* const manager = AudioManagerSoundEngine::Instance();
    // The swap empties the list first, so no key is stopped twice.
    for (const std::int32_t key : std::exchange(_stopAudioIds, {}))
        if (manager) manager->StopEffectSound(key);
}
