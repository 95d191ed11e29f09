/*
 * Turns a flag into an event, once for each time it is found set.
 */
#include "ui/animation/SimpleEventTrigger.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SimpleEventTrigger);
ENGINE_OPERATION(SimpleEventTrigger, GC);

void SimpleEventTrigger::OnFrame() {
    HOTFIX(OnFrame);
    // Cleared before the event, so a listener can set it again.
    if (doNext.Change(false)) sendEvent.Raise();
}
