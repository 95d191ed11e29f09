#pragma once

#include "battle/scene/views/display/IDisplay.h"
#include "battle/views/display/CrowdSimulator.h"
#include "battle/views/display/IRVOParameter.h"
#include "battle/views/display/IShipBehavior.h"
#include "core/state/StateSystem.h"

namespace AISystem {

/// How a ship of the show sails and fights. Speeds are units per second.
class ShipAIInitData : public StateSystem::InitData {
public:
    float RotateAddRatioSpeed = 0.8f;
    float RotateSpeed = 5;
    float MoveAccelerationSpeed = 5;
    float MaxMoveSpeed = 200;
    float ShootDistance = 960;  ///< from the enemy's centre, where it stops to shoot
    bool HasEncircleBehavior = false;
    Type SelfType = Type::ALL;
    bool IsEnemy = false;   ///< its side
    float ScopeRadius = 0;  ///< of the hull
    Engine::Vector2 Position;
    Engine::Vector2 Direction{0, 1};
    int AttackPower = 1125;
    int MaxHP = 2000;
    float AttackInterval = 3;  ///< in seconds
    bool IsInvisible = false;  ///< submerged: nobody aims at it, and it surfaces before it shoots
    float StartOffestTime = 0;
    float ResponseTime = 1;
};

/// Finds whom a ship fights.
class IAIManagement {
public:
    /// Null when nobody is left.
    virtual ShipAI* FindEnemy(const ShipAI& selfAI) const = 0;

protected:
    ~IAIManagement() = default;
};

/// The mind of a ship of the show: it picks an enemy, sails within range or circles it, shoots, burns and sinks.
/// ShiAIManager makes and drives them all.
class ShipAI final : public StateSystem::StateProcessor, public IShipBehavior, public Engine::Tracked {
public:
    /// How it is shown, if at all.
    Engine::Ref<IDisplay> DisplayInterface;

    // Of all minds.
    static Engine::Ref<IAIManagement>& AIManagementInterface();
    /// The scene names itself here before it makes ships.
    static Engine::Ref<IRVOParameter>& RVOParameterInterface();

    /// Takes a copy of a ShipAIInitData; throws std::bad_cast for anything else. False without a hosting scene.
    bool Initialize(const std::shared_ptr<const StateSystem::InitData>& initdata) override;
    bool Release() override;
    bool Update(float deltaTime) override;
    bool PostUpdate(float deltaTime) override;
    bool AfterPostUpdate(float deltaTime) override;

    /// Null before it is initialised.
    const CrowdAgent* TargetAgent() const { return _targetAgent.get(); }
    float ScopeRadius() const { return _initParameters.ScopeRadius; }
    bool IsEnemy() const { return _initParameters.IsEnemy; }
    Type SelfType() const { return _initParameters.SelfType; }
    /// The class that it prefers to fight.
    Type DesierType() const;
    /// By how much it moved in the last frame.
    Engine::Vector2 FinalMovement() const { return _finalMovement; }
    /// Where it sails.
    Engine::Vector2 TargetPosition() const;

    bool IsDeath() const { return IsIn("Death"); }
    bool IsIdle() const { return IsIn("Idle"); }
    bool IsFloating() const { return IsIn("Floating"); }
    bool IsBurn() const { return false; }
    /// It is dead, and the shot that killed it has arrived.
    bool IsFinishBroken() const;

    /// A hit that arrives in so many seconds. Answers whether the ship is destroyed.
    bool Beaten(int AttackPower, float hitTime);
    bool IsNeedProcessCollision(const ShipAI& targetAI) const;
    static Engine::Vector2 projectUonV(Engine::Vector2 u, Engine::Vector2 v);

    float GetRotateAddRatioSpeed() const override { return _initParameters.RotateAddRatioSpeed; }
    float GetRotateSpeed() const override { return _initParameters.RotateSpeed; }
    float GetMoveAccelerationSpeed() const override { return _initParameters.MoveAccelerationSpeed; }
    float GetMaxMoveSpeed() const override { return _initParameters.MaxMoveSpeed; }
    CrowdAgent& GetTargetRVOAgent() const override { return *_targetAgent; }
    bool HasEncircleBehavior() const override { return _initParameters.HasEncircleBehavior; }
    ShipAI* GetEnemyAI() override;
    float GetRatioAccRatioTime() const override { return _ratioAccRatioTime; }
    float GetMoveAccTime() const override { return _moveAccTime; }
    Engine::Vector2 GetOldPosition() const override { return _oldPosition; }
    float GetSqrshootDistance(float nearDistance) const override;
    Engine::Vector2 GetDirection() const override { return _direction; }
    float GetAttackInterval() const override { return _initParameters.AttackInterval; }
    bool IsInvisible() const override { return _initParameters.IsInvisible; }
    void SetRatioAccRatioTime(float time) override { _ratioAccRatioTime = time; }
    void SetMoveAccTime(float time) override { _moveAccTime = time; }
    void SetDirection(Engine::Vector2 direction) override { _direction = Normalized(direction); }
    bool AttackEnemy() override;
    void SetHeightRatio(float ratio) override;
    void BrokenDisplay() override;

protected:
    void SetStateMap() override;
    std::string GetDefaultStateName() const override { return "MoveToTarget"; }

private:
    bool IsIn(std::string_view partOfStateName) const;
    /// Takes the next enemy, or none: then the ship is idle for good.
    void LookForNextEnemy();

    ShipAIInitData _initParameters;
    std::shared_ptr<CrowdAgent> _targetAgent;
    Engine::Ref<ShipAI> _enemyAI;
    float _ratioAccRatioTime = 0, _moveAccTime = 0;
    Engine::Vector2 _oldPosition;
    Engine::Vector2 _direction{0, 1};
    int _currentHP = 0;
    Engine::Vector2 _finalMovement;
};

}  // namespace AISystem
