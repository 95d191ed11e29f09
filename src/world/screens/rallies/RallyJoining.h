#pragma once

class RallyItemInfo;

/// Leads to the fleet window to join a rally, whose leader has his port at this place. A player who cannot join is told
/// why not.
void ChooseFleetForRally(const RallyItemInfo& rally, int x, int y);
