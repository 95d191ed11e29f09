/*
 * Moves the camera to a building and brings up its window. If a building window is already open,
 * it is turned to the new building; otherwise a new one is shown with a fresh focus object. Away
 * from the main scene, the window's name is handed to the camera move and nothing more is done
 * here.
 */
#include "base/screens/buildings/BuildingWindows.h"

#include "app/CommonNames.h"
#include "app/GameApp.h"
#include "app/scenes/SceneManager.h"
#include "base/camera/MainSceneUtility.h"
#include "base/model/BuildingSpaceInfo.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/buildings/BuildingSpaceController.h"
#include "base/scene/buildings/CurrentFocusSpace.h"
#include "base/scene/entry/MainSceneEntry.h"
#include "base/screens/buildings/CommonBuildingUi.h"
#include "core/log/Debug.h"
#include "ui/windows/UIManager.h"

namespace {

void TurnTo(CommonBuildingUi& window, int buildingId, int spaceId) {
    const auto focus = window.CurrentBuildingSpace();
    if (!focus || !focus->buildingSpace || !focus->buildingSpace->buildingSpaceController) return;
    BuildingSpace* const space = focus->buildingSpace->buildingSpaceController->GetBuildingSpace(spaceId);
    if (!space) return;
    // The old space must drop its preview before the focus moves on, since the focus is the way to
    // reach it here. If the building stands in the same space, the preview is left alone.
    if (space != focus->buildingSpace) focus->buildingSpace->HidePreviewBuilding();
    // The focus object is shared with the window, so the change reaches it in place, and the same
    // object goes into the new data.
    focus->buildingSpace = space;
    window.RefreshByInitData(std::make_shared<CommonBuildingUiData>(focus, buildingId));
}

}  // namespace

void GoToBuildingWindow(int buildingId, Utility::UI::UIRootHandler* open) {
    // The cast gives null both for no window and for a window of another kind; either way a new
    // one is opened below.
    auto* const window = dynamic_cast<CommonBuildingUi*>(open);
    const bool isAtHome =
        window || SceneManager::Instance()->CurrentSceneType() == Utility::Scene::SceneType::MainScene;
    const auto spaceInfo = MainSceneUtility::MoveCameraToBuildingSpaceByBuildingId(
        buildingId, true, true, isAtHome ? std::nullopt : std::optional(UIName::CommonBuildingUI));
    if (!isAtHome || !spaceInfo) return;
    if (window) return TurnTo(*window, buildingId, spaceInfo->SpaceId);

    // Reached only when no building window is open, so turning an open one leaves the backtrack as
    // it is.
    UIManager::Instance()->DestroyAllBacktrack();
    const auto* const mainScene = dynamic_cast<MainSceneEntry*>(GameApp::CurrentSceneEntry());
    if (!mainScene) return Debug::LogError("The home port has no entry, so no building's window can be opened");
    const auto focus = std::make_shared<CurrentFocusSpace>();
    focus->buildingSpace = mainScene->SpaceController()->GetBuildingSpace(spaceInfo->SpaceId);
    UIManager::Instance()->Show(UIName::CommonBuildingUI, std::make_shared<CommonBuildingUiData>(focus, buildingId));
}
