#pragma once

#include "render/camera/CameraControllerBase.h"

/// The camera over the world map. Only what others ask of it is built yet.
class WorldMapCameraController : public CameraControllerBase {
public:
    Engine::Vector3 CameraForwardHitSeaLevelPosition() const { return GetCameraForwordAtY(0); }
};
