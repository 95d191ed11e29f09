/*
 * Receives the server's mails and player chats, puts them in a model and tells the rest of the
 * program through events. DoInitProcess asks for two lists of ids, and each list then runs its own
 * chain: a batch request, its detail answer, the next batch, until nothing waits. Records from
 * batches, single notices and accepted mails all pass through OnReceiveMail, but a batch is
 * sorted, counted and announced only once, at its end. The chains share the model and the sent
 * texts in _messages, and whichever ends last closes the search for lost texts.
 */
#include "social/mail/MailSystem.h"

#include <limits>

#include "app/CommonNames.h"
#include "app/settings/ApplicationState.h"
#include "app/subsystems/SubsystemClasses.h"
#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/properties/PropertyManager.h"
#include "net/ConnectionInfo.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Mail.h"
#include "protocol/messages/MessageIds.h"
#include "resources/database/DataBaseManager.h"
#include "social/SocialUtility.h"
#include "social/chat/ChatEvents.h"
#include "social/mail/MailEvents.h"
#include "social/mail/MailInfo.h"
#include "ui/hints/HintManager.h"

REGISTER_SUBSYSTEM(MailSystem);

namespace {

/// Asks for the next batch. A server that has listed much that it does not have is asked more slowly.
void GoOn(MailSystem& system, int emptyBatches, std::function<void()> ask) {
    // Up to ten empty batches in a row the next request goes out at once, within this call. From
    // the eleventh on it waits 0.2 seconds first.
    constexpr int QuickBatches = 10;
    if (emptyBatches <= QuickBatches) return ask();
    // The lambda captures nothing and takes all it needs by value, so the coroutine owns its
    // copies. Captures would belong to the lambda object, which is gone once GoOn returns, while
    // the wait still runs.
    const auto askLater = [](Engine::Ref<MailSystem> self, int connection,
                             std::function<void()> ask) -> Engine::Routine {
        co_await Engine::RealSeconds(0.2);
        // During the wait the system may be destroyed or the connection replaced. A new connection
        // starts a chain of its own, so a late request from the old one must not join it.
        if (self && connection == ApplicationState::Get().connectionChanges) ask();
    };
    Engine::Runtime::Current().StartRoutine(
        askLater(&system, ApplicationState::Get().connectionChanges, std::move(ask)));
}

}  // namespace

MailSystem::MailSystem()
    : NetworkSubsystemBase(SystemId),
      _messages([this] { usedEventSystem().SendEvent(TextReturnedEvent::Allocate(), EventSystem::ForceNow); },
                "MSG_GS2CL_PLAYERCHAT_NEW_RESPONSE") {
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
    AddDependencySubsystemId(SubsystemType::ChatSystem);
}

// The marks in the model were already changed when the request went out, so a success only needs a
// fresh count. The template is defined ahead of OnAttached, whose Handle calls instantiate it.
template <class Response>
void MailSystem::RecountAfter(const Response& response) {
    if (response.nResult == EErrorCode::eEC_Success) RefreshUnreadCount();
}

void MailSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&MailSystem::OnMailShort);
    Handle(&MailSystem::OnMailDetail);
    Handle(&MailSystem::OnMailSent);
    Handle(&MailSystem::OnMailNotify);
    Handle(&MailSystem::RecountAfter<Wire::MSG_GS2CL_MAIL_READ_RESPONSE>);
    // The collect and invite answers are registered without a handler here, because CollectGroups,
    // CancelCollectGroups and InviteToGroup change the model without waiting for them.
    AddConcentratingMessage(EMsgType::MSG_GS2CL_MAIL_COLLECT_RESPONSE);
    AddConcentratingMessage(EMsgType::MSG_GS2CL_MAIL_CANCEL_COLLECT_RESPONSE);
    Handle(&MailSystem::RecountAfter<Wire::MSG_GS2CL_MAIL_DELETE_RESPONSE>);
    Handle(&MailSystem::OnChatNotify);
    Handle(&MailSystem::OnChatShort);
    Handle(&MailSystem::OnChatDetail);
    Handle(&MailSystem::OnChatSent);
    Handle(&MailSystem::RecountAfter<Wire::MSG_GS2CL_PLAYERCHAT_READ_RESPONSE>);
    AddConcentratingMessage(EMsgType::MSG_GS2CL_PLAYERCHAT_COLLECT_RESPONSE);
    AddConcentratingMessage(EMsgType::MSG_GS2CL_PLAYERCHAT_CANCEL_COLLECT_RESPONSE);
    Handle(&MailSystem::RecountAfter<Wire::MSG_GS2CL_PLAYERCHAT_DELETE_RESPONSE>);
    AddConcentratingMessage(EMsgType::MSG_GS2CL_PLAYERCHAT_GROUP_MEMBER_INVITE_RESPONSE);
    Handle(&MailSystem::OnGroupLeft);
    Handle(&MailSystem::OnMemberEnter);
    Handle(&MailSystem::OnMemberLeave);
    Handle(&MailSystem::OnPlayBack);
    ListenToEvents();
    usedPropertyManager().AddProperty(PropertyKey::MailUnreadCount, _unreadCount);
}

