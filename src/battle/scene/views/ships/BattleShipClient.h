#pragma once

#include "battle/scene/views/ships/ShipClient.h"

/// The view of a ship with a shield, which lights up while it takes hits and fades out after the last one.
class BattleShipClient : public ShipClient {
public:
    static constexpr const char* SHIELD_EFFECT_KEY = "Shield";
    static constexpr const char* SHIELD_END_EFFECT_KEY = "ShieldEnd";
    // Seconds: fully on after a hit, and fading out.
    static constexpr float NEED_SHIELD_TIME = 1.5f, NEED_CLOSE_SHIELD_TIME = 0.5f;

    /// Its object is shown with the first hit.
    Engine::Field<EffectPlayer> shieldEffect{this, "shieldEffect"};

    void CollectEffectPath(std::vector<std::string>& usePaths) override;
    void OnUnitCreate() override;
    void OnUpdate(float dt) override;
    void RecycleSceneObject(int interval, float dt) override;

protected:
    void OnAttacked(const GameLogic::BaseUnit& attacker) override;
    void OnDead() override;
    void OnDestroyFromBase() override;

private:
    void PlayShieldEffect();
    void CloseShield();
    void StopShield();

    float _shieldLoopTimer = 0;  ///< seconds until the shield is gone
    PlayingEffect _shieldEffect, _shieldEndEffect;
};
