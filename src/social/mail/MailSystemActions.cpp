// What windows and developers ask of the mail subsystem.

#include <algorithm>

#include "alliance/GuildChangeEvents.h"
#include "app/CommonNames.h"
#include "battle/units/records/Simulator.h"
#include "core/text/ParseInteger.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "net/ConnectionInfo.h"
#include "protocol/messages/Mail.h"
#include "services/input/LocalPmCmdEvent.h"
#include "social/SocialUtility.h"
#include "social/mail/MailEvents.h"
#include "social/mail/MailSystem.h"
#include "ui/hints/HintManager.h"

namespace {

using SocialUtility::SystemSenderId;

/// Throws std::invalid_argument, which the bus logs.
template <class Number>
Number ReadNumber(const std::string& text) {
    const auto number = Core::ParseInteger<Number>(text);
    // Callers read their numbers before they send, so text such as "abc" stops the action with no
    // request on its way.
    if (!number) throw std::invalid_argument("\"" + text + "\" is no number");
    return *number;
}

// Fills in only what all mails share. Receivers, sender, guild and group are left for the caller
// to set as the type needs them.
std::shared_ptr<Wire::MSG_CL2GS_MAIL_NEW_REQUEST> NewMail(EMailType type, const std::string& text) {
    auto request = std::make_shared<Wire::MSG_CL2GS_MAIL_NEW_REQUEST>();
    request->mail = std::make_shared<Wire::MailContent>();
    request->mail->nMailType = type;
    request->mail->strTitle = "";
    request->mail->strContent = text;
    return request;
}

/// A developer's, from a sender whose id is his name too.
std::shared_ptr<Wire::MSG_CL2GS_MAIL_NEW_REQUEST> NewMailFrom(std::uint64_t senderId, const std::string& receiver,
                                                              EMailType type, const std::string& text) {
    auto request = NewMail(type, text);
    request->u64ReceiverNames = {receiver};
    request->mail->u64SenderId = senderId;
    // A sender id of 42 gives the name "42".
    request->mail->strSenderName = std::to_string(senderId);
    return request;
}

// The counterpart of NewMail for threads between players. The caller still has to add the
// receivers, and the group id or reply id.
std::shared_ptr<Wire::MSG_CL2GS_PLAYERCHAT_NEW_REQUEST> NewThreadMessage(EMailType type, std::uint64_t senderId,
                                                                         const std::string& senderName,
                                                                         const std::string& text) {
    auto request = std::make_shared<Wire::MSG_CL2GS_PLAYERCHAT_NEW_REQUEST>();
    request->playerChat = std::make_shared<Wire::PlayerChatContent>();
    request->playerChat->nPlayerChatType = type;
    request->playerChat->u64SenderId = senderId;
    request->playerChat->strSenderName = senderName;
    request->playerChat->strContent = text;
    return request;
}

/// Also of a record that the server does not know.
bool HasMail(const MailGroupInfo& group, bool MailData::*mark, bool wanted) {
    // The member pointer picks the mark, Read or Collect, so one function serves both. An empty
    // thread gives false for either wanted value.
    return std::ranges::any_of(group.MailList(), [=](const auto& mail) { return (*mail).*mark == wanted; });
}

}  // namespace

// Lets a short lambda unpack the event and call the method with plain arguments. The listener is
// bound to this object, so UnregisterAll in OnDetached removes it too.
template <class Event, class Handler>
void MailSystem::On(Handler handler) {
    usedEventSystem().RegisterListenerWithObject<Event>(handler, this);
}

void MailSystem::ListenToEvents() {
    HOTFIX(ListenToEvents);
    EventSystem& bus = usedEventSystem();
    // Each word here has its branch in OnLocalPmCommand. A new command needs both, as the bus
    // delivers only the tags registered here.
    for (const char* const word : {"logbattle", "sendmail", "creategroup", "sendsystemmail", "battlereportid"})
        bus.RegisterListenerWithTagAndObject(&MailSystem::OnLocalPmCommand, this, std::string(word));

    // ReadGroups does not refresh the count itself. It sends this event, and the refresh follows
    // from here, as it does when others send it.
    bus.RegisterListenerWithObject<MailReadNotifyEvent>(&MailSystem::RefreshUnreadCount, this);
    On<MailReadGroupListEvent>([this](auto& event) { ReadGroups(event.GroupInfoList); });
    On<MailReadGroupEvent>([this](auto& event) { ReadGroups({event.MailGroup}); });
    On<MailCollectGroupListEvent>([this](auto& event) {
        // Collecting what was collected already changes nothing and so sends no event.
        // OnReceiveMail calls CollectGroups too, but sends the event itself.
        if (CollectGroups(event.GroupInfoList)) usedEventSystem().SendEvent(MailCollectNotifyEvent::Allocate());
    });
    On<MailCancelCollectGroupEvent>([this](auto& event) { CancelCollectGroups(event.GroupInfoList); });
    On<MailDeleteGroupListEvent>([this](auto& event) { DeleteGroups(event.GroupInfoList); });
    On<MailDeleteEvent>([this](auto& event) { DeleteMail(event.Data); });
    On<MailInviteGroupEvent>([this](auto& event) { InviteToGroup(event.GroupID, event.PlayerNames); });
    On<MailLeaveGroupEvent>([this](auto& event) { LeaveGroup(event.GroupID); });
    On<MailSendMessageEvent>([this](auto& event) { SendMessage(event.GroupInfo, event.Message); });
    bus.RegisterListenerWithObject<LevelGuildEvent>(&MailSystem::OnLeaveGuild, this);
}

