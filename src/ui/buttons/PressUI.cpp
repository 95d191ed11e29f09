#include "ui/buttons/PressUI.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(PressUI);

void PressUI::OnPointerDown(Engine::PointerEvent& event) {
    HOTFIX(OnPointerDown, event);
    OnPress.Raise();
}
