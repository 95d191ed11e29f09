#include "battle/scene/camera/CameraController.h"

#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BattleSceneEvents.h"

ENGINE_COMPONENT(CameraController);

void CameraController::OnStart() {
    HOTFIX(OnStart);
    RegisterListener(&CameraController::CameraFocus);
}

void CameraController::CameraFocus(const CameraFocusEvent& event) {
    HOTFIX(CameraFocus, event);
    (moveRoot ? *moveRoot : GetTransform()).SetPosition(event.target);
}
