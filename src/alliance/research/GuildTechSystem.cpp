/*
 * Holds the client's copy of the alliance research and of the player's donation counters, and
 * changes it only when the server speaks. Requests go out with nothing altered locally; the
 * answers and notices pass through OnReceiveMessage to the handlers listed in OnAttached, which
 * store the new state first and then send events for the screens. Both donation answers and the
 * change notice meet in UpdateTech, while a load replaces the whole collection. Joining an
 * alliance asks for a load, and leaving one or connecting anew empties the collection.
 */
#include "alliance/research/GuildTechSystem.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/buildings/GuildBuildingEvents.h"
#include "alliance/research/GuildTechEvent.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/GuildEvents.h"
#include "net/messages/Message.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "services/time/TimeManager.h"
#include "services/time/WireDate.h"
#include "ui/hints/HintManager.h"

REGISTER_SUBSYSTEM(GuildTechSystem);

namespace {

/// A message without its counter leaves the one that is known.
void ReplaceCounter(std::shared_ptr<Wire::DonateCountInfo>& known, const std::shared_ptr<Wire::DonateCountInfo>& told) {
    // Returning here keeps the old pointer. The getters dereference both counters without a check,
    // so a null must not get into them.
    if (!told) return Debug::LogError("A message about donations lacks their counter");
    known = told;
}

// The resource and gold requests are different types with the same three fields. The caller has to
// name the type, because the arguments do not tell it.
template <class Request>
std::shared_ptr<Request> DonationRequest(int techId, int level, bool allIn) {
    auto request = std::make_shared<Request>();
    request->techId = techId;
    request->level = level;
    request->isUseAllCount = allIn;
    return request;
}

// Two results have a text for the player. Any other refusal passes here without a hint.
void ExplainRefusedDonation(EErrorCode result) {
    if (result == EErrorCode::eEC_GuildTech_WaitForGuildServerResponse)
        HintManager::PushHintMessage(HintType::GuildHelp, "{UI_GuildTech_Contribute_WaitResponse}");
    else if (result == EErrorCode::eEC_GuildTech_InvalidJoinTime)
        HintManager::PushHintMessage(HintType::GuildHelp, "{UI_GuildTech_ContributionCondition}");
}

}  // namespace

// The counters begin as empty objects, not as null, so that the getters can be called before the
// first load has come.
GuildTechSystem::GuildTechSystem()
    : NetworkSubsystemBase(SystemId),
      _donateResourceInfo(std::make_shared<Wire::DonateCountInfo>()),
      _donateGoldInfo(std::make_shared<Wire::DonateCountInfo>()) {
    // DoInitProcess looks up the player, alliance and building systems, and UpdateTech needs the
    // alliance system again for each change.
    AddDependencySubsystemId(SubsystemType::TableSystem);
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
    AddDependencySubsystemId(SubsystemType::GuildSystem);
    AddDependencySubsystemId(SubsystemType::GuildBuildingSystem);
}

void GuildTechSystem::OnAttached() {
    HOTFIX(OnAttached);
    // The message type is taken from the parameter of each method. A new message needs its own
    // line here, or RouteMessage has no handler to give it to.
    Handle(&GuildTechSystem::OnTechLoadResponse);
    Handle(&GuildTechSystem::OnResourceDonate);
    Handle(&GuildTechSystem::OnGoldDonate);
    Handle(&GuildTechSystem::OnResetResourceTime);
    Handle(&GuildTechSystem::OnResetGoldTime);
    Handle(&GuildTechSystem::OnUpdateTechInfo);
    Handle(&GuildTechSystem::OnSetMajorTech);
    Handle(&GuildTechSystem::OnUpdateMajorTech);
    Handle(&GuildTechSystem::OnResourceCountNotify);
    Handle(&GuildTechSystem::OnGoldCountNotify);
    EventSystem& bus = usedEventSystem();
    // These three are registered with this object as their owner, which lets OnDetached remove
    // them in one call.
    bus.RegisterListenerWithObject<GuildBuildingInfoChangeEvent>(&GuildTechSystem::OnGuildBuildChanged, this);
    bus.RegisterListenerWithObject<LevelGuildEvent>(&GuildTechSystem::OnLeaveGuildSuccess, this);
    bus.RegisterListenerWithObject<GuildJoinInfoResponseEvent>(&GuildTechSystem::OnGuildJoinInfoResponse, this);
}

