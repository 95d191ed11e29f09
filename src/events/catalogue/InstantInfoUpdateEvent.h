#pragma once

#include "events/bus/DeclareEvent.h"

/// What the player gets as an instant compensation has changed or is asked for.
EVENT(InstantInfoUpdateEvent);
