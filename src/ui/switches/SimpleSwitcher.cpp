/*
 * Raises one event when the component is enabled and another when it is disabled.
 */
#include "ui/switches/SimpleSwitcher.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SimpleSwitcher);

void SimpleSwitcher::OnEnabled() {
    HOTFIX(OnEnabled);
    activeEvent.Raise();
}

void SimpleSwitcher::OnDisabled() {
    HOTFIX(OnDisabled);
    inactiveEvent.Raise();
}