// Undoes what OnAttached shared with others: the listeners, which are bound to this object, and
// the published property, whose field is a member of it.
void MailSystem::OnDetached() {
    HOTFIX(OnDetached);
    usedEventSystem().UnregisterAll(this);
    usedPropertyManager().RemoveProperty(PropertyKey::MailUnreadCount);
}

void MailSystem::OnConnected() {
    HOTFIX(OnConnected);
    // Ranges, ready flags and counters describe one connection only. A range left over from the
    // last one would make a detail answer drop ids that were not asked for on this one.
    _isMailReady = _isChatReady = false;
    _askedMails = _askedChats = std::nullopt;
    _emptyMailBatches = _emptyChatBatches = 0;
    _messages.Lose();
    // The tables are prepared once in the life of this object. The flag is set before the attempt,
    // so a later connection does not try again even if the attempt failed.
    if (std::exchange(_sqliteLoaded, true)) return;
    Utility::Database::DataBaseManager::Attempt([this] {
        CreateTable();
        LoadAll();
    });
}

void MailSystem::OnDisconnected(NetSystem::DisconnectReason reason) {
    HOTFIX(OnDisconnected, reason);
    _messages.Lose();
}

// Starts both chains and reports success without waiting for the lists. Code that needs the whole
// mail box must look at IsLoaded.
bool MailSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    Load<Wire::MSG_CL2GS_MAIL_GET_SHORT_REQUEST>(false);
    Load<Wire::MSG_CL2GS_PLAYERCHAT_GET_SHORT_REQUEST>(false);
    return true;
}

void MailSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

std::string MailSystem::PlayerName() {
    HOTFIX(PlayerName);
    const auto* const player = GetOtherSystem<PlayerSystem>();
    return player ? player->PlayerName().Value() : std::string();
}

std::string MailSystem::GuildShortName() {
    HOTFIX(GuildShortName);
    return SocialUtility::GuildShortNameOf(*this);
}

// Takes the whole count from the model instead of adding or subtracting, so extra calls do no
// harm.
void MailSystem::RefreshUnreadCount() {
    HOTFIX(RefreshUnreadCount);
    _unreadCount.SetValue(_mailModel.GetUnreadCount());
}

// Loading.

void MailSystem::OnMailShort(const Wire::MSG_GS2CL_MAIL_GET_SHORT_RESPONSE& response) {
    HOTFIX(OnMailShort, response);
    // With no list there are no batches to look through, so the search for lost texts ends here
    // and the chain stops.
    if (response.nResult != EErrorCode::eEC_Success) return _messages.EndSearch();
    _mailModel.AddMails(response.mailIds);
    usedEventSystem().SendEvent(MailReconnectEvent::Allocate());
    RequestMailBatch();
}

void MailSystem::OnChatShort(const Wire::MSG_GS2CL_PLAYERCHAT_GET_SHORT_RESPONSE& response) {
    HOTFIX(OnChatShort, response);
    if (response.nResult != EErrorCode::eEC_Success) return _messages.EndSearch();
    _mailModel.AddMails(response.groups, response.playerChatIds);
    usedEventSystem().SendEvent(MailReconnectEvent::Allocate());
    RequestChatBatch();
}

