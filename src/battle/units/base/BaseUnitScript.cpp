/*
 * Runs a unit's part in the stage script, which is the list of event lines in its info.
 * CheckIsRegisterEvent subscribes the unit to the event bus and arms the approach trigger. When a
 * kill or an approach fits, CheckIsSendBattleEvent logs each matching line and SendOrder puts its
 * order on the bus. An incoming UnitActionEvent can bring the unit onto the field, where its
 * arrival skills follow. Listening and sending both go through the module, so the unit must have
 * been placed in a battle first.
 */
#include "battle/module/IBattleModule.h"
#include "battle/units/base/BaseUnit.h"
#include "battle/units/records/UnitEvents.h"
#include "core/types/ToInteger.h"

namespace GameLogic {

void BaseUnit::CheckIsRegisterEvent() {
    // Starts afresh, so the approach trigger is armed only if a line of the current info asks for
    // it.
    _hasApproachEvent = false;
    if (!_unitInfo) return;
    BattleEvent::EventSystem& bus = _battleModule->EventSystem();
    for (BattleEventInfo& line : _unitInfo->EventInfo) {
        if (!line.IsRegisted && line.GetUnitActionEvent() != UnitAction::None) {
            // The mark lives in the info's line, so a second call does not subscribe to unit
            // actions for that line again.
            line.IsRegisted = true;
            bus.RegisterListenerWithObject<UnitActionEvent>([this](auto& event) { OnUnitActionEvent(event); }, this);
        }
        if (!line.EventListener) continue;

        const EventListenerInfo& trigger = *line.EventListener;
        if (trigger.InvokeEvent == InvokeEvent::OnUnitKilled) {
            // Each such line listens, and each listener fires all such lines, for the kill that the last one names.
            _killedUnitId = Core::Truncate(trigger.InvokeEventValue);
            bus.RegisterListenerWithObject<OnUnitKilledEvent>([this](auto& event) { OnUnitKilled(event); }, this);
        } else if (trigger.InvokeEvent == InvokeEvent::UnitApproach) {
            _hasApproachEvent = true;
            // There is one radius per unit: with several approach lines the last one sets it for
            // all of them.
            _approachRadius = trigger.InvokeEventValue;
        }
        _battleModule->WriteLog(Simulator::EventType::Info, {{"UnitID", _unitInfo->Id},
                                                             {"CampType", _unitInfo->CampType},
                                                             {"UnitType", _unitInfo->UnitType},
                                                             {"RegisteredEventType", trigger.InvokeEvent},
                                                             {"RegisteredEventValue", trigger.InvokeEventValue}});
    }
}

void BaseUnit::OnUnitKilled(const OnUnitKilledEvent& event) {
    if (event.KilledUnitId == _killedUnitId) CheckIsSendBattleEvent(InvokeEvent::OnUnitKilled);
}

// Does not test _hasApproachEvent itself, but clears it after the first hit. One unit in range is
// enough, and it fires every approach line.
void BaseUnit::CheckApproach() {
    // Queries leave out what is exactly at their range, but that counts as an approach.
    for (const IUnit* other :
         _battleModule->GetTargetableUnitsByCampInRange(*this, _approachRadius + _approachRadius)) {
        if (other == this) continue;
        // The query asks for twice the radius and this test decides. With a radius of 10 it asks
        // for 20: a unit at exactly 10 gives 100 > 100, which is false, so it counts, while one at
        // 11 gives 121 and is passed over.
        if (Vector3::HorizontalDistanceSqr(unitPosition(), other->unitPosition()) > _approachRadius * _approachRadius)
            continue;
        CheckIsSendBattleEvent(InvokeEvent::UnitApproach);
        _hasApproachEvent = false;
        return;
    }
}

// Several lines of the same kind each send their own order, in the order of the script, and each
// is logged before it is sent.
void BaseUnit::CheckIsSendBattleEvent(InvokeEvent kind) {
    if (!_unitInfo) return;
    for (const BattleEventInfo& line : _unitInfo->EventInfo) {
        if (!line.EventListener || line.GetInvokeEvent() != kind) continue;
        _battleModule->WriteLog(Simulator::EventType::Info, {{"UnitID", _unitInfo->Id},
                                                             {"CampType", _unitInfo->CampType},
                                                             {"UnitType", _unitInfo->UnitType},
                                                             {"EventType", kind},
                                                             {"EventTag", line.EventListener->EventTag}});
        SendOrder(*line.EventListener);
    }
}

// Carries out nothing itself: using a skill or killing the unit is issued as an event for
// listeners on the bus. BattleFinish passes on this unit's camp, and StrategicAccack sends
// nothing.
void BaseUnit::SendOrder(const EventListenerInfo& trigger) {
    BattleEvent::EventSystem& bus = _battleModule->EventSystem();
    switch (trigger.EventAction) {
        case EventAction::UnitAction:
            return bus.SendEvent(UnitActionEvent::Allocate(Context(), trigger.EventTag));
        case EventAction::BattleFinish:
            return bus.SendEvent(BattleFinishEvent::Allocate(Context(), _unitInfo->CampType));
        case EventAction::UseSkill:
            return bus.SendEvent(IssueUseSkill::Allocate(Context(), this, trigger.EventTag));
        case EventAction::KillSelf:
            return bus.SendEvent(IssueKillUnit::Allocate(Context(), this));
        case EventAction::StrategicAccack:
            return;
    }
}

// Relies on the info without a check, because the listener is registered only after
// CheckIsRegisterEvent has found one. Actions other than UnitAppear, and other groups, are
// ignored.
void BaseUnit::OnUnitActionEvent(const UnitActionEvent& event) {
    for (const BattleEventInfo& line : _unitInfo->EventInfo) {
        if (line.GetUnitActionEvent() != UnitAction::UnitAppear || line.EventHandler->GroupId != event.GroupId)
            continue;
        // The place is optional; without it the unit appears where its transform already is. It is
        // set before the unit is enabled, so the Appear event and the arrival skills find it in
        // its final position.
        if (event.OtherInfo) {
            const auto& [position, eulerAngles] = *event.OtherInfo;
            _transform.SetPosition(position);
            _transform.SetEulerAngles(eulerAngles);
        }
        _battleModule->WriteLog(Simulator::EventType::Info, {{"AppearID", _unitInfo->Id},
                                                             {"AppearCampType", _unitInfo->CampType},
                                                             {"AppearType", _unitInfo->UnitType},
                                                             {"AppearRound", event.GroupId}});
        _unitInfo->IsAppear = true;
        SetEnabled(true);
        OnLogicEvent(LogicEventType::Appear);
        // Comes last, when the unit is enabled and marked as appeared, since these skills belong
        // to a unit on the field.
        UseArrivalSkills();
    }
}

void BaseUnit::OnReceieveEvent(const UnitEventData& data) {
    // The type is what makes the downcast valid. The skill is only announced to the view here; no
    // effect is attached.
    if (data.type == UnitEventType::UnitTriggerSkill)
        OnLogicEvent(LogicEventType::TriggerSkill, BoxingInt{static_cast<const UnitTriggerSkill&>(data).skillID});
}

}  // namespace GameLogic
