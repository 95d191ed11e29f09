// Ships: shipyards, shelter, repairs and equipment.

#include "core/config/ConstantDefine.h"
#include "core/text/ParseInteger.h"
#include "core/types/ToInteger.h"
#include "player/system/AttributeType.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "tables/Formula.h"
#include "tables/RowGroups.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/events_and_quests/Scores.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/jobs/Jobs.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/ships/Ships.h"

namespace Standin {

namespace {

using Navy = Wire::MSG_GS2CL_SHIP_INFO_RESPONSE;
using Fittings = Wire::MSG_GS2CL_EQUIPMENT_RESPONSE;
using ShipyardWork = Wire::ShipSimpleScheduleInfo;
using TableManager::LevelOf;
using TableManager::ParameterSettings;
using TableManager::ShipSettings;

// The position in the list is the state's number, so a state below eSaveNum indexes its own ship
// list directly. The index is not checked.
Wire::ShipArmyInfo& ShipListOf(Player& player, EArmyState state) {
    auto& armies = player.Kept<Navy>().shipData;
    // Fills in just the lists that are still missing, so those that exist keep their ships and a
    // second call changes nothing.
    for (int next = int(armies.size()); next < int(EArmyState::eSaveNum); ++next) AddTo(armies).state = next;
    return *armies[std::size_t(state)];
}

// CheckShips looks at the whole request before anything moves, so a refusal leaves all counts as
// they were. A request is thus carried out in full or not at all.
EErrorCode MoveShipsIfThere(Player& player, const Ships& ships, EArmyState from, EArmyState to) {
    const EErrorCode result = CheckShips(player, from, ships);
    if (result == EErrorCode::eEC_Success) MoveShips(player, ships, from, to);
    return result;
}

// ShipsIn gives a separate map, so MoveShips can rewrite the list of this state without disturbing
// what it is going through.
void MoveAllShips(Player& player, EArmyState from, EArmyState to) {
    MoveShips(player, ShipsIn(player, from), from, to);
}

// Ships from cards, commands, finished shipyard work and upgrades enter here. They come from
// eDead, which has no list, so nothing is taken from another state.
EErrorCode GiveShips(Player& player, int shipId, std::int64_t count) {
    if (!ShipSettings::Has(shipId)) return EErrorCode::eEC_Ship_ShipIDNotFound;
    if (count < 1) return EErrorCode::eEC_Ship_CountShouldMoreThanZero;
    MoveShips(player, {{shipId, count}}, EArmyState::eDead, EArmyState::eIdle);
    return EErrorCode::eEC_Success;
}

// Gives a new account its first ships and the empty equipment lists. Without these lists FitPart
// refuses any ship type.
void FoundNavy(Player& player) {
    constexpr int Slots = 5;
    MoveShips(player, {{101, 20}, {201, 20}, {301, 10}, {401, 10}}, EArmyState::eDead, EArmyState::eIdle);
    // Appends one list per ship type, counted from 1, so type 3 lies at position 2. FitPart and
    // PartsFittedTo subtract 1 to find it.
    for (int type = 1; type <= int(EShipType::EBattleShip); ++type)
        AddTo(player.Kept<Fittings>().shipEquipmentInfo).equipmentList.resize(Slots);
}

// Damaged ships and those under repair are left out: power falls when ships are damaged and comes
// back when EndRepair makes them idle.
std::int64_t PowerOfShips(Player& player) {
    std::int64_t power = 0;
    for (const EArmyState state : {EArmyState::eIdle, EArmyState::eUpgrade, EArmyState::eHide, EArmyState::eOutside})
        power += PowerOf(ShipsIn(player, state));
    return power;
}

// The shipyards.

/// Null when the tables have none.
const TableManager::ManufactureSetting* RecipeOf(const ShipyardWork& work) {
    if (!ShipSettings::Has(work.nShipId)) return nullptr;
    // An upgrade is priced by the ship it leads to, whose id is one higher: to upgrade 101 the row
    // of 102 is read and its Requirement2 taken, while building 101 takes Requirement1 of 101
    // itself. If there is no next ship the result is null, and CheckShipyardWork refuses the
    // order.
    const auto* const made = ShipSettings::Get(work.bProduce ? work.nShipId.Value() : work.nShipId + 1);
    if (!made) return nullptr;
    return TableManager::ManufactureSettings::Get(work.bProduce ? made->Requirement1 : made->Requirement2);
}

// The field to compare is passed in, so one search serves both for the building's place and for
// the job's id. The caller gets shared ownership and may go on using the work after erasing it
// from the list.
std::shared_ptr<ShipyardWork> WorkWhere(Player& player, Protocol::Field<int> ShipyardWork::*field, int value) {
    for (const auto& work : player.Kept<Navy>().scheduleInfo)
        if ((*work).*field == value) return work;
    return nullptr;
}

// Hands over the result of shipyard work, whether its time ran out or it was paid for at once. An
// upgrade is an exchange: for 20 ships of 101, those 20 leave eUpgrade for good and 20 of 102
// appear as idle.
void Launch(Player& player, const ShipyardWork& work) {
    // An upgrade is not reported as building ships.
    if (work.bProduce) ReportDeed(player, Deed::BuildShips, work.nShipId, work.nCount);
    if (!work.bProduce) MoveShips(player, {{work.nShipId, work.nCount}}, EArmyState::eUpgrade, EArmyState::eDead);
    GiveShips(player, work.bProduce ? work.nShipId.Value() : work.nShipId + 1, work.nCount);
}

// Runs when a shipyard job ends. The job knows nothing of ships, so the work is found by the job
// id that OrderShips stored in it.
void EndShipyardWork(Player& player, const Job& job) {
    const auto work = WorkWhere(player, &ShipyardWork::nScheduleUniqueId, job.uId);
    if (!work) return;
    // Off the list first, which frees the shipyard. The local pointer keeps the work alive for
    // Launch.
    std::erase(player.Kept<Navy>().scheduleInfo, work);
    Launch(player, *work);
}

// Holds all the conditions of an order except the price, and changes nothing. OrderShips relies on
// success here to mean that RecipeOf is not null.
EErrorCode CheckShipyardWork(Player& player, const ShipyardWork& work, bool isAtOnce) {
    using namespace AttributeType;
    const auto* const building = BuildingOn(player, work.nSpaceId);
    if (!building || building->id != ConstantDefine::ShipyardId) return EErrorCode::eEC_Ship_NoShipyard;
    // An order at once never occupies the shipyard, so it is allowed while other work is going on
    // there.
    if (!isAtOnce && WorkWhere(player, &ShipyardWork::nSpaceId, work.nSpaceId)) return EErrorCode::eEC_Ship_Busy;
    // Must come before the requirement check, which reads the recipe through the pointer.
    if (!RecipeOf(work)) return EErrorCode::eEC_Ship_ShipIDNotFound;
    if (CheckRequirement(player, RecipeOf(work)->ManufactureID) != EErrorCode::eEC_Success)
        return EErrorCode::eEC_Ship_ManufactureConditionFail;
    if (work.nCount < 1) return EErrorCode::eEC_Ship_CountShouldMoreThanZero;
    const Attributes limits(player);
    // The bonus is a fraction on top of the base, and the product is rounded up: a base of 50 with
    // a bonus of 0.25 gives 62.5, so 63 ships may be ordered and 64 may not.
    if (work.nCount > std::ceil(limits[MaxShipProduceCountAdd] * (1 + limits[MaxShipProduceCountBonus])))
        return EErrorCode::eEC_Ship_CannotMoreThenMaxCount;
    // New ships need nothing to start from, but an upgrade needs that many idle ships of the old
    // kind.
    return work.bProduce ? EErrorCode::eEC_Success
                         : CheckShips(player, EArmyState::eIdle, {{work.nShipId, work.nCount}});
}

// Building and upgrading differ in the recipe, the bonus, the job type and whether ships are set
// aside, so one template serves both and tells them apart by the request's type. The order is
// check, pay, set ships aside, then launch or start a job.
template <class Request, class Response>
EErrorCode OrderShips(Player& player, const Request& request, Response& response) {
    using namespace AttributeType;
    constexpr bool isNew = std::is_same_v<Request, Wire::MSG_CL2GS_SHIP_PRODUCE_REQUEST>;
    // The work that is kept and the schedule in the answer are different types with the same field
    // names, so one generic function fills both.
    const auto describe = [&request](auto& record) {
        record.bProduce = isNew;
        record.nSpaceId = request.nSpaceId;
        record.nShipId = request.nShipId;
        record.nCount = request.nCount;
    };
    const auto work = std::make_shared<ShipyardWork>();
    describe(*work);
    if (const auto result = CheckShipyardWork(player, *work, request.immediately); result != EErrorCode::eEC_Success)
        return result;
    // Held in 64 bits, so that the recipe's time multiplied by the count is worked out in 64 bits
    // too.
    const std::int64_t count = request.nCount;
    const Goods materials = MaterialsOf(RecipeOf(*work)->ManufactureID, count);
    const std::int64_t seconds = WorkSeconds(player, RecipeOf(*work)->RequirementTime * count,
                                             isNew ? WorkBonusShipProducing : WorkBonusShipUpgrading);
    // At once, the price also covers the time that the work would have taken. Otherwise the
    // materials alone are paid, and the time is waited out.
    const Goods price = request.immediately ? PriceAtOnce(player, materials, seconds) : materials;
    // The last step that can refuse. What follows changes the player's ships and must not run
    // before the payment has succeeded.
    if (const auto result = Pay(player, price); result != EErrorCode::eEC_Success) return result;

    // Sets the ships aside so that they can't be used while they are being upgraded. This is done
    // for an order at once as well, since Launch takes them out of eUpgrade in both cases.
    if (!isNew) MoveShips(player, {{request.nShipId, count}}, EArmyState::eIdle, EArmyState::eUpgrade);
    describe(*(response.scheduleInfo = std::make_shared<Wire::ShipScheduleInfo>()));
    // No job and no entry in the work list: the ships are there when the answer goes out, and the
    // schedule in it carries no job.
    if (request.immediately) {
        Launch(player, *work);
        return EErrorCode::eEC_Success;
    }
    const auto job = StartJob(player, isNew ? EScheduleType::eProduce_Ship : EScheduleType::eUpgrade_Ship, seconds);
    response.scheduleInfo->scheduleInfo = job;
    // The link between work and job. Without it EndShipyardWork, cancelling and instant finishing
    // could not find one from the other.
    work->nScheduleUniqueId = job->uId;
    player.Kept<Navy>().scheduleInfo.push_back(work);
    return EErrorCode::eEC_Success;
}

// Undoes an order that is still running: the job is stopped, the work leaves the list, ships being
// upgraded become idle again and part of the price goes back.
EErrorCode CancelShipyardWork(Player& player, const Wire::MSG_CL2GS_SHIP_CANCEL_SCHEDULE_REQUEST& request,
                              Wire::MSG_GS2CL_SHIP_CANCEL_SCHEDULE_RESPONSE&) {
    const auto work = WorkWhere(player, &ShipyardWork::nSpaceId, request.nSpaceId);
    if (!work) return EErrorCode::eEC_Ship_ShipyardScheduleInvalid;
    CancelJob(player, work->nScheduleUniqueId);
    std::erase(player.Kept<Navy>().scheduleInfo, work);
    if (!work->bProduce) MoveShips(player, {{work->nShipId, work->nCount}}, EArmyState::eUpgrade, EArmyState::eIdle);
    // Works out the materials anew from the same recipe and count as the order did. Listed work
    // was never paid for at once, so materials are what the player gave for it.
    if (const auto* const recipe = RecipeOf(*work))
        Give(player, RefundOf(MaterialsOf(recipe->ManufactureID, work->nCount)));
    return EErrorCode::eEC_Success;
}

// The time left is read when the player pays, not when the job began. Shipyard work and repairs
// share this price.
EErrorCode PayForTimeLeft(Player& player, const Job& job) {
    return Pay(player, {{GoldItem, Formula::WorkTimeToGold(SecondsLeft(player, job))}});
}

EErrorCode FinishShipyardWork(Player& player, const Wire::MSG_CL2GS_SHIP_INSTANT_FINISH_REQUEST& request,
                              Wire::MSG_GS2CL_SHIP_INSTANT_FINISH_RESPONSE&) {
    const auto work = WorkWhere(player, &ShipyardWork::nSpaceId, request.nSpaceId);
    // Work whose job can't be found is answered like no work at all.
    const auto job = work ? FindJob(player, work->nScheduleUniqueId) : nullptr;
    if (!job) return EErrorCode::eEC_Ship_ShipyardScheduleInvalid;
    const EErrorCode result = PayForTimeLeft(player, *job);
    // Neither launches the ships nor erases the work here: that is left to EndShipyardWork, the
    // rule for ended shipyard jobs.
    if (result == EErrorCode::eEC_Success) FinishJob(player, job->uId);
    return result;
}

// Applies to idle ships, and gives nothing back for them. A count below 1 or above what is there
// is refused by CheckShips.
EErrorCode DismissShips(Player& player, const Wire::MSG_CL2GS_SHIP_DESTROY_REQUEST& request,
                        Wire::MSG_GS2CL_SHIP_DESTROY_RESPONSE&) {
    return MoveShipsIfThere(player, {{request.nShipId, request.nCount}}, EArmyState::eIdle, EArmyState::eDead);
}

// The shelter.

EErrorCode HideShips(Player& player, const Wire::MSG_CL2GS_SHIP_HIDE_REQUEST& request,
                     Wire::MSG_GS2CL_SHIP_HIDE_RESPONSE& response) {
    const auto& P = ParameterSettings::SingleSetting();
    // A set, so settings with equal values do no harm and the test below is a plain lookup.
    const std::set durations{P.HideArmyTime_1, P.HideArmyTime_2, P.HideArmyTime_3, P.HideArmyTime_4,
                             P.HideArmyTime_5, P.HideArmyTime_6, P.HideArmyTime_7, P.HideArmyTime_8};
    const Ships ships = SumUp(request.army);
    if (BuildingLevel(player, ConstantDefine::ShelterId) < 1) return EErrorCode::eEC_Ship_Shelter_Not_Built;
    if (FindJob(player, EScheduleType::eHide_Army)) return EErrorCode::eEC_Ship_Being_Hidden;
    if (!durations.contains(request.duration)) return EErrorCode::eEC_Ship_Invalid_Hiding_Duration;
    // The limit is for the whole army, not for one kind of ship. A count below 1 slips under it,
    // but is then refused by CheckShips before any ship moves.
    if (double(CountOf(ships)) > Attributes(player)[AttributeType::MaxHideArmySizeAdd])
        return EErrorCode::eEC_Ship_Invalid_Hiding_Army_Size;
    const EErrorCode result = MoveShipsIfThere(player, ships, EArmyState::eIdle, EArmyState::eHide);
    // The job starts after the ships have moved, so a refused army never leaves a job behind that
    // would block the next attempt.
    if (result == EErrorCode::eEC_Success)
        response.schedule = StartJob(player, EScheduleType::eHide_Army, request.duration, {int(CountOf(ships))});
    return result;
}

EErrorCode CancelHiding(Player& player, const Wire::MSG_CL2GS_SHIP_CANCEL_HIDE_REQUEST&,
                        Wire::MSG_GS2CL_SHIP_CANCEL_HIDE_RESPONSE& response) {
    const auto job = FindJob(player, EScheduleType::eHide_Army);
    if (!job) return EErrorCode::eEC_Ship_Error;
    // The assignment puts the id into the answer and passes it on to CancelJob in one step.
    CancelJob(player, response.scheduleUId = job->uId);
    MoveAllShips(player, EArmyState::eHide, EArmyState::eIdle);
    return EErrorCode::eEC_Success;
}

// Repairs.

/// A share of what new ships take.
struct RepairCost {
    // Adds up what building all these ships would take, then cuts the sums down to the repair's
    // share. Ships without a recipe add neither materials nor time.
    RepairCost(Player& player, const Ships& ships) {
        for (const auto& [shipId, count] : ships) {
            const auto* const ship = ShipSettings::Get(shipId);
            const auto* const recipe = ship ? ship->RequirementSetting1() : nullptr;
            if (!recipe) continue;
            // Different ships may need the same item, so amounts are added per item.
            for (const auto& [itemId, amount] : MaterialsOf(recipe->ManufactureID, count)) materials[itemId] += amount;
            seconds += recipe->RequirementTime * count;
        }
        const auto& shares = ParameterSettings::SingleSetting();
        // Taken of the sum, not ship by ship, so that rounding happens once for an item and not
        // for each kind of ship.
        materials = ShareOf(materials, shares.ShipFixRequirement_1);
        // Three ships of 50 seconds make 150; a share of 0.25 gives 37.5, rounded down to 37. The
        // player's repair bonus is then applied to those 37 seconds, not to the full building
        // time.
        seconds = WorkSeconds(player, Core::RoundDown<std::int64_t>(float(seconds) * shares.ShipFixWorkTime_1),
                              AttributeType::WorkBonusShipFixing);
    }

