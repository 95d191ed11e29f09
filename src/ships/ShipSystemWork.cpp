// Shipyards, shelter and repairs.

#include "account/sdk/AppEvent.h"
#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/ScheduleEvents.h"
#include "events/catalogue/ShipEvents.h"
#include "items/MessageBoxUtility.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/MessageIds.h"
#include "ships/ShipSystem.h"
#include "tables/ships/ShipSettings.h"
#include "ui/hints/HintManager.h"

namespace {

// Shared by the two ways in which a repair gets done: at once, and when its schedule falls due.
constexpr const char* RepairedHint = "{Notification_045}";

// Relies on the next level of a ship having the next id: ships 101 that gained one level are
// announced as 102, newly built ones with 0 levels as 101. The sum is made in 64 bits so that the
// largest id plus 1 does not overflow.
void HintAtNewShips(int shipId, int levelsGained) {
    if (const auto* const ship = TableManager::ShipSettings::Get(Core::Saturate(std::int64_t(shipId) + levelsGained)))
        HintManager::PushHintMessage("{UI_Complete01}", {ship->GetLevelType()});
    else
        Debug::LogErrorFormat("The ship table lacks what became of the ships {0}", shipId);
}

// The content id is a ship's id as text for the shipyards and a fixed word for repairs.
void ReportTimeBought(const std::string& contentId, int gold) {
    using namespace OrvSdk::Facebook;
    AppEvent::LogSpendCreditsEvent("", contentId, SpendingCreditType::Time, gold);
}

// The orders to produce, upgrade and destroy share these three fields. The concrete request type
// is returned so that the caller can still set what only its own order has, such as immediately.
template <class Request>
std::shared_ptr<Request> ShipyardOrder(int spaceId, int shipId, int count) {
    const auto request = std::make_shared<Request>();
    request->nSpaceId = spaceId;
    request->nShipId = shipId;
    request->nCount = count;
    return request;
}

}  // namespace

// The shipyards.

void ShipSystem::GetShipYardWorkQueue(int spaceId, std::shared_ptr<ScheduleInfoBind>& scheduleInfo, Work& workingInfo) {
    HOTFIX(GetShipYardWorkQueue, spaceId, scheduleInfo, workingInfo);
    const auto* const schedules = GetOtherSystem<ScheduleSystem>();
    // Both results are assigned on every path, so nothing the caller had in them survives. The
    // work is null whenever the schedules are missing, which is why the next line may use
    // schedules once it has seen a work.
    workingInfo =
        schedules && _shipyardScheduleQueues.contains(spaceId) ? _shipyardScheduleQueues.at(spaceId) : nullptr;
    scheduleInfo = workingInfo ? schedules->TryGetScheduleByUId(workingInfo->ScheduleId) : nullptr;
}

// The works themselves are shared, not copied: a change made through the list shows in the
// shipyard's entry too.
std::vector<ShipSystem::Work> ShipSystem::GetAllShipSchedule() const {
    HOTFIX(GetAllShipSchedule);
    std::vector<Work> all;
    for (const auto& [spaceId, work] : _shipyardScheduleQueues) all.push_back(work);
    return all;
}

std::optional<int> ShipSystem::GetSpaceIdFromScheduleId(int scheduleId) const {
    HOTFIX(GetSpaceIdFromScheduleId, scheduleId);
    // The map is keyed by space, so finding a schedule means walking through it. Entries are read
    // without a check and must never be null.
    for (const auto& [spaceId, work] : _shipyardScheduleQueues)
        if (work->ScheduleId == scheduleId) return spaceId;
    return {};
}

int ShipSystem::GetScheduleIdFromSpaceId(int spaceId) const {
    HOTFIX(GetScheduleIdFromSpaceId, spaceId);
    // Looked up with find because an idle space must not gain an empty entry just by being asked
    // about.
    const auto found = _shipyardScheduleQueues.find(spaceId);
    return found == _shipyardScheduleQueues.end() ? 0 : found->second->ScheduleId;
}

