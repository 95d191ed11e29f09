#pragma once

#include "events/bus/DeclareEvent.h"

/// One of the player's troops is no longer on the world map.
EVENT(TroopRemovedEvent, (int)TroopID);
