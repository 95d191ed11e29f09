/*
 * Registers ActivityRedHint as an engine component whose waking holds only the hotfix hook.
 */
#include "events_and_quests/activities/ActivityRedHint.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ActivityRedHint);

void ActivityRedHint::OnAwake() {
    HOTFIX(OnAwake);
}
