#pragma once

#include <optional>

#include "battle/movement/AttackerSpreadSystem.h"
#include "battle/units/settings/BaseShipSetting.h"
#include "battle/units/settings/ShipInfo.h"
#include "battle/units/ships/ArmedUnit.h"
#include "core/state/FiniteState.h"

class ArmyBind;
class FleetBind;

namespace GameLogic {

class ShipCruiseBase;
namespace AI {
class BaseShipAI;
}
namespace CrowdAgent {
class ShipCrowdAgent;
}

/// A stack of ships. Its mind chooses targets and destinations, its crowd agent finds the way, and its cruise control
/// moves the hull after the agent.
///
/// A frame: cooldown, effects, children, mind, agent, steering, move. After the crowd has moved, the late update reads
/// the agent and checks for death; nowhere else does a ship die.
class BaseShip : public ArmedUnit, public ITargetableUnit {
public:
    static constexpr float ShipAccelerationRatio = 0.6f;  ///< of the top speed, each second
    enum class CollisionState { Normal = 0, InWarningRange = 1, InCollisionRange = 2, Collision = 3 };

    /// Throws std::invalid_argument unless info, stat block and setting are a ship's.
    void ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info, Handle<IUnitSetting> setting,
                  bool createEmptyVisibleUnit) override;
    void InitFSMModule() override;
    void OnUpdate(float deltaTime) override;
    void OnLateUpdate(float deltaTime) override;

    ShipInfo* UnitInfo() const { return _info; }
    BaseShipSetting* UnitSetting() const { return _setting; }
    /// Null before InitFSMModule.
    AI::BaseShipAI* shipAI() const { return _shipAI; }
    /// As it was when the ship entered the battle.
    UnitType UnitKind() const { return _unitType; }
    bool IsSubmarine() const { return _unitType == UnitType::Submarine; }
    const Vector3& SpawnPosition() const { return _info->PlacementPosition; }
    const Vector3& SpawnRotation() const { return _info->PlacementRotation; }
    /// Whether lures pass it over.
    virtual bool IgnoreTargetGuide() const { return false; }

    // Where it sails.
    const Vector3& Destination() const { return _destination; }
    void SetDestination(const Vector3& destination) { HandleFinalDestination(destination); }
    /// The cruise control may put a nearer point in its place. Its height is ignored, and so are orders to the dead.
    virtual void HandleFinalDestination(Vector3 destination);
    /// If a ship lies still on the way, the destination becomes a point beside that ship.
    void CheckDestination(Vector3& destination);
    /// There is no way to the destination.
    void HandleInValidDestination() { ResetTarget(); }
    /// Whether it is farther from the middle of the field than its WarnRange.
    bool CheckTooFar() const;
    /// How far to the side a destroyer swings out on its way to a target at this distance.
    static float GetRoundabouPathHeight(float distance);

    // How fast, in units a second.
    float Speed() const { return float(speed); }
    /// It sets the speed that the ship works toward.
    void SetSpeed(float value) { targetSpeed = value; }
    float TargetSpeed() const { return targetSpeed; }
    float MaxSpeed() const { return _maximumSpeed; }
    void SetMaxSpeed(float value) { _maximumSpeed = value; }
    static constexpr float MinSpeed() { return 0; }
    void SpeedUp();
    void SpeedDown();
    bool IsSlowDown() const { return _slowDownToStop; }
    /// The speed of the stat block with the effects that are on the ship now.
    float MoveSpeed();
    /// The same as it was last worked out.
    float MoveSpeedForView() const { return resultSpeed; }
    float SuperMoveSeed() const;

    // Which way, in degrees.
    float Direction() const { return _eularRotation.y(); }
    void SetDirection(float heading);
    /// Turns the hull.
    void SetEularRotation(const Vector3& angles);
    /// A locked ship does not steer.
    void LockRotation(bool isLocked) { _lockRotation = isLocked; }
    /// Puts the rudder over toward the wanted direction, turns by it, and brakes for a hard turn.
    void CalculateSteering(float elapsedTime, const Vector3& wantedDirection);
    /// Whether that last found more than 20 degrees to turn.
    bool NotFaceTarget() const { return _notFaceTarget; }

