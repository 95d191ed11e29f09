#pragma once

#include "ui/UIName.h"

/// Moves the camera of the home port. Its scene is not built yet, and the log says so.
struct MainSceneUtility {
    // The window opens once the camera is there.
    static void MoveCameraToBuildingSpaceByBuildingId(int buildingId, bool focus, bool smoothly, UIName window);
    static void MoveCameraToBuildingSpaceBySpaceId(int spaceId, bool focus, bool smoothly, UIName window);
    static void MoveCameraToAreaByAreaID(int areaId);
};
