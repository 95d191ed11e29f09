/*
 * Keeps the spotlight way that it is handed, replacing the one before.
 */
#include "battle/stage/mode/StageSpotLightController.h"

#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(StageSpotLightController);

void StageSpotLightController::SetSpotlights(GameLogic::StageSpotLightBundle bundle) {
    HOTFIX(SetSpotlights, bundle);
    _bundle = std::move(bundle);
}
