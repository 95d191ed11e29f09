#pragma once

#include <optional>

#include "battle/ai/FSMBaseModule.h"
#include "battle/field/BattleFieldManager.h"

namespace GameLogic::AI {

/// SearchingEnemy, LockAndFloat and MassOnPoint do nothing.
NAMED_ENUM(ShipAIState, Init = 0, Idle = 1, SearchingEnemy = 2, Lock = 3, LockAndFloat = 4, Attack = 5, Patrol = 6,
           MassOnPoint = 7, End = 8);

/// The mind of a warship. It looks for a target (Idle, Patrol), closes in until it is in range and cooled down (Lock),
/// fires once (Attack) and locks again. It works only through the ship's own operations.
class BaseShipAI : public FSMBaseModule<BaseShip, ShipAIState> {
public:
    /// The types that are tried one after another for a target to attack, before any other.
    BattleList<UnitType> searchOrder{Memory()};
    /// The target was ordered and is kept for as long as it lives.
    bool LockTarget = false;
    /// The side, 1 or -1, on which a destroyer rounds its target.
    int RoundaboutPathDirection = 1;
    /// By where the ship is: two opposite quarters of the field go round one way, the others the other way.
    void ChooseRoundaboutDirection();

    void SetAttachedUnit(IUnit* unit) override;
    void Clear() override;
    bool InitModule() override;

    /// Locks on this target, which may be null, whatever the ship was doing.
    void OrderTarget(ITargetableUnit* target);
    /// Lets the ship choose for itself again, after a step's pause.
    void CancelOrder();

    // The ship's ranges with the rates of the battle's kind.
    float SearchRange() const;
    float WarnRange() const;
    float AttackRange() const;
    float SQRAttckRange() const { return _sqrAttackRange; }
    float Detect() const;
    float Antidetect() const;

    // As they were at the last check. Angles are whole degrees.
    bool InAttackRange() const { return _inAttackRange; }
    bool InAttackAngle() const { return _inAttackAngle; }
    bool IsAttackFortress() const { return _isAttackFortress; }
    int AttackAngle() const { return _attackAngle; }  ///< of the target, from the bow
    int FaceAngle() const { return _faceAngle; }

    /// What a search leaves out. A fortress is a TargetableBuilding.
    enum class Candidates { All, FortressLast, WithoutBuilding, WithoutWall };
    /// The nearest that is seen and not doomed; of equals the earlier. With FortressLast the last fortress of the list
    /// is taken, seen or not, but only if nothing else is there.
    ITargetableUnit* SearchNearestAttackTargetInList(TargetList list, Candidates candidates = Candidates::All) const;
    // Both prefer the nearest of `preferenceList`.
    ITargetableUnit* OnSearchMoveTarget(TargetList preferenceList = {});
    ITargetableUnit* OnSearchAttackTarget(TargetList preferenceList = {});
    void OnDetectHiddenSubmarins();

    /// `range` is a squared distance.
    bool IsPointInRange(const Vector3& target, float range) const;
    /// Never true for an event unit, which may answer by ordering the ship to another target.
    bool OnCheckTargetInAttackableRange(Vector3& distance);
    bool OnCheckTargetInAttackableAngle(const Vector3& targetDirection) {
        return OnCheckIsInAttackAngle(targetDirection);
    }
    /// Whether one of the ship's firing arcs covers this direction.
    bool OnCheckIsInAttackAngle(const Vector3& distance);
    /// Clockwise from start to end, without the ends.
    static bool CheckAngleInRange(int startAngle, int endAngle, int angle);

protected:
    virtual bool OnInitAIModule();
    virtual void LockStateHandle();
    virtual void AttackStateHandle();

    // Where the kinds add to the steps above.
    /// Lock has changed to a better target.
    virtual void OnTargetChanged() {}
    /// Lock has found its target dead or hidden.
    virtual void OnTargetLost() {}
    /// Lock has asked for Attack.
    virtual void OnReadyToFire() {}

    void MaxSpeedCheck();
    void EnsureSpeedUp();
    void EnsureSpeedDown();
    void GoAhead();
    /// In a stage a ship that fights counts as having reached its patrol point, so that its group does not wait.
    void ReportPatrolProgress();
    // The Attack step in two halves. When either answers false it has asked for the next state.
    bool IsClearToAttack();
    bool FireAtTarget();
    /// The weapon, and then the skills that are due.
    void Fire();

    /// Checks the range and notes the result.
    bool UpdateInAttackRange();
    /// Frees the ship's place around the target, and keeps the target.
    void ReleaseTarget();
    void ChangeTarget(ITargetableUnit& target);
    /// Lets go of the target and of what was known about it.
    void DropTarget(AIState next);
    /// An ordered target that is lost leaves the ship in Lock, any other sends it to Idle.
    void DropLostTarget();
    /// Forgets the order too, and sails straight on.
    void GiveUpTarget(AIState next);
    bool IsTargetWorthChasing();
    void LogIfOwnCamp(const IUnit& target) const;
    TargetList QueryEnemies(UnitType type, float range);

    bool isPVE = false;
    CampType oppositeForce = CampType::Defender;
    float _sqrAttackRange = 0;
    bool _inAttackAngle = false;
    Vector3 distanceToTarget;
    std::optional<Vector3> destinationForAttack;  ///< a destroyer's point of detour

private:
    void Step(AIState state) final;
    void IdleStateHandle();
    void PatrolStateHandle();
    void ToPatrolState();
    void SailWithoutTarget();
    bool CloseIn();
    void ResetSpeed();
    TargetList QueryEnemies(float range);
    ITargetableUnit* CheckedForCamp(ITargetableUnit* found) const;
    void RevealNearSubmarines();

    float _searchRangeRate = 1, _warnRangeRate = 1, _attackRangeRate = 1, _detectRangeRate = 1,
          _antidetectRangeRate = 1;
    float submarineBaseDetect = 0;
    int _faceAngle = 0;
    int _attackAngle = 0;
    bool _inAttackRange = false;
    bool _isAttackFortress = false;
};

}  // namespace GameLogic::AI