// The server's latest word holds, for the space as for the schedule.
void ShipSystem::AddWork(int spaceId, int shipId, int count, int scheduleId) {
    // Keeps each schedule at one space. If schedule 7 was noted for space 2 and now comes for
    // space 3, the entry of space 2 goes first; otherwise the search by schedule could still
    // answer 2, and the work at 3 would outlive its end.
    if (const auto before = GetSpaceIdFromScheduleId(scheduleId)) _shipyardScheduleQueues.erase(*before);
    _shipyardScheduleQueues[spaceId] =
        std::make_shared<ShipScheduleInfo>(ShipScheduleInfo{std::make_shared<ShipSetInfo>(shipId, count), scheduleId});
}

void ShipSystem::RequestProduceShip(int spaceId, int shipId, int count, bool immediately, int gold) {
    HOTFIX(RequestProduceShip, spaceId, shipId, count, immediately, gold);
    const auto request = ShipyardOrder<Wire::MSG_CL2GS_SHIP_PRODUCE_REQUEST>(spaceId, shipId, count);
    request->immediately = immediately;
    SendAndShowLoadingMask(request, EMsgType::MSG_GS2CL_SHIP_PRODUCE_RESPONSE);
    // Reported as soon as the request is handed over, without waiting to hear whether the server
    // accepts it.
    if (gold > 0) ReportTimeBought(std::to_string(shipId), gold);
}

// The ship id is that of the ships before the upgrade, and the gain of one level is added only
// when the result is announced.
void ShipSystem::RequestUpgradeShip(int spaceId, int shipId, int count, bool immediately, int gold) {
    HOTFIX(RequestUpgradeShip, spaceId, shipId, count, immediately, gold);
    const auto request = ShipyardOrder<Wire::MSG_CL2GS_SHIP_UPGRADE_REQUEST>(spaceId, shipId, count);
    request->immediately = immediately;
    SendAndShowLoadingMask(request, EMsgType::MSG_GS2CL_SHIP_UPGRADE_RESPONSE);
    if (gold > 0) ReportTimeBought(std::to_string(shipId), gold);
}

// Shared by the answers to producing and upgrading, which both have a result and a scheduleInfo.
// It ends in one of three ways: refused or unusable, already done, or begun with a countdown. The
// callers send their event for the last two alike.
bool ShipSystem::TakeWork(const auto& response, int levelsGained) {
    if (response.nResult == EErrorCode::eEC_Attribute_NotEnoughGold) MessageBoxUtility::GoldNotEnough();
    if (response.nResult != EErrorCode::eEC_Success) return false;
    const auto& work = response.scheduleInfo;
    if (!work) {
        Debug::LogError("The shipyard's answer does not say which ships it is about");
        return false;
    }
    // Ships without a schedule are finished already. No schedule will fall due for them, so the
    // hint that OnRecvDueScheduleEvent would give has to come from here.
    if (!work->scheduleInfo) {
        HintAtNewShips(work->nShipId, levelsGained);
        return true;
    }
    // The schedule's uId ties the countdown to the space. The work is noted first, so that it can
    // already be found by that id when ScheduleSystem takes the schedule.
    AddWork(work->nSpaceId, work->nShipId, work->nCount, work->scheduleInfo->uId);
    AddSchedule(work->scheduleInfo);
    return true;
}

void ShipSystem::OnProduceShip(const Wire::MSG_GS2CL_SHIP_PRODUCE_RESPONSE& response) {
    HOTFIX(OnProduceShip, response);
    if (TakeWork(response, 0)) usedEventSystem().SendEvent(RequestProduceShipEvent::Allocate(true));
}

void ShipSystem::OnUpgradeShip(const Wire::MSG_GS2CL_SHIP_UPGRADE_RESPONSE& response) {
    HOTFIX(OnUpgradeShip, response);
    if (TakeWork(response, 1)) usedEventSystem().SendEvent(RequestUpgradeShipEvent::Allocate(true));
}

