/*
 * Passes the events of the window on to its tab and optional upload panel, and takes the strips
 * back to the player's own choice on showing and on reloading, which drops a choice not yet saved.
 */
#include "player/screens/portraits/PlayerPortraitUI.h"

#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "player/screens/portraits/PlayerPortraitTab.h"

ENGINE_COMPONENT(PlayerPortraitUI);

void PlayerPortraitUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    playerPortraitPanel->ShowOwn();
}

void PlayerPortraitUI::OnReloaded() {
    HOTFIX(OnReloaded);
    playerPortraitPanel->ShowOwn();
}

void PlayerPortraitUI::OnPlayerPortraitToggleValueChange(bool isOn) {
    HOTFIX(OnPlayerPortraitToggleValueChange, isOn);
    playerPortraitPanel->GetObject().SetActive(isOn);
}

void PlayerPortraitUI::OnUploadToggleValueChange(bool isOn) {
    HOTFIX(OnUploadToggleValueChange, isOn);
    // The field may stay empty, and then the toggle has no effect.
    if (onUploadPanel) onUploadPanel->SetActive(isOn);
}
