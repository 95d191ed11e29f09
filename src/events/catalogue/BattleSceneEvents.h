#pragma once

#include <cstdint>
#include <vector>

#include "battle/CampType.h"
#include "engine/maths/Geometry.h"
#include "engine/object/Tracked.h"
#include "events/bus/DeclareEvent.h"

class ICutsceneInterface;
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
/// Glides there. With `ignoreInput` the player cannot stop it.
EVENT(CameraFocusEvent, (Engine::Vector3)target, (bool)ignoreInput);

/// A unit on the overview map was tapped, and the camera goes there.
EVENT(MapUnitClickEvent, (Engine::Vector3)CameraPosition);

/// Asks the spotlight of the stage to go on to one of its points.
class MoveToStageSpotLight : public CommonUtility::EventSystem::EventBase<MoveToStageSpotLight> {
public:
    enum class MoveType { StartPoint, EndPoint, NextPoint };

    EVENT_FIELDS(Alloc, MoveToStageSpotLight, (MoveType)moveType)
};

// Close-ups: cutscenes that show a killing shot.

/// A unit attacks somebody whom this attack will destroy. Both are named by their indexes in the battle.
class BattleUnitEvent : public CommonUtility::EventSystem::EventBase<BattleUnitEvent> {
public:
    struct BattleUnitAction {
        int ActiveTargetID = 0;
        std::vector<int> PassiveTarget;
    };

    EVENT_FIELDS(Allocate, BattleUnitEvent, (BattleUnitAction)Data)
};

/// Who plays close-ups is there.
EVENT(CutscenePlayerEvent, (Engine::Ref<ICutsceneInterface>)CutscenePlayer);
/// The player wants close-ups, or none.
EVENT(SwitchCutsceneEvent, (bool)CameraEnable);
/// The big map is open, so none may begin.
EVENT(BlockCutsceneEvent, (bool)CameraBlock);
/// A close-up begins, or the last one that waited is over.
EVENT(PlayCutsceneEvent, (bool)nowPlaying);

// The interface of the battle.

/// Points fly from here to the player's tactics points.
EVENT_MADE_BY(Alloc, AddTacticsPointEffectEvnet, (Engine::Vector3)Position);
/// From whose side the battle is seen.
EVENT(PositionSyncMineCampEvent, (GameLogic::CampType)mineType, (std::uint64_t)mineId);
/// The bars of the units are shown, or hidden with the rest of the interface.
EVENT(BattleUISwitch, (bool)showAll);
/// The player confirmed to leave the stage.
EVENT_MADE_BY(Create, GiveUpStageBattle);

namespace BattleField {

EVENT(BattleStartEvent);
EVENT(CinematicsPlayEvent);
/// The close-up covered this much of the battle.
EVENT(CinematicsEndEvent, (float)OffsetSec);
/// The camera has chosen whom the next close-up shows.
EVENT(CutsceneInvokeEvent, (int)unitID);

}  // namespace BattleField
