// Orders for troops, and what windows ask about them.

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "world/WorldTypes.h"
#include "world/fleets/FleetSystem.h"
#include "world/rallies/RallySystem.h"

namespace {

// One row of the table that GetTroopContent searches: the text key and the button for a troop of
// this type in this status.
struct StatusText {
    ETroopType type;
    ETroopStatus status;
    const char* key;
    ScheduleButtonType button;
};

std::span<const StatusText> StatusTexts() {
    using enum ETroopStatus;
    using enum ScheduleButtonType;
    // Static, so that the span handed out stays valid after the return. Not every pair has a row:
    // a transport or a scout in battle, for instance, gets the made-up content of GetTroopContent.
    // If a pair were listed twice, the upper row would win.
    static constexpr StatusText texts[] = {
        {ETroopType::eATTACK_PLAYER, eAPPROACHING, "{Travel_AttackEnRoute}", SpeedUp},
        {ETroopType::eATTACK_PLAYER, eRETURNING, "{Travel_AttackWithdraw}", SpeedUp},
        {ETroopType::eATTACK_PLAYER, eARRIVED, "{Travel_Attacking}", None},
        {ETroopType::eATTACK_PLAYER, eBATTLE, "{Travel_Attacking}", None},
        {ETroopType::eATTACK_PLAYER, eWAITING_FOR_BATTLE, "{Travel_AttackWait}", Return},
        {ETroopType::eATTACK_ALIEN, eAPPROACHING, "{Travel_AttackEnRoute}", SpeedUp},
        {ETroopType::eATTACK_ALIEN, eRETURNING, "{Travel_AttackWithdraw}", SpeedUp},
        {ETroopType::eATTACK_ALIEN, eARRIVED, "{Travel_Attacking}", None},
        {ETroopType::eATTACK_ALIEN, eBATTLE, "{Travel_Attacking}", None},
        {ETroopType::eATTACK_ALIEN, eWAITING_FOR_BATTLE, "{Travel_AttackWait}", None},
        {ETroopType::eGATHER_RESOURCE, eAPPROACHING, "{Travel_GatherEnRoute}", SpeedUp},
        {ETroopType::eGATHER_RESOURCE, eRETURNING, "{Travel_GatheringWithdraw}", SpeedUp},
        {ETroopType::eGATHER_RESOURCE, eARRIVED, "{Travel_Gathering}", Return},
        {ETroopType::eGATHER_RESOURCE, eBATTLE, "{Travel_Attacking}", None},
        {ETroopType::eGATHER_RESOURCE, eWAITING_FOR_BATTLE, "{Travel_AttackWait}", Return},
        {ETroopType::eRALLY, eAPPROACHING, "{Travel_RallyJoin}", SpeedUp},
        {ETroopType::eRALLY, eRETURNING, "{Travel_RallyWithdraw}", SpeedUp},
        {ETroopType::eRALLY, eARRIVED, "{Travel_RallyProcessing}", None},
        {ETroopType::eRALLY, eBATTLE, "{Travel_Attacking}", None},
        {ETroopType::eRALLY, eWAITING_FOR_BATTLE, "{Travel_AttackWait}", None},
        {ETroopType::eTRANSPORT_RESOURCE, eAPPROACHING, "{Travel_SupplyEnRoute}", SpeedUp},
        {ETroopType::eTRANSPORT_RESOURCE, eRETURNING, "{Travel_SupplyWithdraw}", SpeedUp},
        {ETroopType::eTRANSPORT_RESOURCE, eARRIVED, "{Travel_SupplyEnRoute}", None},
        {ETroopType::eREINFORCE, eAPPROACHING, "{Travel_ReinforceEnRoute}", SpeedUp},
        {ETroopType::eREINFORCE, eRETURNING, "{Travel_ReinforceWithdraw}", SpeedUp},
        {ETroopType::eREINFORCE, eARRIVED, "{Travel_Reinforcing}", Return},
        {ETroopType::eREINFORCE, eBATTLE, "{Travel_Attacking}", Return},
        {ETroopType::eREINFORCE, eWAITING_FOR_BATTLE, "{Travel_AttackWait}", Return},
        {ETroopType::eRALLY_ATTACK_PLAYER, eAPPROACHING, "{Travel_RallyEnRoute}", SpeedUp},
        {ETroopType::eRALLY_ATTACK_PLAYER, eRETURNING, "{Travel_RallyWithdraw}", SpeedUp},
        {ETroopType::eRALLY_ATTACK_PLAYER, eARRIVED, "{Travel_RallyAttacking}", None},
        {ETroopType::eRALLY_ATTACK_PLAYER, eBATTLE, "{Travel_RallyAttacking}", None},
        {ETroopType::eRALLY_ATTACK_PLAYER, eWAITING_FOR_BATTLE, "{Travel_AttackWait}", None},
        {ETroopType::eSCOUT, eAPPROACHING, "{Travel_ScoutEnRoute}", SpeedUp},
        {ETroopType::eSCOUT, eRETURNING, "{Travel_ScoutWithdraw}", SpeedUp},
        {ETroopType::eSCOUT, eARRIVED, "{Travel_Scouting}", Return},
        {ETroopType::eATTACK_GUILD_BUILDING, eAPPROACHING, "{Travel_AttackEnRoute}", SpeedUp},
        {ETroopType::eATTACK_GUILD_BUILDING, eRETURNING, "{Travel_AttackWithdraw}", SpeedUp},
        {ETroopType::eATTACK_GUILD_BUILDING, eARRIVED, "{Travel_Attacking}", Return},
        {ETroopType::eATTACK_GUILD_BUILDING, eBATTLE, "{Travel_Attacking}", None},
        {ETroopType::eATTACK_GUILD_BUILDING, eWAITING_FOR_BATTLE, "{Travel_AttackWait}", Return},
    };
    return texts;
}

// The part that all orders to create a troop share: the type and the destination. The callers add
// the cost, rally, fleet or cargo before they send it.
std::shared_ptr<Wire::MSG_CL2GS_CREATE_TROOP_REQUEST> OrderTo(std::uint64_t destinationID, int x, int y,
                                                              ETroopType type) {
    auto request = std::make_shared<Wire::MSG_CL2GS_CREATE_TROOP_REQUEST>();
    request->troop = std::make_shared<Wire::TroopInfo>();
    request->troop->type = type;
    Wire::AreaObjectInfo& destination = *(request->troop->destination = std::make_shared<Wire::AreaObjectInfo>());
    destination.id = destinationID;
    destination.x = x;
    destination.y = y;
    return request;
}

// Compares where the troop is bound for, not where it is now, so one still on its way matches too.
// A troop without a destination is logged and matches nothing, which keeps the searches going past
// it.
bool IsBoundFor(const Troop& troop, int x, int y, ETroopType type) {
    if (!troop.EndPos) Debug::LogErrorFormat("Troop Destination is Null {0}", troop.TroopID);
    return troop.EndPos && troop.EndPos->PosX == x && troop.EndPos->PosY == y && troop.Type == type;
}

// Adds in 64 bits and cuts the result to the range of an int, so that large fleets give the
// highest int and not an overflowed sum. Without troops it is 0.
int SumOver(const TroopGroup& troops, const auto& valueOf) {
    std::int64_t sum = 0;
    for (const auto& [id, troop] : troops.TroopDict) sum += valueOf(*troop);
    return Core::Saturate(sum);
}

}  // namespace

