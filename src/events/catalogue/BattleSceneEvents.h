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

/// What follows this object on the screen goes away. The object may be gone by the time of the delivery.
EVENT(RemovePositionSyncEvent, (Engine::Ref<Engine::SceneObject>)usedTarget);

// Orders to the battle camera.

/// Keeps the camera inside the box from now on.
EVENT(SetCameraBoundsEvent, (Engine::Bounds)bounds);
EVENT(SetCameraPositionEvent, (Engine::Vector3)position);
/// For a number of seconds.
EVENT(ShakeCameraEvent, (float)strength, (float)duration);
/// Back to the default zoom.
EVENT(ResetCamTransRatioEvent);
