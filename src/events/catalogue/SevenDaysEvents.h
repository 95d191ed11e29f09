#pragma once

#include "events/bus/DeclareEvent.h"

/// The seven-day event changed as a whole.
EVENT(SevenDaysRefreshAllEvent);

/// The reward of one task was collected.
EVENT(SevenDaysRefreshEventEvent, (int)EventId);

/// One treasure box was collected.
EVENT(SevenDaysRefreshGiftEvent, (int)GiftLevel);
