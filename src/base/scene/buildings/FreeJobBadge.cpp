/*
 * Hands a request to finish a free job up to the checker among the badge's parents; without one
 * nothing happens.
 */
#include "base/scene/buildings/FreeJobBadge.h"

#include "base/scene/buildings/BuildingOperatingStateChecker.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(FreeJobBadge);

void FreeJobBadge::Finish() {
    HOTFIX(Finish);
    if (auto* const space = GetObject().GetInParents<BuildingOperatingStateChecker>()) space->FinishFreeJob();
}
