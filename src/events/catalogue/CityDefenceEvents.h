#pragma once

#include <optional>

#include "events/bus/DeclareEvent.h"

/// The gate's ammunition changed.
EVENT(NotifyAmmoRefresh);

/// The gate captains or the battle priorities of the ship types changed, or a request about them was answered.
EVENT(NotifyBattlePriorityRefresh);

/// The gate changed.
EVENT(NotifyGateRefresh);

/// The defence towers changed. The first four are the model resources of the slots; Index, from 0, names the only slot
/// to redraw. Without it all are.
EVENT(NotifyTowerRefresh, (int)Tower1, (int)Tower2, (int)Tower3, (int)Tower4, (std::optional<int>)Index);

/// The power towers or their states changed.
EVENT(OnPowerTowerListUpdateEvent);
