/*
 * Passes a caption, a toggle state and a hint mark on to the scene objects of one tab, and reports
 * toggle changes to the owner, both on and off.
 */
#include "store/screens/shop/StoreLabelUI.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"
#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(StoreLabelUI);

void StoreLabelUI::ChangeLabel(const std::string& label) {
    HOTFIX(ChangeLabel, label);
    NameText->SetStringKey(label);
}

void StoreLabelUI::ChangeToggleState(bool isOn) {
    HOTFIX(ChangeToggleState, isOn);
    LabelToggle->SetOn(isOn);
}

void StoreLabelUI::ChangeHint(bool hint) {
    HOTFIX(ChangeHint, hint);
    if (HintObj) HintObj->SetActive(hint);
}

void StoreLabelUI::OnToggleChanged(bool isOn) {
    HOTFIX(OnToggleChanged, isOn);
    OnToggleState(isOn);
}
