/*
 * Asks the scene manager for the battle scene when StartBattle is called.
 */
#include "battle/samples/testers/ExtensionFlowControl.h"

#include "app/scenes/SceneManager.h"

ENGINE_COMPONENT(ExtensionFlowControl);

void ExtensionFlowControl::StartBattle() {
    Utility::Scene::SceneManager::Instance()->LoadScene(Utility::Scene::SceneType::BattleScene);
}
