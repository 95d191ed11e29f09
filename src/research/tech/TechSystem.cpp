/*
 * Keeps the levels that the player's research has reached and sends his orders about it to the
 * server. On each connection DoInitProcess empties the ledger and asks for the load; OnLoad fills
 * it and makes the system ready. Orders leave levels and jobs as they are until the server speaks:
 * KeepJob and DropJob then change the running job, and ReachLevel takes in a level that was
 * gained. Those three send the refresh event, and OnLoad relies on KeepJob for it once the levels
 * are in.
 */
#include "research/tech/TechSystem.h"

#include "account/sdk/AppEvent.h"
#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/TechEvents.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/HomeBase.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/RowGroups.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TechSettings.h"
#include "ui/hints/HintManager.h"

using TableManager::LevelOf;
using TableManager::OwnerOf;
using TableManager::TechLevelSetting;
using TableManager::TechLevelSettings;
using TableManager::TechSettings;

REGISTER_SUBSYSTEM(TechSystem);

namespace {

// Handed to the ledger, which learns from it what a level brings. An id without a row in the
// tables gives an empty gift.
LevelLedger::Gift GiftOfTechLevel(int techLevelID) {
    const auto* const level = TechLevelSettings::Get(techLevelID);
    return level ? LevelLedger::Gift{level->Ability, level->UnlockID} : LevelLedger::Gift{};
}

// Takes null, so that the sums below can pass a tech without a level, or a level without a row,
// and add 0.
int PowerOf(const TechLevelSetting* level) {
    return level ? level->BasePower : 0;
}

}  // namespace

TechSystem::TechSystem() : NetworkSubsystemBase(SystemId), _techs(&GiftOfTechLevel) {
    AddDependencySubsystemId(SubsystemType::TableSystem);
    AddDependencySubsystemId(SubsystemType::ScheduleSystem);
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
}

// Serves the instant finish, the free finish and the cancelling alike, since all three answers
// carry a result and a schedule id. It removes just the job; a gained level arrives through
// OnTechUpdate.
template <class Response>
void TechSystem::OnJobEnded(const Response& response) {
    if (response.nResult == EErrorCode::eEC_Success) DropJob(response.scheduleId);
}

void TechSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&TechSystem::OnLoad);
    Handle(&TechSystem::OnLevelUp);
    Handle(&TechSystem::OnJobEnded<Wire::MSG_GS2CL_TECH_INSTANT_FINISH_RESPONSE>);
    Handle(&TechSystem::OnJobEnded<Wire::MSG_GS2CL_TECH_FREE_FINISH_RESPONSE>);
    Handle(&TechSystem::OnJobEnded<Wire::MSG_GS2CL_TECH_CANCEL_RESPONSE>);
    Handle(&TechSystem::OnTechUpdate);
    Handle(&TechSystem::OnAtOnce);
}

void TechSystem::OnDetached() {
    HOTFIX(OnDetached);
}

void TechSystem::OnConnected() {
    HOTFIX(OnConnected);
    // The next DoInitProcess has to load anew. The mark goes too: the answer belonged to the old
    // connection, and a mark left standing would block the same level in UpgradeTechAtOnce.
    _initSystemDone = false;
    _atOnce.End();
}

bool TechSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    // Asks once per connection, however often it is called. The result is false each time, because
    // it is OnLoad that reports the system ready.
    if (std::exchange(_initSystemDone, true)) return false;
    ReleashAllTech();
    Load<Wire::MSG_CL2GS_TECH_LOAD_REQUEST>();
    return false;
}

void TechSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

const TechLevelSetting* TechSystem::GetNowTechLevel(int techID) const {
    HOTFIX(GetNowTechLevel, techID);
    return GetAllTech().contains(techID) ? TechLevelSettings::Get(_techs.ReachedLevelId(techID)) : nullptr;
}

const TechLevelSetting* TechSystem::GetNextTechLevel(int techID) const {
    HOTFIX(GetNextTechLevel, techID);
    // The level ids of one tech follow each other, so the next is one higher. Past the last level
    // there is no such row, which gives the null.
    return TechLevelSettings::Get(_techs.ReachedLevelId(techID) + 1);
}

