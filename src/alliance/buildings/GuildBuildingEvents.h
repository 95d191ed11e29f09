#pragma once

#include "events/bus/DeclareEvent.h"

/// A building of the player's alliance came, went or changed: read them again from GuildBuildingSystem.
EVENT(GuildBuildingInfoChangeEvent);
/// The same for the strategic bases.
EVENT(GuildBuildingSpaceInfoChangeEvent);
