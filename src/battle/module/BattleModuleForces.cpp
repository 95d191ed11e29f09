/*
 * Totals the hit points of both sides, tracks which players take part, decides the winner and
 * books the deaths of a PVE battle. Raising needUpdateForce makes the next CalculateForce recount
 * the units; that pass also compares the players with those of the pass before and ends by
 * checking the result. AddDeadInfo runs apart from it and turns the death of a defender into
 * tactics points and damage to the main target.
 */
#include <algorithm>
#include <limits>

#include "battle/formulas/FleetBind.h"
#include "battle/module/BattleModule.h"
#include "battle/module/UnitKinds.h"
#include "battle/units/records/UnitEvents.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/ShipInfo.h"
#include "battle/units/ships/BaseShip.h"
#include "core/log/Debug.h"
#include "core/types/ToInteger.h"
#include "tables/base/TowerSettings.h"

namespace GameLogic {

namespace {

bool ListsPlayer(const std::vector<Handle<IUnitInfo>>& players, const IUnitInfo& ship) {
    return std::ranges::any_of(players, [&ship](const auto& listed) { return listed->PlayerName == ship.PlayerName; });
}

/// The defender's own ships count even while they wait.
bool CountsForItsSide(const IUnit& unit) {
    // A ship of another involve type, such as Reinforce, counts only once IsAppear is set.
    return unit.UnitInfo()->IsAppear ||
           (unit.AsShip() && unit.AsShip()->UnitInfo()->ShipBattleAbility->type == UnitInvolveType::Defender);
}

}  // namespace

void BattleModule::ResetForces() {
    _fightingForce = {};
    _attackers = _defenders = {};
    notJoinDefenderHP = notJoinDefenderMaxHP = 0;
    needUpdateForce = _needUpdatePlayerList = false;
    resultCondition.Clear();
    _maxStageUnit = _tacticsPoint = _tacticsPointBonus = 0;
}

// Several raises of needUpdateForce cost one recount; without one, the totals of the last pass are
// returned. The return value also dates from that pass and tells whether player changes were
// waiting for GetModifyPlayer.
bool BattleModule::CalculateForce(std::int64_t& attackerHP, std::int64_t& defenderHP, std::int64_t& attackerMaxHP,
                                  std::int64_t& defenderMaxHP) {
    if (needUpdateForce) CountForces();
    attackerHP = _attackers.force;
    defenderHP = _defenders.force;
    attackerMaxHP = _attackers.maxForce;
    defenderMaxHP = _defenders.maxForce;
    return _needUpdatePlayerList;
}

void BattleModule::CountForces() {
    _attackers = {};
    // Defenders that have not joined yet stand in as one living unit, so CheckResult does not see
    // an empty side while they have hit points.
    _defenders = {notJoinDefenderHP, notJoinDefenderMaxHP, notJoinDefenderHP > 0 ? 1 : 0};
    for (const IUnit* unit : _unitContainer) {
        if (!unit->AsTarget() || !CountsForItsSide(*unit)) continue;
        IUnitInfo& info = *unit->UnitInfo();
        const IUnitHpInfo* const hp = info.HpInfo();
        if (!hp) continue;

        if (!unit->IsDead()) {
            SideTotals& side = info.CampType == CampType::Attacker ? _attackers : _defenders;
            ++side.aliveCount;  // also without hit points, until its death check
            if (hp->NowHp > 0) {
                side.force += hp->UIDisplayValue();
                side.maxForce += hp->UIDisplayMaxValue();
            }
        }
        // Outside the check for death: a player whose ships are dead but still in the container
        // stays involved.
        if (unit->AsShip() && !ListsPlayer(_nowInvolvedPlayers, info)) _nowInvolvedPlayers.emplace_back(&info);
    }
    NotePlayerChanges();
    needUpdateForce = false;
    CheckResult();
}

void BattleModule::NotePlayerChanges() {
    using enum ModifyData::ModifyType;
    for (const Handle<IUnitInfo>& player : _nowInvolvedPlayers)
        if (!ListsPlayer(_preInvolvedPlayers, *player)) _modifyDatas.push_back({player, AddPlayer});
    for (const Handle<IUnitInfo>& player : _preInvolvedPlayers)
        if (!ListsPlayer(_nowInvolvedPlayers, *player)) _modifyDatas.push_back({player, RemovePlayer});
    // Changes pile up until GetModifyPlayer takes them, so this can be true although the latest
    // count found no new ones.
    _needUpdatePlayerList = !_modifyDatas.empty();
    _preInvolvedPlayers = _nowInvolvedPlayers;
    // CountForces only appends, so a name left here would hide that its player has gone.
    _nowInvolvedPlayers.clear();
}

void BattleModule::GetModifyPlayer(std::vector<ModifyData>& list) {
    for (const auto& [player, type] : _modifyDatas)
        list.push_back({std::string(player->PlayerName), player->CampType, type});
    _modifyDatas.clear();
}

void BattleModule::CheckResult() {
    if (IsFinished()) return;
    // With a MinArmyCount of 2, a queue of three keeps the side in the battle and a queue of two
    // does not.
    const auto isSpent = [this](UnitInvolveType type) {
        return std::ssize(QueueOf(type)) <= resultCondition.MinArmyCount();
    };
    if (_defenders.aliveCount == 0 && isSpent(UnitInvolveType::Defender) && isSpent(UnitInvolveType::Reinforce) &&
        isSpent(UnitInvolveType::RuntimeInvolve))
        Finish(BattleUpdateResult::AttackerWin);
    // If both sides have fallen, the defender wins.
    if (resultCondition.CheckMinArmyCount && _attackers.aliveCount == 0 && isSpent(UnitInvolveType::Attacker))
        Finish(BattleUpdateResult::DefenderWin);
}

void BattleModule::OnRecvBattleFinishEvent(const BattleFinishEvent& event) {
    if (IsFinished())
        return CommonUtility::Debug::LogWarningFormat("OnRecvBattleFinishEvent Already Finish!! {0}", _result);
    Finish(event.result == BattleResult::Attacker ? BattleUpdateResult::AttackerWin : BattleUpdateResult::DefenderWin);
}

void BattleModule::AddDeadInfo(ITargetableUnit& deadUnit) {
    if (!_isPVE) return;
    const IUnitInfo& info = *deadUnit.UnitInfo();
    EventSystem().SendEvent(OnUnitDeadEvent::Allocate(Context(), &deadUnit));
    EventSystem().SendEvent(OnUnitKilledEvent::Allocate(Context(), info.Id), true);
    if (info.CampType != CampType::Defender) return;

    const auto* const building = deadUnit.GetUnitInfo<BaseBuildingInfo>();
    // The same test on the sum as in AddTacticsPoint, so no event is sent for a bonus that would
    // be refused.
    if (std::int64_t(_tacticsPoint) + _tacticsPointBonus > 0 && (!building || building->CanGetTacticsPoint())) {
        AddTacticsPoint(_tacticsPointBonus);
        deadUnit.OnLogicEvent(LogicEventType::TriggerExtendEvent, BoxingInt{0});
    }
    const bool isTower = info.UnitType == UnitType::TargetableBuilding || info.UnitType == UnitType::BattleBuilding;
    if (_mainTarget && (IsWarship(info.UnitType) || (isTower && IsStageTower(info)))) DamageMainTarget();
}

bool BattleModule::IsStageTower(const IUnitInfo& info) {
    const auto* const row = TableManager::TowerSettings::Get(info.TableId);
    return row && (TowerType(row->Type) == TowerType::TriggerTower || TowerType(row->Type) == TowerType::BattleTower);
}

void BattleModule::DamageMainTarget() {
    if (auto* const info = _mainTarget->GetUnitInfo<BaseBuildingInfo>()) {
        // Seven counted units give 1 / (7 + 3), so each death costs a main target of 1000 hit
        // points 100. If all seven were added before the first fell, they deal 700 together. The 3
        // also keeps the divisor above zero.
        const float share = 1.0f / (float(_maxStageUnit) + 3.0f);
        _mainTarget->AsTarget()->ApplyDamage(Core::Truncate(info->MaxHp * double(share)), nullptr, false, false);
        info->SetNeedUpdateHp(true);
    }
    _mainTarget->OnLogicEvent(LogicEventType::TriggerExtendEvent, BoxingInt{1});
}

void BattleModule::AddTacticsPoint(int addVal) {
    const std::int64_t sum = std::int64_t(_tacticsPoint) + addVal;
    // A sum of zero or less is dropped: from 5 points, -4 leaves 1 but -5 leaves 5. The sum is 64
    // bits wide so that it can be capped before it would overflow an int.
    if (sum > 0) _tacticsPoint = int(std::min<std::int64_t>(sum, std::numeric_limits<int>::max()));
}

}  // namespace GameLogic
