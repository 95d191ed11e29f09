/*
 * Keeps the client's copy of the wall's gate, ammunition, captains, towers and battle priorities
 * in step with the server. DoInitProcess asks for the data, the handlers bound in OnAttached store
 * the answers, and bus events tell the listeners. Captains, towers and priorities can be sent only
 * after their current values have arrived on this connection, because a request replaces the whole
 * set. Captains and towers change when the server answers, while priorities are edited in place
 * and fall back to the last accepted copy on a refusal.
 */
#include "defences/wall/CityWallSystem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "app/subsystems/SucceededOrLog.h"
#include "core/text/ParseInteger.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "events/catalogue/TechEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "player/system/PlayerSystemEvents.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/WorldMap.h"
#include "research/tech/TechSystem.h"
#include "services/input/LocalPmCmdEvent.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/base/TowerSettings.h"
#include "ui/hints/HintManager.h"

REGISTER_SUBSYSTEM(CityWallSystem);

namespace {

// Reported for a slot that has no tower, and for one whose type has no unlocked row.
constexpr int EmptyTowerSlotModel = 4200000;
constexpr const char* SetTowerCommand = "settower";

// Only the type is filled in; a request names the kind of tower and leaves the level unset.
CityWallSystem::Tower TowerOfType(int type) {
    auto tower = std::make_shared<Wire::Tower>();
    tower->type = type;
    return tower;
}

}  // namespace

CityWallSystem::CityWallSystem() : NetworkSubsystemBase(SystemId) {
    AddDependencySubsystemId(SubsystemType::TableSystem);
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
    AddDependencySubsystemId(SubsystemType::ScheduleSystem);
    AddDependencySubsystemId(SubsystemType::TechSystem);
}

void CityWallSystem::OnAttached() {
    HOTFIX(OnAttached);
    usedEventSystem().RegisterListenerWithTagAndObject(&CityWallSystem::HandlePmCmd, this,
                                                       std::string(SetTowerCommand));
    Handle(&CityWallSystem::OnGateResponse);
    Handle(&CityWallSystem::TakeGate<Wire::MSG_GS2CL_GATE_INFO_NOTIFY>);
    // The get and set answers both carry the whole list of captains, so one handler serves both.
    Handle(&CityWallSystem::OnCaptainResponse<Wire::MSG_GS2CL_GATE_GET_CAPTAIN_RESPONSE>);
    Handle(&CityWallSystem::OnCaptainResponse<Wire::MSG_GS2CL_GATE_SET_CAPTAIN_RESPONSE>);
    Handle(&CityWallSystem::OnGetTowerResponse);
    Handle(&CityWallSystem::OnSetTowerResponse);
    Handle(&CityWallSystem::TakeAmmo<Wire::MSG_GS2CL_GATE_AMMO_NOTIFY>);
    Handle(&CityWallSystem::OnGetPriorityResponse);
    Handle(&CityWallSystem::OnSetPriorityResponse);
    Handle(&CityWallSystem::OnGateRecovered);
    Handle(&CityWallSystem::OnAmmoRecovered);
    usedEventSystem().RegisterListenerWithObject<PlayerCapitalCreatedEvent>(&CityWallSystem::OnCapitalCreatedEvent,
                                                                            this);
    usedEventSystem().RegisterListenerWithObject<NotifyTechRefresh>(&CityWallSystem::OnTechRefresh, this);
}

void CityWallSystem::OnDetached() {
    HOTFIX(OnDetached);
    usedEventSystem().UnregisterAll(this);
}

void CityWallSystem::OnConnected() {
    HOTFIX(OnConnected);
    // The data of the old connection stays readable, but the flags make DoInitProcess load it
    // again and block replacements until the new answers are in.
    _initSystemDone = _requestGateInfoReady = false;
    _knowsCaptains = _knowsTowers = _knowsPriorities = false;
    // What was not answered never held.
    if (!std::exchange(_sentPriorities, {}).empty()) _battlePriority.UpdateData(_lastBattlePriority);
}

bool CityWallSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    if (_initSystemDone) return false;
    const auto* const player = GetOtherSystem<PlayerSystem>();
    // If the player is not ready or has no such position yet, the gate is not asked for here;
    // OnCapitalCreatedEvent does it later.
    if (player && player->IsReady() && player->PlayerPosition().Value().k != 0) RequestGateInfo();
    Load<Wire::MSG_CL2GS_GATE_GET_CAPTAIN_REQUEST>(false);
    Load<Wire::MSG_CL2GS_GATE_GET_TOWER_REQUEST>(false);
    Load<Wire::MSG_CL2GS_GATE_GET_BATTLE_PRIORITY_REQUEST>(false);
    return _initSystemDone = true;
}

void CityWallSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

// The gate and the ammunition.

void CityWallSystem::OnCapitalCreatedEvent() {
    HOTFIX(OnCapitalCreatedEvent);
    RequestGateInfo();
}

void CityWallSystem::RequestGateInfo() {
    // The flag lets one gate request through per connection, whether DoInitProcess or the
    // capital's event comes first.
    if (!std::exchange(_requestGateInfoReady, true)) Load<Wire::MSG_CL2GS_GATE_INFO_REQUEST>(false);
}

// Returns 0 without a schedule, so a message that brings none also clears the id the caller holds.
int CityWallSystem::TakeSchedule(const std::shared_ptr<Wire::ScheduleInfo>& schedule) {
    if (!schedule) return 0;
    if (auto* const schedules = GetOtherSystem<ScheduleSystem>()) schedules->AddOrUpdateSchedule(schedule);
    return schedule->uId;
}

template <class Message>
void CityWallSystem::TakeGate(const Message& message) {
    // The schedule is in place before the gate takes its data, so a listener reached from InitData
    // finds the new id.
    gateScheduleId = TakeSchedule(message.scheduleInfo);
    if (message.gateInfo) _gate->InitData(*message.gateInfo, usedEventSystem());
}

template <class Message>
void CityWallSystem::TakeAmmo(const Message& message) {
    if (message.ammo) _ammo.InitData(*message.ammo, usedEventSystem());
    ammoScheduleId = TakeSchedule(message.scheduleInfo);
}

void CityWallSystem::OnGateResponse(const Wire::MSG_GS2CL_GATE_INFO_RESPONSE& response) {
    HOTFIX(OnGateResponse, response);
    if (SucceededOrLog(response)) TakeGate(response);
}

bool CityWallSystem::IsGateFull() const {
    HOTFIX(IsGateFull);
    return _gate->state == EGateState::eFull;
}

bool CityWallSystem::IsAmmoFull() const {
    HOTFIX(IsAmmoFull);
    return _ammo.state == EAmmoState::eFull;
}

void CityWallSystem::SendInstantGateRecover() {
    HOTFIX(SendInstantGateRecover);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_GATE_INSTANT_RECOVER_REQUEST>());
}

void CityWallSystem::OnGateRecovered(const Wire::MSG_GS2CL_GATE_INSTANT_RECOVER_RESPONSE& response) {
    HOTFIX(OnGateRecovered, response);
    // Nothing is stored from this answer; the event only makes listeners read the gate again.
    if (SucceededOrLog(response)) usedEventSystem().SendEvent(NotifyGateRefresh::Allocate());
}

void CityWallSystem::SendInstantAmmoRecover() {
    HOTFIX(SendInstantAmmoRecover);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_GATE_AMMO_INSTANT_RECOVER_REQUEST>());
}

void CityWallSystem::OnAmmoRecovered(const Wire::MSG_GS2CL_GATE_AMMO_INSTANT_RECOVER_RESPONSE& response) {
    HOTFIX(OnAmmoRecovered, response);
    if (SucceededOrLog(response)) usedEventSystem().SendEvent(NotifyAmmoRefresh::Allocate());
}

// Guards the requests that replace a whole set. Before the current values are known, the player
// gets the timeout text and the caller must send nothing.
bool CityWallSystem::MayReplace(bool isKnown) {
    if (!isKnown) HintManager::PushHintMessage(Core::EnumText(EErrorCode::eEC_General_TaskTimeOut));
    return isKnown;
}

// The captains.

bool CityWallSystem::IsCaptainEquiped() const {
    HOTFIX(IsCaptainEquiped);
    // An id of 0 is an empty place, so {7, 0, 9} counts as two captains.
    return std::ssize(_captainIds) - std::ranges::count(_captainIds, 0) == MAX_CAPTAIN_COUNT;
}

void CityWallSystem::SendCaptainSetting(const std::vector<int>& captainIdx) {
    HOTFIX(SendCaptainSetting, captainIdx);
    if (!MayReplace(_knowsCaptains)) return;
    const auto request = std::make_shared<Wire::MSG_CL2GS_GATE_SET_CAPTAIN_REQUEST>();
    // Empty places are left out, so {5, 0, 8} is sent as {5, 8} and the gap is not kept.
    std::ranges::remove_copy(captainIdx, std::back_inserter(request->captainId), 0);
    SendAndShowLoadingMask(request);
}

