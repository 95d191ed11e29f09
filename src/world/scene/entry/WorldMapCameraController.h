#pragma once

#include "render/camera/CameraControllerBase.h"

struct WorldMapPosition;

/// The camera over the world map, where a tile is one unit wide. Places given by a tile and a number of tiles mean the
/// middle of that square, whose lowest corner the tile is.
class WorldMapCameraController : public CameraControllerBase {
public:
    Engine::Field<float> oceanPlaneY{this, "oceanPlaneY"};  ///< the height of the sea

    /// What it looks at.
    Engine::Vector3 CameraForwardHitSeaLevelPosition() const;
    Engine::Vector3 GetPositionOnOceanFromScreenPosition(Engine::Vector2 screenPosition) const;
    /// Where the camera must be, at this height, to see the target at this point of its view.
    Engine::Vector3 GetCameraByViewPortPoint(Engine::Vector3 target, Engine::Vector2 viewPortPoint, float y) const;

    void MoveWorldPositionToCenter(const WorldMapPosition& position, int areaSize);
    /// May leave the box, so that tiles at the edge of the map come to the middle too.
    void MoveWorldPositionToCenterSmoothly(const WorldMapPosition& position, int areaSize);
    /// To a quarter of the screen's width, beside a window.
    void MoveWorldPositionToLeft(const WorldMapPosition& position, int areaSize);
};