void MailSystem::RequestMailBatch() {
    HOTFIX(RequestMailBatch);
    IdRange range;
    // A false result means that no id waits any more. The flag must be set before EndLoading,
    // which reads it through IsLoaded.
    _isMailReady = !_mailModel.GetWaitingMailID(s_GET_MAIL_COUNT, range.min, range.max);
    if (_isMailReady) return EndLoading(_askedMails);
    // Kept because OnMailDetail needs to know which ids were asked for, to tell what did not come.
    _askedMails = range;
    const auto request = std::make_shared<Wire::MSG_CL2GS_MAIL_GET_DETAIL_REQUEST>();
    request->minMailId = range.min;
    request->maxMailId = range.max;
    Load(request, false);
}

void MailSystem::RequestChatBatch() {
    HOTFIX(RequestChatBatch);
    IdRange range;
    _isChatReady = !_mailModel.GetWaitingChatID(s_GET_MAIL_COUNT, range.min, range.max);
    if (_isChatReady) return EndLoading(_askedChats);
    _askedChats = range;
    const auto request = std::make_shared<Wire::MSG_CL2GS_PLAYERCHAT_GET_DETAIL_REQUEST>();
    request->minPlayerChatId = range.min;
    request->maxPlayerChatId = range.max;
    Load(request, false);
}

void MailSystem::EndLoading(std::optional<IdRange>& asked) {
    asked.reset();
    // If the mails finish while chats still wait, only their range is cleared. When the chats
    // finish too, both flags are true and the search ends.
    if (IsLoaded()) _messages.EndSearch();
}

/// What has not come would be asked for without end. After many batches that bring nothing, all that is left would be
/// asked for in vain too.
std::uint64_t MailSystem::LastToGiveUp(const IdRange& asked, const auto& records, int& emptyBatches) {
    constexpr int MostEmptyBatches = 50;
    // Counts only batches without a record in a row: after 9 empty ones a batch with a single
    // record sets the count back to 0.
    emptyBatches = records.empty() ? emptyBatches + 1 : 0;
    // For an asked range of 101 to 120, the first 49 empty batches in a row give 120 as the end.
    // The fiftieth gives the largest 64-bit number, so everything from 101 upward is given up.
    return emptyBatches < MostEmptyBatches ? asked.max : std::numeric_limits<std::uint64_t>::max();
}

MailInfo MailSystem::InfoOf(const auto& record) {
    return {PlayerName(), record, ConnectionInfo().PlayerId};
}

void MailSystem::OnMailDetail(const Wire::MSG_GS2CL_MAIL_GET_DETAIL_RESPONSE& response) {
    HOTFIX(OnMailDetail, response);
    if (response.nResult != EErrorCode::eEC_Success) return _messages.EndSearch();
    // Chat records among the mails are skipped, yet they still make the batch count as not empty.
    for (const auto& mail : response.mails)
        if (const MailInfo info = InfoOf(*mail); !info.Data->IsChat()) OnReceiveMail(info, Arrival::InBatch);
    // The records are stored first, and only then is the asked range cleared of what still waits.
    // Without a remembered range there is nothing to clear.
    if (_askedMails)
        _mailModel.DropWaitingMails(_askedMails->min, LastToGiveUp(*_askedMails, response.mails, _emptyMailBatches));
    // Runs before EndBatch, so that after the last batch the ready flag is already set when
    // listeners hear the event. It also follows the loop above, so the search for lost texts does
    // not end before this batch was looked through.
    GoOn(*this, _emptyMailBatches, [this] { RequestMailBatch(); });
    EndBatch();
}

void MailSystem::OnChatDetail(const Wire::MSG_GS2CL_PLAYERCHAT_GET_DETAIL_RESPONSE& response) {
    HOTFIX(OnChatDetail, response);
    if (response.nResult != EErrorCode::eEC_Success) return _messages.EndSearch();
    for (const auto& chat : response.playerChats)
        if (const MailInfo info = InfoOf(*chat); info.Data->IsChat()) OnReceiveMail(info, Arrival::InBatch);
    if (_askedChats)
        _mailModel.DropWaitingChats(_askedChats->min,
                                    LastToGiveUp(*_askedChats, response.playerChats, _emptyChatBatches));
    // Chats have a counter of their own, so a run of empty chat batches does not slow the mails.
    GoOn(*this, _emptyChatBatches, [this] { RequestChatBatch(); });
    EndBatch();
}