    // What the mind and the cruise control steer by.
    float AccelerateSpeed = 0;
    float MaxSteerAngle = 0;
    float SteerAngleSpeed = 0;  ///< of the rudder, in degrees a second
    double speed = 0;
    float targetSpeed = 0;
    Vector3 targetVector;           ///< the direction in which the hull moves
    bool useCalculateMove = false;  ///< the hull has moved by itself in this frame, and the agent is to follow it
    Utility::FiniteState<CollisionState> caState{CollisionState::Normal};

    // The crowd.
    bool IsUseNavigationSystem() const { return _caMethod == FieldQuery::CAMethod::RecastNavigation; }
    /// Null before the first frame, after the end, and in a battle without a crowd.
    CrowdAgent::ShipCrowdAgent* Agent() const { return _recastAgent.Get(); }
    /// The same, but a living ship that has not joined the crowd yet does so now.
    CrowdAgent::ShipCrowdAgent* RecastCrowdAgent();
    ShipCruiseBase* CruiseControl() const { return shipCruiseControl.Get(); }
    CollisionState Collision() const { return caState.Current(); }
    float CollisionRange() const { return _setting->BodySize + CollisionAvoidRangeBase; }
    float CollisionWarningRange() const { return _setting->BodySize * 2 + CollisionWarningRangeBase; }

    // As an attacker.
    bool IsAttackable() const final { return _isAttackable; }
    float AttackRange() const final;
    /// One projectile, unless the target is doomed already.
    void Attack(ITargetableUnit& target) override;
    virtual void CancalAttack() {}
    /// Fires the interval attacks that have become due, for as long as the target takes them.
    void CheckSkillAttack(ITargetableUnit& target);
    float GetWeaponReachTargetTime(const ITargetableUnit& target) const override;
    /// Null without one.
    ITargetableUnit* shipTargetUnit() const;
    /// The mind drops its target, also an ordered one, and searches anew.
    void ResetTarget();
    void OnReceieveEvent(const UnitEventData& data) override;

    // As a target.
    bool IsSeen() const override { return true; }
    bool IsTargetable() const final { return _isTargetable; }
    float AntiDetectionRange() final { return HandleBattleEffectWithAntiDetect(); }
    /// Hit points and shield, less the shots that were fired at it.
    double PredictedHp() const { return _predictedHp; }
    bool IsHypotheticalDead() const { return _predictedHp <= 0; }
    bool PredictAttack(IAttackableUnit* attacker, int damage) final;
    /// Takes back what was booked and is not dealt. Nobody would ever fire again at a ship that only seems doomed.
    void Unbook(double damage) { _predictedHp += damage; }
    /// Books on the attacker what will bounce back when its shot arrives.
    void CheckBounce(BaseShip& attacker, int oriDamage);
    void OnGiveUpAttack(const FireIdentifier& identifier) final;
    /// The shield always takes its ordinary share, also of a hit at its low bound.
    void ApplyDamage(int damage, IAttackableUnit* attacker, bool ignoreShield, bool isLowBound) final;
    void OnWeaponReached(IAttackableUnit* attacker, FireIdentifier* identifier) final;
    void CheckDead() final { _needCheckDead = true; }
    bool CheckDistance(IUnit& unit, float sqrAttackRange, Vector3& distance) final {
        return IsWithinRange(*this, unit, sqrAttackRange, distance);
    }
    Vector3 TargetPosition(IAttackableUnit& attacker) final { return _spreadSystem.Position(attacker); }
    void ReleaseTarget(IAttackableUnit& from) final { _spreadSystem.Release(from); }

