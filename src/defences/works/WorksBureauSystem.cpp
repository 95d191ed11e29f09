/*
 * Keeps the bureau's data and books the bonus of its policy on the player's attributes. Once the
 * systems that give general bonuses are ready, one load request goes out per connection, and its
 * answer makes the bureau ready. Each accepted answer takes the old bonus back, replaces the data
 * and books the new one. A changed policy or building only leads to another load, while OnUpdate
 * books again when the general bonuses have moved.
 */
#include "defences/works/WorksBureauSystem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "defences/works/WorksBureauEvents.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BuildingEvents.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/HomeBase.h"
#include "tables/base/BuildingSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/AbilitySettings.h"
#include "ui/hints/HintManager.h"
#include "ui/text/UIConstantTable.h"

REGISTER_SUBSYSTEM(WorksBureauSystem);

namespace {

constexpr int HeadquartersSpace = 1;

// Booking and taking back both go through this list, so an attribute added here is also removed
// again. Policies without an entry raise nothing.
std::vector<int> AttributesRaisedBy(WorkingPolicy policy) {
    using namespace AttributeType;
    switch (policy) {
        case WorkingPolicy::CityBuilding:
            return {WorkBonusBuilding, WorkBonusPowerTowerProducing};
        case WorkingPolicy::Research:
            return {WorkBonusRearching};
        case WorkingPolicy::Millitary:
            return {WorkBonusShipProducing, WorkBonusShipUpgrading};
        case WorkingPolicy::Repair:
            return {WorkBonusShipFixing};
        case WorkingPolicy::Economy:
            return {FoodRevenueBonus, MetalRevenueBonus, OilRevenueBonus, UraniumRevenueBonus};
        default:
            return {};
    }
}

float BonusInForce(const WorksBureauData& data) {
    return data.PolicyWorkBonus[std::size_t(data.Policy())];
}

// These are the attributes that WorkOutBonuses reads. One that is used there but left out here
// would change without OnUpdate noticing.
std::pair<float, float> GeneralBonusesOf(const PlayerSystem& player) {
    return {player.GetAttributeValue(AttributeType::WorkBonus),
            player.GetAttributeValue(AttributeType::ResourceRevenueBonus)};
}

/// The player's general bonuses count only through a policy, and only with a worker.
void WorkOutBonuses(WorksBureauData& data, const PlayerSystem& player) {
    // For example, 20 workers at 0.01 each with a general bonus of 0.05 give 0.2 + 0.05 = 0.25;
    // with no workers the result is 0.
    const auto bonus = [&](float perWorker, int generalBonus) {
        return float(data.WorkerCount()) * perWorker +
               (data.WorkerCount() >= 1 ? player.GetAttributeValue(generalBonus) : 0);
    };
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    // The places follow the values of WorkingPolicy, since BonusInForce uses the policy as the
    // index.
    data.PolicyWorkBonus = {0,
                            bonus(constants.WorkerBoost_1, AttributeType::WorkBonus),
                            bonus(constants.WorkerBoost_2, AttributeType::WorkBonus),
                            bonus(constants.WorkerBoost_3, AttributeType::WorkBonus),
                            bonus(constants.WorkerBoost_4, AttributeType::WorkBonus),
                            bonus(constants.WorkerBoost_5, AttributeType::ResourceRevenueBonus),
                            0};
}

}  // namespace

WorksBureauSystem::WorksBureauSystem() : NetworkSubsystemBase(SystemId) {
    AddDependencySubsystemId(SubsystemType::TableSystem);
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
    AddDependencySubsystemId(SubsystemType::BuildingSystem);
}

void WorksBureauSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&WorksBureauSystem::ResultWorksBureauData);
    Handle(&WorksBureauSystem::ResultChangeWorkingPolicy);
    // The event only sets a flag; OnUpdate does the collecting, so several changes between two
    // updates cost one pass.
    usedEventSystem().RegisterListenerWithObject<ScheduleListChangeEvent>([this] { _haveJobsChanged = true; }, this);
    usedEventSystem().RegisterListenerWithObject(&WorksBureauSystem::OnSpaceInfoChange, this);
}

void WorksBureauSystem::OnDetached() {
    HOTFIX(OnDetached);
    usedEventSystem().UnregisterAll(this);
}

void WorksBureauSystem::OnConnected() {
    HOTFIX(OnConnected);
    // Lets DoInitProcess send the load again on the new connection.
    _initialized = false;
    _currentWorksBureauData = {};  // its bonus goes with the reset of the attributes
}

bool WorksBureauSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    // The load reads the general bonuses, which these give. They are no dependencies: the bureau also runs without.
    using enum SubsystemType;
    // A source that does not exist is passed over; one that exists but is not ready holds the load
    // back.
    for (const SubsystemType id : {CaptainSystem, PowerTowerSystem, TechSystem, TalentSystem})
        if (const auto* const source = GetOtherSystem(id); source && !source->IsReady()) return false;
    // The exchange keeps repeated calls from sending a second request. The result stays false
    // because only the answer to the load sets the system ready.
    if (!std::exchange(_initialized, true)) AskWorkerState();
    return false;
}

void WorksBureauSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

void WorksBureauSystem::AskWorkerState() {
    HOTFIX(AskWorkerState);
    Load<Wire::MSG_CL2GS_LOAD_WORKS_BUREAU_REQUEST>();
}