void FleetSystem::CreateTroop(std::uint64_t destinationID, int x, int y, ETroopType type, const Fleet* fleet,
                              int param) {
    HOTFIX(CreateTroop, destinationID, x, y, type, fleet, param);
    const auto request = OrderTo(destinationID, x, y, type);
    // What `param` means hangs on the type: a cost of 50 for a scout goes into `cost`, while 50
    // for a rally is the id of the rally. For other types it is dropped.
    if (type == ETroopType::eATTACK_ALIEN || type == ETroopType::eSCOUT) request->troop->cost = param;
    if (type == ETroopType::eRALLY) request->troop->rallyId = param;
    // Without a fleet, as for a scout, the member stays unset.
    if (fleet) request->troop->member = fleet->ToTroopMemberInfo();
    SendAndShowLoadingMask(request);
}

void FleetSystem::CreateTransport(std::uint64_t destinationID, int x, int y,
                                  const std::vector<std::pair<int, int>>& resources) {
    HOTFIX(CreateTransport, destinationID, x, y, resources);
    const auto request = OrderTo(destinationID, x, y, ETroopType::eTRANSPORT_RESOURCE);
    request->troop->rallyId = 0;
    // Each pair becomes a cargo entry of its own, in the given order. Pairs with the same id
    // aren't merged, and an empty list still sends an order, with no cargo.
    for (const auto& [id, amount] : resources) {
        Wire::ItemInfo& cargo = *request->troop->cargos.emplace_back(std::make_shared<Wire::ItemInfo>());
        cargo.id = id;
        cargo.amount = amount;
    }
    SendAndShowLoadingMask(request);
}

