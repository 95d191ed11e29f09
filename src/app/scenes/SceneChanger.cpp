/*
 * Passes the scene chosen in the component's field to the scene manager, which refuses it during
 * another change.
 */
#include "app/scenes/SceneChanger.h"

#include "app/scenes/SceneManager.h"
#include "engine/script/Hotfix.h"

namespace Utility::Scene {

ENGINE_COMPONENT(SceneChanger);

void SceneChanger::ChangeScene() {
    HOTFIX(ChangeScene);
    SceneManager::Instance()->LoadScene(targetSceneType);
}

}  // namespace Utility::Scene
