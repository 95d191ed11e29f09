/*
 * Registers the component with the engine; the class has only fields.
 */
#include "services/audio/AudioPlayerToolbox.h"

ENGINE_COMPONENT(AudioPlayerToolbox);