void FleetSystem::RecallTroop(int troopID, int rallyID) {
    HOTFIX(RecallTroop, troopID, rallyID);
    const auto troop = _troopGroup.GetTroop(troopID);
    // An unknown id ends here as quietly as a troop under way; the caller isn't told.
    if (!troop || troop->IsWalking()) return;
    // The three ways out exclude each other. A reinforcement that has arrived takes the plain
    // recall, but one in battle takes the battle recall, as does any troop waiting for battle,
    // even in a rally. `rallyID` counts only in this first case, and without a RallySystem nothing
    // is sent.
    if (troop->Type == ETroopType::eRALLY && troop->Status == ETroopStatus::eARRIVED) {
        if (auto* const rallies = GetOtherSystem<RallySystem>()) rallies->RequestDeleteRally(rallyID);
    } else if (troop->Status == ETroopStatus::eWAITING_FOR_BATTLE ||
               (troop->Type == ETroopType::eREINFORCE && troop->Status == ETroopStatus::eBATTLE)) {
        SendRecallTroopInBattle(*troop);
    } else {
        SendRecallTroop(*troop);
    }
}

// Takes the first match only, so a second troop at the same place needs another call. True means
// that the request went out, not that the server agreed. The plain recall is used even if the
// troop is waiting for battle or fighting, unlike in RecallTroop.
bool FleetSystem::RecallArrivedTroop(int x, int y, ETroopType type) {
    HOTFIX(RecallArrivedTroop, x, y, type);
    const auto troop = GetArrivedTroopByPosition(x, y, type);
    if (troop) SendRecallTroop(*troop);
    return troop != nullptr;
}

void FleetSystem::SendRecallTroopInBattle(Troop& troop) {
    HOTFIX(SendRecallTroopInBattle, troop);
    // Marks the troop held here before the server has answered, which is why this method needs it
    // non-const while SendRecallTroop does not.
    troop.Recalling = true;
    const auto request = std::make_shared<Wire::MSG_CL2GS_RECALL_BATTLE_TROOP_REQUEST>();
    request->troopId = troop.TroopID;
    SendAndShowLoadingMask(request);
}

// Only the id is sent and the status isn't looked at. Callers that must spare a walking troop have
// to check first, as RecallTroop does.
void FleetSystem::SendRecallTroop(const Troop& troop) {
    HOTFIX(SendRecallTroop, troop);
    const auto request = std::make_shared<Wire::MSG_CL2GS_RECALL_TROOP_REQUEST>();
    request->troopId = troop.TroopID;
    SendAndShowLoadingMask(request);
}

std::shared_ptr<Troop> FleetSystem::GetTroopByPosition(int x, int y, ETroopType type) const {
    HOTFIX(GetTroopByPosition, x, y, type);
    for (const auto& [id, troop] : _troopGroup.TroopDict)
        if (IsBoundFor(*troop, x, y, type)) return troop;
    return nullptr;
}

