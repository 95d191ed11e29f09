// The battles that the server fights for itself.

#include <algorithm>

#include "battle/CampType.h"
#include "battle/driver/core/BattleModuleFactory.h"
#include "battle/driver/hosting/BattleModuleInterface.h"
#include "captains/Captain.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"
#include "player/system/AttributeType.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "ships/BattleParameter.h"
#include "ships/parts/PartInfoBind.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tables/ships/ShipTypes.h"
#include "tables/world/StageSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/battle/Stages.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/social/Replays.h"

namespace Standin {

namespace {

using BattleComputer = BattleModuleWrap::BattleModuleInterface;
using GameLogic::BattleUpdateResult;

// Shared by stages and duels. The compute callback runs the battle and writes its outcome into
// state, which is then compared with playerWins, because the player attacks in a stage but defends
// in a duel. If the callback throws or returns an empty result, the answer is nullopt and not a
// lost battle.
std::optional<Verdict> Fight(std::int64_t battleId, BattleUpdateResult playerWins, const auto& compute) {
    UseContentBattlefields();
    BattleComputer::SCreateInterface(battleId);
    BattleComputer::Result result;
    int state = 0;
    try {
        result = compute(state);
    } catch (const std::exception& failure) {
        CommonUtility::Debug::LogErrorFormat("Battle {0} cannot be fought: {1}", battleId, failure.what());
    }
    // This runs after a failure too, since the handler above logs the exception and does not pass
    // it on. Without that, the interface created for this id would stay open.
    BattleComputer::SReleaseInterface(battleId);
    if (!result) return std::nullopt;
    return Verdict{state == int(playerWins), Protocol::Decode<Wire::BattleResult>(*result), 0};
}

void AddFleet(Wire::Army& army, const TableManager::ShipSetting& ship, int count) {
    army.fleets.push_back(ship.ToFleet(count));
    // The id is the fleet's place in its own army, counted from 1, so two armies built this way
    // have overlapping ids. JudgeDuel renumbers the attackers for that reason.
    army.fleets.back()->id = int(army.fleets.size());
}

/// With the player's parts, once for each type of ship.
void FitOut(Player& player, Wire::Army& army, int shipType) {
    const auto& types = player.Kept<Wire::MSG_GS2CL_EQUIPMENT_RESPONSE>().shipEquipmentInfo;
    const auto isOfType = [&](const auto& equipment) { return equipment->shipType == shipType; };
    // Ship types count from 1, so type 1 is the entry at index 0, and a type outside the list gets
    // no parts. A type that already has its unit is skipped, because AbilitiesOf reads all units
    // of a type and would count the same parts twice for a second fleet.
    if (shipType < 1 || shipType > std::ssize(types) || std::ranges::any_of(army.armyEquipmentUnits, isOfType)) return;
    Wire::ArmyEquipmentUnit& equipment = AddTo(army.armyEquipmentUnits);
    equipment.shipType = shipType;
    // The equipment list of the type holds ids alone, so the parts themselves are looked up among
    // those the player owns. An id with no matching part adds nothing.
    for (const auto& part : player.Kept<Wire::MSG_GS2CL_PART_LOAD_PARTS_RESPONSE>().parts)
        if (std::ranges::count(types[std::size_t(shipType - 1)]->equipmentList, part->id.Value()) > 0)
            Rules::CopyInto(AddTo(equipment.equipmentLists), *part);
}

/// What each ship of this type gets from its parts and from the army's captains.
ShipAbilities AbilitiesOf(const Wire::Army& army, int shipType) {
    BattleParameter::Parts parts;
    for (const auto& equipment : army.armyEquipmentUnits)
        if (equipment->shipType == shipType)
            for (const auto& part : equipment->equipmentLists) parts.push_back(std::make_shared<PartInfoBind>(*part));
    ShipAbilities abilities;
    BattleParameter::UpdateParts(parts, abilities);
    for (const auto& captain : army.captain)
        for (const int id : Captain(*captain).GetSkillAbilityList(false)) {
            const auto* const ability = TableManager::AbilitySettings::Get(id);
            // A target type of 0 means the ability serves ships of all types. Quality counts from
            // 1 while the value list counts from 0, so a captain of quality 3 gives the value at
            // index 2.
            if (ability && (ability->TargetType == 0 || ability->TargetType == shipType))
                abilities.Add(ability->Type, ability->ValueList().at(std::size_t(captain->quality - 1)));
        }
    return abilities;
}

}  // namespace

// Points the battle module at the content folder and takes the data version from a file there.
// Fight calls it before it creates the interface, so that each battle runs with these settings.
void UseContentBattlefields() {
    const auto folder = Engine::Service<Engine::Folders>().content / BattleModuleFactory::VersionFilePlaceFolder;
    BattleModuleFactory::UseBattlefields(folder);
    // Clients play only replays of the version that this file gives them.
    const auto version = Core::ParseInteger<int>(
        BattleModuleFactory::GetStaticContentFromFile(folder / BattleModuleFactory::DataVersionFileName));
    // If the file does not hold a number, the module keeps the version it had.
    if (version) BattleModuleFactory::MODULE_VERSION = *version;
}

// The order matters. The captains must already be in the army and FitOut must have run before
// AbilitiesOf gathers from both, and the fleet must be the last in the army when its ships are
// raised. An unknown ship leaves the army unchanged.
void AddOwnFleet(Player& player, Wire::Army& army, int shipId, int count) {
    const auto* const ship = TableManager::ShipSettings::Get(shipId);
    if (!ship) return;
    FitOut(player, army, ship->Type);
    AddFleet(army, *ship, count);
    ShipAbilities abilities = AbilitiesOf(army, ship->Type), totalBonuses;
    const Attributes own(player);
    for (int type = EAbilityType::eAttack; type <= EAbilityType::ePenetrationRate; ++type)
        for (const int target : {0, ship->Type}) {
            // The three kinds of attribute lie one shift apart: with shift S, ability t has its
            // bonus at t + S and its total bonus at t + 2S. The total bonus is stored under the
            // plain bonus key, but in a set of its own.
            const int bonus = type + EAbilityType::BONUS_SHIFT, totalBonus = bonus + EAbilityType::BONUS_SHIFT;
            abilities.Add(type, float(own[AttributeType::Of(type, target)]));
            abilities.Add(bonus, float(own[AttributeType::Of(bonus, target)]));
            totalBonuses.Add(bonus, float(own[AttributeType::Of(totalBonus, target)]));
        }
    BattleParameter::RaiseShips(army.fleets.back(), abilities);
    // A second pass, so that the total bonuses work on ships already raised by the first. Put into
    // one set, they would merely be added to the ordinary bonuses.
    BattleParameter::RaiseShips(army.fleets.back(), totalBonuses);
}

bool CanFight(int shipId) {
    const auto* const ship = TableManager::ShipSettings::Get(shipId);
    return ship && EShipType(ship->Type) != EShipType::EWorker;
}

// Start must carry the same seed and army that the client was given, or the same input would lead
// to another battle. The single fleet limit is passed as a list of one.
std::optional<Verdict> JudgeStage(const TableManager::PVEStageSetting& stage, const Wire::AllArmy& start,
                                  const Wire::AllUserInputData& input, int tacticsPoints) {
    return Fight(start.n64BattleId, BattleUpdateResult::AttackerWin, [&](int& state) {
        return BattleComputer::SDoCheck(start.n64BattleId, Protocol::Encode(start), Protocol::Encode(input),
                                        {&stage.MaxFleetCount, 1}, stage.Chapter, stage.Unit, tacticsPoints, state);
    });
}

// Builds both sides in a local start, has the computer fight it without user input, and stores the
// battle as a replay. A lost duel still yields a verdict and a replay; nullopt means that it could
// not be fought.
std::optional<Verdict> JudgeDuel(Player& player, const TableManager::PVPStageSetting& opponent, std::int64_t battleId) {
    Wire::AllArmy start;
    start.n64BattleId = battleId;
    start.nRandomSeed = int(battleId);
    start.elapsedTime = 600;
    start.army = std::make_shared<Wire::Army>();
    start.army->u64PlayerId = player.Id();
    start.army->campType = GameLogic::CampType::Defender;
    // No captains are put into this army, so the fleets get their strength from parts and the
    // player's attributes alone.
    for (const auto& ships : player.Kept<Wire::MSG_GS2CL_SHIP_INFO_RESPONSE>().shipData)
        if (ships->state == EArmyState::eIdle)
            for (const auto& stack : ships->shipData)
                if (CanFight(stack->nShipId)) AddOwnFleet(player, *start.army, stack->nShipId, stack->nCount);

    for (const int armyId : {opponent.Army1, opponent.Army2, opponent.Army3, opponent.Army4, opponent.Army5,
                             opponent.Army6, opponent.Army7, opponent.Army8, opponent.Army9, opponent.Army10}) {
        const auto* const row = TableManager::PVPStageArmySettings::Get(armyId);
        if (!row) continue;
        Wire::Army& army = AddTo(start.attacker);
        // The size already counts the army just added, so the attackers of player 100 become 101,
        // 102 and so on, and none shares his id.
        army.u64PlayerId = player.Id() + start.attacker.size();
        army.campType = GameLogic::CampType::Attacker;
        for (const int groupId : {row->ShipGroup1, row->ShipGroup2, row->ShipGroup3, row->ShipGroup4, row->ShipGroup5})
            if (const auto* const group = TableManager::ShipGroupSettings::Get(groupId)) {
                AddFleet(army, *TableManager::ShipSettings::Get(group->ShipID), group->Amount);
                // The opponent's parts come ready from the table. FitOut and AddOwnFleet are not
                // used here, as they would lend him the player's own strength.
                army.armyEquipmentUnits.push_back(group->GetArmyEquipmentUnit());
            }
    }
    // No two fleets of a battle may share an id.
    int lastFleetId = int(start.army->fleets.size());
    // Numbering goes on where the player's fleets end: if he has 3, the attackers' fleets become
    // 4, 5, 6 and so on across all their armies. It must be done before the start is encoded for
    // the fight.
    for (const auto& army : start.attacker)
        for (const auto& fleet : army->fleets) fleet->id = ++lastFleetId;
    auto verdict = Fight(battleId, BattleUpdateResult::DefenderWin, [&](int& state) {
        return BattleComputer::SDoNPCBattle(battleId, Protocol::Encode(start), 0, true, state);
    });
    if (!verdict) return std::nullopt;
    Wire::PlaybackPacket replay;
    replay.versionNumber = verdict->result->versionNumber;
    replay.allArmy.push_back(std::make_shared<Wire::AllArmy>(start));
    Wire::BattleReport report;
    KeepReplay(player.GetServer(), replay, report);
    // The replay is asked for by the id that KeepReplay left in the report.
    verdict->replayId = report.n64BattleId;
    return verdict;
}

}  // namespace Standin
