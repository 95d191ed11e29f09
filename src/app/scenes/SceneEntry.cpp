#include "app/scenes/SceneEntry.h"

#include "app/scenes/SceneManager.h"

namespace Utility::Scene {

void SceneEntry::OnCreated() {}

void SceneEntry::OnDestroyFromBase() {
    if (SceneManager* const manager = SceneManager::Instance()) manager->RemoveChangeSceneProcessor(*this);
}

PrepareState SceneEntry::PrepareProcess(SceneType, SceneType, const SceneBundle&) {
    return PrepareState::Success;
}

Engine::Routine SceneEntry::LoadingProcess(SceneType, SceneType, SceneBundle) {
    co_await Engine::NextFrame();
}

}  // namespace Utility::Scene
