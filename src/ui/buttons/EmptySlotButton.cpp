#include "ui/buttons/EmptySlotButton.h"

#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(EmptySlotButton);

void EmptySlotButton::Show() {
    HOTFIX(Show);
    GetObject().SetActive(true);
}

void EmptySlotButton::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}

void EmptySlotButton::SetUnlockSlot(bool unlock) {
    HOTFIX(SetUnlockSlot, unlock);
    SceneObjectExtensionMethods::SetActiveSafe(LockRoot, !unlock);
}

void EmptySlotButton::Select(bool select) {
    HOTFIX(Select, select);
    SceneObjectExtensionMethods::SetActiveSafe(SelectRoot, select);
}
