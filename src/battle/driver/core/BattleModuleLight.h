/*
 * Stands in for a battle where units are made singly, by overriding the whole battle interface
 * with either an empty body or a throw. What a unit calls when it dies or leaves is accepted
 * without effect. The rest ends in NotImplemented, so a use that needs a real battle shows at once
 * instead of going on with an invented value.
 */
#pragma once

#include "battle/module/IBattleModule.h"

namespace GameLogic {

/// Lets a tool make single units outside a battle. It has a context and a bus, and lets a unit die and leave; whatever
/// else a unit asks of it throws std::logic_error.
class BattleModuleLight final : public IBattleModule {
public:
    // Done here and not left to the base, because virtual calls reach the overrides below only
    // while this destructor runs. A destructor is noexcept, so an override that throws while units
    // are taken down would end the process.
    ~BattleModuleLight() override { DestroyRemainingUnits(); }

    void AddDeadInfo(ITargetableUnit&) override {}
    void AddTacticsPoint(int) override {}
    // Answers success although no unit is looked up.
    bool Remove(IUnit*) override { return true; }
    void RemoveObstacle(ObstacleChecker&) override {}

    XorShiftRandom& Random() override { NotImplemented(); }
    IUnitFactory& UnitFactory() const override { NotImplemented(); }
    ISettingFactory& SettingFactory() const override { NotImplemented(); }
    IMainTargetUnit* mainTarget() const override { NotImplemented(); }
    std::int64_t BattleID() const override { NotImplemented(); }
    std::int64_t NAVMeshID() const override { NotImplemented(); }
    FieldQuery::CAMethod ShipAvoidanceMethod() const override { NotImplemented(); }
    bool IsPVE() const override { NotImplemented(); }
    bool IsFinished() const override { NotImplemented(); }
    float ElapsedTime() const override { NotImplemented(); }
    int ElapsedFrames() const override { NotImplemented(); }
    bool IsAIThinkFrame() const override { NotImplemented(); }
    float cooldownDelay() const override { NotImplemented(); }
    void Add(IUnit*) override { NotImplemented(); }
    const UnitContainer& Container() const override { NotImplemented(); }
    std::span<const Handle<ITargetableUnit>> GetUnitsByType(UnitType) const override { NotImplemented(); }
    ITargetableUnit* GetTargetableUnitById(int) const override { NotImplemented(); }
    void AddObstacle(ObstacleChecker&) override { NotImplemented(); }
    void UpdateUnitData(ITargetableUnit&) override { NotImplemented(); }
    void RefreshSearchCachedFrame() override { NotImplemented(); }
    int CalculateDamage(IAttackableUnit&, ITargetableUnit&, float) override { NotImplemented(); }
    void CauseDamage(ITargetableUnit&, int, bool, bool) override { NotImplemented(); }
    void AddDamageInfo(IAttackableUnit*, ITargetableUnit&, int) override { NotImplemented(); }
    std::unique_ptr<BattleAbility> CreateBattleAbility(IUnit&) override;
    int TacticsPoint() const override { NotImplemented(); }
    int TacticsPointBonus() const override { NotImplemented(); }
    bool TryGetPatrolGroupTarget(int, Vector3&) const override { NotImplemented(); }
    bool MoveNextPartolTarget(int, IUnitInfo&) override { NotImplemented(); }
    void RemovePartolCheck(int, IUnitInfo&) override { NotImplemented(); }

private:
    // Being private does not keep callers out: a call through the base class still arrives here
    // and throws.
    TargetList Query(IUnit&, FieldQuery::UnitType, FieldQuery::CampType, float) override { NotImplemented(); }

    // [[noreturn]] is what lets the overrides above promise references and values without a return
    // statement.
    [[noreturn]] static void NotImplemented();
};

}  // namespace GameLogic
