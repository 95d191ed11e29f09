/*
 * Carries out what events tell a ship. Orders about targets go to its mind, and an action event
 * goes to the lines of its info with the same group, which let the ship appear or give its stack
 * new ships. Both actions bring the predicted hit points into line with the real ones, since shots
 * are accepted or refused by the prediction.
 */
#include <utility>

#include "battle/ai/BaseShipAI.h"
#include "battle/driver/armies/BattlePartInfo.h"
#include "battle/formulas/ArmyBind.h"
#include "battle/module/IBattleModule.h"
#include "battle/units/records/UnitEvents.h"
#include "battle/units/settings/SettingErrors.h"
#include "battle/units/settings/UnitSetUp.h"
#include "battle/units/ships/BaseShip.h"
#include "tables/ships/ShipSettings.h"

namespace GameLogic {

void BaseShip::ResetTarget() {
    // The target is dropped first and the order cancelled after it, both by way of the event
    // handler, so an override of that sees them too.
    OnReceieveEvent(UnitChangeTargetEvent(nullptr));
    OnReceieveEvent(UnitEventData{UnitEventType::UnitResetTarget});
}

void BaseShip::OnReceieveEvent(const UnitEventData& data) {
    switch (data.type) {
        case UnitEventType::UnitChangeTarget:
            // The cast relies on the type alone: whoever sends UnitChangeTarget must pass a
            // UnitChangeTargetEvent.
            return _shipAI->OrderTarget(static_cast<const UnitChangeTargetEvent&>(data).newTarget);
        case UnitEventType::UnitResetTarget:
            return _shipAI->CancelOrder();
        default:
            return BaseUnit::OnReceieveEvent(data);
    }
}

void BaseShip::OnUnitActionEvent(const UnitActionEvent& event) {
    for (BattleEventInfo& line : _info->EventInfo) {
        // Lines without a handler or of another group are passed over, and the search goes on,
        // since several lines may share a group.
        if (!line.EventHandler || line.EventHandler->GroupId != event.GroupId) continue;
        if (line.EventHandler->UnitAction == UnitAction::UnitAppear) Appear(event.OtherInfo);
        if (line.EventHandler->UnitAction == UnitAction::UnitUpdate) UpdateStack(*line.EventHandler);
    }
}

void BaseShip::Appear(const std::optional<Placement>& placement) {
    // Without a placement the ship keeps the place that it already has.
    if (placement) {
        const auto& [position, rotation] = *placement;
        _info->PlacementPosition = position.Flattened();
        _info->PlacementRotation = rotation;
        PlaceUnit(*this, *_info);
        // Steering starts from this stored angle, not from the transform. Without the copy the
        // first turn would begin at the old heading.
        _eularRotation = Transform().eulerAngles();
    }
    BattleModule()->WriteLog(Simulator::EventType::Info, {{"AppearID", _info->Id},
                                                          {"AppearCampType", _info->CampType},
                                                          {"AppearType", _info->UnitType},
                                                          {"AppearPos", _info->PlacementPosition}});
    // Until now the prediction may be 0, which counts as doomed. It has to be set before the
    // skills below, because a doomed ship is not healed. With 1000 hit points and a shield of 200
    // it starts at 1200.
    _predictedHp = _info->NowHp + _info->NowShield;
    _info->IsAppear = true;
    SetEnabled(true);
    OnLogicEvent(LogicEventType::Appear);

    UseBattleSkill(nullptr);
    UseBattleSkill(DEFENCE_REDUCE_RATE_SKILL, nullptr);
    UseBattleSkill(JOIN_BATTLE_SPEED_UP_SKILL, nullptr);
    _shipAI->ChooseRoundaboutDirection();
    BattleModule()->UpdateUnitData(*this);
    BattleModule()->RefreshSearchCachedFrame();
}

void BaseShip::UpdateStack(EventHandlerInfo& handler) {
    // The line is used up with its content: a ship with several lines hears each order several times.
    handler.UnitAction = UnitAction::None;
    // Needs two entries, the army first and the fleet second. They are taken out before they are
    // checked, so a faulty update is logged once and not tried again.
    const auto content = std::exchange(handler.EventContent, {});
    const auto* const army = dynamic_cast<const ArmyBind*>(content[0].Get());
    const auto* const fleet = dynamic_cast<const FleetBind*>(content[1].Get());
    if (!army || !fleet) {
        CommonUtility::Debug::LogErrorFormat("The update of the fleet {0} lacks its army or its ships",
                                             _info->SerialIdx);
        return;
    }

    const double hitPointsBefore = _info->NowHp;
    const int sizeBefore = _info->FleetSize;
    UpdateShipInfo(*_info, *army, *fleet);
    // Has to follow UpdateShipInfo, which chooses the weapon id that is read here.
    UpdateWeaponSetting();
    // Moves the prediction by the change alone, so that shots under way remain booked. With 400
    // hit points, 100 of them booked, it stands at 300; new ships that bring 900 hit points raise
    // it to 800.
    _predictedHp += _info->NowHp - hitPointsBefore;
    BattleModule()->WriteLog(Simulator::EventType::Info, {{"UpdateID", _info->SerialIdx},
                                                          {"UpdateCampType", _info->CampType},
                                                          {"UpdateType", _info->UnitType},
                                                          {"UpdatePos", unitPosition()},
                                                          {"BeforeHP", hitPointsBefore},
                                                          {"BeforeFleetSize", sizeBefore},
                                                          {"AfterHP", _info->NowHp},
                                                          {"AfterFleetSize", _info->FleetSize}});
    OnLogicEvent(LogicEventType::Update);
}

void BaseShip::UpdateShipInfo(ShipInfo& info, const ArmyBind& army, const FleetBind& fleet) {
    // Looked up first, so that an unknown ship throws before anything in the info has changed.
    const TableManager::ShipSetting& row = RequiredRow<TableManager::ShipSettings>(fleet.shipId);
    info.TableId = fleet.shipId;
    info.ShipBattleAbility = fleet.ConvertData(info.ShipBattleAbility);
    info.ShipLevel = row.Level;
    info.UnitType = BaseShipSetting::GetUnitTypeByShipType(row.Type);
    // The army chooses the weapon by the unit type, which therefore has to be set already.
    info.UseWeaponId = info.WeaponIdx = army.GetWeaponID(info.UnitType);

    // Unlike those of a new stack, these hit points are rounded to single precision and not down.
    const auto hitPointsOf = [&info](int ships) {
        return float(double(ships) * info.ShipBattleAbility->Durable * info.Context().shipConstants.DurableParameter);
    };
    info.FleetSize = fleet.fleetSize;
    // The maximum counts the original number of ships and NowHp the present one. With a Durable of
    // 50 and a parameter of 2, a stack of 6 out of 10 has 600 of 1000. A result of 0 leaves the
    // old maximum in place.
    if (const float full = hitPointsOf(info.OriFleetSize); full != 0) info.MaxHp = full;
    info.NowHp = hitPointsOf(info.FleetSize);

    // The parts are allocated anew for the unit type, which may have changed above, and then
    // filled by the army.
    info.PartModule = BattlePartInfo::Allocate(info.UnitType);
    army.UpdateEquipment(info.UnitType, *info.PartModule);
}

}  // namespace GameLogic