// Arrived here means not walking: a troop that fights or waits for battle at its destination is
// found too, not just one with the status eARRIVED.
std::shared_ptr<Troop> FleetSystem::GetArrivedTroopByPosition(int x, int y, ETroopType type) const {
    HOTFIX(GetArrivedTroopByPosition, x, y, type);
    for (const auto& [id, troop] : _troopGroup.TroopDict)
        if (IsBoundFor(*troop, x, y, type) && !troop->IsWalking()) return troop;
    return nullptr;
}

bool FleetSystem::CanTeleport() const {
    HOTFIX(CanTeleport);
    // Looks for a troop that stands in the way, so with no troops the answer is true. Gathering is
    // no hindrance once the troop has arrived, but on the way there, on the way back or in battle
    // it is.
    return std::ranges::none_of(_troopGroup.TroopDict, [](const auto& entry) {
        const Troop& troop = *entry.second;
        // For an arrived troop the type alone decides; the statuses below are for the others.
        if (troop.Status == ETroopStatus::eARRIVED)
            return troop.Type != ETroopType::eGATHER_RESOURCE && troop.Type != ETroopType::eREINFORCE;
        return troop.IsWalking() || troop.Status == ETroopStatus::eBATTLE ||
               troop.Status == ETroopStatus::eWAITING_FOR_BATTLE;
    });
}

// Covers the troops in every status, those on their way home included.
int FleetSystem::TroopPower() const {
    HOTFIX(TroopPower);
    return SumOver(_troopGroup, [](const Troop& troop) { return troop.FleetInst.FleetPower(); });
}

int FleetSystem::TroopShipCount() const {
    HOTFIX(TroopShipCount);
    return SumOver(_troopGroup, [](const Troop& troop) { return troop.FleetInst.GetShipCount(); });
}

// Counts by adding 1 for each walking troop and 0 for the rest.
int FleetSystem::WalkingTroopCount() const {
    HOTFIX(WalkingTroopCount);
    return SumOver(_troopGroup, [](const Troop& troop) { return troop.IsWalking() ? 1 : 0; });
}

void FleetSystem::GetTroopShipDict(std::map<int, int>& shipDict, bool clear) const {
    HOTFIX(GetTroopShipDict, shipDict, clear);
    // Without `clear` the ships are added to what the caller has already gathered. With 50 of a
    // kind in the map and two troops that carry 300 and 200, the entry ends at 550.
    if (clear) shipDict.clear();
    for (const auto& [id, troop] : _troopGroup.TroopDict)
        for (const FleetShip& ship : troop->FleetInst.ShipList) {
            // A new id starts at 0. The reference writes the sum straight back into the map.
            int& count = shipDict[ship.ShipID];
            count = Core::Saturate(std::int64_t(count) + ship.ShipCount);
        }
}

// Looks the pair up once and keeps the result. An entry made earlier through AddTroopContent is
// found first and so takes precedence over the table.
TroopContent FleetSystem::GetTroopContent(ETroopType type, ETroopStatus status) const {
    HOTFIX(GetTroopContent, type, status);
    const std::pair pair(type, status);
    if (!_troopContentDict.contains(pair)) {
        for (const StatusText& text : StatusTexts())
            if (text.type == type && text.status == status) AddTroopContent(type, status, text.key, text.button);
        // Runs even when the table had a row, and then changes nothing, because AddTroopContent
        // keeps the first entry. For a pair without a row, type 3 and status 2 would give the key
        // "3-2". This is what lets at() below find the pair.
        AddTroopContent(type, status, Core::Format("{0}-{1}", int(type), int(status)),
                        status == ETroopStatus::eARRIVED ? ScheduleButtonType::Return : ScheduleButtonType::SpeedUp);
    }
    return _troopContentDict.at(pair);
}

// Can be const because the dictionary is mutable, which GetTroopContent relies on to fill it while
// answering a query.
void FleetSystem::AddTroopContent(ETroopType type, ETroopStatus status, std::string key,
                                  ScheduleButtonType buttonType) const {
    HOTFIX(AddTroopContent, type, status, key, buttonType);
    // try_emplace leaves an existing entry alone; an assignment here would let the made-up content
    // overwrite the row from the table.
    _troopContentDict.try_emplace({type, status}, TroopContent{std::move(key), int(type), buttonType});
}
