#pragma once

#include <cstdint>
#include <memory>

#include "events/bus/DeclareEvent.h"

class March;

EVENT(MarchAddEvent, (std::shared_ptr<March>)MarchInst);
/// A known march has news.
EVENT(MarchUpdateEvent, (std::shared_ptr<March>)MarchInst);
EVENT(MarchDeleteEvent, (std::uint64_t)MarchID);
EVENT(MarchDeleteAllEvent);

/// The camera shall follow a troop of the player, which has this part of its way behind it, from 0 to 1.
EVENT(MarchFollowEvent, (int)TroopID, (float)TroopPercent);

/// The panel of a march has closed.
EVENT(TroopFocusUICloseEvent);
/// It shall close, since the camera no longer follows the march.
EVENT(CloseTroopFocusUIEvent);
