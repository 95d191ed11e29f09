#pragma once

#include <optional>

#include "engine/maths/Vector.h"
#include "engine/object/Tracked.h"
#include "events/bus/DeclareEvent.h"
#include "ui/UIName.h"

class MainSceneCameraController;

/// The camera of the home port has jumped, or moved far enough to be worth telling.
EVENT(MainSceneCameraMoveEvent, (Engine::Ref<MainSceneCameraController>)CameraController,
      (std::optional<Engine::Vector2>)FingerScreenPosition);

// Requests to point that camera at something. Whoever knows where it stands hears them. Focus means a close-up.

EVENT(MoveMainSceneCameraToEvent, (Engine::Vector3)TargetPos, (bool)Smoothly, (bool)Focus);

EVENT(MoveCameraToAreaEvent, (int)AreaId, (bool)IsSmoothly);

class MoveCameraToBuildingSpaceEvent : public CommonUtility::EventSystem::EventBase<MoveCameraToBuildingSpaceEvent> {
public:
    /// Under this name it travels with a change to the home port, which sends it once it is ready.
    static constexpr const char* BundleKey = "MoveCameraToBuildingSpaceEvent";

    EVENT_FIELDS(Allocate, MoveCameraToBuildingSpaceEvent, (int)SpaceId, (bool)IsFocus, (bool)IsSmoothly,
                 (std::optional<UIName>)ShowUiType)
};

/// Towers count from 1.
class MoveToCityWallTowerEvent : public CommonUtility::EventSystem::EventBase<MoveToCityWallTowerEvent> {
public:
    static constexpr const char* BundleKey = "MoveCameraToCityWallTowerEvent";

    EVENT_FIELDS(Allocate, MoveToCityWallTowerEvent, (int)Index, (bool)Smoothly, (bool)Focus)
};
