#include "views/tiles/DistanceFromPort.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "player/system/PlayerSystem.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/WorldSceneUtility.h"

std::string DistanceFromPort(const WorldMapPosition& place, int size) {
    const auto* const capital = TableManager::WorldBuildingSettings::CapitalSetting();
    const WorldMapPosition home = NeedSubsystem<PlayerSystem>().PlayerPosition().Value();
    return ORVUtility::DistanceString(
        WorldSceneUtility::WorldMapIndexToVector2(home.x, home.y, capital ? capital->Size : 1),
        WorldSceneUtility::WorldMapIndexToVector2(place.x, place.y, size));
}
