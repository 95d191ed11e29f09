#pragma once

#include "events/bus/DeclareEvent.h"

namespace Tidemoot {

/// The sign-in to the community app was answered.
EVENT(OnTidemootInitializedEvent, (bool)IsSuccess);

/// The entrance to the community app may be shown, or no longer.
EVENT(OnTidemootEntranceEvent, (bool)State);

/// Whether there is unread news may have changed.
EVENT(OnTidemootRedDotUpdatedEvent);

}  // namespace Tidemoot
