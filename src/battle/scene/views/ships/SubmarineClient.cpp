/*
 * Adds to a ship's view how a submarine looks when seen and unseen. A state change is noted at
 * once but queued, and OnShipStateChanged later sets the material and starts the effect; other
 * events go to ShipClient.
 */
#include "battle/scene/views/ships/SubmarineClient.h"

#include "battle/module/IBattleModule.h"
#include "battle/units/ships/BaseShip.h"
#include "engine/script/Hotfix.h"
#include "render/effects/EffectPlayer.h"
#include "ships/scene/models/ShipView.h"

ENGINE_COMPONENT(SubmarineClient);

void SubmarineClient::OnLogicEvent(GameLogic::LogicEventType evt, const GameLogic::LogicEventParameter& param) {
    HOTFIX(OnLogicEvent, evt, param);
    if (evt != GameLogic::LogicEventType::ShipStateChanged) return ShipClient::OnLogicEvent(evt, param);
    isSeen = std::get<GameLogic::BoxingBool>(param).target;
    _waiting.Add(evt);
}

void SubmarineClient::OnShipStateChanged() {
    HOTFIX(OnShipStateChanged);
    ShowMaterial(isSeen);
    if (fireSpreedEffect) _seenEffect.Start(fireSpreedEffect->PlayEffectById(isSeen ? "Seen" : "NotSeen"));
}

void SubmarineClient::OnCreateViewEnd() {
    HOTFIX(OnCreateViewEnd);
    ShipClient::OnCreateViewEnd();
    // No change may have been reported yet, so the ship itself is asked.
    ShowMaterial(baseShip()->IsSeen());
}

void SubmarineClient::ShowMaterial(bool isSeen) const {
    HOTFIX(ShowMaterial, isSeen);
    if (shipView) shipView->SwitchMaterial(isSeen ? nullptr : notSeenUseMaterial.Get());
}

// Unlike ShipClient it does not ask for an agent that stands still, so a slowed submarine turns to
// its target even without one.
bool SubmarineClient::CheckNeedFaceTarget() const {
    HOTFIX(CheckNeedFaceTarget);
    return baseShip()->BattleModule()->IsPVE() && baseShip()->IsSlowDown() && baseShip()->shipTargetUnit();
}

void SubmarineClient::RecycleSceneObject(int interval, float dt) {
    HOTFIX(RecycleSceneObject, interval, dt);
    // Stopped first, while the object is still held by this view.
    _seenEffect.Stop();
    ShipClient::RecycleSceneObject(interval, dt);
}

void SubmarineClient::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    _seenEffect.Stop();
    ShipClient::OnDestroyFromBase();
}