    Goods materials;
    std::int64_t seconds = 0;
};

// Common to both ways of repairing. Whether a repair is already running is left to RepairShips,
// because repairing at once is possible beside it.
EErrorCode CheckRepair(Player& player, const Ships& ships) {
    if (BuildingLevel(player, ConstantDefine::MaintenanceId) < 1) return EErrorCode::eEC_Repair_NoBuilding;
    return CheckShips(player, EArmyState::eDamaged, ships);
}

void EndRepair(Player& player) {
    // Must come before the move: the number is read from eReparing, which is empty afterwards.
    ReportDeed(player, Deed::RepairShips, 0, CountOf(ShipsIn(player, EArmyState::eReparing)));
    MoveAllShips(player, EArmyState::eReparing, EArmyState::eIdle);
}

// Damaged ships wait in eReparing until the job ends. With one repair job at a time that list is
// exactly the job's ships, which is why EndRepair and CancelRepair need no list of their own.
EErrorCode RepairShips(Player& player, const Wire::MSG_CL2GS_REPAIR_SHIP_REQUEST& request,
                       Wire::MSG_GS2CL_REPAIR_SHIP_RESPONSE& response) {
    const Ships ships = SumUp(request.ships);
    if (FindJob(player, EScheduleType::eFix_Ship)) return EErrorCode::eEC_Repair_AlreadyRepairShip;
    if (const auto result = CheckRepair(player, ships); result != EErrorCode::eEC_Success) return result;
    const RepairCost cost(player, ships);
    if (const auto result = Pay(player, cost.materials); result != EErrorCode::eEC_Success) return result;
    // After the payment, so a player who can't pay keeps his ships as damaged.
    MoveShips(player, ships, EArmyState::eDamaged, EArmyState::eReparing);
    const auto job = StartJob(player, EScheduleType::eFix_Ship, cost.seconds);
    response.schedule = std::make_shared<Wire::RepairingShipSchedule>();
    response.schedule->scheduleId = job->uId;
    response.schedule->beginTimeOffset = job->startTimeOffset;
    response.schedule->duration = job->duration;
    return EErrorCode::eEC_Success;
}

// The ships go straight from damaged to idle, with no job. They stay out of eReparing, where they
// would mix with those of a repair that may be running.
EErrorCode RepairShipsAtOnce(Player& player, const Wire::MSG_CL2GS_REPAIR_SHIP_FINISH_AT_ONCE_REQUEST& request,
                             Wire::MSG_GS2CL_REPAIR_SHIP_FINISH_AT_ONCE_RESPONSE&) {
    const Ships ships = SumUp(request.ships);
    if (const auto result = CheckRepair(player, ships); result != EErrorCode::eEC_Success) return result;
    const RepairCost cost(player, ships);
    const EErrorCode result = Pay(player, PriceAtOnce(player, cost.materials, cost.seconds));
    if (result != EErrorCode::eEC_Success) return result;
    MoveShips(player, ships, EArmyState::eDamaged, EArmyState::eIdle);
    // Reported from the request and not through EndRepair, which would count and release the ships
    // of a running repair.
    ReportDeed(player, Deed::RepairShips, 0, CountOf(ships));
    return result;
}

EErrorCode FinishRepair(Player& player, const Wire::MSG_CL2GS_REPAIR_INSTANT_FINISH_REQUEST&,
                        Wire::MSG_GS2CL_REPAIR_INSTANT_FINISH_RESPONSE& response) {
    const auto job = FindJob(player, EScheduleType::eFix_Ship);
    if (!job) return EErrorCode::eEC_Repair_ShipNotInRepair;
    if (const auto result = PayForTimeLeft(player, *job); result != EErrorCode::eEC_Success) return result;
    CancelJob(player, response.scheduleId = job->uId);  // the answer ends it for the client
    // The job has been dropped above, so the end of the repair is carried out by hand.
    EndRepair(player);
    return EErrorCode::eEC_Success;
}

EErrorCode CancelRepair(Player& player, const Wire::MSG_CL2GS_REPAIR_CANCEL_REQUEST&,
                        Wire::MSG_GS2CL_REPAIR_CANCEL_RESPONSE& response) {
    const auto job = FindJob(player, EScheduleType::eFix_Ship);
    if (!job) return EErrorCode::eEC_Repair_ShipNotInRepair;
    CancelJob(player, response.scheduleId = job->uId);
    // What was paid is not stored, so the cost is worked out again from the ships still in
    // eReparing. This has to happen before they move, or the refund would be for an empty list.
    Give(player, RefundOf(RepairCost(player, ShipsIn(player, EArmyState::eReparing)).materials));
    MoveAllShips(player, EArmyState::eReparing, EArmyState::eDamaged);
    return EErrorCode::eEC_Success;
}

// Gets rid of damaged ships without repair or compensation. DismissShips does the same for idle
// ones.
EErrorCode ScrapShips(Player& player, const Wire::MSG_CL2GS_REPAIR_DESTROY_DAMAGED_SHIP_REQUEST& request,
                      Wire::MSG_GS2CL_REPAIR_DESTROY_DAMAGED_SHIP_RESPONSE&) {
    return MoveShipsIfThere(player, SumUp(request.ships), EArmyState::eDamaged, EArmyState::eDead);
}

// Equipment.

EErrorCode FitPart(Player& player, const Wire::MSG_CL2GS_EQUIPMENT_EQUIP_REQUEST& request,
                   Wire::MSG_GS2CL_EQUIPMENT_EQUIP_RESPONSE&) {
    const auto& types = player.Kept<Fittings>().shipEquipmentInfo;
    // Ship types count from 1, so 0 is refused here before 1 is subtracted for the position.
    if (request.nShipType < 1 || request.nShipType > std::ssize(types))
        return EErrorCode::eEC_Equipment_ShipTypeInvalid;
    auto& slots = types[std::size_t(request.nShipType - 1)]->equipmentList;
    // A negative slot number becomes a huge unsigned one, so the single comparison below refuses
    // it as well.
    const auto slot = std::size_t(request.nSlotId);
    if (slot >= slots.size()) return EErrorCode::eEC_Equipment_SlotIdInvalid;
    // Emptying a slot needs no part, so the checks on table, ship type, slot and ownership are
    // skipped.
    if (request.nPartId != 0) {
        const auto* const part = TableManager::PartBaseSettings::Get(request.nPartId);
        if (!part) return EErrorCode::eEC_Equipment_PartIdInvalidInTable;
        if (part->Ship != request.nShipType) return EErrorCode::eEC_Equipment_IncorrectShipType;
        // Part types count from 1 and slots from 0: slot 2 takes parts of type 3 and no others.
        if (part->Type != request.nSlotId + 1) return EErrorCode::eEC_Equipment_EquipOnIncorrectSlot;
        if (std::ranges::none_of(player.Kept<Wire::MSG_GS2CL_PART_LOAD_PARTS_RESPONSE>().parts,
                                 [part](const auto& owned) { return owned->id == part->PartID; }))
            return EErrorCode::eEC_Equipment_UniquePartIdInvalid;
    }
    slots[slot] = request.nPartId;
    return EErrorCode::eEC_Success;
}

/// A command that takes a ship id and a count.
template <EErrorCode (*apply)(Player&, int shipId, std::int64_t count)>
EErrorCode ShipCommand(Player& player, std::span<const std::string> words) {
    // A wrong number of words or a bad ship id leaves this empty, which leaves the count empty
    // too. One test at the end thus covers all bad input, and the ship id is read only when it is
    // there.
    const auto shipId = words.size() == 2 ? Core::ParseInteger<int>(words[0]) : std::nullopt;
    const auto count = shipId ? Core::ParseInteger<int>(words[1]) : std::nullopt;
    return count ? apply(player, *shipId, *count) : EErrorCode::eEC_PM_Command_General_Error;
}

// Exists for the "damageship" command, to get damaged ships without a battle. The ships must be
// idle first.
EErrorCode DamageShips(Player& player, int shipId, std::int64_t count) {
    return MoveShipsIfThere(player, {{shipId, count}}, EArmyState::eIdle, EArmyState::eDamaged);
}

}  // namespace

Ships SumUp(const std::vector<std::shared_ptr<Wire::ShipInfo>>& list) {
    Ships ships;
    for (const auto& entry : list) {
        // For 5 ships of 101 and then -2 of 101 the result is -2 alone, not 3, and CheckShips
        // refuses it. Callers must not take the result as valid before that check.
        if (entry->nCount < 1) return {{entry->nShipId, entry->nCount}};
        ships[entry->nShipId] += entry->nCount;
    }
    return ships;
}

// A copy by ship id: changing it does not change what the player has. A state that was never used
// gives an empty map.
Ships ShipsIn(Player& player, EArmyState state) {
    return SumUp(ShipListOf(player, state).shipData);
}

std::int64_t CountOf(const Ships& ships) {
    std::int64_t count = 0;
    for (const auto& [shipId, some] : ships) count += some;
    return count;
}

EErrorCode CheckShips(Player& player, EArmyState state, const Ships& ships) {
    if (ships.empty()) return EErrorCode::eEC_Ship_ArmyInfo_Empty;
    // Being a copy, it may be indexed by ships that are not there: that adds a 0 to the copy, and
    // any count from 1 up is then too many.
    Ships there = ShipsIn(player, state);
    for (const auto& [shipId, count] : ships) {
        // An unknown ship and a bad count are told apart from a shortage, so the client gets the
        // fitting reason.
        if (!ShipSettings::Has(shipId)) return EErrorCode::eEC_Ship_ShipIDNotFound;
        if (count < 1) return EErrorCode::eEC_Ship_CountShouldMoreThanZero;
        if (count > there[shipId]) return EErrorCode::eEC_Ship_ShipCountNotEnough;
    }
    return EErrorCode::eEC_Success;
}

// All changes of ship counts in these rules end here. It does not check that the ships are there:
// callers go through CheckShips first, or move what ShipsIn has just given them.
void MoveShips(Player& player, const Ships& ships, EArmyState from, EArmyState to) {
    Wire::MSG_GS2CL_SHIP_UPDATE_NOTIFY notice;
    // One pass takes the ships away and one adds them. eDead has no list, so new ships skip the
    // first pass and lost ships the second.
    for (const auto& [state, sign] : {std::pair(from, -1), {to, +1}}) {
        if (state == EArmyState::eDead) continue;
        Wire::ShipArmyInfo &kept = ShipListOf(player, state), &changed = AddTo(notice.shipVariation);
        changed.state = state;
        // Totals from before this pass. Each ship id comes once in the map, so none is read after
        // being changed.
        Ships before = SumUp(kept.shipData);
        for (const auto& [shipId, count] : ships) {
            Wire::ShipInfo& stack = AddTo(changed.shipData);
            stack.nShipId = shipId;
            // The notice carries new totals, not differences: with 20 idle ships of 101, damaging
            // 5 sends 15 idle and 5 damaged. The sum is made in 64 bits and cut off at the largest
            // count that the message can hold.
            stack.nCount = int(std::min<std::int64_t>(before[shipId] + sign * count, INT32_MAX));
            // The old stack is replaced and not edited, because the kept list and an earlier
            // notice may share the same object.
            std::erase_if(kept.shipData, [&stack](const auto& old) { return old->nShipId == stack.nShipId; });
            // A stack of 0 is not kept, but it is still in the notice, so the client learns that
            // the ships are gone.
            if (stack.nCount > 0) kept.shipData.push_back(changed.shipData.back());
        }
    }
    player.NotifyOnceLoaded<Navy>(notice);
}

std::int64_t PowerOf(const Ships& ships) {
    const auto& P = ParameterSettings::SingleSetting();
    const std::array byLevel{P.ShipPower_ShipLevel1, P.ShipPower_ShipLevel2, P.ShipPower_ShipLevel3,
                             P.ShipPower_ShipLevel4, P.ShipPower_ShipLevel5};
    std::int64_t power = 0;
    for (const auto& [shipId, count] : ships)
        if (const auto level = std::size_t(LevelOf(shipId) - 1); level < byLevel.size())
            power += count * byLevel[level];
    return power;
}

SERVER_RULES(Ship) {
    using enum EArmyState;
    rules.newAccount.push_back(&FoundNavy);
    rules.power[EPowerModuleType::ePOWER_MODULE_TYPE_SHIP] = &PowerOfShips;
    // One handler is enough for both, since the work itself says whether ships were built or
    // upgraded.
    rules.jobEnded[EScheduleType::eProduce_Ship] = rules.jobEnded[EScheduleType::eUpgrade_Ship] = &EndShipyardWork;
    rules.jobEnded[EScheduleType::eFix_Ship] = [](Player& player, auto&) { EndRepair(player); };
    // Ships come back by themselves when the time is up, by the same move as in CancelHiding.
    rules.jobEnded[EScheduleType::eHide_Army] = [](Player& player, auto&) { MoveAllShips(player, eHide, eIdle); };
    // The card's first effect value is the ship id, and one card gives one ship: using 10 cards
    // gives 10 ships.
    rules.itemUses[int(EItemType::eSHIP_CARD)] = [](Player& player, auto& card, int amount, auto&) {
        return GiveShips(player, card.ItemEffectSetting()->Value1, amount);
    };

    rules.Load<Wire::MSG_CL2GS_SHIP_INFO_REQUEST, Navy>();
    rules.On(&OrderShips<Wire::MSG_CL2GS_SHIP_PRODUCE_REQUEST, Wire::MSG_GS2CL_SHIP_PRODUCE_RESPONSE>);
    rules.On(&OrderShips<Wire::MSG_CL2GS_SHIP_UPGRADE_REQUEST, Wire::MSG_GS2CL_SHIP_UPGRADE_RESPONSE>);
    rules.On(&CancelShipyardWork);
    rules.On(&FinishShipyardWork);
    rules.On(&DismissShips);
    rules.On(&HideShips);
    rules.On(&CancelHiding);
    rules.On(&RepairShips);
    rules.On(&RepairShipsAtOnce);
    rules.On(&FinishRepair);
    rules.On(&CancelRepair);
    rules.On(&ScrapShips);
    rules.Load<Wire::MSG_CL2GS_EQUIPMENT_REQUEST, Fittings>();
    rules.On(&FitPart);

    // Both go through ShipCommand: "addship 101 50" makes 50 idle ships of 101, and "damageship
    // 101 50" turns them into damaged ones.
    rules.commands["addship"] = &ShipCommand<&GiveShips>;
    rules.commands["damageship"] = &ShipCommand<&DamageShips>;
}

}  // namespace Standin
