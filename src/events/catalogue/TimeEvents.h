#pragma once

#include "events/bus/DeclareEvent.h"

/// A new day has begun on the server's UTC clock.
EVENT(PassDayEvent);
