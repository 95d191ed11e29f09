/*
 * Keeps the numbers of things that wait for the player in his alliance and publishes them as named
 * properties. Each recount reads the present state of the other systems instead of adding up
 * events, so a repeated call does no harm. DoInitProcess ties the recounts to the events and runs
 * them once, and a lost connection unties them again. RecountGuildCount comes last in the chain,
 * as it sums what the others have stored; battles reach it through an event, authority counts by a
 * direct call.
 */
#include "alliance/system/CountSystem.h"

#include <algorithm>

#include "alliance/GuildChangeEvents.h"
#include "alliance/research/GuildTechSystem.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/ConnectionEvents.h"
#include "events/catalogue/GuildEvents.h"
#include "events/catalogue/GuildHelpEvents.h"
#include "events/catalogue/GuildRelationEvents.h"
#include "events/catalogue/RallyEvents.h"
#include "events/properties/PropertyManager.h"
#include "protocol/messages/Alliance.h"
#include "social/chat/ChatSystem.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "world/rallies/RallyChangeEvents.h"
#include "world/rallies/RallySystem.h"

REGISTER_SUBSYSTEM(CountSystem);

namespace {

// Registers one recount for every event type in the list. The recount takes no argument, so the
// event is merely a signal and its contents are not used.
template <class... Events>
void RecountOn(CountSystem& system, void (CountSystem::*recount)()) {
    (EventSystem::Instance().RegisterListenerWithObject<Events>(recount, &system), ...);
}

}  // namespace

CountSystem::CountSystem() : SubsystemBase(SystemId) {
    for (const SubsystemType type :
         {SubsystemType::BuildingSystem, SubsystemType::GuildSystem, SubsystemType::RallySystem,
          SubsystemType::ChatSystem, SubsystemType::GuildTechSystem})
        AddDependencySubsystemId(type);
}

// The pairs refer to the member fields and do not copy them. A new count needs its entry here and
// a larger array size, both here and in the header.
std::array<CountSystem::Property, 14> CountSystem::Properties() const {
    return {{{PropertyKey::GuildAttack, _battleAttack},
             {PropertyKey::GuildDefence, _battleDefence},
             {PropertyKey::GuildBattle, _battleCount},
             {PropertyKey::GuildPoint, _guildPoint},
             {PropertyKey::GuildDiagram, _guildDiagram},
             {PropertyKey::HelpCount, _guildHelpCount},
             {PropertyKey::GuildVerify, _verifyCount},
             {PropertyKey::GuildGiftCount, _guildGiftCount},
             {PropertyKey::GuildManagerCount, _guildManagerCount},
             {PropertyKey::GuildEventCount, _guildCount},
             {PropertyKey::AlliesRequest, _alliesRequestCount},
             {PropertyKey::GuildGiftLevel, _guildGiftLevel},
             {PropertyKey::GuildBoardUnreadCount, _guildBoardUnreadCount},
             {PropertyKey::GuildTechCount, _guildTechCount}}};
}

void CountSystem::OnAttached() {
    HOTFIX(OnAttached);
    for (const auto& [name, count] : Properties()) PropertyManager::Instance().AddProperty(name, count);
}

void CountSystem::OnDetached() {
    HOTFIX(OnDetached);
    for (const auto& [name, count] : Properties()) PropertyManager::Instance().RemoveProperty(name);
}

bool CountSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    const auto isThere = [this](SubsystemType type) { return GetOtherSystem(type) != nullptr; };
    const Dependencies& needed = DependencySystems();
    // Leaving before the first registration means that a failed attempt leaves no listeners behind
    // which a later one would double.
    if (!std::all_of(needed.begin(), needed.end(), isThere)) return false;

    EventSystem::Instance().RegisterListenerWithObject(&CountSystem::OnConnectionStateChange, this);
    RecountOn<UpdateRallyMemberNotifyEvent, CancelRallyResponseEvent, CancelRallyNotifyEvent, CreateRallyNotifyEvent,
              RallyInfoResponseEvent, CreateRallyResponseEvent>(*this, &CountSystem::RecountBattle);
    RecountOn<GuildDataModifyEvent, GuildJoinInfoResponseEvent>(*this, &CountSystem::RecountGuildPoint);
    RecountOn<GuildRewardResponseEvent, GiftInfoNotifyEvent, RefreshGiftCountEvent>(*this,
                                                                                    &CountSystem::RecountGiftCount);
    RecountOn<GuildMemberListEvent, AuthorityModifyNotifyEvent, MemberDataModifyEvent, ApplicationListResponseEvent,
              PlayerApplicationEvent, PlayerCancelApplicationEvent, RelationChangeEvent,
              ReplayAlliesApplicationResponse, RefreshAuthorityCountEvent>(*this, &CountSystem::RecountAuthorityCount);
    RecountOn<DoHelpResponseEvent, RefreshMemberHelpEvent, RefreshHelpCountEvent, RecountGuildEventCount,
              LevelGuildEvent>(*this, &CountSystem::RecountGuildCount);

    // The listeners must be in place before this point, because RecountBattle updates the total by
    // sending RecountGuildEventCount, which this system itself listens to.
    RecountGiftCount();
    RecountAuthorityCount();
    RecountBattle();
    RecountGuildPoint();
    return true;
}

