#pragma once

#include "events/bus/DeclareEvent.h"

/// The player has unlocked an area of the home port.
EVENT(UnlockAreaEvent, (int)AreaId);

/// Other areas can be unlocked now.
EVENT(UnlockableAreaChangedEvent);
