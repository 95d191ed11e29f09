/*
 * Changes to the first target that differs from the current scene.
 */
#include "app/scenes/SceneSwitcher.h"

#include <algorithm>

#include "app/scenes/SceneManager.h"
#include "engine/script/Hotfix.h"

namespace Utility::Scene {

ENGINE_COMPONENT(SceneSwitcher);

void SceneSwitcher::ChangeScene() {
    HOTFIX(ChangeScene);
    SceneManager& scenes = *SceneManager::Instance();
    const auto isElsewhere = [&](SceneType scene) { return scene != scenes.CurrentSceneType(); };
    // With MainScene and WorldScene as targets, MainScene leads to WorldScene and any other scene
    // to MainScene. An empty list changes nothing.
    const auto target = std::ranges::find_if(targetSceneTypes.Get(), isElsewhere);
    if (target != targetSceneTypes->end()) scenes.LoadScene(*target);
}

}  // namespace Utility::Scene
