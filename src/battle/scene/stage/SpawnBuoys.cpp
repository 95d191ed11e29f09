/*
 * Switches its own object off when OnLastFleetSent arrives, and with it whatever hangs below.
 */
#include "battle/scene/stage/SpawnBuoys.h"

#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/StageEvents.h"

ENGINE_COMPONENT(SpawnBuoys);

void SpawnBuoys::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener<OnLastFleetSent>([this] { GetObject().SetActive(false); });
}
