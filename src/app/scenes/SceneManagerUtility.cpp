/*
 * All it does is call on the manager to stop its loading process.
 */
#include "app/scenes/SceneManagerUtility.h"

#include "app/scenes/SceneManager.h"

namespace Utility::Scene {

void SceneManagerUtility::ForceGoToLevel0(SceneManager& manager) {
    manager.StopLoadSceneProcess();
}

}  // namespace Utility::Scene
