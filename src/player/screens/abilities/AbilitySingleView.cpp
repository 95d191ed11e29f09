/*
 * Drives one ability slot by raising bound events for its name, value and highlight, and by
 * switching its objects between shown and hidden.
 */
#include "player/screens/abilities/AbilitySingleView.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectSwitch.h"

ENGINE_COMPONENT(AbilitySingleView);

void AbilitySingleView::InitView(const std::string& name, const std::string& value) {
    HOTFIX(InitView, name, value);
    abilityNameDisplays.Raise(name);
    abilityValueDisplays.Raise(value);
    abilityVFXDisplays.Raise(false);
    Show();
}

void AbilitySingleView::Show() {
    HOTFIX(Show);
    // The switch may be left unset in the scene, hence the test here and in Hide.
    if (abilityObjsSwitch) abilityObjsSwitch->Switch(1);
}

void AbilitySingleView::Hide() {
    HOTFIX(Hide);
    if (abilityObjsSwitch) abilityObjsSwitch->Switch(0);
    abilityVFXDisplays.Raise(false);
}

void AbilitySingleView::ShowVFX() {
    HOTFIX(ShowVFX);
    // Switching off first lets a highlight that is already on start again.
    abilityVFXDisplays.Raise(false);
    abilityVFXDisplays.Raise(true);
}
