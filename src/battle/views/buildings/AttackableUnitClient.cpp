/*
 * Hides the building during a cutscene by moving its whole object tree to another layer, and
 * brings it back afterwards.
 */
#include "battle/views/buildings/AttackableUnitClient.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Layers.h"
#include "events/catalogue/BattleSceneEvents.h"

ENGINE_COMPONENT(AttackableUnitClient);

void AttackableUnitClient::OnUnitCreate() {
    HOTFIX(OnUnitCreate);
    BattleBuildingUnitClient::OnUnitCreate();
    // Remembered before the listener is registered, so that no cutscene event can have changed it
    // yet.
    _preLayer = GetObject().layer;
    RegisterListener(&AttackableUnitClient::OnRecvPlayCutscene);
}

void AttackableUnitClient::OnRecvPlayCutscene(const PlayCutsceneEvent& e) {
    HOTFIX(OnRecvPlayCutscene, e);
    GetObject().SetLayerOfTree(e.nowPlaying ? Engine::Service<Engine::Layers>().Number("Invisible") : _preLayer);
}