void CountSystem::OnConnectionStateChange(const OnConnectionStateChangeEvent& event) {
    HOTFIX(OnConnectionStateChange, event);
    if (!event.IsConnected) OnDisconnected();
}

void CountSystem::OnDisconnected() {
    HOTFIX(OnDisconnected);
    // This also removes the listener for the connection state; DoInitProcess registers it again
    // together with the others.
    EventSystem::Instance().UnregisterAll(this);
    SetReady(false);
}

// The callers use GuildInfo() without a check of their own, so they must leave when this returns
// null.
const GuildSystem* CountSystem::JoinedGuild() {
    HOTFIX(JoinedGuild);
    const auto* const guild = GetOtherSystem<GuildSystem>();
    return guild && guild->IsJoinGuild() ? guild : nullptr;
}

void CountSystem::RecountGiftCount() {
    HOTFIX(RecountGiftCount);
    const auto* const guild = JoinedGuild();
    // Until the gift data has arrived, both gift values stay as they were.
    if (!guild || !guild->GuildGiftInfo()) return;
    _guildGiftCount.SetValue(guild->GuildGiftInfo()->GetUnreceivedGiftCount());
    _guildGiftLevel.SetValue(guild->GuildGiftInfo()->Level);
}

void CountSystem::RecountGuildPoint() {
    HOTFIX(RecountGuildPoint);
    const auto* const guild = JoinedGuild();
    if (!guild) return;
    _guildPoint.SetValue(guild->GuildInfo()->GuildPoint);
    _guildDiagram.SetValue(guild->GuildInfo()->GuildDiagram);
}

void CountSystem::RecountBattle() {
    HOTFIX(RecountBattle);
    const auto* const rallies = GetOtherSystem<RallySystem>();
    if (!rallies || !JoinedGuild()) return;
    _battleAttack.SetValue(rallies->RallySet().GetAttackCount());
    _battleDefence.SetValue(rallies->RallySet().GetDefenceCount());
    // Two attacks and three defences make five. The sum is stored before the event goes out, since
    // the total reads it.
    _battleCount.SetValue(_battleAttack.Value() + _battleDefence.Value());
    EventSystem::Instance().SendEvent(RecountGuildEventCount::Generate());
}

void CountSystem::RecountAuthorityCount() {
    HOTFIX(RecountAuthorityCount);
    const auto* const guild = JoinedGuild();
    // The total is recounted here as well, so that it falls to zero after the player has left.
    if (!guild) return RecountGuildCount();
    const DetailGuildInfo& info = *guild->GuildInfo();
    const bool mayVerify = guild->CheckPermission(EGuildAuthority::eGA_VerifyApplication);
    const bool mayAnswerAllies = guild->CheckPermission(EGuildAuthority::eGA_EditGuildRelation);
    // A right that is missing gives zero, not the old number. With four applications and one
    // request, a player who may only verify gets 4 and 0, and one with both rights gets 4 and 1.
    _verifyCount.SetValue(mayVerify ? info.ApplicationList().Count() : 0);
    _alliesRequestCount.SetValue(mayAnswerAllies ? info.GuildRelation().GetRequestAlliesCount() : 0);
    RecountGuildCount();
}

void CountSystem::RecountGuildCount() {
    HOTFIX(RecountGuildCount);
    const auto* const guild = JoinedGuild();
    if (!guild) {
        _guildCount.SetValue(0);
        _guildBoardUnreadCount.SetValue(0);
        return;
    }
    // RecountAuthorityCount has to store its two counts first; this method does not read the
    // applications or requests itself.
    _guildManagerCount.SetValue(_verifyCount.Value() + _alliesRequestCount.Value());
    if (const auto* const chat = GetOtherSystem<ChatSystem>()) _guildBoardUnreadCount.SetValue(chat->UnReadCount());

    // Until a new connection has loaded the research, the last count stands.
    if (const auto* const tech = GetOtherSystem<GuildTechSystem>(); tech && !tech->GuildTech().IsEmpty()) {
        const int donations = TableManager::ParameterSettings::SingleSetting().MaxGuildContribution;
        const bool mayDonate = tech->EnableDonate() && !tech->GuildTech().IsComplete();
        // With a limit of 20 and 5 donations made, 15 are left; a negative number made counts as 0
        // and leaves 20. When donating is disabled or the research is complete, nothing waits.
        _guildTechCount.SetValue(mayDonate ? donations - std::max<int>(tech->DonateResourceInfo().count, 0) : 0);
    }

    const int helpCount = guild->HelpInfo() ? guild->HelpInfo()->GetHelpCount() : 0;
    if (helpCount != _guildHelpCount.Value()) _guildHelpCount.SetValue(helpCount);

    // Must stay below the updates above. Three manager tasks, two helps, five battles, 15
    // donations and one unread message give 26.
    _guildCount.SetValue(_guildManagerCount.Value() + _guildHelpCount.Value() + _battleCount.Value() +
                         _guildTechCount.Value() + _guildBoardUnreadCount.Value());
}
