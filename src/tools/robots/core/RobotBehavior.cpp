/*
 * Plays robots turn by turn from one list of entries that all of them share. A hub step reaches
 * OnUpdate and then Play, which adds up the time and, once the wait is over, offers a freshly
 * filled context to the entries until one of them acts. Wait closes the gate _canDoNext and its
 * routine opens it again later, so no first turn comes without a Wait. BehaviorInit has to fill
 * the list beforehand: with an empty one a turn ends as "None".
 */
#include "tools/robots/core/RobotBehavior.h"

#include "engine/loop/Runtime.h"
#include "protocol/messages/Alliance.h"
#include "tables/constants/ParameterSettings.h"
#include "tools/robots/panel/RobotSettings.h"
#include "tools/robots/port/ItemModules.h"
#include "tools/robots/port/PortModules.h"
#include "tools/robots/port/ProgressModules.h"
#include "tools/robots/port/WorkshopModules.h"
#include "tools/robots/world/GuildModules.h"
#include "tools/robots/world/MarchModules.h"
#include "tools/robots/world/SocialModules.h"
#include "world/rallies/RallySystem.h"

using Utility::MemoryManagement::Counted;

namespace {

struct BehaviorEntry {
    bool (RobotSwitches::*isOn)() const;  ///< null for always
    bool (*attempt)(RobotModuleConfig& c);
};

// One context serves all robots because their turns run one after another. What FillContext
// returns holds only until its next call, for whichever robot that is.
struct SharedBehavior {
    std::vector<BehaviorEntry> _behaviors;
    RobotModuleConfig _behaviorConfig;
    RobotBehavior::Sequence chat, names;
};

SharedBehavior& Shared() {
    return Engine::Service<SharedBehavior>();
}

template <class T>
bool RobotModuleProcress(RobotModuleConfig& c) {
    return T::Allocate()->InitModule(c);
}

template <EItemType... types>
bool UseItemOfOneType(RobotModuleConfig& c) {
    const auto module = AutoUseItemModule::Allocate();
    module->autoUseTargetItemType = RobotModuleBase::PickFrom(std::array{types...});
    return module->InitModule(c);
}

bool OpenRally(RobotModuleConfig& c) {
    const auto module = WorldMapAttackModule::Allocate();
    module->CreateRally = true;
    return module->InitModule(c);
}

// The rally is looked up before a module is allocated. Without a RallySystem or a rally to join,
// the turn passes on to the next entry.
bool JoinOpenRally(RobotModuleConfig& c) {
    auto* const rallies = Subsystems::SystemManagerExtension::GetSubsystem<RallySystem>(c.manager);
    const auto rally = rallies ? rallies->RallySet().GetCanJoinAttackRallyData() : nullptr;
    if (!rally) return false;
    const auto module = WorldMapAttackModule::Allocate();
    module->JoinRallyID = rally->id;
    return module->InitModule(c);
}

// The index stops at the number of lines: with two lines, the third call and later ones give an
// empty text.
std::string TakeNext(RobotBehavior::Sequence& sequence) {
    return sequence.index < sequence.lines.size() ? sequence.lines[sequence.index++] : std::string();
}

}  // namespace

// Turns.

void RobotTurns::Relocate(Subsystems::ISystemManager* manager) {
    _manager = manager;
    _passedTime = 0;
    _canDoNext = false;
    nowState.clear();
    // A wait left running would open the gate for the next user of this object. Registering with
    // the hub again is left to the caller.
    _waiting.Stop();
    RobotBaseComponent::UnRegisterUpdate(*this);
}

void RobotTurns::Wait(float time) {
    _canDoNext = false;
    _waiting.Start(Waiting(time));
}

Engine::Routine RobotTurns::Waiting(float time) {
    co_await Engine::Seconds(time);
    _canDoNext = true;
}

RobotModuleConfig& RobotTurns::FillContext() const {
    RobotModuleConfig& context = Shared()._behaviorConfig;
    context.Clear();
    context.manager = _manager;
    context.setting = settings;
    context.passedTime = _passedTime;
    context.pSetting = &TableManager::ParameterSettings::SingleSetting();
    return context;
}

void RobotTurns::Play(float dt) {
    _passedTime += dt;
    if (!_canDoNext || !settings) return;
    RobotModuleConfig& context = FillContext();
    const auto acts = [&context](const BehaviorEntry& entry) {
        return (!entry.isOn || (context.setting->*entry.isOn)()) && entry.attempt(context);
    };
    // The search stops at the first entry that returns true, so the order decides who gets the
    // turn. An attempt must not rebuild or shuffle the list, which is being walked here.
    if (std::ranges::none_of(Shared()._behaviors, acts)) {
        // _passedTime is not reset here, so the next context tells of the whole idle time: after
        // three idle turns in a row it has grown by about 3 seconds.
        nowState = "None";
        return Wait(1);
    }
    Wait(context.needWaitTime);
    nowState = context.moduleName;
    _passedTime = 0;
}

// What all robots share.

