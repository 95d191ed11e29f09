#include "app/scenes/SceneManager.h"

namespace Utility::Scene {

void SceneManager::Initialize() {}
bool SceneManager::LoadScene(SceneType, SceneBundle, bool) {
    return false;
}
bool SceneManager::LoadInitScene(SceneBundle) {
    return false;
}
void SceneManager::StartFromSceneType(SceneType) {}
void SceneManager::StopLoadSceneProcess() {}
void SceneManager::AddSceneChangeListener(ChangeSceneListener&) {}
bool SceneManager::RemoveSceneChangeListener(const ChangeSceneListener&) {
    return false;
}
void SceneManager::ForceNotifyListenerStart(SceneType) {}
void SceneManager::AddChangeSceneProcessor(IChangeSceneProcessor&, bool) {}
bool SceneManager::RemoveChangeSceneProcessor(const IChangeSceneProcessor&) {
    return false;
}
void SceneManager::SetUiMaskHandler(std::shared_ptr<IChangeSceneUiHandler>) {}
void SceneManager::SetSystemHandler(IChangeSceneSystemHandler&) {}
const SceneInfo* SceneManager::GetSceneInfo(SceneType) {
    return nullptr;
}
SceneType SceneManager::CurrentSceneType() const {
    return SceneType::None;
}
float SceneManager::Progress() const {
    return 0;
}

}  // namespace Utility::Scene
