#pragma once

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <memory>
#include <span>
#include <tuple>
#include <vector>

#include "battle/field/BattleEventSystem.h"
#include "battle/field/BattleFieldManager.h"
#include "battle/module/BattleContext.h"
#include "battle/units/records/SideEffects.h"
#include "battle/units/records/Simulator.h"

class XorShiftRandom;

namespace GameLogic {

class BattleAbility;

/// The range queries of a battle; see BattleFieldManager for what they answer.
class IBattleFieldQuery {
public:
    TargetList GetTargetableUnitsByCampInRange(IUnit& searcher, UnitType unitType, CampType campType, float range) {
        return Query(searcher, FieldQuery::UnitType(unitType), FieldQuery::CampType(campType), range);
    }
    TargetList GetTargetableUnitsByCampInRange(IUnit& searcher, CampType campType, float range) {
        return Query(searcher, FieldQuery::UnitType::AnyType, FieldQuery::CampType(campType), range);
    }
    TargetList GetTargetableUnitsByCampInRange(IUnit& searcher, float range) {
        return Query(searcher, FieldQuery::UnitType::AnyType, FieldQuery::CampType::AnyType, range);
    }

protected:
    ~IBattleFieldQuery() = default;

private:
    virtual TargetList Query(IUnit& searcher, FieldQuery::UnitType type, FieldQuery::CampType camp, float range) = 0;
};

/// What a unit sees of its battle. Every module has a context, a bus and a log; BattleModule describes the rest.
class IBattleModule : public IBattleFieldQuery {
public:
    IBattleModule(const IBattleModule&) = delete;
    IBattleModule& operator=(const IBattleModule&) = delete;
    virtual ~IBattleModule();

    BattleContext& Context() const { return *_context; }
    BattleEvent::EventSystem& EventSystem() { return _eventSystem; }

    /// Hands out the indexes of units; set by the owner of the module.
    std::function<int()> s_Index;
    /// Raised by whoever changes hit points. The forces, and with them the result, are checked only then.
    bool needUpdateForce = false;

    /// The battle's only source of chance.
    virtual XorShiftRandom& Random() = 0;
    virtual IUnitFactory& UnitFactory() const = 0;
    virtual ISettingFactory& SettingFactory() const = 0;
    /// Null when the battle has none.
    virtual IMainTargetUnit* mainTarget() const = 0;
    virtual std::int64_t BattleID() const = 0;
    virtual std::int64_t NAVMeshID() const = 0;
    virtual FieldQuery::CAMethod ShipAvoidanceMethod() const = 0;
    virtual bool IsPVE() const = 0;

    virtual bool IsFinished() const = 0;
    virtual float ElapsedTime() const = 0;
    virtual int ElapsedFrames() const = 0;
    virtual bool IsAIThinkFrame() const = 0;
    /// Seconds by which attackers shorten their cooldown, since they notice its end only when they next think.
    virtual float cooldownDelay() const = 0;

    // The units.
    virtual void Add(IUnit* unit) = 0;
    virtual bool Remove(IUnit* unit) = 0;
    virtual const UnitContainer& Container() const = 0;
    /// The targets of a type in the order of their addition, until the next change of the module's units.
    virtual std::span<const Handle<ITargetableUnit>> GetUnitsByType(UnitType type) const = 0;
    /// By the id of its info; null when there is none.
    virtual ITargetableUnit* GetTargetableUnitById(int id) const = 0;
    virtual void AddObstacle(ObstacleChecker& checker) = 0;
    virtual void RemoveObstacle(ObstacleChecker& checker) = 0;
    /// Moves the unit to its cell of the grid now.
    virtual void UpdateUnitData(ITargetableUnit& unit) = 0;
    virtual void RefreshSearchCachedFrame() = 0;

    // Damage.
    /// The damage of one hit. It draws one number and raises the flags of Context().attack.
    virtual int CalculateDamage(IAttackableUnit& attacker, ITargetableUnit& target, float decreaseRate) = 0;
    /// Lowers the hit points in the target's info.
    virtual void CauseDamage(ITargetableUnit& target, int damage, bool ignoreShield, bool isLowBound) = 0;
    virtual void AddDamageInfo(IAttackableUnit* attacker, ITargetableUnit& defender, int loseFleetCount) = 0;
    /// Applies those of the effects that change this ability.
    static void HandleValue(BattleEffectAffectedAbility type, int& value, const SideEffectList& effects);
    static void HandleValue(BattleEffectAffectedAbility type, float& value, const SideEffectList& effects);
    /// The unit's values with the bonuses of its team; null for a team without any.
    virtual std::unique_ptr<BattleAbility> CreateBattleAbility(IUnit& unit) = 0;

    // Stages.
    virtual void AddDeadInfo(ITargetableUnit& deadUnit) = 0;
    virtual int TacticsPoint() const = 0;
    virtual int TacticsPointBonus() const = 0;
    /// Refused whole unless some points remain.
    virtual void AddTacticsPoint(int addVal) = 0;
    /// The point that a group sails to; false, and no change, for a group without a path.
    virtual bool TryGetPatrolGroupTarget(int slotId, BattleField::Utility::Vector3& point) const = 0;
    /// A member has reached that point. True if it was the last and the group moves on.
    virtual bool MoveNextPartolTarget(int slotId, IUnitInfo& info) = 0;
    virtual void RemovePartolCheck(int slotId, IUnitInfo& info) = 0;

    // The log; see Simulator.h.
    /// Collects the records, with the frame in which they were written.
    std::function<void(int frame, std::shared_ptr<Simulator::EventLog>)> onLogEvent;

    bool IsLogging() const { return _context->switches.LOG_BATTLE; }
    /// Takes a record, fills it by its CreateLog and hands it over; nothing while the battle is not logged.
    template <class T, class... Args>
    void WriteLog(const Args&... args) {
        if (!IsLogging()) return;
        if (std::same_as<T, Simulator::PositionEventLog> && !_context->switches.LOG_MOVEMENT) return;
        std::shared_ptr<T> record = CreateLog<T>();
        record->CreateLog(args...);
        OnLogEvent(std::move(record));
    }
    void WriteLog(Simulator::EventType type, std::initializer_list<Simulator::LogEntry> entries) {
        WriteLog<Simulator::NormalEventLog>(type, std::span(entries));
    }
    template <class T>
    std::shared_ptr<T> CreateLog() {
        return std::get<Simulator::EventLogHandler<T>>(logCreator).CreateLog(_context->switches.USE_POOL);
    }
    void OnLogEvent(std::shared_ptr<Simulator::EventLog> log);
    /// All records that were handed out may be written over from now on.
    void ReleaseUsedLog();

protected:
    IBattleModule();

    /// Destroys the units that were made for this module and are not destroyed yet, whether or not it lists them. The
    /// destructor of each module calls it.
    void DestroyRemainingUnits();

private:
    friend class BaseUnit;
    template <class... Records>
    using LogHandlers = std::tuple<Simulator::EventLogHandler<Records>...>;

    void Hold(BaseUnit& unit);
    void LetGo(BaseUnit& unit);

    Handle<BattleContext> _context;
    BattleEvent::EventSystem _eventSystem;
    std::vector<Handle<BaseUnit>> _livingUnits;
    LogHandlers<Simulator::NormalEventLog, Simulator::AttackEventLog, Simulator::UnderAttackEventLog,
                Simulator::DeadEventLog, Simulator::PositionEventLog, Simulator::AIEventLog,
                Simulator::TriggerEffectEventLog>
        logCreator;
};

}  // namespace GameLogic
