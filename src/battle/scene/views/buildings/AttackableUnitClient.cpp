/*
 * Hides the whole object tree while a cutscene plays by putting it on the "Invisible" layer, and
 * afterwards returns it to the layer noted at creation.
 */
#include "battle/scene/views/buildings/AttackableUnitClient.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Layers.h"
#include "events/catalogue/BattleSceneEvents.h"

ENGINE_COMPONENT(AttackableUnitClient);

void AttackableUnitClient::OnUnitCreate() {
    HOTFIX(OnUnitCreate);
    BattleBuildingUnitClient::OnUnitCreate();
    // Noted afresh for each unit. If the object came back from recycling still hidden, "Invisible"
    // would be stored here and the end of a cutscene would not show the tower again.
    _preLayer = GetObject().layer;
    RegisterListener(&AttackableUnitClient::OnRecvPlayCutscene);
}

void AttackableUnitClient::OnRecvPlayCutscene(const PlayCutsceneEvent& e) {
    HOTFIX(OnRecvPlayCutscene, e);
    GetObject().SetLayerOfTree(e.nowPlaying ? Engine::Service<Engine::Layers>().Number("Invisible") : _preLayer);
}

void AttackableUnitClient::RecycleSceneObject(int interval, float dt) {
    HOTFIX(RecycleSceneObject, interval, dt);
    // A close-up may be on, and the next tower is to be seen.
    if (GetObject().layer != _preLayer) GetObject().SetLayerOfTree(_preLayer);
    BattleBuildingUnitClient::RecycleSceneObject(interval, dt);
}
