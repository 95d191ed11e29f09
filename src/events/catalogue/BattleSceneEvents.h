#pragma once

#include "battle/CampType.h"
#include "engine/maths/Geometry.h"
#include "engine/object/Tracked.h"
#include "events/bus/DeclareEvent.h"

namespace Engine {
class SceneObject;
}

/// One side has lost its army.
EVENT(ArmyDestroyEvent, (GameLogic::CampType)Camp);

/// What follows an object on the screen must go away. The object has often gone back to its pool by the time of the
/// delivery; the reference still names it.
class RemovePositionSyncEvent : public CommonUtility::EventSystem::EventBase<RemovePositionSyncEvent> {
public:
    Engine::Ref<Engine::SceneObject> usedTarget;

    static CommonUtility::EventSystem::Counted<RemovePositionSyncEvent> Allocate(Engine::SceneObject* usedTarget);
};

// Orders to the battle camera.

/// Keeps the camera inside the box from now on.
EVENT(SetCameraBoundsEvent, (Engine::Bounds)bounds);
EVENT(SetCameraPositionEvent, (Engine::Vector3)position);
/// For a number of seconds.
EVENT(ShakeCameraEvent, (float)strength, (float)duration);
/// Back to the default zoom.
EVENT(ResetCamTransRatioEvent);
