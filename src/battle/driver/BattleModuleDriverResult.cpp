/*
 * Reports the present state of the battle and turns it into the result message.
 * DumpCurrentBattleInfo groups the ships by camp and player, joins the pieces of the defender's
 * fleets and adds the fleets that still wait. DumpCurrentBattleInfoToResult copies that report
 * into a message with the forces and the remaining count, and the two overloads with an argument
 * hand it out encoded or as an object.
 */
#include <algorithm>

#include "battle/driver/BattleModuleDriver.h"
#include "battle/driver/core/BattleModuleFactory.h"
#include "battle/formulas/Wrapping.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/ShipInfo.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"

namespace GameLogic {

namespace {

// Adds the present and the original size alike, so losses stay visible: 30 of 50 and 20 of 50
// become 50 of 100.
void AddShips(OutputFleet& fleet, int ships, int shipsAtStart) {
    fleet.fleetSize = WrappingSum(fleet.fleetSize, ships);
    fleet.originalFleetSize = WrappingSum(fleet.originalFleetSize, shipsAtStart);
}

std::shared_ptr<Wire::Army> ToMessage(const OutputArmy& army) {
    auto message = std::make_shared<Wire::Army>();
    message->u64PlayerId = army.u64PlayerId;
    message->campType = army.CampType;
    for (const OutputFleet& fleet : army.Fleets) {
        Wire::Fleet& record = *message->fleets.emplace_back(std::make_shared<Wire::Fleet>());
        record.shipId = fleet.shipId;
        record.id = fleet.serialIdx;
        record.fleetSize = fleet.fleetSize;
        record.originalFleetSize = fleet.originalFleetSize;
    }
    return message;
}

}  // namespace

OutputInfo BattleModuleDriver::DumpCurrentBattleInfo() {
    // The elapsed time is cut to a whole number and raised by one, so 12.0 and 12.7 both give 13.
    OutputInfo output{.n64BattleId = _battleId,
                      .elapsedRounds = NowRound(),
                      .totalElapseTime = Core::Truncate(GetBattleModuleElapsedTime()) + 1};
    output.defenderInfo.ammoCount = _nowAmmoCount;
    // The hit points and the player's name come from the first tower alone; without towers both
    // keep their defaults.
    if (const auto towers = QueryUnits(UnitType::AttackableBuilding); !towers.empty()) {
        const BaseBuildingInfo& first = *towers.front()->GetUnitInfo<BaseBuildingInfo>();
        output.defenderInfo.NowHp = Core::Truncate(first.NowHp);
        output.defenderInfo.playerName = std::string(first.PlayerName);
    }

    // By camp, and then by player in the order of their first ships.
    std::array<Core::OrderedMap<std::uint64_t, std::vector<const ShipInfo*>>, 2> allUnitsMap;
    // The order of the kinds shows in the report, as it fixes the order of the ships within a
    // player and of the players within a camp.
    for (const UnitType type :
         {UnitType::AircraftCarrier, UnitType::Battleship, UnitType::Destroyer, UnitType::Submarine})
        for (const Handle<ITargetableUnit>& unit : QueryUnits(type))
            if (const ShipInfo* const info = unit->GetUnitInfo<ShipInfo>())
                allUnitsMap.at(std::size_t(info->CampType))[info->u64PlayerId].push_back(info);

    // The pieces of a defender's fleet are reported as one. These are the places of its army and of the fleet.
    Core::OrderedMap<int, std::pair<std::size_t, std::size_t>> outputIDToFleet;
    std::optional<std::size_t> defenderArmy;
    for (const auto& players : allUnitsMap)
        for (const auto& [playerId, ships] : players) {
            // Armies are remembered by index and not by pointer, because allArmys may move its
            // elements when it grows.
            const std::size_t armyPlace = output.allArmys.size();
            OutputArmy& army = output.allArmys.emplace_back();
            // A player enters the map together with a first ship, so the list is never empty here.
            army.playerName = std::string(ships.front()->PlayerName);
            army.u64PlayerId = playerId;
            for (const ShipInfo* const ship : ships) {
                OutputFleet fleet{ship->SerialIdx, ship->FleetSize, ship->OriFleetSize, ship->TableId};
                // This number is that of the UnitInvolveType, which tells a reinforcing army from
                // the defender's.
                army.CampType = int(ship->ShipBattleAbility->type);
                if (ship->ShipBattleAbility->type == UnitInvolveType::Defender) {
                    defenderArmy = armyPlace;
                    // A piece of a split fleet has its own number; the map leads back to the fleet
                    // it came from. Numbers not in the map stay as they are.
                    if (_seperateIdToOriId.contains(fleet.serialIdx))
                        fleet.serialIdx = _seperateIdToOriId.at(fleet.serialIdx);
                    // Notes the place that the push_back below will fill. If pieces 101 and 102
                    // both come from fleet 7, the first creates the entry for 7 and the second
                    // adds its ships there.
                    const auto [known, isNew] =
                        outputIDToFleet.try_emplace(fleet.serialIdx, armyPlace, army.Fleets.size());
                    if (!isNew) {
                        const auto [ofArmy, ofFleet] = known->second;
                        AddShips(output.allArmys[ofArmy].Fleets[ofFleet], fleet.fleetSize, fleet.originalFleetSize);
                        continue;
                    }
                }
                army.Fleets.push_back(fleet);
            }
        }
    // Has to follow the loops, so that waiting ships can join fleets already reported. If no ship
    // of the defender was found, there is no army to add them to.
    if (defenderArmy) AddWaitingDefenders(output.allArmys[*defenderArmy]);
    return output;
}

void BattleModuleDriver::AddWaitingDefenders(OutputArmy& army) const {
    for (const FleetHandle& waiting : _remainDefenderFleet) {
        // The search also covers fleets added earlier in this loop, so two waiting entries with
        // the same number end up as one.
        const auto known = std::ranges::find(army.Fleets, waiting->serialIdx, &OutputFleet::serialIdx);
        if (known != army.Fleets.end())
            AddShips(*known, waiting->fleetSize, waiting->oriFleetSize);
        else
            army.Fleets.push_back({waiting->serialIdx, waiting->fleetSize, waiting->oriFleetSize, waiting->shipId});
    }
}

std::shared_ptr<Wire::BattleResult> BattleModuleDriver::DumpCurrentBattleInfoToResult() {
    const OutputInfo output = DumpCurrentBattleInfo();
    auto result = std::make_shared<Wire::BattleResult>();
    result->versionNumber = BattleModuleFactory::MODULE_VERSION;
    result->n64BattleId = output.n64BattleId;
    result->elapsedTime = output.totalElapseTime;
    result->maxRound = output.elapsedRounds;
    result->ammoCount = output.defenderInfo.ammoCount;
    // Both forces are taken as the driver last stored them; nothing here works them out again.
    result->attackerTotalPower = _attackerForce;
    result->defenderTotalPower = _defenderForce;
    result->remainingFleetCount = GetPlayerRemainingUnitCount();
    for (const OutputArmy& army : output.allArmys) result->armies.push_back(ToMessage(army));
    return result;
}

void BattleModuleDriver::DumpCurrentBattleInfo(std::string& result) {
    result = Protocol::Encode(*DumpCurrentBattleInfoToResult());
}

void BattleModuleDriver::DumpCurrentBattleInfo(std::shared_ptr<Wire::BattleResult>& result) {
    result = DumpCurrentBattleInfoToResult();
}

// Counts the launches left plus the ships afloat that are not the defender's: 2 launches and 3
// ships give 5. A destroyed ship does not count.
int BattleModuleDriver::GetPlayerRemainingUnitCount() {
    int afloat = 0;
    for (const UnitType type :
         {UnitType::Battleship, UnitType::Destroyer, UnitType::Submarine, UnitType::AircraftCarrier})
        for (const Handle<ITargetableUnit>& unit : QueryUnits(type))
            afloat += !unit->IsDestroyed() && unit->UnitInfo()->CampType != CampType::Defender;
    return WrappingSum(_spawnTime, afloat);
}

}  // namespace GameLogic
