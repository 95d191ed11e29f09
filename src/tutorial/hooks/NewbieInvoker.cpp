/*
 * Provides a call whose own body does nothing beyond its hotfix entry.
 */
#include "tutorial/hooks/NewbieInvoker.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(NewbieInvoker);

void NewbieInvoker::Invoke() {
    HOTFIX(Invoke);
}
