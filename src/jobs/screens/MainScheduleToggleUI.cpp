/*
 * Switches one toggle between its open look, its closed look and not being shown at all, and
 * passes on its count and its mark. After HideAll, ShowToggle or HideToggle brings the whole
 * object back through Show.
 */
#include "jobs/screens/MainScheduleToggleUI.h"

#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(MainScheduleToggleUI);

void MainScheduleToggleUI::SwitchState(State state) {
    HOTFIX(SwitchState, state);
    ObjSwitch->Switch(int(state));
}

void MainScheduleToggleUI::Show(bool isChosen) {
    HOTFIX(Show, isChosen);
    GetObject().SetActive(true);
    ShowObj->SetActive(isChosen);
    HideObj->SetActive(!isChosen);
}

void MainScheduleToggleUI::HideAll() {
    HOTFIX(HideAll);
    GetObject().SetActive(false);
}

void MainScheduleToggleUI::SetHintText(std::string text) {
    HOTFIX(SetHintText, text);
    HintText->SetText(std::move(text));
}