template <class MailRequest, class ChatRequest>
void MailSystem::SendIds(const IdsByKind& ids) {
    // A thread holds either mails or chats, but a selection can mix both. Mails 5 and 6 with chat
    // 9 make two requests, and mails alone make one.
    if (!ids.mails.empty()) {
        const auto request = std::make_shared<MailRequest>();
        request->u64MailIds = ids.mails;
        Send(request, {}, false);
    }
    if (!ids.chats.empty()) {
        const auto request = std::make_shared<ChatRequest>();
        request->u64PlayerChatIds = ids.chats;
        Send(request, {}, false);
    }
}

void MailSystem::ReadGroups(const Groups& groups) {
    HOTFIX(ReadGroups, groups);
    IdsByKind ids;
    bool isChanged = false;
    for (const Group& group : groups) {
        if (!group) continue;
        // Asked before ReadAll, which would leave nothing unread to find. It is kept apart from
        // the ids because records unknown to the server change the display as well, though no
        // request goes out for them.
        isChanged |= HasMail(*group, &MailData::Read, false);
        // The ids have to be gathered while the records are still unread. After ReadAll this list
        // would be empty and the server would not hear of the change.
        group->GetUnreadMailList(ids.Of(group->IsChat()));
        group->ReadAll();
    }
    SendIds<Wire::MSG_CL2GS_MAIL_READ_REQUEST, Wire::MSG_CL2GS_PLAYERCHAT_READ_REQUEST>(ids);
    if (isChanged) usedEventSystem().SendEvent(MailReadNotifyEvent::Allocate());
}

bool MailSystem::CollectGroups(const Groups& groups) {
    HOTFIX(CollectGroups, groups);
    IdsByKind ids;
    bool isChanged = false;
    for (const Group& group : groups) {
        if (!group) continue;
        isChanged |= HasMail(*group, &MailData::Collect, false);
        // As with reading, the ids are taken before the marks change. Several threads add to the
        // same two lists, so the whole selection needs at most one request of each kind.
        group->GetUncollectMailList(ids.Of(group->IsChat()));
        group->CollectAll();
    }
    SendIds<Wire::MSG_CL2GS_MAIL_COLLECT_REQUEST, Wire::MSG_CL2GS_PLAYERCHAT_COLLECT_REQUEST>(ids);
    // The caller decides about the event, since only one of the two callers makes it depend on
    // this result.
    return isChanged;
}

void MailSystem::CancelCollectGroups(const Groups& groups) {
    HOTFIX(CancelCollectGroups, groups);
    IdsByKind ids;
    bool isChanged = false;
    for (const Group& group : groups) {
        if (!group) continue;
        // The mirror image of CollectGroups: here a record that is still collected counts as a
        // change, and the collected ids are gathered before the marks go.
        isChanged |= HasMail(*group, &MailData::Collect, true);
        group->GetCollectMailList(ids.Of(group->IsChat()));
        group->CancelCollectAll();
    }
    SendIds<Wire::MSG_CL2GS_MAIL_CANCEL_COLLECT_REQUEST, Wire::MSG_CL2GS_PLAYERCHAT_CANCEL_COLLECT_REQUEST>(ids);
    if (isChanged) usedEventSystem().SendEvent(MailCollectNotifyEvent::Allocate());
}