// Does once for the whole batch what OnReceiveMail does after each single record.
void MailSystem::EndBatch() {
    HOTFIX(EndBatch);
    _mailModel.SortMail();
    RefreshUnreadCount();
    usedEventSystem().SendEvent(MailReconnectEvent::Allocate());
}

// New records.

void MailSystem::OnReceiveMail(const MailInfo& info, Arrival arrival) {
    HOTFIX(OnReceiveMail, info, arrival);
    const EMailType type = info.Data->Type;
    // Only a report that arrives by itself raises the hint, otherwise each login would raise one
    // for every old report in the batches.
    if (arrival == Arrival::Single && MailData::GetMainType(type) == MainSystemMailType::BattleReport &&
        type != EMailType::eMailType_NPCBattleReport)
        HintManager::PushHintMessage("{Message_100115}");
    const Group group = _mailModel.AddMail(info, true);
    if (!group) return;
    // A record of the player's own shows that the server has the text, so it is matched against
    // the texts that were sent.
    if (info.Data->Self) FindMessage(group, info.Data->Content);
    // A collected thread takes its new record along: CollectGroups marks it and tells the server.
    // The event is sent here, since CollectGroups only reports whether something changed.
    if (group->Collect()) {
        CollectGroups({group});
        usedEventSystem().SendEvent(MailCollectNotifyEvent::Allocate());
    }
    if (arrival == Arrival::InBatch) return;
    _mailModel.SortMail();
    RefreshUnreadCount();
    usedEventSystem().SendEvent(MailNotifyEvent::Allocate(group));
}

void MailSystem::FindMessage(const Group& group, const std::string& message) {
    HOTFIX(FindMessage, group, message);
    if (_messages.Find(group->Place(), message) || group->MailType != EMailType::eMailType_Group) return;
    const MailGroupInfo founded("", "", group->MailType, 0, group->PlayerNames);
    if (_messages.Find(founded.Place(), message)) AnnounceNewGroup(group, founded.Place());
}

void MailSystem::AnnounceNewGroup(const Group& group, const std::string& place) {
    HOTFIX(AnnounceNewGroup, group, place);
    // The exchange leaves an empty draft behind, so the text does not stand in two places. The
    // right side is evaluated first, so no reference from the other lookup is held meanwhile. The
    // event follows, and listeners find the draft already moved.
    DraftFor(*group) = std::exchange(_messages.DraftFor(place), {});
    usedEventSystem().SendEvent(MailNewGroupEvent::Allocate(group, place));
}

void MailSystem::OnMailNotify(const Wire::MSG_GS2CL_MAIL_NEW_NOTIFY& notify) {
    HOTFIX(OnMailNotify, notify);
    if (notify.nResult != EErrorCode::eEC_Success) return;
    // The thread goes in before its mail, so that the model knows it when the mail is added.
    if (notify.group) _mailModel.AddGroup(*notify.group);
    if (!notify.mail) return Debug::LogWarning("A notice lacks its mail");
    OnReceiveMail(InfoOf(*notify.mail), Arrival::Single);
}

void MailSystem::OnChatNotify(const Wire::MSG_GS2CL_PLAYERCHAT_NEW_NOTIFY& notify) {
    HOTFIX(OnChatNotify, notify);
    // Must come before AddGroup, which could bring back the thread that LeaveGroup has just
    // dropped.
    if (_leaving && notify.playerChat && notify.playerChat->u64GroupId == _groupLeft) return;
    if (notify.group) _mailModel.AddGroup(*notify.group);
    if (!notify.playerChat) return Debug::LogWarning("A notice lacks the message of its thread");
    OnReceiveMail(InfoOf(*notify.playerChat), Arrival::Single);
}