void WorksBureauSystem::ResultWorksBureauData(const Wire::MSG_GS2CL_LOAD_WORKS_BUREAU_RESPONSE& response) {
    HOTFIX(ResultWorksBureauData, response);
    // Set before the result is checked, so a refusal ends the wait as well.
    SetReady(true);
    // A refusal leaves existing data and its bonus alone. Without any data yet, the answer is
    // taken even then, so that there is something to work with.
    if (_currentWorksBureauData && response.nResult.Specified() && response.nResult != EErrorCode::eEC_Success) return;
    // The old data must still be there at this point, as its policy and stored bonus say what to
    // remove.
    TakeBackBonus();
    _currentWorksBureauData = WorksBureauData::Alloc(response);
    BookBonus();
    const WorksBureauData& data = *_currentWorksBureauData;
    // Sent after the booking, so a listener that reads the attributes finds the new bonus in them.
    usedEventSystem().SendEvent(EventWorkingPolicyChange::Alloc(data.Policy(), data.WorkerCount()));
}

void WorksBureauSystem::TakeBackBonus() {
    auto* const player = GetOtherSystem<PlayerSystem>();
    if (!player || !_currentWorksBureauData) return;
    // Removes the amount stored at the booking rather than working it out again, because the
    // general bonuses may have changed since and a remainder would stay on the player.
    for (const int attribute : AttributesRaisedBy(_currentWorksBureauData->Policy()))
        player->RemoveAttribute(attribute, BonusInForce(*_currentWorksBureauData));
}

void WorksBureauSystem::BookBonus() {
    auto* const player = GetOtherSystem<PlayerSystem>();
    if (!player) return;
    // Remembers the general bonuses that this booking rests on; OnUpdate compares against them.
    _generalBonuses = GeneralBonusesOf(*player);
    WorkOutBonuses(*_currentWorksBureauData, *player);
    for (const int attribute : AttributesRaisedBy(_currentWorksBureauData->Policy()))
        player->AddAttribute(attribute, BonusInForce(*_currentWorksBureauData));
}

// Nothing changes locally yet: the policy and its bonus switch only when the load that follows a
// successful answer comes in.
void WorksBureauSystem::ChangeWorkingPolicy(int policy) {
    HOTFIX(ChangeWorkingPolicy, policy);
    const auto request = std::make_shared<Wire::MSG_CL2GS_ALLOCATE_WORKS_BUREAU_REQUEST>();
    request->worksPolicy = policy;
    SendAndShowLoadingMask(request);
}

void WorksBureauSystem::ResultChangeWorkingPolicy(const Wire::MSG_GS2CL_ALLOCATE_WORKS_BUREAU_RESPONSE& response) {
    HOTFIX(ResultChangeWorkingPolicy, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    AskWorkerState();
    const EnumNameTable& orders = UIConstantTable::WorksOrderUIKeys();
    const int policy = response.worksPolicy;
    // A policy outside the table shows the entry at index 0.
    HintManager::PushHintMessage(orders.GetEnumNameByIndex(policy >= 0 && policy < orders.Count() ? policy : 0));
}

// Adds up what each level of the headquarters has granted so far. If the levels 1 to 3 give 2, 2
// and 3 workers, a building at level 2 has 4. Without the building or its level rows the answer is
// 0.
int WorksBureauSystem::CalcuteMaxWorkers() {
    HOTFIX(CalcuteMaxWorkers);
    auto* const buildings = GetOtherSystem<BuildingSystem>();
    const auto building = buildings ? buildings->GetBuildingInfo(HeadquartersSpace) : nullptr;
    const auto levels = building ? TableManager::BuildingLevelUpSettings::GetByBuildingId(building->TableId) : nullptr;
    if (!levels) return 0;
    int workers = 0;
    for (const auto* const level : *levels) {
        // Stopping here relies on the rows being in ascending order of level.
        if (level->Level > building->AdditionalInfo) break;
        if (const auto* const ability = TableManager::AbilitySettings::Get(level->Ability2))
            workers += int(ability->ValueQuality1);
    }
    return workers;
}

void WorksBureauSystem::OnUpdate() {
    HOTFIX(OnUpdate);
    // Reading the flag also clears it, so the lines are not collected again until the next change
    // of the list.
    if (std::exchange(_haveJobsChanged, false) && _currentWorksBureauData)
        _currentWorksBureauData->CollectScheduleTrackingInfo(UsedSystem());
    const auto* const player = GetOtherSystem<PlayerSystem>();
    // Any difference counts, however small. BookBonus stores the new values, so the following
    // update stops here again.
    if (!player || !_currentWorksBureauData || GeneralBonusesOf(*player) == _generalBonuses) return;
    TakeBackBonus();
    BookBonus();
}

void WorksBureauSystem::OnSpaceInfoChange(const OnSpaceInfoChanged& event) {
    HOTFIX(OnSpaceInfoChange, event);
    const auto building = event.SpaceInfo ? event.SpaceInfo->BuildingInfo : nullptr;
    // An event for a space without a building asks for nothing.
    if (!building) return;
    if (building->TableId == ConstantDefine::HeadquarterId || building->TableId == ConstantDefine::DevelopmentCenter)
        AskWorkerState();
    if (event.Action == BuildingAction::Destroyed) AskWorkerState();
}
