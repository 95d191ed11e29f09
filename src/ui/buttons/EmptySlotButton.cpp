#include "ui/buttons/EmptySlotButton.h"

#include "engine/script/Hotfix.h"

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
    if (LockRoot) LockRoot->SetActive(!unlock);
}

void EmptySlotButton::Select(bool select) {
    HOTFIX(Select, select);
    if (SelectRoot) SelectRoot->SetActive(select);
}
