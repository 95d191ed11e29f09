/*
 * Turns one change of a toggle into three events, and forwards Activate and Deactivate.
 */
#include "ui/toggles/SubSingleToggleView.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SubSingleToggleView);

void SubSingleToggleView::OnToggleChange(bool active) {
    HOTFIX(OnToggleChange, active);
    // For false, positiveEvent carries false, negativeEvent carries true, and negativeNormalEvent
    // follows.
    positiveEvent.Raise(active);
    negativeEvent.Raise(!active);
    (active ? positiveNormalEvent : negativeNormalEvent).Raise();
}

void SubSingleToggleView::Activate() {
    HOTFIX(Activate);
    activateEvent.Raise();
}

void SubSingleToggleView::Deactivate() {
    HOTFIX(Deactivate);
    deactivateEvent.Raise();
}
