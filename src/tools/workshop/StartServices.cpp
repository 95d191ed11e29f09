/*
 * Creates the time manager, marks the application as initialized for the timers, and readies the
 * sound engine, whose slower part runs on as a routine.
 */
#include "tools/workshop/StartServices.h"

#include "engine/loop/Routine.h"
#include "events/component/ITimers.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/time/TimeManager.h"

void StartServices() {
    Utility::Time::TimeManager::Instance();
    Engine::Service<TimerSource>().isApplicationInitialized = true;
    auto& sounds = *Utility::Audio::AudioManagerSoundEngine::Instance();
    sounds.Initialize();
    // Skipped once the engine is ready, so a later call does not start it over.
    if (!sounds.IsEngineReady()) sounds.StartRoutine(sounds.InitSoundEngine());
}
