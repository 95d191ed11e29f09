/*
 * Ties an entry component to the scene manager: it registers as a processor when created and
 * leaves when destroyed. If the application is not initialized, it requests the initial scene
 * instead and does nothing else.
 */
#include "app/scenes/SceneEntry.h"

#include "app/scenes/SceneManager.h"
#include "app/settings/ApplicationState.h"
#include "engine/script/Hotfix.h"

namespace Utility::Scene {

ENGINE_COMPONENT(SceneEntry);

void SceneEntry::OnCreated() {
    HOTFIX(OnCreated);
    SceneManager& scenes = *SceneManager::Instance();
    if (!ApplicationState::Get().isInitialized) {
        // The bundle names this scene as the one to come back to.
        scenes.LoadInitScene(MakeSceneBundle({{"BackSceneType", Engine::MakeData(CurrentSceneType())},
                                              {"ForInitializeGameApp", Engine::MakeData(true)}}));
        return;
    }
    // Both registrations precede OnAwake, so code in there already finds this entry in place.
    ApplicationState::Get().sceneEntry = this;
    scenes.AddChangeSceneProcessor(*this);
    OnAwake();
}

void SceneEntry::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    // An entry that returned early from OnCreated was never registered; the removal then finds
    // nothing and just answers false.
    if (SceneManager* const manager = SceneManager::Instance()) manager->RemoveChangeSceneProcessor(*this);
}

PrepareState SceneEntry::PrepareProcess(SceneType from, SceneType to, const SceneBundle& bundle) {
    HOTFIX(PrepareProcess, from, to, bundle);
    return PrepareState::Success;
}

Engine::Routine SceneEntry::LoadingProcess(SceneType from, SceneType to, SceneBundle bundle) {
    HOTFIX_ROUTINE(LoadingProcess, from, to, bundle);
    co_await Engine::NextFrame();
}

}  // namespace Utility::Scene
