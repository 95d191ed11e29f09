/*
 * Returns the running game to its initial scene, and tells which scene counts as the player's: the
 * goal of a change under way, else the current one.
 */
#include "app/subsystems/SceneManagerUtility.h"

#include "app/scenes/SceneManager.h"
#include "app/scenes/SceneSetting.h"
#include "app/subsystems/SystemManager.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "resources/patch/PatchManager.h"

namespace Utility::Scene {

void SceneManagerUtility::ForceGoToLevel0(SceneManager& manager) {
    Subsystems::SystemManager& systems = *Subsystems::SystemManager::Instance();
    // The old connection and subsystems go before the listeners hear of the initial scene, so the
    // new start does not meet them.
    systems.Disconnect(false);
    systems.DetachAll();
    manager.StopLoadSceneProcess();
    Resource::PatchManager::Instance()->HidePatchViewDirectly();
    manager.ForceNotifyListenerStart(SceneType::InitialScene);
    // Without scene info nothing is loaded here, yet the scene type is still started.
    if (const SceneInfo* const first = manager.GetSceneInfo(SceneType::InitialScene))
        manager.GetRuntime().GetScenes().Load(first->sceneName, Engine::LoadScene::Alone);
    manager.StartFromSceneType(SceneType::InitialScene);
}

SceneType SceneManagerUtility::SceneAhead() {
    const SceneManager& scenes = *SceneManager::Instance();
    return scenes.IsChangingScene() ? scenes.GoingToSceneType() : scenes.CurrentSceneType();
}

}  // namespace Utility::Scene
