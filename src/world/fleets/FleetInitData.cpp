/*
 * Describes the joining of a rally: the destination is 0 because RallyID names the goal, and the
 * size is that of a capital.
 */
#include "world/fleets/FleetInitData.h"

#include "tables/world/WorldBuildingSettings.h"

namespace Utility::UI {

FleetJoinRallyInitData::FleetJoinRallyInitData(int rallyID, int x, int y, int maxRallySize, int joinRallySize)
    : FleetBattleInitData(UIType::JoinRally, ETroopType::eRALLY, 0, x, y,
                          TableManager::WorldBuildingSettings::CapitalSize(), true),
      RallyID(rallyID),
      MaxRallySize(maxRallySize),
      MaxJoinRallySize(joinRallySize) {}

}  // namespace Utility::UI
