/*
 * Turns events of the battle into lines of text in two steps. CreateLog reads the units at the
 * moment of the event and copies what the line needs into the record. ToString later has the
 * record's own BuildLog fill logList from those copies, without going back to the units, and joins
 * the pairs behind the frame and the event. A record can be filled again for another event, since
 * CreateLog overwrites its fields and BuildLog starts the list afresh.
 */
#include "battle/units/records/Simulator.h"

#include "battle/ai/IFSMModule.h"
#include "battle/units/settings/ShipInfo.h"
#include "battle/units/ships/FsmUnit.h"
#include "core/types/ToInteger.h"

namespace GameLogic::Simulator {

namespace {

// Writes the value straight into the string of a new entry. Entries keep the order in which they
// were added, and a repeated key gives a second entry.
void AddPair(LogList& list, std::string_view key, const Core::Argument& value) {
    value.AppendTo(list.emplace_back(key, std::string()).second, {});
}

/// "DefenderBattleship2001"
std::string KindOfUnit(const EventLog::LogUnitInfo& unit) {
    return Core::Format("{0}{1}{2}", unit.CampType, unit.UnitType, unit.TableId);
}

void LogSideOfHit(EventLog::LogUnitInfo& side, const IUnit* unit, std::string_view hpKey, std::string_view fleetKey) {
    // Has to come before the pairs are added, because LogUnit clears otherInfo.
    side.LogUnit(unit);
    const ShipInfo* const ship = unit ? unit->GetUnitInfo<ShipInfo>() : nullptr;
    if (!ship) return;
    AddPair(side.otherInfo, hpKey, Core::Truncate(ship->NowHp));
    AddPair(side.otherInfo, fleetKey, ship->FleetSize);
}

}  // namespace

void EventLog::LogUnitInfo::LogUnit(const IUnit* unit) {
    // The other fields count only while this is true: for a null unit they are left as they were,
    // and BeginWith refuses the record.
    logged = unit != nullptr;
    if (!unit) return;
    otherInfo.clear();
    AI::IFSMModule* const mind = unit->AsFsm() ? unit->AsFsm()->FSMModule() : nullptr;
    // "N/A" covers both a unit without a state machine and one whose mind is missing.
    AIState = mind ? mind->CurrentState().Name() : "N/A";

    const IUnitInfo& info = *unit->UnitInfo();
    Id = info.Id;
    TableId = info.TableId;
    TeamId = info.TeamId;
    UnitType = info.UnitType;
    CampType = info.CampType;
    PlayerName = info.PlayerName;
    Name = unit->Name();
    const ShipInfo* const ship = unit->GetUnitInfo<ShipInfo>();
    FleetSize = ship ? ship->FleetSize : 0;
    Position = unit->unitPosition();
}

std::string EventLog::ToString() {
    // Rebuilds the list at every call, so a second call does not double the pairs. A record that
    // adds none still gives the frame and the event.
    BuildLog();
    std::string line = Core::Format("frame:{0},event:{1}", frameID, type);
    for (const auto& [key, value] : logList) line.append(",").append(key).append(":").append(value);
    return line;
}

void EventLog::Add(std::string_view key, const Core::Argument& value) {
    AddPair(logList, key, value);
}

void EventLog::Add(const LogList& entries) {
    logList.insert(logList.end(), entries.begin(), entries.end());
}

bool EventLog::BeginWith(const LogUnitInfo& active) {
    // Cleared before the test, so that a reused record without a unit does not show the pairs of
    // an earlier event. The result tells the caller whether to add its own.
    logList.clear();
    if (!active.logged) return false;
    Add("ActiveID", active.Id);
    Add("ActiveType", KindOfUnit(active));
    Add("ActivePosition", active.Position);
    return true;
}

NormalEventLog& NormalEventLog::CreateLog(EventType logType, std::span<const LogEntry> entries) {
    type = logType;
    key_value.clear();
    // The values become text here, so later changes to their sources do not show in the line.
    for (const auto& [key, value] : entries) AddPair(key_value, key, value);
    return *this;
}

void NormalEventLog::BuildLog() {
    // Copied rather than moved, so that the line can be built more than once from the same
    // entries.
    logList = key_value;
}

UnderAttackEventLog& UnderAttackEventLog::CreateLog(const IUnit* attacker, const IUnit* defender, int hitDamage) {
    type = EventType::UnderAttack;
    LogSideOfHit(attackerInfo, attacker, "AHP", "AFleet");
    LogSideOfHit(defenderInfo, defender, "DHP", "DFleet");
    damage = hitDamage;
    return *this;
}

void UnderAttackEventLog::BuildLog() {
    if (!BeginWith(attackerInfo)) return;
    Add("PassiveID", defenderInfo.Id);
    Add("PassiveName", KindOfUnit(defenderInfo));
    Add("PassivePosition", defenderInfo.Position);
    // A hook that puts the outcome between the position and the damage; AttackEventLog adds its
    // three flags through it.
    AddOutcome();
    Add("Damage", damage);
    Add(attackerInfo.otherInfo);
    Add(defenderInfo.otherInfo);
}

AttackEventLog& AttackEventLog::CreateLog(const IUnit& attacker, const IUnit& defender, int hitDamage) {
    UnderAttackEventLog::CreateLog(attacker, defender, hitDamage);
    // The base call has just set UnderAttack, so the type must be written after it.
    type = EventType::Attack;
    // The outcome lies in the context, not in the attacker, and ResetAttackEvent() clears it. The
    // record therefore has to be made after the hit is decided and before the next reset.
    const SimulatorLogger& outcome = attacker.Context().attack;
    isMiss = outcome.missHappen;
    isCritical = outcome.criticalHappen;
    isLowbound = outcome.lowboundHappen;
    return *this;
}

void AttackEventLog::AddOutcome() {
    Add("isMiss", isMiss);
    Add("isCritical", isCritical);
    Add("isLowbound", isLowbound);
}

DeadEventLog& DeadEventLog::CreateLog(const IUnit& affectedUnit) {
    type = EventType::Dead;
    affectedInfo.LogUnit(&affectedUnit);
    return *this;
}

void DeadEventLog::BuildLog() {
    // The result does not matter here, as a death adds nothing to the common pairs.
    BeginWith(affectedInfo);
}

PositionEventLog& PositionEventLog::CreateLog(const IUnit& affectedUnit, const Vector3& destination) {
    type = EventType::Move;
    affectedInfo.LogUnit(&affectedUnit);
    position = destination;
    return *this;
}

void PositionEventLog::BuildLog() {
    if (BeginWith(affectedInfo)) Add("TargetPosition", position);
}

AIEventLog& AIEventLog::CreateLog(const IUnit& affectedUnit, const Vector3& destination, float seconds) {
    type = EventType::AIThink;
    affectedInfo.LogUnit(&affectedUnit);
    position = destination;
    thinkTime = seconds;
    return *this;
}

void AIEventLog::BuildLog() {
    if (!BeginWith(affectedInfo)) return;
    Add("TargetPosition", position);
    // The state that the mind had when the record was made, not when the line is printed.
    Add("AIState", affectedInfo.AIState);
    Add("AIThinkTime", thinkTime);
}

TriggerEffectEventLog& TriggerEffectEventLog::CreateLog(const IUnit& target, BattleEffectType effectType, int effectId,
                                                        int value) {
    type = EventType::TriggerEffect;
    triggerInfo.LogUnit(&target);
    _effectType = effectType;
    _effectId = effectId;
    _value = value;
    return *this;
}

void TriggerEffectEventLog::BuildLog() {
    if (!BeginWith(triggerInfo)) return;
    Add("BattleEffectType", _effectType);
    Add("BattleEffectID", _effectId);
    using enum BattleEffectType;
    // The meaning of _value depends on the type of the effect: an ability for ValueChange, a state
    // for the two attaching types and ContainTrigger, a plain number for DirectDamage. For other
    // types it is left out of the line.
    if (_effectType == ValueChange) Add("Ability", BattleEffectAffectedAbility(_value));
    if (_effectType == Attatch || _effectType == AttatchTrigger || _effectType == ContainTrigger)
        Add("State", BattleEffectStateType(_value));
    if (_effectType == DirectDamage) Add("Value", _value);
    Add(triggerInfo.otherInfo);
}

}  // namespace GameLogic::Simulator