bool TechSystem::AreConditionsMet(const TechLevelSetting& level) {
    HOTFIX_STATIC(TechSystem, AreConditionsMet, level);
    const auto* const requirement = level.RequirementSetting();
    const auto conditions = requirement ? requirement->GetConditionList() : nullptr;
    const TableManager::ManufactureConditionSetting* failed = nullptr;
    // The condition that failed lands in a local and is dropped: callers learn just yes or no.
    return conditions && ConditionCheck::CheckConditions(conditions, failed);
}

int TechSystem::UpgradingTechLevelId() {
    HOTFIX(UpgradingTechLevelId);
    const auto* const schedules = GetOtherSystem<ScheduleSystem>();
    const auto job = schedules ? schedules->TryGetScheduleByType(EScheduleType::eResearch) : nullptr;
    // The first entry of the job's state holds the level id. A missing system, a missing job and
    // an empty state all end in 0.
    return job && !job->State.empty() ? job->State.front() : 0;
}

bool TechSystem::IsAllTechResearched() const {
    HOTFIX(IsAllTechResearched);
    for (const auto& tech : TechSettings::GetAll()) {
        const auto* const group = TableManager::TechGroupSettings::Get(tech.TechGroup);
        // A group without a row is skipped like a hidden one. If no tech is left to look at, the
        // answer is true.
        if (!group || group->Show != 1) continue;
        if (!GetAllTech().contains(tech.TechID) ||
            LevelOf(_techs.ReachedLevelId(tech.TechID)) != TechLevelSettings::GetMaxLevel(tech.TechID))
            return false;
    }
    return true;
}

int TechSystem::TechPower() const {
    HOTFIX(TechPower);
    int power = 0;
    for (const auto& [techID, techLevelID] : GetAllTech()) power += PowerOf(TechLevelSettings::Get(techLevelID));
    return power;
}

void TechSystem::GetShipTechPowerDict(std::map<int, int>& powers) const {
    HOTFIX(GetShipTechPowerDict, powers);
    powers.clear();
    for (const auto& [shipType, techIDs] : TechSettings::GetAllShipRelationTech()) {
        // The entry is made before the sum, so a ship type whose techs have no level yet still
        // appears, with 0. A tech listed under two types counts for both.
        int& power = powers[shipType];
        for (const int techID : techIDs) power += PowerOf(GetNowTechLevel(techID));
    }
}

bool TechSystem::GetResearchCountCheck(int count, int& progress) const {
    HOTFIX(GetResearchCountCheck, count, progress);
    progress = 0;
    // With a count of 10 and levels 4, 5 and 3 the progress goes 4, 9, then min(12, 10) = 10, and
    // the answer is true. A count of 0 is met at once.
    for (const auto& [techID, techLevelID] : GetAllTech()) progress = std::min(progress + LevelOf(techLevelID), count);
    return progress == count;
}

void TechSystem::UpgradeTech(int techID) {
    HOTFIX(UpgradeTech, techID);
    if (const auto* const next = GetNextTechLevel(techID)) UpgradeTechByTechLevelID(next->TechLevelID);
}

void TechSystem::UpgradeTechByTechLevelID(int techLevelID) {
    HOTFIX(UpgradeTechByTechLevelID, techLevelID);
    const auto request = std::make_shared<Wire::MSG_CL2GS_TECH_LEVEL_UP_REQUEST>();
    request->techLevelId = techLevelID;
    SendAndShowLoadingMask(request);
}

void TechSystem::InstantFinish() {
    HOTFIX(InstantFinish);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_TECH_INSTANT_FINISH_REQUEST>());
}

void TechSystem::FreeFinish() {
    HOTFIX(FreeFinish);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_TECH_FREE_FINISH_REQUEST>());
}

void TechSystem::CancelTech(int scheduleID) {
    HOTFIX(CancelTech, scheduleID);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_TECH_CANCEL_REQUEST>());
}

