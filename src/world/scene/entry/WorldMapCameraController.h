#pragma once

#include "render/camera/CameraControllerBase.h"

class MoveWorldCameraToEvent;
class MoveWorldCameraToPositionLeft;
class WorldMapCameraShakeEvent;
struct WorldMapPosition;

/// The camera over the world map, where a tile is one unit wide. Places given by a tile and a number of tiles mean the
/// middle of that square, whose lowest corner the tile is.
///
/// It obeys the events that ask for a place or a shake, and tells of its moves with WorldMapCameraMoveEvent. If the
/// player wants it so, the main HUD fades while he drags the map, and comes back once the camera has come to rest.
class WorldMapCameraController : public CameraControllerBase {
public:
    Engine::Field<float> oceanPlaneY{this, "oceanPlaneY"};  ///< the height of the sea
    // How the HUD fades.
    /// So far the camera goes from where the drag began before the HUD does.
    Engine::Field<float> fingerStartDistance{this, "fingerStartDistance", 10};
    Engine::Field<float> fingerFadeOutSeconds{this, "fingerFadeOutSeconds", 0.5f};
    Engine::Field<float> fingerFadeInSeconds{this, "fingerFadeInSeconds", 1.2f};
    // Before it comes back the camera rests for these two together.
    Engine::Field<float> fingerStopSeconds{this, "fingerStopSeconds", 0.2f};
    Engine::Field<float> fingerDelayFadeInSeconds{this, "fingerDelayFadeInSeconds", 0.3f};
    // Of a shake that says nothing else.
    Engine::Field<float> defaultShakeStrength{this, "defaultShakeStrength"};
    Engine::Field<float> defaultShakeDuration{this, "defaultShakeDuration"};  ///< in seconds
    Engine::Field<int> defaultShakeVibrato{this, "defaultShakeVibrato"};      ///< swings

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

    void ShakeCamera(std::optional<float> duration, std::optional<float> strength, std::optional<int> vibrato);
    /// Also closes the panel of the march that it followed.
    void CancelFollowTarget() override;

    void OnStart() override;
    void OnFrame() override;

protected:
    void OnFingerSet(const Engine::FingerPtr& finger) override;
    void OnOverNotifyThreshold() override;

private:
    void OnMoveCameraTo(const MoveWorldCameraToEvent& event);
    void OnMoveCameraToLeft(const MoveWorldCameraToPositionLeft& event);
    void OnShakeCamera(const WorldMapCameraShakeEvent& event);

    void FadeOutFarFromStart();
    void FadeInAfterRest();

    float _cameraTimeStamp = 0;  ///< seconds at rest, up to fingerStopSeconds
    float _preStopTimeStamp = 0;
    float _stopTimeStamp = 0;               ///< seconds at rest after those
    std::optional<Engine::Vector3> oriPos;  ///< where the drag began; none once the HUD has faded
};
