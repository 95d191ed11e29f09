/*
 * Switches the port's camera, building space, light and related objects as one group, and shows or
 * hides the main window to match. The listener is registered on enabling and dropped on disabling,
 * so an event sent in between is missed; this is why enabling turns the three components on by
 * itself.
 */
#include "base/scene/entry/MainSceneSwitcher.h"

#include "app/CommonNames.h"
#include "base/scene/buildings/BuildingSpaceController.h"
#include "engine/render/Light.h"
#include "engine/view/Camera.h"
#include "render/post/RenderSystem.h"
#include "ui/switches/SceneObjectExtensionMethods.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(MainSceneSwitcher);

void MainSceneSwitcher::OnEnabled() {
    // Nobody was here to hear that the window which had switched the port off has closed.
    if (_mainSceneCam) _mainSceneCam->SetEnabled(true);
    if (_buildingPosition) _buildingPosition->SetEnabled(true);
    if (_mainSceneLight) _mainSceneLight->SetEnabled(true);
    RegisterListener(&MainSceneSwitcher::OnSwitch);
}

void MainSceneSwitcher::OnSwitch(const MainSceneSwitcherNotify& event) {
    const bool isOn = event.switcherState;
    if (_mainSceneCam) _mainSceneCam->SetEnabled(isOn);
    if (_buildingPosition) _buildingPosition->SetEnabled(isOn);
    if (_mainSceneLight) _mainSceneLight->SetEnabled(isOn);
    for (const auto& related : _relatedList) SceneObjectExtensionMethods::SetActiveSafe(related, isOn);
    if (isOn)
        UIManager::Instance()->Show(UIName::MainUI, false);
    else
        UIManager::Instance()->Hide(UIName::MainUI);
    // Needed in both directions, and only after the port's own camera has been switched above.
    RenderSystem::ChangeMainCamera(nullptr);
}