void TechSystem::UpgradeTechAtOnce(int techLevelID, bool vipFree, int gold) {
    HOTFIX(UpgradeTechAtOnce, techLevelID, vipFree, gold);
    // Holds back just a repeat of the same level; a request for another level goes out and takes
    // over the mark.
    if (_atOnce && _upgradingTechLevelID == techLevelID) return;
    _atOnce.Begin();
    _upgradingTechLevelID = techLevelID;
    const auto request = std::make_shared<Wire::MSG_CL2GS_TECH_AT_ONCE_REQUEST>();
    request->techLevelId = techLevelID;
    request->isVipFree = vipFree;
    SendAndShowLoadingMask(request);
    if (gold > 0 && !vipFree)
        OrvSdk::Facebook::AppEvent::LogSpendCreditsEvent("", std::to_string(techLevelID), "time", gold);
}

void TechSystem::OnLoad(const Wire::MSG_GS2CL_TECH_LOAD_RESPONSE& response) {
    HOTFIX(OnLoad, response);
    // Comes before the check of the result, so a failed load makes the system ready as well,
    // though without the loaded levels.
    SetReady(true);
    if (response.nResult != EErrorCode::eEC_Success) return;
    for (const int techLevelID : response.techLevelId) AddTechLevel(techLevelID);
    KeepJob(response.scheduleInfo);
}

void TechSystem::OnLevelUp(const Wire::MSG_GS2CL_TECH_LEVEL_UP_RESPONSE& response) {
    HOTFIX(OnLevelUp, response);
    if (response.nResult == EErrorCode::eEC_Success) KeepJob(response.scheduleInfo);
}

void TechSystem::OnTechUpdate(const Wire::MSG_GS2CL_TECH_UPDATE_NOTIFY& notify) {
    HOTFIX(OnTechUpdate, notify);
    ReachLevel(notify.techLevelId);
}

void TechSystem::OnAtOnce(const Wire::MSG_GS2CL_TECH_AT_ONCE_RESPONSE& response) {
    HOTFIX(OnAtOnce, response);
    // Ends before the result is looked at, so that after a refusal the player can ask for the same
    // level again.
    _atOnce.End();
    if (response.nResult == EErrorCode::eEC_Success) ReachLevel(response.techLevelId);
}

void TechSystem::AddTechLevel(int techLevelID) {
    HOTFIX(AddTechLevel, techLevelID);
    _techs.Set(techLevelID, GetOtherSystem<PlayerSystem>());
}

void TechSystem::ShowTechLevelUp(int techLevelID) {
    HOTFIX(ShowTechLevelUp, techLevelID);
    const int techID = OwnerOf(techLevelID);
    if (const auto* const tech = TechSettings::Get(techID))
        return HintManager::PushHintMessage("{UI_Tech_Instance_Complete}",
                                            {LocalizationManager::LevelString(LevelOf(techLevelID)), tech->Name});
    // Reached when the tables have no tech for this level; the lines log what the hint would have
    // needed.
    Debug::LogErrorFormat("HintManager.Instance:{0}", HintManager::Instance() ? "HintManager" : "");
    Debug::LogErrorFormat("techID:{0}", techID);
    Debug::LogError("TechSettings.Get(techID)");
}

void TechSystem::ReleashAllTech() {
    HOTFIX(ReleashAllTech);
    _techs.Forget();
}

void TechSystem::ReachLevel(int techLevelID) {
    if (_initSystemDone) AddTechLevel(techLevelID);  // or the load brings it
    ShowTechLevelUp(techLevelID);
    usedEventSystem().SendEvent(NotifyTechRefresh::Allocate());
}

void TechSystem::KeepJob(const std::shared_ptr<Wire::ScheduleInfo>& job) {
    // The schedule changes before the event goes out, so that a listener who asks
    // UpgradingTechLevelId finds the new job.
    if (auto* const schedules = GetOtherSystem<ScheduleSystem>()) schedules->AddOrUpdateSchedule(job);
    usedEventSystem().SendEvent(NotifyTechRefresh::Allocate());
}

void TechSystem::DropJob(int scheduleId) {
    if (auto* const schedules = GetOtherSystem<ScheduleSystem>()) schedules->RemoveSchedule(scheduleId);
    usedEventSystem().SendEvent(NotifyTechRefresh::Allocate());
}
