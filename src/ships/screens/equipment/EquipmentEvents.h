#pragma once

#include "events/bus/DeclareEvent.h"

// Between the widgets of the equipment screen.

/// The level of the ships on show.
EVENT(EquipmentChangPageEvent, (int)PageNumber);

/// Taps on slots now take parts off, or no longer do.
EVENT(EquipmentIsClickRemoveEvent, (bool)IsRemoving);

/// A slot was chosen. The part's id is 0 for an empty one.
EVENT(SlotSelectedEvent, (int)UniqueId, (int)SlotIndex);
