/*
 * Keeps the ready flag and refreshes the widget beside it when the flag changes.
 */
#include "engine/ui/Readiness.h"

#include "engine/template/Operations.h"
#include "engine/ui/Selectable.h"

namespace Engine {

ENGINE_COMPONENT(Readiness);
ENGINE_OPERATION(Readiness, Switch);

void Readiness::SetReady(bool ready) {
    if (!_isReady.Change(ready)) return;
    // Without a Selectable only the flag changes.
    if (auto* const widget = Get<Selectable>()) widget->Refresh();
}

}  // namespace Engine