void MailSystem::OnMailSent(const Wire::MSG_GS2CL_MAIL_NEW_RESPONSE& response) {
    HOTFIX(OnMailSent, response);
    const bool isAccepted = response.nResult == EErrorCode::eEC_Success;
    // An accepted mail can come without an id. Then no record is stored, but the sent text still
    // gets its answer below.
    if (isAccepted && response.mail && response.mail->u64MailId.Specified())
        OnReceiveMail(InfoOf(*response.mail), Arrival::Single);
    _messages.Answer(isAccepted);
}

void MailSystem::OnChatSent(const Wire::MSG_GS2CL_PLAYERCHAT_NEW_RESPONSE& response) {
    HOTFIX(OnChatSent, response);
    // Answer also gives the place the text was sent from, which is needed below to move the draft
    // to the new thread.
    const std::string place = _messages.Answer(response.nResult == EErrorCode::eEC_Success);
    _founding.End();
    if (response.nResult != EErrorCode::eEC_Success || !response.group) return;
    const std::string id = std::to_string(response.group->u64GroupId.Value());
    // A notice can bring the new thread before this answer does. It is then known already and is
    // not announced a second time.
    if (_mailModel.GetMailGroupInfo(EMailType::eMailType_Group, id)) return;
    if (const Group group = _mailModel.AddGroup(*response.group)) AnnounceNewGroup(group, place);
}

// The members of group threads.

void MailSystem::OnMemberEnter(const Wire::MSG_GS2CL_PLAYERCHAT_GROUP_MEMBER_ENTER_NOTIFY& notify) {
    HOTFIX(OnMemberEnter, notify);
    if (notify.nResult != EErrorCode::eEC_Success) return;
    const std::string id = std::to_string(notify.u64GroupId.Value());
    Group group = _mailModel.GetMailGroupInfo(EMailType::eMailType_Group, id);
    // Someone may enter a thread that the model lacks. A bare one is made with just the id, marked
    // as hearsay, and the names from the notice fill it.
    if (!group) {
        group = std::make_shared<MailGroupInfo>(id, "", EMailType::eMailType_Group, 0, Names());
        group->IsHearsay = true;
        _mailModel.AddGroup(group);
    }
    for (const std::string& name : notify.strEnterNames) group->AddMember(name);
    AnnounceMembers(*group);
}

void MailSystem::OnMemberLeave(const Wire::MSG_GS2CL_PLAYERCHAT_GROUP_MEMBER_LEAVE_NOTIFY& notify) {
    HOTFIX(OnMemberLeave, notify);
    if (notify.nResult != EErrorCode::eEC_Success) return;
    const std::string id = std::to_string(notify.u64GroupId.Value());
    const Group group = _mailModel.GetMailGroupInfo(EMailType::eMailType_Group, id);
    // Unlike an entry, a departure creates no thread.
    if (!group) return;
    group->RemoveMember(notify.strLeaveName);
    AnnounceMembers(*group);
}

void MailSystem::OnGroupLeft(const Wire::MSG_GS2CL_PLAYERCHAT_GROUP_MEMBER_LEAVE_RESPONSE& response) {
    HOTFIX(OnGroupLeft, response);
    // Ends the filter in OnChatNotify whatever the result was, since the thread was dropped when
    // the request was made.
    _leaving.End();
}

void MailSystem::AnnounceMembers(const MailGroupInfo& group) {
    HOTFIX(AnnounceMembers, group);
    SaveMailGroup(group);
    usedEventSystem().SendEvent(MailGroupMemberEvent::Allocate(group.ID));
}

// Replays.

void MailSystem::BattlePlayBack(std::int64_t battleID, PlayBackCallback callback) {
    HOTFIX(BattlePlayBack, battleID, callback);
    // Stored before the request goes out, so that it is in place whenever the answer comes.
    _onPlayBackResponse = std::move(callback);
    const auto request = std::make_shared<Wire::MSG_CL2GS_BATTLE_PLAYBACK_REQUEST>();
    request->n64BattleId = battleID;
    SendAndShowLoadingMask(request);
}

void MailSystem::OnPlayBack(const Wire::MSG_GS2CL_BATTLE_PLAYBACK_RESPONSE& response) {
    HOTFIX(OnPlayBack, response);
    // A copy, since it may ask for the next replay.
    const PlayBackCallback callback = _onPlayBackResponse;
    if (response.nResult == EErrorCode::eEC_Success && callback) callback(response);
}
