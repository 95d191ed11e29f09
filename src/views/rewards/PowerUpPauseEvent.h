#pragma once

#include "events/bus/DeclareEvent.h"

/// The effect for a rise of the player's power must rest, or may be seen again; see PowerUpVFX.
EVENT(PowerUpPauseEvent, (bool)Pause);
