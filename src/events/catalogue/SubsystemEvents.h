#pragma once

#include "events/bus/DeclareEvent.h"

namespace Subsystems {

/// All subsystems of the scene are ready, also again after a new connection.
EVENT(OnAllSysteManagerReadyEvent, (double)loginTotalTime);

/// The player gave up waiting for the subsystems.
EVENT(OnSystemInitTooLong);

}  // namespace Subsystems