template <class Response>
void CityWallSystem::OnCaptainResponse(const Response& response) {
    if (SucceededOrLog(response)) {
        _knowsCaptains = true;
        _captainIds = response.captainId;
        // A shorter list is padded with 0, the mark of an empty place, so that readers find every
        // place.
        if (std::ssize(_captainIds) < MAX_CAPTAIN_COUNT) _captainIds.resize(MAX_CAPTAIN_COUNT);
    }
    // Captains are announced with the event of the priorities, and after a refusal too.
    usedEventSystem().SendEvent(NotifyBattlePriorityRefresh::Allocate());
}

// The towers.

const CityWallSystem::TowersByType& CityWallSystem::GetTowerMaxLevel() {
    HOTFIX(GetTowerMaxLevel);
    // The map is a member that is rebuilt on each call, so a reference from an earlier call shows
    // the new content.
    _towerTypeToMaxLVSetting.clear();
    const auto* const tech = GetOtherSystem<TechSystem>();
    if (!tech) return _towerTypeToMaxLVSetting;
    for (const int unlockId : tech->UnlockList()) {
        const auto* const unlock = TableManager::UnlockSettings::Get(unlockId);
        if (!unlock || unlock->Type != TechSystem::UNLOCK_TOWER_TYPE) continue;
        const auto* const row = TableManager::TowerSettings::Get(unlock->Value1);
        if (!row) continue;
        auto*& highest = _towerTypeToMaxLVSetting[row->Type];
        // A new entry starts as null and takes the first row; after that only a higher level
        // replaces it. Levels 1, 3 and 2 of one type leave level 3.
        if (!highest || highest->Level < row->Level) highest = row;
    }
    return _towerTypeToMaxLVSetting;
}

// Each slot gets the highest unlocked row of its tower's type, whatever level the server's record
// carries. An empty slot or a type that is not unlocked stays null.
std::array<const TableManager::TowerSetting*, 4> CityWallSystem::TowerRows() {
    const TowersByType& unlocked = GetTowerMaxLevel();
    std::array<const TableManager::TowerSetting*, 4> rows{};
    for (std::size_t slot = 0; slot < rows.size(); ++slot) {
        const auto found = _towers[slot] ? unlocked.find(_towers[slot]->type.Value()) : unlocked.end();
        if (found != unlocked.end()) rows[slot] = found->second;
    }
    return rows;
}

std::array<int, 4> CityWallSystem::GetTowerInCityResourceID() {
    HOTFIX(GetTowerInCityResourceID);
    std::array<int, 4> models;
    std::ranges::transform(TowerRows(), models.begin(),
                           [](const auto* row) { return row ? row->ResourceLink2 : EmptyTowerSlotModel; });
    return models;
}

int CityWallSystem::GetTowerPowerCount() {
    HOTFIX(GetTowerPowerCount);
    int count = 0;
    for (const auto* const row : TowerRows())
        if (row) count += row->Count;
    return count;
}

void CityWallSystem::SendTowerSetting(int t1, int t2, int t3, int t4) {
    HOTFIX(SendTowerSetting, t1, t2, t3, t4);
    if (!MayReplace(_knowsTowers)) return;
    const auto request = std::make_shared<Wire::MSG_CL2GS_GATE_SET_TOWER_REQUEST>();
    // All four slots are sent each time, and an empty one goes out as a tower of type 0, so the
    // caller must pass on the slots it does not want to change.
    request->tower1 = TowerOfType(t1);
    request->tower2 = TowerOfType(t2);
    request->tower3 = TowerOfType(t3);
    request->tower4 = TowerOfType(t4);
    SendAndShowLoadingMask(request);
}

void CityWallSystem::OnGetTowerResponse(const Wire::MSG_GS2CL_GATE_GET_TOWER_RESPONSE& response) {
    HOTFIX(OnGetTowerResponse, response);
    if (!SucceededOrLog(response)) return;
    _knowsTowers = true;
    // This answer replaces all four slots, so a tower that it does not name empties its slot.
    _towers = {response.tower1, response.tower2, response.tower3, response.tower4};
    TakeAmmo(response);
    AnnounceTowers({});
}

