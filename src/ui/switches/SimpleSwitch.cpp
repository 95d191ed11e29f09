/*
 * Remembers the state and raises the event of the first entry that carries it; later entries with
 * the same state are not reached.
 */
#include "ui/switches/SimpleSwitch.h"

#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SimpleSwitch);

void SimpleSwitch::Switch(int state) {
    HOTFIX(Switch, state);
    State = state;
    for (auto& entry : SwitchList) {
        if (entry->State != state) continue;
        if (entry->Event.Empty())
            CommonUtility::Debug::LogErrorFormat("Event({0}) Lost In SimpleSwitch", state, Utility::Log::LogTagEx::UI);
        return entry->Event.Raise();
    }
}
