#pragma once

#include "battle/movement/AttackerSpreadSystem.h"
#include "battle/units/base/UnitRoles.h"
#include "battle/units/settings/EventInfo.h"
#include "battle/units/settings/StageUnitSettings.h"

namespace GameLogic {

/// The cast of a skill: a point that lasts for a while, stands still or rides on a unit, and carries the skill's auras
/// as its children.
///
/// Ships can be sent to it but never hit it. One that arrives, or wants to fire, is handed on to the unit that it
/// follows, or else told to search anew.
class EventUnit : public ITargetableUnit {
public:
    EventUnit() { _roles.eventUnit = this; }

    /// Throws std::invalid_argument unless info and setting are a cast's.
    void ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info, Handle<IUnitSetting> setting,
                  bool createEmptyVisibleUnit) override;
    void OnUpdate(float deltaTime) override;

    EventInfo* UnitInfo() const { return static_cast<EventInfo*>(BaseUnit::UnitInfo()); }
    EventUnitSetting* UnitSetting() const { return static_cast<EventUnitSetting*>(BaseUnit::UnitSetting()); }

    bool IsSeen() const final { return true; }
    bool IsTargetable() const final { return true; }
    /// Whether the ship has arrived, and then it is handed on. `distance` leads from its place to the ship.
    bool CheckDistance(IUnit& unit, float sqrAttackRange, Vector3& distance) final;
    /// Hands the ship on; always false.
    bool PredictAttack(IAttackableUnit* attacker, int damage) final;
    Vector3 TargetPosition(IAttackableUnit& attacker) final { return _spreadSystem.Position(attacker); }
    void ReleaseTarget(IAttackableUnit& from) final { _spreadSystem.Release(from); }

    // Nothing hides or hits a cast: these throw std::logic_error.
    void SetIsSeen(bool) final { ThrowNoTarget(); }
    float AntiDetectionRange() final { ThrowNoTarget(); }
    void OnGiveUpAttack(const FireIdentifier&) final { ThrowNoTarget(); }
    void ApplyDamage(int, IAttackableUnit*, bool, bool) final { ThrowNoTarget(); }
    void OnWeaponReached(IAttackableUnit*, FireIdentifier*) final { ThrowNoTarget(); }
    void CheckDead() final { ThrowNoTarget(); }

protected:
    void OnCreate() override;
    void OnDestroy() override {}

private:
    static constexpr float _reachDistance = 2;  ///< squared

    [[noreturn]] static void ThrowNoTarget();
    void End();
    /// The followed unit, if it is a target.
    ITargetableUnit* FollowedTarget() const;
    Vector3 PlaceOf(IUnit& unit);
    /// Where the way over the water from one point toward the other ends.
    Vector3 EndOfWay(const Vector3& from, const Vector3& to);

    float _survivalTime = 0;
    bool _isValidPosition = true;  ///< it was cast on the mesh
    AttackerSpreadSystem _spreadSystem{Memory()};
};

}  // namespace GameLogic
