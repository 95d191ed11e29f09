#pragma once

#include <atomic>
#include <cstddef>
#include <initializer_list>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "battle/BattleTypes.h"
#include "battle/Forward.h"
#include "battle/maths/Vector3.h"
#include "core/types/Format.h"

/// The log of a battle. Writing a record takes a snapshot; its texts are made only when somebody asks for them. Records
/// never change a battle. Units write them through their module:
///
///     BattleModule()->WriteLog<Simulator::AttackEventLog>(*this, target, damage);
///     BattleModule()->WriteLog(Simulator::EventType::Info, {{"UnitID", info.Id}, {"CampType", info.CampType}});
namespace GameLogic::Simulator {

// For the whole process. A battle copies them when it begins.
inline std::atomic<bool> LOG_BATTLE = false;
inline std::atomic<bool> LOG_MOVEMENT = true;  ///< moves are written only while both are on

NAMED_ENUM(EventType, Info = 0, Attack = 1, UnderAttack = 2, Dead = 3, Move = 4, AIThink = 5, Result = 6,
           TriggerEffect = 7, DeadEvent = 8);

/// Keys with their values, in order.
using LogList = std::vector<std::pair<std::string, std::string>>;

/// A key and a value of any type that has a text; it lasts only for the call that takes it.
struct LogEntry {
    std::string_view key;
    Core::Argument value;
};

class EventLog {
public:
    static constexpr std::string_view logKey = "EventLog";

    /// A unit as it was when the record was written.
    struct LogUnitInfo {
        /// For no unit it only clears `logged`.
        void LogUnit(const IUnit* unit);

        int Id = 0;
        int TableId = 0;
        int TeamId = 0;
        GameLogic::UnitType UnitType{};
        GameLogic::CampType CampType{};
        std::string PlayerName;
        std::string Name;
        BattleField::Utility::Vector3 Position;
        std::string AIState;
        int FleetSize = 0;  ///< of ships
        LogList otherInfo;
        bool logged = false;
    };

    virtual ~EventLog() = default;

    EventType type = EventType::Info;
    int frameID = 0;  ///< set by whoever collects the record
    LogList logList;

    /// Fills logList anew.
    virtual void BuildLog() {}
    /// Builds the record and answers its line: "frame:7,event:Dead,ActiveID:1001,...".
    std::string ToString();

protected:
    void Add(std::string_view key, const Core::Argument& value);
    void Add(const LogList& entries);
    /// Begins the list with the unit that the record is about. For an absent one it stays empty: false.
    bool BeginWith(const LogUnitInfo& active);
};

/// Free pairs of key and value.
class NormalEventLog final : public EventLog {
public:
    static constexpr std::string_view logKey = "NormalEventLog";

    NormalEventLog& CreateLog(EventType type, std::span<const LogEntry> entries);
    void BuildLog() override;

    LogList key_value;
};

/// A hit that arrives.
class UnderAttackEventLog : public EventLog {
public:
    static constexpr std::string_view logKey = "UnderAttackEventLog";

    UnderAttackEventLog& CreateLog(const IUnit* attacker, const IUnit* defender, int damage);
    UnderAttackEventLog& CreateLog(const IUnit& attacker, const IUnit& defender, int damage) {
        return CreateLog(&attacker, &defender, damage);
    }
    void BuildLog() override;

    LogUnitInfo attackerInfo, defenderInfo;
    int damage = 0;

private:
    virtual void AddOutcome() {}
};

/// A shot that is fired, with the flags of the battle's last damage calculation.
class AttackEventLog final : public UnderAttackEventLog {
public:
    static constexpr std::string_view logKey = "AttackEventLog";

    AttackEventLog& CreateLog(const IUnit& attacker, const IUnit& defender, int damage);

    bool isMiss = false, isCritical = false, isLowbound = false;

private:
    void AddOutcome() override;
};

class DeadEventLog final : public EventLog {
public:
    static constexpr std::string_view logKey = "DeadEventLog";

    DeadEventLog& CreateLog(const IUnit& affectedUnit);
    void BuildLog() override;

    LogUnitInfo affectedInfo;
};

/// A ship takes a new destination.
class PositionEventLog final : public EventLog {
public:
    static constexpr std::string_view logKey = "PositionEventLog";

    PositionEventLog& CreateLog(const IUnit& affectedUnit, const BattleField::Utility::Vector3& position);
    void BuildLog() override;

    LogUnitInfo affectedInfo;
    BattleField::Utility::Vector3 position;
};

class AIEventLog final : public EventLog {
public:
    static constexpr std::string_view logKey = "AIEventLog";

    AIEventLog& CreateLog(const IUnit& affectedUnit, const BattleField::Utility::Vector3& position, float thinkTime);
    void BuildLog() override;

    LogUnitInfo affectedInfo;
    float thinkTime = 0;
    BattleField::Utility::Vector3 position;
};

class TriggerEffectEventLog final : public EventLog {
public:
    static constexpr std::string_view logKey = "TriggerEffectEventLog";

    /// The type says whether the value is an ability, a state, a number or nothing.
    TriggerEffectEventLog& CreateLog(const IUnit& target, BattleEffectType type, int effectId, int value);
    void BuildLog() override;

    LogUnitInfo triggerInfo;

private:
    BattleEffectType _effectType{};
    int _effectId = 0;
    int _value = 0;
};

/// Keeps the records of one kind for the next battle.
template <class T>
class EventLogHandler {
public:
    /// A record that may hold old values. It keeps its new ones until the next ReleaseUsedLog.
    std::shared_ptr<T> CreateLog(bool usePool) {
        if (!usePool) return std::make_shared<T>();
        if (_used == _records.size()) _records.push_back(std::make_shared<T>());
        return _records[_used++];
    }
    void ReleaseUsedLog(bool usePool) {
        if (!usePool) _records.erase(_records.begin(), _records.begin() + std::ptrdiff_t(_used));
        _used = 0;
    }

private:
    std::vector<std::shared_ptr<T>> _records;  ///< first the used ones, then the cached ones
    std::size_t _used = 0;
};

}  // namespace GameLogic::Simulator
