#pragma once

#include <string>
#include <vector>

#include "battle/field/BlendValueQueue.h"
#include "battle/scene/views/ships/PlayingEffect.h"
#include "battle/scene/views/units/FirePoints.h"
#include "battle/scene/views/units/FsmVisibleUnit.h"
#include "battle/scene/views/units/IFirePoint.h"
#include "battle/scene/views/units/IHitPoint.h"
#include "battle/scene/views/units/WaitingLogicEvents.h"
#include "engine/template/Field.h"
#include "render/devtools/DebugDrawRuntime.h"

class EffectPlayer;
class MissileTarget;
class ShipView;
namespace Engine {
class Animator;
}
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}

/// The view of a stack of ships, which it shows as one ship with the parts that are fitted.
///
/// It sails on its own towards where the ship of the battle was in the last few steps, and so moves smoothly. A ship
/// that sinks stays after its unit is gone: the state "Die" of its animator ends the show.
class ShipClient : public FsmVisibleUnit, public IFirePoint, public IHitPoint {
public:
    // For developers: the ranges at which ships give way, and the way that they want to go.
    static inline bool ShowRangeFlag = false, ShowDestFlag = false;
    // Effects of the fireSpreedEffect.
    static constexpr const char* SHIP_DEAD_EXPLOSION_USE_EFFECT_ID = "SHIP_DEAD";
    static constexpr const char* UNDER_SEA_DEAD_EXPLOSION_USE_EFFECT_ID = "UNDER_SEA_DEAD";

    Engine::Field<float> showDamageRate{this, "showDamageRate", 0.4f};  ///< of the hit points; from there on it burns
    Engine::Field<int> showHpHeight{this, "showHpHeight", 1};
    /// First the fire, then others by their ids.
    Engine::Field<EffectPlayer> fireSpreedEffect{this, "fireSpreedEffect", Engine::Unset::StaysEmpty};
    /// First the sound of the engine.
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer", Engine::Unset::StaysEmpty};
    Engine::Field<ShipView> shipView{this, "shipView", Engine::Unset::StaysEmpty};
    /// With the flags "isMoving" and "dying".
    Engine::Field<Engine::Animator> shipAnimator{this, "shipAnimator", Engine::Unset::StaysEmpty};
    Engine::Field<MissileTarget> missileTarget{this, "missileTarget"};

    /// How the flags above draw.
    Engine::Field<std::shared_ptr<DebugDrawRuntime>> _debugDrawRuntime{this, "_debugDrawRuntime"};

    ShipClient();

    /// Null while the view has no ship.
    GameLogic::BaseShip* baseShip() const;
    int ShipID() const;  ///< of its row
    int Amount() const;  ///< how many ships it stands for

    /// Appends the effects that it may play, for preloading.
    virtual void CollectEffectPath(std::vector<std::string>& paths);

    Engine::Transform* GetNextFireTransform(const Engine::Vector3& target) override;
    Engine::Vector3 GetNextHitPoint(const Engine::Vector3& attacker) override;

    void OnUnitCreate() override;
    void OnUnitDestroy(bool isDispose) override;
    void OnUpdate(float dt) override;
    void OnLateUpdate(float dt) override;
    void OnLogicEvent(GameLogic::LogicEventType evt, const GameLogic::LogicEventParameter& param) override;
    void RecycleSceneObject(int interval, float dt) override;

protected:
    // What the ship has told, in the frame after.
    virtual void OnAttacked(const GameLogic::BaseUnit& attacker);
    virtual void OnDead();
    virtual void OnShipStateChanged() {}

    /// The model stands. What follows may use its parts.
    virtual void OnModelCreated() {}
    virtual void OnCreateViewEnd();
    /// Whether a ship that waits for its cooldown turns to its target.
    virtual bool CheckNeedFaceTarget() const;
    void OnDestroyFromBase() override;

    /// Whether it sails at more than half its speed.
    bool IsMoving() const;
    bool IsDeadShown() const { return _isDead; }

    WaitingLogicEvents _waiting;

private:
    Engine::Routine CreateViewLater();
    void OnCreateView();
    void GenerateFirePoint();
    Engine::Transform& TubeOfSubmarine();
    void SendHPSyncEvent();

    void OnEngineLogicEvent(const WaitingLogicEvents::Entry& event);
    void ReportFinishingBlow(const GameLogic::BaseUnit& target) const;
    void OnAppear();
    void DoDestroy();
    void DoRealUnitDestroy(bool isDispose);
    void StopEngineSound();

    void SnapToShip();
    void FollowShip();
    void OnSteer(float dt);
    void FaceTarget(float dt);
    void RecastSteering(float elapsedTime, const Engine::Vector3& direction);
    void OnMove(float dt);
    void ShowSpeed();

    int _modelRequest = 0;  ///< the number of the one that counts
    int _shipLevel = 0;     ///< that of the model
    bool _hasBar = false;
    bool _isDead = false;  ///< the death was shown
    bool _isPlayUnderSeaDead = false;
    int _fireSpreadHp = 0;
    PlayingEffect _burnEffect, _deadEffect;
    int _audioPlayingId = -1;
    FirePoints _leftFirePoint, _rightFirePoint;

    // On its way.
    GameLogic::BlendValueQueue<Engine::Vector3> _smoothPositionQueue;
    Engine::Vector3 _targetPosition;
    Engine::Vector3 _targetVector;  ///< the whole way there, on the water
    float _sqrDistance = 0;
    bool _reachTargetPosition = true;
    float _lastSpeed = 0;
};
