/*
 * Answers a MoveToStageSpotLight with a CameraFocusEvent for the start, the end or the next point
 * of the stored bundle. Only NextPoint moves _index on, so a visit to the start or the end does
 * not change which point comes next. SetSpotlights replaces the bundle and rewinds the index
 * together, as an old index would mean nothing in a new list.
 */
#include "battle/scene/stage/StageSpotLightController.h"

#include "battle/scene/BattleMapOffsets.h"
#include "core/log/Debug.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BattleSceneEvents.h"

ENGINE_COMPONENT(StageSpotLightController);

void StageSpotLightController::SetSpotlights(GameLogic::StageSpotLightBundle bundle) {
    HOTFIX(SetSpotlights, bundle);
    _bundle = std::move(bundle);
    _index = 0;
}

void StageSpotLightController::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener(&StageSpotLightController::MoveToPoint);
}

void StageSpotLightController::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
}

void StageSpotLightController::MoveToPoint(const MoveToStageSpotLight& event) {
    HOTFIX(MoveToPoint, event);
    using enum MoveToStageSpotLight::MoveType;
    BattleField::Utility::Vector3 target;
    switch (event.moveType) {
        case StartPoint:
            target = _bundle.startPoint.position;
            break;
        case EndPoint:
            target = _bundle.endPoint.position;
            break;
        case NextPoint:
            // With two points, the first two requests go to points 0 and 1 and leave _index at 2.
            // Later ones log an error and go to the end point, without counting further.
            if (_index < _bundle.points.size()) {
                target = _bundle.points[_index++].position;
            } else {
                target = _bundle.endPoint.position;
                CommonUtility::Debug::LogErrorFormat("沒有可移動的節點  直接移往最後的點[{0}]", _index);
            }
            break;
        default:
            CommonUtility::Debug::LogErrorFormat("錯誤的攝影機移動種類[{0}]", int(event.moveType));
    }
    SendEvent(CameraFocusEvent::Allocate(
        Engine::Vector3(target) + BattleMapOffsets::Turned(BattleMapOffsets::SStageCameraOffset), true));
}
