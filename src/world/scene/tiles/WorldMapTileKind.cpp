/*
 * Gives the kinds what they share: the way to the label controller through the tile object's
 * scene, and the window that a tap opens. That window calls back into the kind, which hides its
 * label when the window shows and brings it back when it hides.
 */
#include "world/scene/tiles/WorldMapTileKind.h"

#include "engine/script/Hotfix.h"
#include "ui/windows/UIManager.h"
#include "world/map/TileInfo.h"
#include "world/map/TileTapInitData.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/placing/WorldMapUiController.h"
#include "world/scene/tiles/WorldMapObject.h"

WorldMapUiController* WorldMapTileKind::UiController() const {
    HOTFIX(UiController);
    const WorldSceneEntry* const scene = worldMapObject->worldSceneEntry;
    return scene ? scene->uiController.Get() : nullptr;
}

void WorldMapTileKind::ShowTapWindow(UIName window) {
    HOTFIX(ShowTapWindow, window);
    const auto tapped = std::make_shared<TileTapInitData>();
    tapped->tappedTileInfo = worldMapObject->TileInfo();
    tapped->onUiShowCallback = {this, &WorldMapTileKind::HideShortCutUi};
    tapped->onUiHideCallback = {this, &WorldMapTileKind::ShowShortCutUi};
    Utility::UI::UIManager::Instance()->Show(window, tapped);
}
