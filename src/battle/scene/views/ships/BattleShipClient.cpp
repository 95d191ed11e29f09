/*
 * Lights a shield around a ship while hits keep landing on it, then plays a closing effect and
 * goes dark. A hit taken while LastShield is above 0 refills one countdown, which OnUpdate runs
 * down and which decides when the steady effect gives way to the closing one. Rebinding, recycling
 * and destruction cut both effects without a fade.
 */
#include "battle/scene/views/ships/BattleShipClient.h"

#include "battle/units/ships/BaseShip.h"
#include "engine/script/Hotfix.h"
#include "render/effects/EffectPlayer.h"

ENGINE_COMPONENT(BattleShipClient);

void BattleShipClient::CollectEffectPath(std::vector<std::string>& usePaths) {
    HOTFIX(CollectEffectPath, usePaths);
    ShipClient::CollectEffectPath(usePaths);
    for (const auto& effect : shieldEffect->effectDatas) usePaths.push_back(effect->_path);
}

void BattleShipClient::OnUnitCreate() {
    HOTFIX(OnUnitCreate);
    ShipClient::OnUnitCreate();
    StopShield();
}

void BattleShipClient::OnAttacked(const GameLogic::BaseUnit& attacker) {
    HOTFIX(OnAttacked, attacker);
    ShipClient::OnAttacked(attacker);
    if (!IsDeadShown() && baseShip()->UnitInfo()->LastShield > 0) PlayShieldEffect();
}

void BattleShipClient::PlayShieldEffect() {
    HOTFIX(PlayShieldEffect);
    shieldEffect->GetObject().SetActive(true);
    if (!_shieldEffect.IsPlaying()) _shieldEffect.Start(shieldEffect->PlayEffectById(SHIELD_EFFECT_KEY));
    // A new hit refills the countdown to 1.5 + 0.5 = 2 seconds rather than adding to it, and the
    // steady effect runs on without a restart.
    _shieldLoopTimer = NEED_SHIELD_TIME + NEED_CLOSE_SHIELD_TIME;
}

void BattleShipClient::OnUpdate(float dt) {
    HOTFIX(OnUpdate, dt);
    ShipClient::OnUpdate(dt);
    if (_shieldLoopTimer <= 0) return;
    _shieldLoopTimer -= dt;
    // True in every frame of the last 0.5 seconds; CloseShield returns early after its first run,
    // so the closing effect starts once.
    if (_shieldLoopTimer <= NEED_CLOSE_SHIELD_TIME) CloseShield();
}

/// Once for each display.
void BattleShipClient::CloseShield() {
    HOTFIX(CloseShield);
    if (!_shieldEffect.IsPlaying()) return;
    _shieldEndEffect.Start(shieldEffect->PlayEffectById(SHIELD_END_EFFECT_KEY));
    _shieldEffect.Stop();
}

void BattleShipClient::OnDead() {
    HOTFIX(OnDead);
    ShipClient::OnDead();
    CloseShield();
    _shieldLoopTimer = 0;
}

void BattleShipClient::RecycleSceneObject(int interval, float dt) {
    HOTFIX(RecycleSceneObject, interval, dt);
    StopShield();
    ShipClient::RecycleSceneObject(interval, dt);
}

void BattleShipClient::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    StopShield();
    ShipClient::OnDestroyFromBase();
}

void BattleShipClient::StopShield() {
    HOTFIX(StopShield);
    _shieldEffect.Stop();
    _shieldEndEffect.Stop();
    _shieldLoopTimer = 0;
}
