/*
 * Looks among the parents for the panel and passes the call on, or does nothing without one.
 */
#include "world/screens/troops/TroopFocusUIAnimator.h"

#include "engine/script/Hotfix.h"
#include "world/screens/troops/TroopFocusUI.h"

ENGINE_COMPONENT(TroopFocusUIAnimator);

void TroopFocusUIAnimator::HideDirectly() {
    HOTFIX(HideDirectly);
    if (auto* const panel = GetObject().GetInParents<TroopFocusUI>()) panel->HideDirectly();
}
