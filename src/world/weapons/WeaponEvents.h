#pragma once

#include "events/bus/DeclareEvent.h"

/// The war weapons were loaded, or the cool-down of one has changed.
EVENT(WarWeaponInfoChangedEvent);

EVENT(WeaponResistanceChangedEvent);
