#include "world/fleets/FleetInitData.h"

#include "tables/world/WorldBuildingSettings.h"

namespace Utility::UI {

namespace {

int SizeOfPort() {
    const auto* const port = TableManager::WorldBuildingSettings::CapitalSetting();
    return port ? port->Size : 1;
}

}  // namespace

FleetJoinRallyInitData::FleetJoinRallyInitData(int rallyID, int x, int y, int maxRallySize, int joinRallySize)
    : FleetBattleInitData(UIType::JoinRally, ETroopType::eRALLY, 0, x, y, SizeOfPort(), true),
      RallyID(rallyID),
      MaxRallySize(maxRallySize),
      MaxJoinRallySize(joinRallySize) {}

}  // namespace Utility::UI
