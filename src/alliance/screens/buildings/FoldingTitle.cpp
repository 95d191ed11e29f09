/*
 * Swaps the two fold buttons on a click, then lets the derived class change the group itself
 * through OnSwitch.
 */
#include "alliance/screens/buildings/FoldingTitle.h"

#include "engine/script/Hotfix.h"

void FoldingTitle::ShowFolding(bool isShown) {
    HOTFIX(ShowFolding, isShown);
    upBtn->SetActive(isShown);
    downBtn->SetActive(!isShown);
}

void FoldingTitle::OnUpClick() {
    HOTFIX(OnUpClick);
    ShowFolding(false);
    OnSwitch();
}

void FoldingTitle::OnDownClick() {
    HOTFIX(OnDownClick);
    ShowFolding(true);
    OnSwitch();
}
