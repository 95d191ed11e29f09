/*
 * Looks up an event by its text key and raises it; an unknown key does nothing.
 */
#include "ui/animation/EngineEventTriggerMapping.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(EngineEventTriggerMapping);

void EngineEventTriggerMapping::Trigger(const std::string& value) {
    HOTFIX(Trigger, value);
    // Otherwise an empty text would match an entry without a key.
    if (value.empty()) return;
    for (auto& event : events) {
        if (event->key.Get() != value) continue;
        event->trigger.Raise();
        return;
    }
}
