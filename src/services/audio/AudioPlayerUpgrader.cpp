/*
 * Registers the component with the engine, with ClearAudioList as its operation.
 */
#include "services/audio/AudioPlayerUpgrader.h"

ENGINE_COMPONENT(AudioPlayerUpgrader);
ENGINE_OPERATION(AudioPlayerUpgrader, ClearAudioList);
