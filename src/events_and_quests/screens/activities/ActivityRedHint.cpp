/*
 * A component without behaviour of its own: waking runs nothing but the hotfix hook.
 */
#include "events_and_quests/screens/activities/ActivityRedHint.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ActivityRedHint);

void ActivityRedHint::OnAwake() {
    HOTFIX(OnAwake);
}
