/*
 * Turns both squares into map points from their coordinates and side lengths, then has ORVUtility
 * write the distance between them. The player subsystem must exist, since its result is used
 * without a check.
 */
#include "views/tiles/DistanceFromPort.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "player/system/PlayerSystem.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/WorldSceneUtility.h"

std::string DistanceFromPort(const WorldMapPosition& place, int size) {
    const WorldMapPosition home = NeedSubsystem<PlayerSystem>().PlayerPosition().Value();
    return ORVUtility::DistanceString(
        WorldSceneUtility::WorldMapIndexToVector2(home.x, home.y, TableManager::WorldBuildingSettings::CapitalSize()),
        WorldSceneUtility::WorldMapIndexToVector2(place.x, place.y, size));
}
