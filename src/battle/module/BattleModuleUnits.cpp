/*
 * Keeps the register of a battle's units and answers searches in it. Add and Remove keep the
 * container, the id map, the lists by type, the field grid and the booked forces in step, with
 * event units held in a list of their own. Clear destroys what the container lists, and Dispose
 * goes on to the units outside it before it empties the other tables.
 */
#include <algorithm>
#include <stdexcept>

#include "battle/module/BattleModule.h"
#include "battle/module/UnitKinds.h"
#include "battle/units/base/Guarded.h"
#include "core/log/Debug.h"

namespace GameLogic {

namespace {

// Leaves the list alone when the unit is not in it, which RemoveTarget counts on when it goes
// through the lists of all types.
template <class T>
void EraseUnit(auto& list, const T* unit) {
    const auto found = std::ranges::find(list, unit, &Handle<T>::Get);
    if (found != list.end()) list.erase(found);
}

}  // namespace

void BattleModule::Add(IUnit* unit) {
    if (!unit || !unit->CanBeAdded()) return;
    // Asked first, so a target that is also an event unit gets no id entry, no place in the grid
    // and no booked force.
    if (unit->AsEventUnit())
        _eventUnits.emplace_back(unit);
    else if (unit->AsTarget())
        AddTarget(*unit->AsTarget());
    _delayModifyUnitList.Add(unit);
    unit->SetEnabled(true);
    unit->SetParent(nullptr);
    _unitContainer.Add(*unit);
}

void BattleModule::AddTarget(ITargetableUnit& target) {
    IUnitInfo& info = *target.UnitInfo();
    // Both throws, the one in this call and the one for a duplicate id, come before the type
    // lists, the grid and the totals are touched, and Add lists the unit only afterwards.
    std::int64_t& force = BookedForceOf(info);
    if (!_infoIdToTargetableUnit.try_emplace(info.Id, &target).second)
        throw std::invalid_argument(Core::Format("The battle has a unit with the id {0} already", info.Id));

    _unitTypeToUnitDic.try_emplace(info.UnitType, Context().Memory()).first->second.emplace_back(&target);
    _fieldInfoManager.UpdateUnitData(target);
    if (const IUnitHpInfo* hp = info.HpInfo()) force += hp->UIDisplayValue();
    if (info.CampType == CampType::Defender && (IsWarship(info.UnitType) || IsStageTower(info))) ++_maxStageUnit;
}

bool BattleModule::Remove(IUnit* unit) {
    if (!unit) return false;
    if (unit->IsDestroyed()) {
        CommonUtility::Debug::LogWarning("unit has been destroyed !");
        return false;
    }
    if (!unit->Enabled() || !_unitContainer.Remove(*unit)) return false;

    unit->SetEnabled(false);
    unit->SetParent(nullptr);
    _delayModifyUnitList.Remove(unit);
    if (unit->AsEventUnit())
        EraseUnit(_eventUnits, unit);
    else if (unit->AsTarget())
        RemoveTarget(*unit->AsTarget());
    return true;
}

void BattleModule::RemoveTarget(ITargetableUnit& target) {
    IUnitInfo& info = *target.UnitInfo();
    // Not only under its type, which the update of a ship can have changed.
    for (auto& [type, targets] : _unitTypeToUnitDic) EraseUnit(targets, &target);
    _infoIdToTargetableUnit.erase(info.Id);
    _fieldInfoManager.RemoveUnitData(target);

    const IUnitHpInfo* const hp = info.HpInfo();
    std::int64_t& force = BookedForceOf(info);
    // Comparing addresses tells which total the unit counts in. An attacker or a ship without hit
    // points left takes nothing off, while a building in DefenderBaseForce is subtracted whatever
    // its hit points are.
    if (hp && (hp->NowHp > 0 || &force == &_fightingForce.DefenderBaseForce)) force -= hp->UIDisplayValue();
}

// Attackers share one total whatever their type; defenders are split into buildings and warships,
// and a type that is neither throws.
std::int64_t& BattleModule::BookedForceOf(const IUnitInfo& info) {
    if (info.CampType == CampType::Attacker) return _fightingForce.AttackerForce;
    if (IsTargetBuilding(info.UnitType)) return _fightingForce.DefenderBaseForce;
    if (IsWarship(info.UnitType)) return _fightingForce.DefenderForce;
    throw std::out_of_range(Core::Format("A unit of the type {0} cannot defend", info.UnitType));
}

std::span<const Handle<ITargetableUnit>> BattleModule::GetUnitsByType(UnitType type) const {
    const auto found = _unitTypeToUnitDic.find(type);
    if (found == _unitTypeToUnitDic.end()) return {};
    return found->second;
}

ITargetableUnit* BattleModule::GetTargetableUnitById(int id) const {
    const auto found = _infoIdToTargetableUnit.find(id);
    return found == _infoIdToTargetableUnit.end() ? nullptr : found->second;
}

void BattleModule::AddObstacle(ObstacleChecker& checker) {
    _needCheckObstacleList.push_back(&checker);
}

void BattleModule::RemoveObstacle(ObstacleChecker& checker) {
    std::erase(_needCheckObstacleList, &checker);
}

TargetList BattleModule::Query(IUnit& searcher, FieldQuery::UnitType type, FieldQuery::CampType camp, float range) {
    return _fieldInfoManager.QueryBattleUnits(searcher, range, camp, type);
}

// Walks the lists by type instead of asking the field grid. The border is left out: with a range
// of 10, a squared distance of 99 is found and one of 100 is not.
std::vector<ITargetableUnit*> BattleModule::GetTargetableUnits(IUnit& searcher, FieldQuery::UnitType unitType,
                                                               FieldQuery::CampType campType, float range) const {
    std::vector<ITargetableUnit*> found;
    for (const auto& [type, targets] : _unitTypeToUnitDic) {
        if (unitType != FieldQuery::UnitType::AnyType && unitType != FieldQuery::UnitType(type)) continue;
        for (const Handle<ITargetableUnit>& target : targets) {
            const auto camp = FieldQuery::CampType(target->UnitInfo()->CampType);
            if (CanBeFound(*target, searcher.AsAttacker()) &&
                (campType == FieldQuery::CampType::AnyType || campType == camp) &&
                Vector3::HorizontalDistanceSqr(target->unitPosition(), searcher.unitPosition()) < range * range)
                found.push_back(target.Get());
        }
    }
    return found;
}

void BattleModule::Clear() {
    // Downwards, because Destroy can take the unit out of the container and must not shift the
    // positions still to be visited.
    for (int position = _unitContainer.Count() - 1; position >= 0; --position)
        Guarded([&] {
            // Units that were disabled, or had a parent, when they were destroyed are still listed.
            if (IUnit& unit = _unitContainer[position]; !unit.IsDestroyed()) unit.Destroy(true);
        });
    _unitContainer.Clear();
    _delayModifyUnitList.Clear();
}

void BattleModule::Dispose() {
    notJoinDefenderHP = notJoinDefenderMaxHP = oriAmmoCount = 0;
    // Units go first, while the id map, the type lists and the grid that RemoveTarget works on are
    // still filled.
    Clear();
    DestroyRemainingUnits();
    EventSystem().UnregisterAll(this);
    EventSystem().Clear();
    EventSystem().ForgetHistory();

    _infoIdToTargetableUnit.clear();
    // The types stay as keys, and try_emplace in AddTarget finds their emptied lists again.
    for (auto& [type, targets] : _unitTypeToUnitDic) targets.clear();
    _eventUnits.clear();
    _needCheckObstacleList.clear();
    _fieldInfoManager.Clear();
    _mainTarget = nullptr;
    _playerAbilities.clear();
    OnFinish.clear();
    _preInvolvedPlayers.clear();
    _modifyDatas.clear();
    for (ArrivalQueue& queue : _arrivalQueues) queue.clear();
    _patrolGroups.clear();
    _campSupportPoints = nullptr;
    Context().Memory().Memory()->KeepReserve();
}

}  // namespace GameLogic