void MailSystem::DeleteGroups(const Groups& groups) {
    HOTFIX(DeleteGroups, groups);
    IdsByKind ids;
    bool isChanged = false;
    for (const Group& group : groups) {
        // Collected threads are protected: they stay even when the selection includes them, until
        // the collection is cancelled.
        if (!group || group->Collect()) continue;
        isChanged |= !group->MailList().empty();
        // Gathered before the thread leaves the model, for the request as well as for the rows in
        // the tables.
        group->GetMailList(ids.Of(group->IsChat()));
        _mailModel.DeleteGroup(group);
    }
    SendIds<Wire::MSG_CL2GS_MAIL_DELETE_REQUEST, Wire::MSG_CL2GS_PLAYERCHAT_DELETE_REQUEST>(ids);
    DeleteMailDatas(ids.mails);
    DeleteMailDatas(ids.chats);
    // Done even when no thread was removed, which is harmless because the count is taken afresh.
    RefreshUnreadCount();
    if (isChanged) usedEventSystem().SendEvent(MailDeleteNotifyEvent::Allocate());
}

void MailSystem::DeleteMail(const std::shared_ptr<MailData>& data) {
    HOTFIX(DeleteMail, data);
    if (!data) return;
    _mailModel.DeleteSystemMail(*data);
    // A local record is gone once the model has dropped it. Only others need a request and the
    // removal of their row.
    if (!data->IsLocal) {
        IdsByKind ids;
        ids.Of(data->IsChat()) = {data->ID};
        SendIds<Wire::MSG_CL2GS_MAIL_DELETE_REQUEST, Wire::MSG_CL2GS_PLAYERCHAT_DELETE_REQUEST>(ids);
        DeleteMailData(data->ID);
    }
    RefreshUnreadCount();
    usedEventSystem().SendEvent(MailDeleteNotifyEvent::Allocate());
}

void MailSystem::InviteToGroup(const std::string& groupID, const Names& names) {
    HOTFIX(InviteToGroup, groupID, names);
    // A thread without an id has not been founded on the server, so there is nothing to invite
    // anyone to.
    if (groupID.empty()) return;
    const auto request = std::make_shared<Wire::MSG_CL2GS_PLAYERCHAT_GROUP_MEMBER_INVITE_REQUEST>();
    request->strInviteNames = names;
    request->u64GroupId = ReadNumber<std::uint64_t>(groupID);
    SendAndShowLoadingMask(request);
    const Group group = _mailModel.GetMailGroupInfo(EMailType::eMailType_Group, groupID);
    if (!group) return;
    // The members appear at once, without waiting for the server's answer, and AnnounceMembers
    // then saves and reports them.
    for (const std::string& name : names) group->AddMember(name);
    AnnounceMembers(*group);
}

void MailSystem::LeaveGroup(const std::string& groupID) {
    HOTFIX(LeaveGroup, groupID);
    if (groupID.empty()) return;  // the server does not know it yet
    const auto request = std::make_shared<Wire::MSG_CL2GS_PLAYERCHAT_GROUP_MEMBER_LEAVE_REQUEST>();
    // The number is read first, so a bad id throws before anything changes. The id is also in
    // place before the mark begins, because OnChatNotify compares against it as soon as the mark
    // is set.
    request->u64GroupId = _groupLeft = ReadNumber<std::uint64_t>(groupID);
    _leaving.Begin();
    SendAndShowLoadingMask(request);
    const Group group = _mailModel.GetMailGroupInfo(EMailType::eMailType_Group, groupID);
    if (!group) return;
    // The thread disappears from the model right away. The local handle still holds it, so
    // AnnounceMembers can save it and report its id afterwards.
    DropThread(group);
    AnnounceMembers(*group);
}

void MailSystem::OnLeaveGuild() {
    HOTFIX(OnLeaveGuild);
    // The guild thread is looked up by its type with an empty id, as the id is not at hand here.
    const Group group = _mailModel.GetMailGroupInfo(EMailType::eMailType_Guild, {});
    if (!group) return;
    DropThread(group);
    SaveMailGroup(*group);
}

void MailSystem::DropThread(const Group& group) {
    HOTFIX(DropThread, group);
    _mailModel.DeleteGroup(group);
    // The handle outlives the removal, so its unread records can still be asked for. A thread that
    // was fully read does not affect the count.
    if (group->UnreadCount() > 0) RefreshUnreadCount();
    usedEventSystem().SendEvent(MailDeleteNotifyEvent::Allocate());
}

void MailSystem::SendMessage(const Group& group, const std::string& message) {
    HOTFIX(SendMessage, group, message);
    if (!group) return;
    std::shared_ptr<Protocol::Object> request;
    // At most one of the three types matches. For any other type the request stays null, and the
    // text is given back like one that was refused.
    if (group->MailType == EMailType::eMailType_Guild) request = GuildMail(*group, message);
    if (group->MailType == EMailType::eMailType_Group) request = GroupMessage(*group, message);
    if (group->MailType == EMailType::eMailType_Player) request = PrivateMessage(*group, message);
    // The text returns to the place it was written in, so the player does not lose it when nothing
    // is sent.
    if (!request) return _messages.GiveBack(group->Place(), message);
    SendAndShowLoadingMask(request);
    // Noted under the thread's place, so that Answer, or FindMessage when the record itself
    // arrives, can settle it later.
    _messages.Send(group->Place(), message);
}