void GuildTechSystem::OnDetached() {
    HOTFIX(OnDetached);
    // Without this the bus would still hold listeners that point to a detached system.
    usedEventSystem().UnregisterAll(this);
}

void GuildTechSystem::OnConnected() {
    HOTFIX(OnConnected);
    // What was known from the last connection may be out of date. The collection stays empty until
    // OnTechLoadResponse fills it.
    _guildTech.Clear();
}

// False means that a needed system is not there. A player without an alliance is ready at once and
// sends nothing; OnGuildJoinInfoResponse asks for the load later. The building system is demanded
// only of members, and true is returned as soon as the request is sent, not when it is answered.
bool GuildTechSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    const auto* const guild = GetOtherSystem<GuildSystem>();
    if (!GetOtherSystem(SubsystemType::PlayerSystem) || !guild) return false;
    if (!guild->IsJoinGuild()) return true;
    if (!GetOtherSystem(SubsystemType::GuildBuildingSystem)) return false;
    RequestGuildTech();
    return true;
}

void GuildTechSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

// The comparison is strict, so at exactly the stored moment the answer is still false.
bool GuildTechSystem::EnableDonate() const {
    HOTFIX(EnableDonate);
    return _enableDonateTime < TimeManager::Instance()->ServerDateTime();
}

// Requests.

void GuildTechSystem::RequestGuildTech() {
    HOTFIX(RequestGuildTech);
    // OnTechLoadResponse clears before it adds, so asking more than once leaves no research twice
    // in the collection.
    Load<Wire::MSG_CL2GS_GUILD_TECH_LOAD_REQUEST>();
}

void GuildTechSystem::RequestSetPriority(int techId) {
    HOTFIX(RequestSetPriority, techId);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_TECH_SET_MAJOR_TECH_REQUEST>();
    request->techId = techId;
    // The priority shown does not change yet. OnSetMajorTech stores it once the server has agreed.
    SendAndShowLoadingMask(request);
}

// The answer brings the changed research to OnResourceDonate, which does not touch the counter.
// The used-up donations come separately, through OnResourceCountNotify. Gold works in the same way
// with its own pair of messages.
void GuildTechSystem::RequestDonateResource(int techId, int level, bool allIn) {
    HOTFIX(RequestDonateResource, techId, level, allIn);
    SendAndShowLoadingMask(DonationRequest<Wire::MSG_CL2GS_GUILD_TECH_DONATE_RESOURCE_REQUEST>(techId, level, allIn),
                           EMsgType::MSG_GS2CL_GUILD_TECH_DONATE_RESOURCE_RESPONSE);
}

void GuildTechSystem::RequestDonateGold(int techId, int level, bool allIn) {
    HOTFIX(RequestDonateGold, techId, level, allIn);
    SendAndShowLoadingMask(DonationRequest<Wire::MSG_CL2GS_GUILD_TECH_DONATE_GOLD_REQUEST>(techId, level, allIn),
                           EMsgType::MSG_GS2CL_GUILD_TECH_DONATE_GOLD_RESPONSE);
}

// Nothing is reset here. OnResetResourceTime takes the new counter from the answer, and a refused
// reset leaves the old one.
void GuildTechSystem::ResetDonateResourceTime() {
    HOTFIX(ResetDonateResourceTime);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_GUILD_TECH_RESET_DONATE_RESOURCE_COUNT_REQUEST>(),
                           EMsgType::MSG_GS2CL_GUILD_TECH_RESET_DONATE_RESOURCE_COUNT_RESPONSE);
}

