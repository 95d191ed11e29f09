#pragma once

#include "events/bus/DeclareEvent.h"

/// Whatever covers the screen switches the main HUD off, and on again afterwards. Always sent at once.
EVENT(MainUIActiveEvent, (bool)Active);

/// Fades the main HUD to this opacity, over so many seconds.
EVENT(MainUIFadeEvent, (float)Alpha, (float)Duration);
