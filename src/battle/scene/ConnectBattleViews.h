#pragma once

namespace GameLogic {

/// Lets the client's battles reach the load manager and the effect manager; see BattleViewSources.
void ConnectBattleViews();

}  // namespace GameLogic
