/*
 * Swaps the main camera for that of a newly instantiated preview and puts the old one back on
 * closing. Open records whether the HUD was shown and which camera was in use, and Close acts on
 * these two records. Open closes an earlier preview first, and Close without a preview returns at
 * once.
 */
#include "ships/screens/details/ShipPreviewStage.h"

#include "base/scene/entry/MainSceneSwitcher.h"
#include "engine/template/Template.h"
#include "events/bus/EventSystem.h"
#include "render/camera/CameraControllerBase.h"
#include "render/post/RenderSystem.h"
#include "ships/screens/details/ShipPreview.h"
#include "ui/windows/UIManager.h"

using Utility::UI::UIManager;

ShipPreview& ShipPreviewStage::Open(const Engine::Template& shipPreviewTemplate, const Engine::Vector3& location) {
    // Must precede the queries below: with a preview still open, the HUD would read as hidden and
    // the preview's camera as the one to return to.
    Close();
    UIManager& windows = *UIManager::Instance();
    _hasHiddenMainUi = windows.IsShow(UIName::MainUI);
    if (_hasHiddenMainUi) windows.Hide(UIName::MainUI);

    // Has to be set before the next call, which switches this camera off.
    _preCamera = RenderSystem::GetTargetCamera();
    SetCoveredSceneEnabled(false);
    Engine::SceneObject& object = shipPreviewTemplate.Instantiate();
    object.GetTransform().SetPosition(location);
    _shipPreview = object.Get<ShipPreview>();
    RenderSystem::ChangeMainCamera(_shipPreview->usedCamera);
    return *_shipPreview;
}

void ShipPreviewStage::Close() {
    if (!_shipPreview) return;
    _shipPreview->GetObject().DestroyNow();
    SetCoveredSceneEnabled(true);
    if (_preCamera) RenderSystem::ChangeMainCamera(_preCamera);
    if (_hasHiddenMainUi) UIManager::Instance()->Show(UIName::MainUI, false);
}

void ShipPreviewStage::SetCoveredSceneEnabled(bool enabled) const {
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(MainSceneSwitcherNotify::Allocate(enabled));
    if (!_preCamera) return;
    _preCamera->SetEnabled(enabled);
    if (auto* const controller = _preCamera->GetObject().GetInParents<CameraControllerBase>())
        controller->SetEnabled(enabled);
}
