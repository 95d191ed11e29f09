/*
 * Puts the cursor on a widget when a ShowNewbieCursorEvent arrives and hides it on a
 * HideNewbieCursorEvent, listening only while enabled.
 */
#include "tutorial/screens/focus/PanelNewbieCursor.h"

#include "engine/script/Hotfix.h"
#include "events/catalogue/TutorialEvents.h"

ENGINE_COMPONENT(PanelNewbieCursor);

void PanelNewbieCursor::OnEnabled() {
    HOTFIX(OnEnabled);
    const auto show = [this](const ShowNewbieCursorEvent& event) {
        // An event without a target leaves the cursor as it is.
        if (event.Target) ShowNewbieCursor(*event.Target);
    };
    RegisterListener<ShowNewbieCursorEvent>(show);
    RegisterListener<HideNewbieCursorEvent>(&PanelNewbieCursor::Clear);
}

void PanelNewbieCursor::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
}

void PanelNewbieCursor::ShowNewbieCursor(Engine::Transform& target) {
    HOTFIX(ShowNewbieCursor, target);
    if (!target.AsRect()) return;
    // Position and rotation are copied once, so the cursor does not follow a widget that moves
    // later; that needs a new event.
    _cursorTrans->SetPosition(target.Position());
    _cursorTrans->SetRotation(target.Rotation());
    _cursorTrans->GetObject().SetActive(true);
}

void PanelNewbieCursor::Clear() {
    HOTFIX(Clear);
    _cursorTrans->GetObject().SetActive(false);
}