void GuildTechSystem::ResetDonateGoldTime() {
    HOTFIX(ResetDonateGoldTime);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_GUILD_TECH_RESET_DONATE_GOLD_COUNT_REQUEST>(),
                           EMsgType::MSG_GS2CL_GUILD_TECH_RESET_DONATE_GOLD_COUNT_RESPONSE);
}

// Events.

void GuildTechSystem::OnGuildBuildChanged() {
    HOTFIX(OnGuildBuildChanged);
    _guildTech.RecheckGuildBuildActive();
}

void GuildTechSystem::OnLeaveGuildSuccess() {
    HOTFIX(OnLeaveGuildSuccess);
    // Emptied at once, without waiting for the server. UpdateTech checks the membership, so a late
    // change notice does not put a research back.
    _guildTech.Clear();
}

// DoInitProcess sends no load for a player without an alliance, so one who joins later gets his
// researches through this request.
void GuildTechSystem::OnGuildJoinInfoResponse() {
    HOTFIX(OnGuildJoinInfoResponse);
    RequestGuildTech();
}

// Called by the timer from OnTechLoadResponse. EnableDonate turns true through the passing of time
// alone, with no message to announce it, so the count has to be asked for again here.
void GuildTechSystem::OnEnableDonateTime() {
    HOTFIX(OnEnableDonateTime);
    usedEventSystem().SendEvent(RecountGuildEventCount::Generate());
}

// Messages.

void GuildTechSystem::OnTechLoadResponse(const Wire::MSG_GS2CL_GUILD_TECH_LOAD_RESPONSE& response) {
    HOTFIX(OnTechLoadResponse, response);
    // A failed load changes nothing: the earlier researches, counters and time all remain.
    if (response.nResult != EErrorCode::eEC_Success) return;
    _majorTechId = response.majorTechId;
    ReplaceCounter(_donateResourceInfo, response.donateResourceCountInfo);
    ReplaceCounter(_donateGoldInfo, response.donateGoldCountInfo);
    _enableDonateTime = Utility::Time::ServerTimeOf(response.timeEnableToDonate);
    // The response is the full list. Without the clearing, researches that it no longer names
    // would remain.
    _guildTech.Clear();
    _guildTech.AddRange(response.technologies);
    usedEventSystem().SendEvent(RecountGuildEventCount::Generate());

    TimeManager& time = *TimeManager::Instance();
    // If donating opens in 90 seconds, the recount above comes too early for it, and the timer
    // sends another after 90. If the moment has passed, the difference is zero or negative, no
    // timer is needed and the recount above is enough.
    if (const double seconds = (_enableDonateTime - time.ServerDateTime()).TotalSeconds(); seconds > 0)
        time.Schedule(float(seconds), {this, [this](std::int32_t, float) { OnEnableDonateTime(); }}, true);
}

void GuildTechSystem::OnResourceDonate(const Wire::MSG_GS2CL_GUILD_TECH_DONATE_RESOURCE_RESPONSE& response) {
    HOTFIX(OnResourceDonate, response);
    // A refusal only explains itself; the known research is left as it was.
    if (response.nResult != EErrorCode::eEC_Success) return ExplainRefusedDonation(response.nResult.As<EErrorCode>());
    UpdateTech(response.tech);
}

void GuildTechSystem::OnGoldDonate(const Wire::MSG_GS2CL_GUILD_TECH_DONATE_GOLD_RESPONSE& response) {
    HOTFIX(OnGoldDonate, response);
    if (response.nResult != EErrorCode::eEC_Success) return ExplainRefusedDonation(response.nResult.As<EErrorCode>());
    UpdateTech(response.tech);
}

