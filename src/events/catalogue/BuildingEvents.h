#pragma once

#include "base/BuildingTypes.h"
#include "events/bus/DeclareEvent.h"

/// All building spaces were loaded. The map is the building subsystem's own and goes on changing.
EVENT(OnReceiveSpaceInfo, (std::shared_ptr<const BuildingSpaceInfos>)SpaceInfos);

/// One building space changed.
EVENT(OnSpaceInfoChanged, (std::shared_ptr<BuildingSpaceInfo>)SpaceInfo, (BuildingAction)Action);

/// The ships that move along the paths of the home base may set out.
EVENT_MADE_BY(Generate, OnWinidingSystemInitialized);
