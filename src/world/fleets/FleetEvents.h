#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "events/bus/DeclareEvent.h"
#include "protocol/messages/Forward.h"

class Fleet;

/// The player has changed a preset, which is to be saved. The id is the team's.
EVENT(FleetEvent, (int)FleetID, (std::shared_ptr<Fleet>)FleetRef);

/// The stored fleets here are the server's, after it was asked to save one or to tell them.
EVENT(FleetsStoredEvent);

/// An editor of captains or ships has closed.
EVENT(EditFleetEvent, (std::shared_ptr<Fleet>)FleetRef);

/// The player has chosen the order in which ships are picked.
EVENT(FleetShipSelectSettingResultEvent, (int)SelectIndex);

/// One of the player's troops has set out.
EVENT(TroopAddedEvent, (int)TroopID);

/// One of the player's troops has changed, or all were loaded anew.
EVENT(TroopModifiedEvent);

/// One of the player's troops is no longer on the world map.
EVENT(TroopRemovedEvent, (int)TroopID);

/// The server has answered the order for a troop, for better or worse.
EVENT(CreateTroopFinishedEvent);

/// Comes in place of that when a rally has room for only so many ships.
EVENT(TroopMaxUnionArmySizeEvent, (int)FleetSize);

/// Who leads the troops of a march.
EVENT(TroopCaptainDetailEvent, (std::uint64_t)AreaObjectId,
      (std::vector<std::shared_ptr<Wire::AreaTroopCaptainInfo>>)CaptainList);