void GuildTechSystem::OnResetResourceTime(
    const Wire::MSG_GS2CL_GUILD_TECH_RESET_DONATE_RESOURCE_COUNT_RESPONSE& response) {
    HOTFIX(OnResetResourceTime, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    ReplaceCounter(_donateResourceInfo, response.donateCountInfo);
    // The counter is replaced before the events go out, so that a listener who reads it on hearing
    // them finds the new one. OnResetCount comes on top of the ordinary count event and marks the
    // change as a reset.
    usedEventSystem().SendEvent(GuildTechEvent::Allocate(GuildTechEventType::OnResourceCountNotify, true));
    usedEventSystem().SendEvent(GuildTechEvent::Allocate(GuildTechEventType::OnResetCount, true));
    usedEventSystem().SendEvent(RecountGuildEventCount::Generate());
}

void GuildTechSystem::OnResetGoldTime(const Wire::MSG_GS2CL_GUILD_TECH_RESET_DONATE_GOLD_COUNT_RESPONSE& response) {
    HOTFIX(OnResetGoldTime, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    ReplaceCounter(_donateGoldInfo, response.donateCountInfo);
    usedEventSystem().SendEvent(GuildTechEvent::Allocate(GuildTechEventType::OnGoldCountNotify, true));
    // No recount of the guild events follows a change of the gold counter, neither here nor in
    // OnGoldCountNotify. The resource counter does send one.
    usedEventSystem().SendEvent(GuildTechEvent::Allocate(GuildTechEventType::OnResetCount, true));
}

void GuildTechSystem::OnUpdateTechInfo(const Wire::MSG_GS2CL_GUILD_TECH_CHANGED_NOTIFY& notify) {
    HOTFIX(OnUpdateTechInfo, notify);
    UpdateTech(notify.tech);
}

void GuildTechSystem::OnSetMajorTech(const Wire::MSG_GS2CL_GUILD_TECH_SET_MAJOR_TECH_RESPONSE& response) {
    HOTFIX(OnSetMajorTech, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    _majorTechId = response.techId;
    usedEventSystem().SendEvent(GuildTechEvent::Allocate(GuildTechEventType::OnUpdateMajorTech, true));
}

void GuildTechSystem::OnUpdateMajorTech(const Wire::MSG_GS2CL_GUILD_TECH_MAJOR_CHANGED_NOTIFY& notify) {
    HOTFIX(OnUpdateMajorTech, notify);
    _majorTechId = notify.techId;
    // The same event follows an answer to the player's own request and a notice from the server.
    // The flag tells them apart: true in OnSetMajorTech, false here.
    usedEventSystem().SendEvent(GuildTechEvent::Allocate(GuildTechEventType::OnUpdateMajorTech, false));
}

void GuildTechSystem::OnResourceCountNotify(const Wire::MSG_GS2CL_GUILD_DONATE_RESOURCE_COUNT_CHANGED_NOTIFY& notify) {
    HOTFIX(OnResourceCountNotify, notify);
    // If the counter is missing, the error is logged and the events still go out with the counter
    // known before.
    ReplaceCounter(_donateResourceInfo, notify.donateCountInfo);
    usedEventSystem().SendEvent(GuildTechEvent::Allocate(GuildTechEventType::OnResourceCountNotify, true));
    usedEventSystem().SendEvent(RecountGuildEventCount::Generate());
}

void GuildTechSystem::OnGoldCountNotify(const Wire::MSG_GS2CL_GUILD_DONATE_GOLD_COUNT_CHANGED_NOTIFY& notify) {
    HOTFIX(OnGoldCountNotify, notify);
    ReplaceCounter(_donateGoldInfo, notify.donateCountInfo);
    usedEventSystem().SendEvent(GuildTechEvent::Allocate(GuildTechEventType::OnGoldCountNotify, true));
}

void GuildTechSystem::UpdateTech(const std::shared_ptr<Wire::GuildTechInfo>& info) {
    HOTFIX(UpdateTech, info);
    // The pointer is dereferenced below, so a message without a research has to end here.
    if (!info) return Debug::LogError("A message about an alliance research names none");
    // What comes late must not give a bonus to one who has left.
    if (const auto* const guild = GetOtherSystem<GuildSystem>(); !guild || !guild->IsJoinGuild()) return;
    // The research event is sent only if Add hands back a research, whereas the recount follows in
    // either case.
    if (const auto tech = _guildTech.Add(*info)) usedEventSystem().SendEvent(GuildTechEvent::Allocate(tech));
    usedEventSystem().SendEvent(RecountGuildEventCount::Generate());
}
