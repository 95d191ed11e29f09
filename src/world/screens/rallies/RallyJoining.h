#pragma once

#include <memory>

#include "protocol/messages/Forward.h"

class RallyItemInfo;

/// As it stands now. Null when it no longer gathers, of which the player is told.
std::shared_ptr<Wire::RallyInfo> FindGatheringRally(int id);

/// Leads to the fleet window to join a rally, whose leader has his port at this place. A player who cannot join is told
/// why not.
void ChooseFleetForRally(const RallyItemInfo& rally, int x, int y);