std::shared_ptr<Protocol::Object> MailSystem::GuildMail(const MailGroupInfo& group, const std::string& message) {
    HOTFIX(GuildMail, group, message);
    if (!SocialUtility::IsInGuild(*this)) {
        HintManager::PushHintMessage("{UI_Guild_GuildManagerUI_2}");
        return nullptr;
    }
    // Guild talk travels as a mail and not as a chat message, so its answer arrives in OnMailSent.
    const auto request = NewMail(EMailType::eMailType_Guild, message);
    // For a guild thread the thread's id is the guild's id.
    request->u64GuildId = ReadNumber<std::uint64_t>(group.ID);
    return request;
}

std::shared_ptr<Protocol::Object> MailSystem::GroupMessage(const MailGroupInfo& group, const std::string& message) {
    HOTFIX(GroupMessage, group, message);
    const auto request = NewThreadMessage(EMailType::eMailType_Group, SystemSenderId, PlayerName(), message);
    // A thread whose members are not known sends an empty list.
    request->u64ReceiverNames = group.PlayerNames.value_or(Names());
    // An empty id means that this message founds the group. It goes out with group id 0, and
    // OnChatSent receives the group with its real id and ends the mark begun here.
    if (group.ID.empty()) {
        _founding.Begin();
        request->nGroupType = 1;
        request->u64GuildId = std::uint64_t(SocialUtility::GuildIdOf(*this));
        request->playerChat->u64GroupId = 0;
    } else {
        request->playerChat->strSenderGShortName = GuildShortName();
        request->playerChat->u64GroupId = ReadNumber<std::uint64_t>(group.ID);
    }
    return request;
}

std::shared_ptr<Protocol::Object> MailSystem::PrivateMessage(const MailGroupInfo& group, const std::string& message) {
    HOTFIX(PrivateMessage, group, message);
    const auto request =
        NewThreadMessage(EMailType::eMailType_Player, ConnectionInfo().PlayerId, PlayerName(), message);
    // A private thread is named after the other player, so its name serves as the receiver.
    request->u64ReceiverNames = {group.Name};
    request->playerChat->strSenderGShortName = GuildShortName();
    // For private threads the GuildID field supplies the id that is replied to.
    request->playerChat->u64ReplyId = group.GuildID;
    request->playerChat->strReceiverName = group.Name;
    return request;
}

void MailSystem::OnLocalPmCommand(const LocalPmCmdEvent& event) {
    HOTFIX(OnLocalPmCommand, event);
    const std::string& command = event.cmdKey;
    const std::vector<std::string>& words = event.paramList;
    // This command and the next are handled before the word count is checked, because they need
    // fewer than three words.
    if (command == "battlereportid") usedEventSystem().SendEvent(BattleReportIDEvent::Allocate());
    // The word "0" turns the log off and any other number turns it on.
    if (command == "logbattle") GameLogic::Simulator::LOG_BATTLE = ReadNumber<int>(words.empty() ? "" : words[0]) != 0;
    // The remaining commands read three words, so shorter input is ignored before any index is
    // used.
    if (words.size() < 3) return;
    if (command == "sendmail") {
        // The words are the sender's id, the receiver's name and the text.
        const auto senderId = ReadNumber<std::uint64_t>(words[0]);
        SendAndShowLoadingMask(NewMailFrom(senderId, words[1], EMailType::eMailType_Player, words[2]));
    } else if (command == "sendsystemmail") {
        // Here the words are the receiver's name, the number of the mail type and the text. The
        // sender is fixed.
        SendAndShowLoadingMask(NewMailFrom(SystemSenderId, words[0], EMailType(ReadNumber<int>(words[1])), words[2]));
    } else if (command == "creategroup") {
        const auto request = NewMail(EMailType::eMailType_Group, words[2]);
        request->nGroupType = EMailType::eMailType_Group;
        request->u64GuildId = std::uint64_t(SocialUtility::GuildIdOf(*this));
        // The first two words are the members and the third is the text. The first member also
        // lends his name to the sender.
        request->u64ReceiverNames = {words[0], words[1]};
        request->mail->u64SenderId = SystemSenderId;
        request->mail->strSenderName = words[0];
        request->mail->u64GroupId = 0;
        SendAndShowLoadingMask(request);
    }
}
