/*
 * Answers each camera request for a building, space or area with a logged warning that names the
 * id. The camera stays put, and the unnamed parameters, the window among them, are ignored.
 */
#include "base/scene/MainSceneUtility.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"

void MainSceneUtility::MoveCameraToBuildingSpaceByBuildingId(int buildingId, bool, bool, UIName) {
    Debug::LogWarningFormat("The camera's way to building {0} is not built", buildingId);
}

void MainSceneUtility::MoveCameraToBuildingSpaceBySpaceId(int spaceId, bool, bool, UIName) {
    Debug::LogWarningFormat("The camera's way to space {0} is not built", spaceId);
}

void MainSceneUtility::MoveCameraToAreaByAreaID(int areaId) {
    Debug::LogWarningFormat("The camera's way to area {0} is not built", areaId);
}