void RobotBehavior::BehaviorInit() {
    using enum EItemType;
    using On = RobotSwitches;
    Shared()._behaviors = {
        {nullptr, &RobotModuleProcress<AutoValueCheckModule>},
        {&On::TryLeaveGuild, &RobotModuleProcress<GuildLeaveModule>},
        {&On::NeedJoinGuild, &RobotModuleProcress<GuildJoinModule>},
        {&On::FlyToLeader, &RobotModuleProcress<GuildFlyToLeaderModule>},
        {&On::TransportRes, &RobotModuleProcress<GuildTransportModule>},
        {&On::ReceieveGift, &RobotModuleProcress<GuildGiftModule>},
        {&On::SendHelp, &RobotModuleProcress<GuildHelpModule>},
        {&On::AutoUseExpItem, &UseItemOfOneType<eEXP_CARD, eVIP_POINT_CARD>},
        {&On::AutoUsePackItem, &UseItemOfOneType<eGIFT, eCHEST>},
        {&On::AutoUseResourceItem, &UseItemOfOneType<eFOOD_CARD, eMETAL_CARD, eOIL_CARD, eURANIUM_CARD>},
        {nullptr, &RobotModuleProcress<AutoUseItemModule>},
        {nullptr, &RobotModuleProcress<AutoSpeedUpModule>},
        {&On::AutoChat, &RobotModuleProcress<AutoChatModule>},
        {nullptr, &RobotModuleProcress<AutoMailModule>},
        {&On::CreateRally, &OpenRally},
        {&On::JoinRally, &JoinOpenRally},
        {&On::AttackCaptitle, &RobotModuleProcress<WorldMapAttackModule>},
        {&On::AttackAlines, &RobotModuleProcress<WorldMapAttackAliens>},
        {&On::GatherRes, &RobotModuleProcress<WorldMapGatherResModule>},
        {&On::BuildingProcess, &RobotModuleProcress<BuildingLevelUpModule>},
        {&On::ShipProcess, &RobotModuleProcress<ShipProduceModule>},
        {&On::TechProcess, &RobotModuleProcress<TechLevelUpModule>},
        {&On::CaptainProcess, &RobotModuleProcress<CaptainLevelUpModule>},
        {&On::GetReward, &RobotModuleProcress<GetQuestRewardModule>},
        {&On::TalentProcess, &RobotModuleProcress<TalentLevelUpModule>},
        {&On::EquipProcess, &RobotModuleProcress<HandleEquipModule>},
        {&On::PVESweep, &RobotModuleProcress<PVESweepModule>},
        {&On::NewbieSpecial, &RobotModuleProcress<NewbieSpecialModule>},
    };
}

// Swaps the last open place with a random one up to it, then moves one down: with 3 entries, index
// 2 swaps with one of 0 to 2, then index 1 with 0 or 1. Random must stay below its argument. A
// fixed order would favour the entries in front.
void RobotBehavior::ShaffleBehavior() {
    std::vector<BehaviorEntry>& entries = Shared()._behaviors;
    for (std::size_t count = entries.size(); count > 1; --count)
        std::swap(entries[RobotModuleBase::Random(count)], entries[count - 1]);
}

RobotBehavior::Sequence& RobotBehavior::s_cachedChatSequence() {
    return Shared().chat;
}

RobotBehavior::Sequence& RobotBehavior::s_cachedNameSequence() {
    return Shared().names;
}

std::string RobotBehavior::GetNextChat() {
    return TakeNext(Shared().chat);
}

std::string RobotBehavior::GetNextName() {
    return TakeNext(Shared().names);
}

// A robot's player.

Counted<RobotBehavior> RobotBehavior::Allocate(Subsystems::ISystemManager& manager, std::string account) {
    auto behavior = RefCountedObject::Allocate();
    behavior->Relocate(&manager);
    behavior->_account = std::move(account);
    return behavior;
}

// Only the last release cleans up, and it does so before the base's turn: Relocate takes the
// object off the hub and stops its wait.
void RobotBehavior::OnRelease() {
    if (UseCount() == 0) Relocate(nullptr);
    RefCountedObject::OnRelease();
}

void RobotBehavior::InitBehavior() {
    _passedTime = 0;
    StartAI();
    // The attempt to rename runs at once, outside the turns, and its result picks the wait: 2
    // seconds if the module acted, otherwise 1.
    Wait(RobotModuleProcress<PlayerChangeNameModule>(FillContext()) ? 2 : 1);
}

void RobotBehavior::StartAI() {
    RobotBaseComponent::RegisterUpdate(*this);
}

void RobotBehavior::StopAI() {
    RobotBaseComponent::UnRegisterUpdate(*this);
    _canDoNext = false;
}

void RobotBehavior::TryReName() {
    Wait(2);
    RobotModuleProcress<PlayerChangeNameModule>(FillContext());
}

// Any client's player.

Counted<RobotSinglePlayer> RobotSinglePlayer::Allocate(Subsystems::ISystemManager& manager,
                                                       const RobotSettings& settings) {
    RobotBehavior::BehaviorInit();
    auto player = RefCountedObject::Allocate();
    player->Relocate(&manager);
    player->settings = &settings;
    RobotBaseComponent::RegisterUpdate(*player);
    player->Wait(1);
    return player;
}

void RobotSinglePlayer::OnUpdate(float dt) {
    // Time counts only while the client is connected and ready. The wait runs by itself, so the
    // second from Allocate may be over before the first Play.
    if (_manager->IsGameConnected() && _manager->IsAllSystemReady()) Play(dt);
}

void RobotSinglePlayer::OnRelease() {
    if (UseCount() == 0) Relocate(nullptr);
    RefCountedObject::OnRelease();
}