void CityWallSystem::OnSetTowerResponse(const Wire::MSG_GS2CL_GATE_SET_TOWER_RESPONSE& response) {
    HOTFIX(OnSetTowerResponse, response);
    if (!SucceededOrLog(response)) return;
    const std::array told{response.tower1, response.tower2, response.tower3, response.tower4};
    std::optional<int> lastChanged;
    for (std::size_t slot = 0; slot < told.size(); ++slot) {
        Tower& held = _towers[slot];
        // Here, unlike in the get answer, a missing tower leaves the slot alone. If slots 1 and 3
        // differ, lastChanged ends as 3; if none does, the event goes out without a slot.
        if (!told[slot] || (held && held->level == told[slot]->level && held->type == told[slot]->type)) continue;
        held = told[slot];
        lastChanged = int(slot);
    }
    AnnounceTowers(lastChanged);
}

void CityWallSystem::OnTechRefresh() {
    // New technology can raise the best row of a type that is already set. Listeners are told only
    // if that changes a model they were last given.
    if (GetTowerInCityResourceID() != _announcedModels) AnnounceTowers({});
}

void CityWallSystem::AnnounceTowers(std::optional<int> changedSlot) {
    // The models are remembered as they are sent, which gives OnTechRefresh its point of
    // comparison.
    const auto models = _announcedModels = GetTowerInCityResourceID();
    usedEventSystem().SendEvent(NotifyTowerRefresh::Allocate(models[0], models[1], models[2], models[3], changedSlot));
}

void CityWallSystem::HandlePmCmd(const LocalPmCmdEvent& event) {
    HOTFIX(HandlePmCmd, event);
    if (event.cmdKey != SetTowerCommand) return;
    std::array<int, 4> types{};
    // Reading stops at the first parameter that is not a number, and the remaining slots stay 0:
    // "3 x 5" gives 3, 0, 0, 0.
    for (std::size_t slot = 0; slot < std::min(types.size(), event.paramList.size()); ++slot) {
        const auto type = Core::ParseInteger<int>(event.paramList[slot]);
        if (!type) break;
        types[slot] = *type;
    }
    SendTowerSetting(types[0], types[1], types[2], types[3]);
}

// The priorities.

void CityWallSystem::SendBattlePriority() {
    HOTFIX(SendBattlePriority);
    // The edit has already been made in _battlePriority, so when it cannot be sent it is undone
    // here.
    if (!MayReplace(_knowsPriorities)) return _battlePriority.UpdateData(_lastBattlePriority);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GATE_SET_BATTLE_PRIORITY_REQUEST>();
    request->aircraftCarrier = _battlePriority.aircraftCarrier;
    request->battleship = _battlePriority.battleship;
    request->destroyer = _battlePriority.destroyer;
    request->submarine = _battlePriority.submarine;
    request->power = _battlePriority.power;
    // A copy is queued for each request, since the player may edit the values again before the
    // answer comes. Answers are matched to the queue from the front, so they have to come in the
    // order of the requests.
    _sentPriorities.push_back(_battlePriority);
    SendAndShowLoadingMask(request);
}

void CityWallSystem::OnGetPriorityResponse(const Wire::MSG_GS2CL_GATE_GET_BATTLE_PRIORITY_RESPONSE& response) {
    HOTFIX(OnGetPriorityResponse, response);
    if (SucceededOrLog(response)) {
        _knowsPriorities = true;
        _battlePriority.InitData(response, usedEventSystem());
        // The loaded values become the copy to which a refused edit returns.
        _lastBattlePriority.UpdateData(_battlePriority);
    }
    usedEventSystem().SendEvent(NotifyBattlePriorityRefresh::Allocate());
}

void CityWallSystem::OnSetPriorityResponse(const Wire::MSG_GS2CL_GATE_SET_BATTLE_PRIORITY_RESPONSE& response) {
    HOTFIX(OnSetPriorityResponse, response);
    const bool isAccepted = SucceededOrLog(response);
    // The queue can be empty, as OnConnected clears it. If A and then B are sent, A is accepted
    // and B refused, A becomes the last accepted copy and is restored once B's answer empties the
    // queue.
    if (!_sentPriorities.empty()) {
        if (isAccepted) _lastBattlePriority.UpdateData(_sentPriorities.front());
        _sentPriorities.pop_front();
    }
    // A later request carries all five values, so its answer decides.
    if (!isAccepted && _sentPriorities.empty()) _battlePriority.UpdateData(_lastBattlePriority);
    usedEventSystem().SendEvent(NotifyBattlePriorityRefresh::Allocate());
}
