#pragma once

#include "engine/input/Finger.h"
#include "engine/template/Field.h"
#include "world/WorldTypes.h"

namespace Engine {
class Camera;
}

/// Moves the camera over the minimap: one finger drags it, and a tap on the sea leads to that place.
class WorldSceneMiniMapCameraController : public Engine::Component {
public:
    Engine::Field<Engine::Camera> mainCamera{this, "mainCamera"};
    Engine::Field<Engine::Transform> cameraTranslateTransform{this, "cameraTranslateTransform"};  ///< what is moved
    Engine::Field<float> multiplier{this, "multiplier", 1};                                       ///< of the drag
    Engine::Field<float> rayCastMaxDistance{this, "rayCastMaxDistance", 6000};
    Engine::Field<Engine::Bounds> translateBound{this, "translateBound"};  ///< where the camera may be
    Engine::Field<Engine::SceneObject> plane{this, "plane", Engine::Unset::StaysEmpty};

    Engine::Transform& MainCameraTransform() const;
    /// The sea that taps must hit. Null is an error.
    Engine::SceneObject* Plane() const;

    // Brings a place into the middle of the view, as far as the box allows it.
    /// `rootOffset` is the height of the place.
    void MoveTo(Engine::Vector3 target, float rootOffset);
    void MovePositionToCenter(float posX, float posY, float offset);
    void MovePositionToCenter(const WorldMapPosition& position, int areaSize, float offset);

    // On the sea, with the height 0.
    Engine::Vector3 CameraForwardHitSeaLevelPosition() const;
    Engine::Vector3 ScreenPositionToSeaLevelPosition(Engine::Vector2 screenPosition) const;

    void OnFingerSet(const Engine::FingerPtr& finger);
    void OnFingerTap(const Engine::FingerPtr& finger);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Engine::Vector3 AtSeaLevel(const Engine::Ray& ray) const;
    void Clamp();
};
