#include "ui/buttons/UIHomeButton.h"

#include "app/scenes/SceneManager.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Operations.h"
#include "ui/windows/UIManager.h"

using Utility::Scene::SceneManager;
using Utility::Scene::SceneType;
using Utility::UI::UIManager;

ENGINE_COMPONENT(UIHomeButton);

void UIHomeButton::OnClick() {
    HOTFIX(OnClick);
    if (SceneManager::Instance()->CurrentSceneType() == SceneType::BattleScene) {
        SceneManager::Instance()->LoadScene(SceneType::MainScene);
        return;
    }
    if (auto* const buildingFocus = UIManager::Instance()->GetUI(UIName::BuildingFocusUI))
        Engine::Operations::Call(*buildingFocus, "OnCloseUiClick");
    UIManager::Instance()->DestroyAllBacktrack();
}