void ShipSystem::RequestDestroyShip(int spaceId, int shipId, int count) {
    HOTFIX(RequestDestroyShip, spaceId, shipId, count);
    SendAndShowLoadingMask(ShipyardOrder<Wire::MSG_CL2GS_SHIP_DESTROY_REQUEST>(spaceId, shipId, count),
                           EMsgType::MSG_GS2CL_SHIP_DESTROY_RESPONSE);
}

void ShipSystem::OnDestroyShip(const Wire::MSG_GS2CL_SHIP_DESTROY_RESPONSE& response) {
    HOTFIX(OnDestroyShip, response);
    if (response.nResult == EErrorCode::eEC_Success)
        usedEventSystem().SendEvent(RequestDestroyShipEvent::Allocate(true));
}

void ShipSystem::RequestCancelSchedule(int spaceId) {
    HOTFIX(RequestCancelSchedule, spaceId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_SHIP_CANCEL_SCHEDULE_REQUEST>();
    request->nSpaceId = spaceId;
    SendAndShowLoadingMask(request, EMsgType::MSG_GS2CL_SHIP_CANCEL_SCHEDULE_RESPONSE);
    _requestCancelScheduleSpaceId = spaceId;
}

void ShipSystem::OnCancelSchedule(const Wire::MSG_GS2CL_SHIP_CANCEL_SCHEDULE_RESPONSE& response) {
    HOTFIX(OnCancelSchedule, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // Taking the space resets it to -1, which stands for no cancellation under way. After a
    // refusal the method has returned before this, and the old space stays until the next request
    // overwrites it.
    const int spaceId = std::exchange(_requestCancelScheduleSpaceId, -1);
    // The schedule has to go before the entry, because its id is read from the entry. The check
    // keeps the 0 of an idle space from being passed on as a schedule id.
    if (_shipyardScheduleQueues.contains(spaceId)) RemoveSchedule(GetScheduleIdFromSpaceId(spaceId));
    _shipyardScheduleQueues.erase(spaceId);
    usedEventSystem().SendEvent(RequestCancelScheduleEvent::Allocate(true));
}

// The answer is not listened to: the work ends when its schedule falls due, like any other.
void ShipSystem::RequestInstanceFinish(int spaceId) {
    HOTFIX(RequestInstanceFinish, spaceId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_SHIP_INSTANT_FINISH_REQUEST>();
    request->nSpaceId = spaceId;
    SendAndShowLoadingMask(request);
}

// The shelter.

void ShipSystem::RequestHideShip(const std::vector<std::shared_ptr<Wire::ShipInfo>>& army, int duration) {
    HOTFIX(RequestHideShip, army, duration);
    const auto request = std::make_shared<Wire::MSG_CL2GS_SHIP_HIDE_REQUEST>();
    request->army = army;
    request->duration = duration;
    SendAndShowLoadingMask(request);
}

void ShipSystem::OnHideShip(const Wire::MSG_GS2CL_SHIP_HIDE_RESPONSE& response) {
    HOTFIX(OnHideShip, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    // Hiding occupies no shipyard, so only ScheduleSystem gets the schedule and no work is noted.
    // Its end is therefore handled apart from the shipyards' in OnRecvDueScheduleEvent.
    AddSchedule(response.schedule);
    usedEventSystem().SendEvent(RequestHideShipEvent::Allocate(true));
}

void ShipSystem::RequestCancelHideShip() {
    HOTFIX(RequestCancelHideShip);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_SHIP_CANCEL_HIDE_REQUEST>());
}

void ShipSystem::OnCancelHideShip(const Wire::MSG_GS2CL_SHIP_CANCEL_HIDE_RESPONSE& response) {
    HOTFIX(OnCancelHideShip, response);
    // The order of the conditions matters: the schedule is removed only after a success, and the
    // event goes out only if ScheduleSystem was there to remove it.
    if (response.nResult == EErrorCode::eEC_Success && RemoveSchedule(response.scheduleUId))
        usedEventSystem().SendEvent(RequestCancelHideShipEvent::Allocate(true));
}

// Repairs.

template <class Request>
bool ShipSystem::SendForDamaged(const Counts& ships, EMsgType answer) {
    // All or nothing: the request is filled while the ships are checked, and the first one that
    // fails discards it whole. With 5 damaged ships of id 101 and none of 102, asking for 5 of 101
    // passes, while 6 of 101, 0 of 101, or 5 of 101 together with 1 of 102 all return false.
    if (ships.empty()) return false;
    const auto request = std::make_shared<Request>();
    for (const auto& [shipId, count] : ships) {
        const auto damaged = _shipDamaged.GetShipSetInfo(shipId);
        if (!damaged || count > damaged->Count() || count < 1) return false;
        // The new entry is filled through the reference after it has joined the list, so it must
        // not be kept beyond this round of the loop.
        auto& entry = *request->ships.emplace_back(std::make_shared<Wire::ShipInfo>());
        entry.nShipId = shipId;
        entry.nCount = count;
    }
    SendAndShowLoadingMask(request, answer);
    return true;
}

// A repair is known only by the type of its schedule; no flag is kept here. Without ScheduleSystem
// the answer is no, which makes finishing and cancelling return false but lets the destruction of
// damaged ships go on to its own checks.
bool ShipSystem::IsRepairing() {
    const auto* const schedules = GetOtherSystem<ScheduleSystem>();
    return schedules && schedules->TryGetScheduleByType(EScheduleType::eFix_Ship);
}

bool ShipSystem::RequestRepairShip(const Counts& ships) {
    HOTFIX(RequestRepairShip, ships);
    return SendForDamaged<Wire::MSG_CL2GS_REPAIR_SHIP_REQUEST>(ships, EMsgType::MSG_GS2CL_REPAIR_SHIP_RESPONSE);
}

void ShipSystem::OnRepairShip(const Wire::MSG_GS2CL_REPAIR_SHIP_RESPONSE& response) {
    HOTFIX(OnRepairShip, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    if (!response.schedule) return Debug::LogError("The answer to a repair has no schedule");
    const Wire::RepairingShipSchedule& repair = *response.schedule;
    // A repair's answer has a schedule form of its own, so it is rewritten into the general one
    // that ScheduleSystem takes. The type has to be set by hand: IsRepairing and the hint at the
    // end both go by it.
    const auto schedule = std::make_shared<Wire::ScheduleInfo>();
    schedule->uId = repair.scheduleId;
    schedule->type = int(EScheduleType::eFix_Ship);
    schedule->startTimeOffset = repair.beginTimeOffset;
    schedule->duration = repair.duration;
    schedule->truncation = repair.truncation;
    schedule->cutting = repair.cutting;
    schedule->workCutting = repair.workCutting;
    AddSchedule(schedule);
}

bool ShipSystem::RequestRepairShipFinishAtOnce(const Counts& ships, int gold) {
    HOTFIX(RequestRepairShipFinishAtOnce, ships, gold);
    const bool isSent = SendForDamaged<Wire::MSG_CL2GS_REPAIR_SHIP_FINISH_AT_ONCE_REQUEST>(
        ships, EMsgType::MSG_GS2CL_REPAIR_SHIP_FINISH_AT_ONCE_RESPONSE);
    // Only a request that passed the checks on the ships is reported as time bought.
    if (isSent) ReportTimeBought("RepairShip", gold);
    return isSent;
}

void ShipSystem::OnRepairFinishAtOnce(const Wire::MSG_GS2CL_REPAIR_SHIP_FINISH_AT_ONCE_RESPONSE& response) {
    HOTFIX(OnRepairFinishAtOnce, response);
    // This way of repairing adds no schedule, so the hint cannot be left to a schedule falling
    // due.
    if (response.nResult == EErrorCode::eEC_Success) HintManager::PushHintMessage(RepairedHint);
}

bool ShipSystem::RequestDestroyRepairShip(const Counts& ships) {
    HOTFIX(RequestDestroyRepairShip, ships);
    // The running repair is checked first, so that no request is even built while there is one.
    return !IsRepairing() && SendForDamaged<Wire::MSG_CL2GS_REPAIR_DESTROY_DAMAGED_SHIP_REQUEST>(
                                 ships, EMsgType::MSG_GS2CL_REPAIR_DESTROY_DAMAGED_SHIP_RESPONSE);
}

void ShipSystem::OnDestroyDamagedShip(const Wire::MSG_GS2CL_REPAIR_DESTROY_DAMAGED_SHIP_RESPONSE& response) {
    HOTFIX(OnDestroyDamagedShip, response);
    if (response.nResult == EErrorCode::eEC_Success) HintManager::PushHintMessage("{UI_Messege_Dissolve}");
}

bool ShipSystem::RequestFinishRepairShipInstantly() {
    HOTFIX(RequestFinishRepairShipInstantly);
    if (!IsRepairing()) return false;
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_REPAIR_INSTANT_FINISH_REQUEST>(),
                           EMsgType::MSG_GS2CL_REPAIR_INSTANT_FINISH_RESPONSE);
    return true;
}

void ShipSystem::OnRepairInstantFinish(const Wire::MSG_GS2CL_REPAIR_INSTANT_FINISH_RESPONSE& response) {
    HOTFIX(OnRepairInstantFinish, response);
    if (response.nResult == EErrorCode::eEC_Success) RemoveSchedule(response.scheduleId);
}

bool ShipSystem::RequestCancelRepairingShip() {
    HOTFIX(RequestCancelRepairingShip);
    if (!IsRepairing()) return false;
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_REPAIR_CANCEL_REQUEST>(),
                           EMsgType::MSG_GS2CL_REPAIR_CANCEL_RESPONSE);
    return true;
}

void ShipSystem::OnRepairCancel(const Wire::MSG_GS2CL_REPAIR_CANCEL_RESPONSE& response) {
    HOTFIX(OnRepairCancel, response);
    if (response.nResult == EErrorCode::eEC_Success) RemoveSchedule(response.scheduleId);
}

// The schedules.

void ShipSystem::AddSchedule(const std::shared_ptr<Wire::ScheduleInfo>& schedule) {
    if (auto* const schedules = GetOtherSystem<ScheduleSystem>()) schedules->AddOrUpdateSchedule(schedule);
}

// True means only that ScheduleSystem was there to be asked, not that it knew the id.
bool ShipSystem::RemoveSchedule(int scheduleId) {
    auto* const schedules = GetOtherSystem<ScheduleSystem>();
    if (schedules) schedules->RemoveSchedule(scheduleId);
    return schedules != nullptr;
}

// The end of every countdown that this system handles arrives here. Repairs and the shelter need
// only a hint; for a shipyard the noted work tells which ships are done and is then dropped, which
// makes the space idle again.
void ShipSystem::OnRecvDueScheduleEvent(const NotifyShipDueScheduleEvent& event) {
    HOTFIX(OnRecvDueScheduleEvent, event);
    const ScheduleInfoBind& schedule = *event.scheduleInfo;
    // No shipyard works on these two.
    if (schedule.Type == EScheduleType::eFix_Ship) return HintManager::PushHintMessage(RepairedHint);
    if (schedule.Type == EScheduleType::eHide_Army) return HintManager::PushHintMessage("Notification_060");

    const auto spaceId = GetSpaceIdFromScheduleId(schedule.UId);
    if (!spaceId) return Debug::LogErrorFormat("ShipSystem Can't find ScheduleInfo id: {0}", schedule.UId);
    // The ship id is copied out before the erase, since the entry may be the last owner of the
    // work.
    const int shipId = _shipyardScheduleQueues.at(*spaceId)->ShipInfo->ShipId;
    _shipyardScheduleQueues.erase(*spaceId);
    if (schedule.Type == EScheduleType::eProduce_Ship) HintAtNewShips(shipId, 0);
    // The work still names the ships as they were, so an upgrade of ships 101 is announced as 102.
    if (schedule.Type == EScheduleType::eUpgrade_Ship) HintAtNewShips(shipId, 1);
}
