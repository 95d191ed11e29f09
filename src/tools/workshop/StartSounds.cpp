/*
 * Readies the sound engine alone, starting its routine unless the engine is ready already.
 */
#include "tools/workshop/StartSounds.h"

#include "engine/loop/Routine.h"
#include "services/audio/AudioManagerSoundEngine.h"

void StartSounds() {
    auto& sounds = *Utility::Audio::AudioManagerSoundEngine::Instance();
    sounds.Initialize();
    if (!sounds.IsEngineReady()) sounds.StartRoutine(sounds.InitSoundEngine());
}
