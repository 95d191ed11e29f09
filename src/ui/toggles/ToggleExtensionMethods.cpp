/*
 * Sets a toggle while its listeners are taken out of its event, then puts the same ones back.
 */
#include "ui/toggles/ToggleExtensionMethods.h"

#include "engine/script/Hotfix.h"

void ToggleExtensionMethods::SelectWithoutEvent(Engine::Toggle& toggle, bool select) {
    HOTFIX_STATIC(ToggleExtensionMethods, SelectWithoutEvent, toggle, select);
    auto listeners = toggle.onValueChanged.ExchangeReceivers();
    toggle.SetOn(select);
    toggle.onValueChanged.ExchangeReceivers(std::move(listeners));
}
