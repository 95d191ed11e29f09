/*
 * Settles once, at the start, which of two waters is active; the old goes off before the new comes
 * on.
 */
#include "render/ocean/OldNewWaterSwitcher.h"

#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(OldNewWaterSwitcher);

void OldNewWaterSwitcher::OnStart() {
    HOTFIX(OnStart);
    SceneObjectExtensionMethods::SetActiveSafe(oldWater, false);
    SceneObjectExtensionMethods::SetActiveSafe(newWater, true);
}
