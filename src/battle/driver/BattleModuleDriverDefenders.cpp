/*
 * Builds the defender's fleets and holds back those that must wait. ConvertDefenderArmy puts small
 * fleets and the first pieces of large ones into the army, and the rest into _remainDefenderFleet.
 * CreateNextDefenderPool later takes pieces from the front of that list and turns them into units.
 * Pieces get serial numbers of their own, and _seperateIdToOriId leads back to the fleet they came
 * from. After each change of the waiting list the module's totals of absent ships are refreshed.
 */
#include "battle/driver/BattleModuleDriver.h"
#include "battle/formulas/Wrapping.h"
#include "battle/units/records/UnitEvents.h"
#include "battle/units/settings/ShipInfo.h"
#include "protocol/messages/Records.h"

// A defender may have far more ships than can fight at once. The fleets are cut into pieces, of which the first get
// units at the start and the others when the module asks for them.

namespace GameLogic {

namespace {

// Limits the full pieces cut at the start. Fleets small enough to stay whole and odd remainders do
// not count towards it.
constexpr int MostFirstPieces = BattleModule::MAX_CREATE_DEFENDER_COUNT;

}  // namespace

BattleInfoResponse::Army BattleModuleDriver::ConvertDefenderArmy(const Wire::Army& eachArmy) {
    BattleInfoResponse::Army army = ConvertArmyWithoutFleets(eachArmy);
    if (!army) return nullptr;
    for (const auto& record : eachArmy.fleets) {
        FleetHandle fleet = ConvertFleet(*record, *army);
        // A maximum of zero or less turns splitting off, and also keeps the remainder in
        // SplitDefenderFleet from dividing by zero.
        if (_maxDefenderFleetSize <= 0 || fleet->fleetSize <= _maxDefenderFleetSize)
            army->Fleets.push_back(std::move(fleet));
        else if (_defenderCreatedCount >= MostFirstPieces)
            _remainDefenderFleet.push_back(std::move(fleet));
        else
            SplitDefenderFleet(std::move(fleet), *army);
    }
    RefreshNotJoinDefenderHP();
    return army;
}

void BattleModuleDriver::SplitDefenderFleet(FleetHandle fleet, ArmyBind& army) {
    const int odd = fleet->fleetSize % _maxDefenderFleetSize;
    int left = fleet->fleetSize;
    // With 2500 ships and a maximum of 1000, odd is 500 and two pieces of 1000 are cut, leaving
    // 500. What is left stays a multiple of the maximum above odd, so the loop cannot step past
    // it.
    for (; left > odd && _defenderCreatedCount < MostFirstPieces; left -= _maxDefenderFleetSize) {
        army.Fleets.push_back(CutPiece(*fleet, _maxDefenderFleetSize));
        ++_defenderCreatedCount;
    }
    // As on the server, a fleet that divides evenly loses what is left of it.
    if (odd == 0) return;
    // With the limit not reached, the loop ended because just the odd ships were left, so this
    // last piece takes all of them.
    if (_defenderCreatedCount < MostFirstPieces) return army.Fleets.push_back(CutPiece(*fleet, odd));
    // Both sizes are lowered, so that the ships already cut off do not count among the waiting
    // ones. The fleet keeps its own serial number, to which later pieces will refer.
    fleet->fleetSize = fleet->oriFleetSize = left;
    _remainDefenderFleet.push_back(std::move(fleet));
}

// Copies only the fields listed, so a new field of FleetBind must be added here to reach the
// pieces. The source fleet is not reduced; that is left to the callers.
BattleModuleDriver::FleetHandle BattleModuleDriver::CutPiece(const FleetBind& fleet, int size) {
    FleetHandle piece = FleetBind::AllocateSelf();
    const auto copy = [&](auto... fields) { ((*piece.*fields = fleet.*fields), ...); };
    copy(&FleetBind::Attack, &FleetBind::Accuracy, &FleetBind::Critical, &FleetBind::DamageAddRate,
         &FleetBind::CriticalDamageRate, &FleetBind::PenetrationRate, &FleetBind::Defense, &FleetBind::Durable,
         &FleetBind::Dodge, &FleetBind::DamageReduceRate, &FleetBind::AntiCritical, &FleetBind::BattleSpeed,
         &FleetBind::Detect, &FleetBind::Antidetect, &FleetBind::suppressRate, &FleetBind::shipId,
         &FleetBind::shipPower);
    piece->fleetSize = piece->oriFleetSize = size;
    piece->serialIdx = _seperateUseIdx++;
    _seperateIdToOriId[piece->serialIdx] = fleet.serialIdx;
    return piece;
}

// Counts one hit point per ship. The maximum uses the sizes at the start, the current value those
// of now.
void BattleModuleDriver::RefreshNotJoinDefenderHP() {
    int ships = 0, shipsAtStart = 0;
    for (const FleetHandle& fleet : _remainDefenderFleet) {
        ships = WrappingSum(ships, fleet->fleetSize);
        shipsAtStart = WrappingSum(shipsAtStart, fleet->oriFleetSize);
    }
    _battleModule.notJoinDefenderHP = ships;
    _battleModule.notJoinDefenderMaxHP = shipsAtStart;
}

void BattleModuleDriver::CreateNextDefenderPool(const RequestNextDefenderUnit& evt) {
    // Also makes the conversion to an unsigned count below valid, as a negative number would
    // become a huge one.
    if (evt.needCount <= 0 || _remainDefenderFleet.empty() || !_defenderArmyBind) return;
    TakeWaitingFleets(std::size_t(evt.needCount));

    _defenderPoolChangedUnits.clear();
    int teamId = 0;
    for (const FleetHandle& fleet : _needCreateFleet)
        _defenderPoolChangedUnits.emplace_back(
            CreateLateShipInfo(*_defenderArmyBind, *fleet, ++teamId, UnitInvolveType::Defender, 0), nullptr);
    // The settings are filled in only after all infos of this request exist, and units are added
    // in a further pass once each pair is complete.
    for (auto& [info, setting] : _defenderPoolChangedUnits) {
        setting = CreateSetting(*info);
        LogAppearance(*info, 0);
    }
    for (const UnitPair& pair : _defenderPoolChangedUnits) nextDefenderPool.emplace_back(&AddPreparedUnit(pair));
    RefreshNotJoinDefenderHP();

    // The pool carries over units from earlier requests, so empty and destroyed ones are dropped
    // before the teams are mapped. A team already in the mapping keeps its entry.
    std::erase_if(nextDefenderPool, [](const Handle<IUnit>& unit) { return !unit || unit->IsDestroyed(); });
    for (const Handle<IUnit>& unit : nextDefenderPool) {
        const IUnitInfo& info = *unit->UnitInfo();
        nextDefenderMapping.try_emplace(info.TeamId,
                                        PlayerBattleInfo{.PlayerID = info.PlayerId, .Camp = info.CampType});
    }
}

void BattleModuleDriver::TakeWaitingFleets(std::size_t count) {
    const int pieceSize = _maxDefenderFleetSize;
    _needCreateFleet.clear();
    while (!_remainDefenderFleet.empty() && _needCreateFleet.size() < count) {
        const FleetHandle fleet = _remainDefenderFleet.front();
        if (fleet->fleetSize <= pieceSize) {
            const int pieceId = _seperateUseIdx++;
            // The exchange gives the fleet its new number and stores the old one as its origin,
            // just as CutPiece does for pieces.
            _seperateIdToOriId[pieceId] = std::exchange(fleet->serialIdx, pieceId);
            _needCreateFleet.push_back(fleet);
        } else {
            while (fleet->fleetSize >= pieceSize && _needCreateFleet.size() < count) {
                _needCreateFleet.push_back(CutPiece(*fleet, pieceSize));
                fleet->fleetSize -= pieceSize;
                fleet->oriFleetSize = WrappingSum(fleet->oriFleetSize, -pieceSize);
            }
            // Returns before the erase, so the fleet stays in front for the next request. Of 2500
            // ships in pieces of 1000, a request for two leaves 500 waiting, while a request for
            // three takes those as well and removes the fleet.
            if (_needCreateFleet.size() == count) return;
            // Also when no ship is left for it.
            _needCreateFleet.push_back(CutPiece(*fleet, fleet->fleetSize));
        }
        _remainDefenderFleet.erase(_remainDefenderFleet.begin());
    }
}

}  // namespace GameLogic
