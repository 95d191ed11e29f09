/*
 * Decides which ships of a PvP battle begin on the field, queues the others and places the chosen
 * ones in formation. HandlePVPBattle turns each army into ship infos, picks up to SeatsOfASide of
 * them per side into _tempUseInfo, and HandleOneSide gives those their positions. The defender
 * shares its side's seats with reinforcements and runtime armies by the quotas of
 * CheckDefenderFillAmount. _tempUseInfo serves both sides in turn, so a side must be queued and
 * placed before the next one reuses it.
 */
#include <algorithm>
#include <tuple>

#include "battle/driver/BattleModuleDriver.h"
#include "battle/units/settings/ShipInfo.h"
#include "core/log/Debug.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"

// The two sides of a battle between players: who begins on the field, and where.

namespace GameLogic {

namespace {

constexpr int SeatsOfASide = BattleModule::MAX_ONE_SIDE;
/// The defender's bonus on the ammunition of towers travels among the suppression rates.
constexpr int AmmunitionAbility = 1090;

/// By kind, then by row of the table, then the larger fleet first. No two ships rank alike.
bool CompareShipInfo(const Handle<ShipInfo>& x, const Handle<ShipInfo>& y) {
    // FleetSize is swapped between the two tuples, which turns its order round: of two ships of
    // the same kind and row, 80 comes before 50. Id settles what is left, so the result does not
    // hang on how the unstable sort treats ties.
    return std::tuple(TypeToValue(x->UnitType), x->TableId, y->FleetSize, x->Id) <
           std::tuple(TypeToValue(y->UnitType), y->TableId, x->FleetSize, y->Id);
}

}  // namespace

void BattleModuleDriver::HandlePVPBattle(const BattleInfoResponse& response) {
    for (ShipInfos* const list : {&_attackerInfo, &_defenderInfo, &_reinforceInfo, &_runtimeInfo}) list->clear();

    // Armies are numbered from 1 on each side, and a null army uses up its number too. Defender,
    // reinforcements and runtime armies share one series: after a defender and two reinforcing
    // armies, the first runtime army is 4.
    int attackers = 0;
    for (const auto& army : response.attacker)
        HandleOneArmy(army.Get(), _attackerInfo, ++attackers, UnitInvolveType::Attacker);
    int defenders = 0;
    _defenderArmyBind = response.defender;
    if (_defenderArmyBind) {
        for (const auto& rate : _defenderArmyBind->suppressRate)
            if (rate->id == AmmunitionAbility) _battleModule.ability_1090 = rate->value;
        HandleOneArmy(_defenderArmyBind.Get(), _defenderInfo, ++defenders, UnitInvolveType::Defender);
    }
    for (const auto& army : response.reinforce)
        HandleOneArmy(army.Get(), _reinforceInfo, ++defenders, UnitInvolveType::Reinforce);
    for (const auto& army : response.runtimeInvolve)
        HandleOneArmy(army.Get(), _runtimeInfo, ++defenders, UnitInvolveType::RuntimeInvolve);

    // A copy, so that cutting it down leaves _attackerInfo whole for the queue. If there were 5
    // seats for 8 ships, the first 5 in order of armies would start and 3 would be queued.
    _tempUseInfo = _attackerInfo;
    if (_tempUseInfo.size() > SeatsOfASide) _tempUseInfo.resize(SeatsOfASide);
    QueueShipsWithoutPlace(_attackerInfo, UnitInvolveType::Attacker);
    HandleOneSide(_tempUseInfo, CampType::Attacker);

    // Only now may the list be emptied, since QueueShipsWithoutPlace tells the seated attackers by
    // it.
    _tempUseInfo.clear();
    HandlePVPDefender(_tempUseInfo, SeatsOfASide);
    QueueShipsWithoutPlace(_defenderInfo, UnitInvolveType::Defender);
    QueueShipsWithoutPlace(_reinforceInfo, UnitInvolveType::Reinforce);
    QueueShipsWithoutPlace(_runtimeInfo, UnitInvolveType::RuntimeInvolve);
    HandleOneSide(_tempUseInfo, CampType::Defender);
}

// Handles ships that start and ships that will wait alike: both are registered and listed in
// _unitInfo before the seats are given out.
void BattleModuleDriver::HandleOneArmy(const ArmyBind* armyData, ShipInfos& list, int playerId, UnitInvolveType type) {
    if (!armyData) return CommonUtility::Debug::LogError("if (armyData == null) ");
    for (const FleetHandle& fleet : armyData->Fleets) {
        const Handle<ShipInfo> info = CreateShipInfo(*armyData, *fleet, playerId, true);
        info->ShipBattleAbility->type = type;
        JoinTeam(*info, armyData->u64PlayerId);
        list.push_back(info);
        _unitInfo.push_back(info);
        RegisterShip(info);
    }
}

void BattleModuleDriver::HandlePVPDefender(ShipInfos& starting, std::size_t canFillAmount) const {
    int defenderMax = 0, defenderQuota = 0, reinforceQuota = 0, runtimeQuota = 0;
    CheckDefenderFillAmount(int(canFillAmount), int(_defenderInfo.size()), int(_reinforceInfo.size()),
                            int(_runtimeInfo.size()), defenderMax, defenderQuota, reinforceQuota, runtimeQuota);
    const auto take = [&](const ShipInfos& ships, int from, int to) {
        // A negative quota takes nothing, and one larger than the list ends with its last ship.
        for (int i = std::max(from, 0); i < to && i < std::ssize(ships) && starting.size() < canFillAmount; ++i)
            starting.push_back(ships[std::size_t(i)]);
    };
    // Quotas are served first. With 10 seats, quotas of 4, 3 and 3, and 2 defenders, 6
    // reinforcements and 1 runtime ship, this seats 2, 3 and 1; the second pass then seats the
    // other 3 reinforcements, and one seat stays empty.
    take(_defenderInfo, 0, defenderQuota);
    take(_reinforceInfo, 0, reinforceQuota);
    take(_runtimeInfo, 0, runtimeQuota);
    // Seats that are still free go to the allies, never to the defender.
    take(_reinforceInfo, reinforceQuota, int(canFillAmount));
    // Starting at the quota skips the ships seated in the first pass, so none is taken twice.
    take(_runtimeInfo, runtimeQuota, int(canFillAmount));
}

void BattleModuleDriver::CheckDefenderFillAmount(int, int defenderCount, int reinforceCount, int runtimeCount,
                                                 int& defenderMaxResult, int& defenderResult, int& reinforceResult,
                                                 int& runtimeResult) const {
    const auto& constants = TableManager::BattleParameterSettings::SingleSetting();
    // The smaller of the table's quota and _maxDefenderFleetCount, with fractions cut off: a quota
    // of 4.5 gives 4 under a maximum of 6, and 3 under a maximum of 3.
    const auto capped = [this](float quota) {
        return float(_maxDefenderFleetCount) < quota ? _maxDefenderFleetCount : Core::Truncate(quota);
    };
    // Reads the results as they stand at the moment of the call, so the order of the assignments
    // below matters.
    const auto seatsLeft = [&] { return int(std::int64_t(SeatsOfASide) - defenderResult - reinforceResult); };
    defenderMaxResult = _maxDefenderFleetCount;
    defenderResult = reinforceResult = runtimeResult = 0;

    // Without any ships at all the runtime quota is still filled in, which does no harm as there
    // is nothing to take.
    if (defenderCount == 0) {
        if (reinforceCount != 0 && runtimeCount != 0) {
            reinforceResult = Core::Truncate(constants.BeAbleFillSeatQuota_4_1);
            runtimeResult = seatsLeft();
        } else {
            (reinforceCount != 0 ? reinforceResult : runtimeResult) = Core::Truncate(constants.BeAbleFillSeatQuota_1);
        }
    } else if (reinforceCount != 0 && runtimeCount != 0) {
        defenderResult = capped(constants.BeAbleFillSeatQuota_3_1);
        // An odd seat goes to the runtime armies: with 10 seats and 3 for the defender, 7 are
        // left, of which reinforcements get 3 and runtime armies 4.
        reinforceResult = Core::Truncate(float(seatsLeft()) * 0.5f);
        runtimeResult = seatsLeft();
    } else if (reinforceCount != 0 || runtimeCount != 0) {
        defenderResult = capped(constants.BeAbleFillSeatQuota_2_1);
        (reinforceCount != 0 ? reinforceResult : runtimeResult) = seatsLeft();
    } else {
        defenderResult = capped(constants.BeAbleFillSeatQuota_1);
    }
}

// Looks for the same handle in _tempUseInfo, so that list must still hold the side to which these
// ships belong.
void BattleModuleDriver::QueueShipsWithoutPlace(const ShipInfos& ships, UnitInvolveType type) {
    for (const Handle<ShipInfo>& info : ships)
        if (std::ranges::find(_tempUseInfo, info) == _tempUseInfo.end()) QueueShip(*info, type, info->SerialIdx, 0);
}

// Without slots for the camp the ships keep the placement they have. Otherwise the list is sorted
// in place, so the caller's order is lost.
void BattleModuleDriver::HandleOneSide(ShipInfos& ships, CampType camp) {
    const SlotMap* const slots = SlotsOf(camp);
    if (!slots) return;
    _oneSideTypes.clear();
    for (const Handle<ShipInfo>& info : ships) _oneSideTypes.push_back(info->UnitType);
    LayOutFormation(_oneSideTypes, _oneSideTypeOrder);
    std::ranges::sort(ships, CompareShipInfo);

    // The best ship of a kind takes the first place of that kind.
    for (const UnitType kind : FormationOrder) {
        // Sorting has put the ships of one kind side by side, so stepping forward from the first
        // reaches them all. This relies on the formation holding no more places of a kind than
        // there are ships of it.
        auto ship = std::ranges::find(ships, kind, [](const Handle<ShipInfo>& info) { return info->UnitType; });
        for (int row = 1; const std::vector<UnitType>& kinds : _oneSideTypeOrder) {
            // Rows are counted from 1, anew for each kind. A row may offer more places than the
            // formation uses, but not fewer.
            const auto places = slots->find(row);
            if (places == slots->end() || places->second.size() < kinds.size())
                throw std::invalid_argument(Core::Format("Row {0} of the {1} lacks places", row, camp));
            for (std::size_t i = 0; i < kinds.size(); ++i) {
                if (kinds[i] != kind) continue;
                const UnitStaticSetting& place = places->second[i];
                ShipInfo& info = **ship++;
                info.PlacementPosition = place.position;
                info.PlacementRotation = place.rotation;
                HandleBattleEventInfo(info, place);
            }
            ++row;
        }
    }
}

}  // namespace GameLogic