    // Effects.
    using BaseUnit::UseBattleSkill;
    void UseBattleSkill(IUnit* target) final;
    void AttatchBattleEffect(int battleEffectId, const TableManager::SkillSetting* s = nullptr) final;
    void OnSideEffectsUpdate(float dt) final;
    float HandleBattleEffectWithDetect() final;
    float HandleBattleEffectWithAntiDetect() final;
    // As they were last worked out.
    float CachedDetect() const { return cachedDetect; }
    float CachedAntiDetect() const { return cachedAntiDetect; }

    /// Gives a stack new ships and parts. Throws for an unknown ship.
    static void UpdateShipInfo(ShipInfo& info, const ArmyBind& army, const FleetBind& fleet);

protected:
    BaseShip();
    ~BaseShip() override;

    void OnCreate() override;
    void OnDestroy() override;
    /// Unless the kind has a mind of its own it searches workers, submarines, destroyers, battleships, carriers.
    Handle<AI::IFSMModule> GetFsmModule() override;
    virtual Handle<ShipCruiseBase> CreateCruiseControl();
    virtual Handle<CrowdAgent::ShipCrowdAgent> CreateAgent();
    virtual void Move(float elapsedTime);
    /// Whether the weapon of its info is one that it fires itself.
    virtual bool HasWeapon() const { return true; }
    /// Takes the destination as it is.
    void HeadFor(Vector3 destination);

    /// Whether it is fit to fire and the target is still worth a shot.
    bool CanFireAt(ITargetableUnit& target);
    enum class Battery { Main, Secondary };
    /// One projectile at a target that was found worth it. Only the main battery has to cool down.
    void FireDirectly(Battery battery, ITargetableUnit& target, float damageRate, const Handle<WeaponSetting>& weapon);

private:
    static constexpr float CollisionAvoidRangeBase = 0.1f;
    static constexpr float CollisionWarningRangeBase = 4;

    void OnCheckDead();

    void HoldAgent(float deltaTime);
    bool StepAside(const Vector3& own, const Vector3& blocker, Vector3& destination);

    void UpdateWeaponSetting();
    /// Of the damage that it takes; nothing without an effect that bounces.
    std::optional<float> BounceShare() const;
    void Bounce(const FireIdentifier& identifier);

    void HandleBuffEffect(const TableManager::BattleEffectSetting& row, int time) final;
    bool HasReached(const TableManager::BattleEffectSetting& trigger) const;
    void TakeDirectDamage(const TableManager::BattleEffectSetting& row);

    void OnUnitActionEvent(const UnitActionEvent& event) final;
    void Appear(const std::optional<Placement>& placement);
    void UpdateStack(EventHandlerInfo& handler);

    ShipInfo* _info = nullptr;
    BaseShipSetting* _setting = nullptr;
    AI::BaseShipAI* _shipAI = nullptr;
    UnitType _unitType{};

    bool _isAttackable = false;
    bool _isTargetable = false;
    bool _needCheckDead = false;
    double _predictedHp = 0;
    BattleList<Handle<IntervalEffect>> needApplyIntervalAttack{Memory()};

    Handle<ShipCruiseBase> shipCruiseControl;
    Handle<CrowdAgent::ShipCrowdAgent> _recastAgent;
    FieldQuery::CAMethod _caMethod = FieldQuery::CAMethod::None;
    bool _lastCanUpdate = false;
    bool _lockRotation = true;
    bool _slowDownToStop = false;
    bool _notFaceTarget = false;
    float _defaultSpeed = 0;
    float resultSpeed = 0;
    float _maximumSpeed = 0;
    double _currentSteering = 0;  ///< the rudder
    Vector3 _eularRotation;
    Vector3 _destination;

    // Once it has chosen a side on which to pass a ship, it keeps it until the way is free.
    bool _canChangeDirection = true;
    int _nowCheckDirection = 1;  ///< +1 or -1

    AttackerSpreadSystem _spreadSystem{Memory()};
};

}  // namespace GameLogic
