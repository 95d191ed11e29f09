// Mail boxes, and the private and group threads between players. A sender is always who asks, whoever he claims to be.

#include "protocol/messages/Alliance.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Records.h"
#include "social/mail/MailGroupInfo.h"
#include "tables/base/PowerTowerSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/social/Mail.h"
#include "tools/standin/rules/social/Replays.h"
#include "tools/standin/rules/social/Writing.h"
#include "tools/standin/rules/world/Target.h"

namespace Standin {

namespace {

/// The groups that a player is in, by their ids alone: members may change their names.
using OwnGroups = Wire::MSG_GS2CL_PLAYERCHAT_GET_SHORT_RESPONSE;
using ReceiverNames = std::vector<std::string>;

// Both kinds of records are read, collected and deleted alike.

std::uint64_t IdInBox(const Wire::MailContent& mail) {
    // The two overloads hide that the records name their ids differently, which lets CopyRange and
    // ChangeBox work on either box.
    return mail.u64MailId;
}
std::uint64_t IdInBox(const Wire::PlayerChatContent& message) {
    return message.u64PlayerChatId;
}

// Both ends belong to the range: of the ids 1'000'001 to 1'000'003, asking for 1'000'002 to
// 1'000'003 gives two records. A lowest id above the highest gives none. The records are shared
// with the box, not copied, and keep its order.
void CopyRange(const auto& box, std::uint64_t lowest, std::uint64_t highest, auto& to) {
    for (const auto& record : box)
        if (IdInBox(*record) >= lowest && IdInBox(*record) <= highest) to.push_back(record);
}

enum class BoxChange { Read, Collect, CancelCollect, Delete };

/// A client may still show what a full box has lost, so unknown ids are passed over.
void ChangeBox(Player& player, auto& box, const std::vector<std::uint64_t>& ids, BoxChange change) {
    // As a set, an id that is named twice counts once, and each record needs just one lookup.
    const std::set meant(ids.begin(), ids.end());
    for (const auto& record : box) {
        if (!meant.contains(IdInBox(*record))) continue;
        // Reading a record again replaces the earlier time.
        if (change == BoxChange::Read) record->n32ReadOffsetTime = player.Now();
        if (change == BoxChange::Collect) record->nCollect = 1;
        if (change == BoxChange::CancelCollect) record->nCollect = 0;
    }
    // Erasing waits until the loop is over, since removing elements inside it would invalidate its
    // iterators.
    if (change == BoxChange::Delete)
        std::erase_if(box, [&](const auto& record) { return meant.contains(IdInBox(*record)); });
}

// The change is a template argument because each instance is registered as a plain handler, which
// has no room for a further parameter. The fields of the request choose the box at compile time:
// one with u64MailIds means mails, any other means thread messages. The answer is success even
// when no id was found.
template <class Request, class Response, BoxChange Change>
EErrorCode ChangeRecords(Player& player, const Request& request, Response&) {
    if constexpr (requires { request.u64MailIds; })
        ChangeBox(player, player.Kept<MailBox>().mails, request.u64MailIds, Change);
    else
        ChangeBox(player, player.Kept<ThreadMessages>().playerChats, request.u64PlayerChatIds, Change);
    return EErrorCode::eEC_Success;
}

// Threads.

bool IsInGroup(Player& player, std::uint64_t groupId) {
    // Membership is kept with the players alone, so this list is what decides whether somebody is
    // in a group.
    return std::ranges::any_of(player.Kept<OwnGroups>().groups,
                               [groupId](const auto& group) { return group->u64GroupId == groupId; });
}

// There is no list of members to look up, so every player of the server is asked. Call it again
// after somebody enters or leaves, since the result does not follow such changes.
std::vector<Player*> MembersOfGroup(Server& server, std::uint64_t groupId) {
    std::vector<Player*> members;
    for (auto& [id, player] : server.Players())
        if (IsInGroup(player, groupId)) members.push_back(&player);
    return members;
}

// The names are gathered anew on each call, so a renamed member appears under his present name. A
// group that nobody is in gives a description without names.
std::shared_ptr<Wire::PlayerChatGroup> DescribeGroup(Server& server, std::uint64_t groupId) {
    auto group = std::make_shared<Wire::PlayerChatGroup>();
    group->u64GroupId = groupId;
    group->nGroupType = EMailType::eMailType_Group;
    for (Player* const member : MembersOfGroup(server, groupId))
        group->strPlayerNames.push_back(ProfileOf(*member).Name);
    return group;
}

/// Empty when there are no names, or one that nobody has.
std::vector<Player*> ReceiversNamed(Player& sender, const ReceiverNames& names) {
    // It is all or nothing: emplace_back returns the pointer just added, and a null one discards
    // those found before it. Two known names and an unknown one thus give an empty list. A name
    // given twice stays in twice.
    std::vector<Player*> receivers;
    for (const std::string& name : names)
        if (!receivers.emplace_back(FindByName(sender, name))) return {};
    return receivers;
}

/// False when he is in it already.
bool EnterGroup(Player& player, std::uint64_t groupId) {
    // Keeps each group at most once in a player's list. InviteIntoGroup also relies on the result
    // to announce only those who are new.
    if (IsInGroup(player, groupId)) return false;
    AddTo(player.Kept<OwnGroups>().groups).u64GroupId = groupId;
    player.GetServer().NoteChanged(player);
    return true;
}

// Id, name, alliance tag and portrait are taken from the sender's own records, not from the
// request. They are fixed at this moment, so a message keeps the name he had when he wrote it.
Wire::PlayerChatContent ThreadMessageFrom(Player& sender, EMailType type, const std::string& text) {
    Wire::PlayerChatContent message;
    message.nPlayerChatType = type;
    message.u64SenderId = sender.Id();
    message.strSenderName = ProfileOf(sender).Name;
    message.strSenderGShortName = AllianceTagOf(sender);
    message.strContent = text;
    AddPortrait(message, sender);
    return message;
}

// Each member gets a record of his own, and so does the sender while he is in the group.
// Membership of the sender is not checked here: callers do that, and QuitGroup needs to send for
// somebody who has just left.
void SendToGroup(Player& sender, std::uint64_t groupId, EMailType type, const std::string& text) {
    Wire::PlayerChatContent message = ThreadMessageFrom(sender, type, text);
    message.u64GroupId = groupId;
    const auto group = DescribeGroup(sender.GetServer(), groupId);
    // Whoever ignores the sender is passed over without a word, but is still named in the group.
    for (Player* const member : MembersOfGroup(sender.GetServer(), groupId))
        if (!Ignores(*member, sender.Id())) SendThreadMessage(*member, message, group);
}

/// The sender hears of a new group by the answer, and only then of its first message.
EErrorCode OpenGroup(Player& sender, const ReceiverNames& names, const std::string& text,
                     std::shared_ptr<Wire::PlayerChatGroup>& group) {
    const std::vector<Player*> receivers = ReceiversNamed(sender, names);
    // The names are settled before an id is drawn, so a wrong name leaves no half-filled group
    // behind.
    if (receivers.empty()) return EErrorCode::eEC_Mail_InvalidReceiver;
    const auto groupId = std::uint64_t(sender.GetServer().Shared("groups").NewId());
    // A sender who also names himself does no harm, as EnterGroup does nothing the second time.
    EnterGroup(sender, groupId);
    for (Player* const receiver : receivers) EnterGroup(*receiver, groupId);
    // Only now are all of them in; described any earlier, the group would lack names.
    group = DescribeGroup(sender.GetServer(), groupId);
    // Text and names are captured by value because the request may be gone when this runs. The
    // sender is held by reference and has to outlive the wait. The line that names the members
    // goes out before the first text.
    sender.AfterAnswer([&sender, groupId, text, members = MailGroupInfo::NameString(names, ", ")] {
        SendToGroup(sender, groupId, EMailType::eMailType_JoinGroup, members);
        SendToGroup(sender, groupId, EMailType::eMailType_Group, text);
    });
    return EErrorCode::eEC_Success;
}

/// Who answers in a thread also names the other party by id, which outlasts the name.
/// A sender does not learn that he is on the blacklist.
EErrorCode WriteToPlayer(Player& sender, const ReceiverNames& names, const std::string& text,
                         std::uint64_t replyId = 0) {
    // A private thread has exactly one other party, so an empty list and a longer one are both
    // refused.
    if (names.size() != 1) return EErrorCode::eEC_Mail_InvalidReceiver;
    // The id wins over the name. The name is looked up only when the id leads to nobody, as for a
    // first message, where it is 0.
    Player* receiver = sender.GetServer().FindPlayer(replyId);
    if (!receiver) receiver = FindByName(sender, names.front());
    if (!receiver) return EErrorCode::eEC_Mail_InvalidReceiver;
    Wire::PlayerChatContent message = ThreadMessageFrom(sender, EMailType::eMailType_Player, text);
    message.u64ReceiverId = receiver->Id();
    // This is the name as the sender gave it, even when the id found a player who now has another.
    message.strReceiverName = names.front();
    // Each copy names the other party, so that an answer from either side finds its way. When
    // player 5 writes to player 9, the copy of 5 carries 9 and the copy of 9 carries 5.
    message.u64ReplyId = receiver->Id();
    SendThreadMessage(sender, message, nullptr);
    message.u64ReplyId = sender.Id();
    // A message to himself is stored once, not twice. One who is ignored still has his own copy
    // and gets success, the same as if it had arrived.
    if (receiver != &sender && !Ignores(*receiver, sender.Id())) SendThreadMessage(*receiver, message, nullptr);
    return EErrorCode::eEC_Success;
}

EErrorCode WriteInThread(Player& player, const Wire::MSG_CL2GS_PLAYERCHAT_NEW_REQUEST& request,
                         Wire::MSG_GS2CL_PLAYERCHAT_NEW_RESPONSE& response) {
    if (!request.playerChat) return EErrorCode::eEC_General_ProtoBufferFieldInvalid;
    const Wire::PlayerChatContent& message = *request.playerChat;
    // The text is checked before anything is created or stored, so a refusal changes no box and no
    // group.
    if (const EErrorCode result = CheckWriting(player, message.strContent); result != EErrorCode::eEC_Success)
        return result;
    if (message.nPlayerChatType == EMailType::eMailType_Player)
        return WriteToPlayer(player, request.u64ReceiverNames, message.strContent, message.u64ReplyId);
    // Only these two kinds can be written by a client here. Lines about joining and leaving come
    // from the rules themselves.
    if (message.nPlayerChatType != EMailType::eMailType_Group) return EErrorCode::eEC_General_ProtoBufferFieldInvalid;
    // A group id of 0 asks for a new group. Of all the branches, this one alone fills in the group
    // of the response.
    if (message.u64GroupId == 0) return OpenGroup(player, request.u64ReceiverNames, message.strContent, response.group);
    // SendToGroup would accept any id, so an outsider has to be stopped here.
    if (!IsInGroup(player, message.u64GroupId)) return EErrorCode::eEC_Mail_InvalidReceiver;
    SendToGroup(player, message.u64GroupId, EMailType::eMailType_Group, message.strContent);
    return EErrorCode::eEC_Success;
}

EErrorCode InviteIntoGroup(Player& player, const Wire::MSG_CL2GS_PLAYERCHAT_GROUP_MEMBER_INVITE_REQUEST& request,
                           Wire::MSG_GS2CL_PLAYERCHAT_GROUP_MEMBER_INVITE_RESPONSE&) {
    const std::vector<Player*> invited = ReceiversNamed(player, request.strInviteNames);
    // Both conditions are checked before anybody enters: one unknown name, or an inviter who is
    // not a member, means that nobody is added.
    if (invited.empty() || !IsInGroup(player, request.u64GroupId)) return EErrorCode::eEC_Mail_InvalidReceiver;
    Wire::MSG_GS2CL_PLAYERCHAT_GROUP_MEMBER_ENTER_NOTIFY notice;
    notice.nResult = EErrorCode::eEC_Success;
    notice.u64GroupId = request.u64GroupId;
    // Those who are in the group already are left out of the notice and get no line of their own.
    for (Player* const newcomer : invited)
        if (EnterGroup(*newcomer, request.u64GroupId)) notice.strEnterNames.push_back(ProfileOf(*newcomer).Name);
    // These lines come first: they tell the newcomers of the whole group.
    for (const std::string& name : notice.strEnterNames)
        SendToGroup(player, request.u64GroupId, EMailType::eMailType_JoinGroup, name);
    // The members are collected after the entering, so the newcomers get this notice too.
    for (Player* const member : MembersOfGroup(player.GetServer(), request.u64GroupId))
        member->NotifyOnceLoaded<OwnGroups>(notice);
    return EErrorCode::eEC_Success;
}

EErrorCode QuitGroup(Player& player, const Wire::MSG_CL2GS_PLAYERCHAT_GROUP_MEMBER_LEAVE_REQUEST& request,
                     Wire::MSG_GS2CL_PLAYERCHAT_GROUP_MEMBER_LEAVE_RESPONSE&) {
    // Groups and messages both have a u64GroupId, which lets one generic test serve for the two
    // lists below.
    const auto isOfGroup = [&](const auto& record) { return record->u64GroupId == request.u64GroupId.Value(); };
    // Nothing erased means that he was not in the group, and the request ends before anybody is
    // told.
    if (std::erase_if(player.Kept<OwnGroups>().groups, isOfGroup) == 0) return EErrorCode::eEC_Mail_InvalidReceiver;
    // Only his own copies of the thread go. The other members keep theirs.
    std::erase_if(player.Kept<ThreadMessages>().playerChats, isOfGroup);
    Wire::MSG_GS2CL_PLAYERCHAT_GROUP_MEMBER_LEAVE_NOTIFY notice;
    notice.nResult = EErrorCode::eEC_Success;
    notice.u64GroupId = request.u64GroupId;
    notice.strLeaveName = ProfileOf(player).Name;
    // He is out of the group by now, so this line and the notice below reach only those who
    // remain. He himself learns of it by the answer.
    SendToGroup(player, request.u64GroupId, EMailType::eMailType_LeaveGroup, notice.strLeaveName);
    for (Player* const member : MembersOfGroup(player.GetServer(), request.u64GroupId))
        member->NotifyOnceLoaded<OwnGroups>(notice);
    return EErrorCode::eEC_Success;
}

EErrorCode ListThreadMessages(Player& player, const Wire::MSG_CL2GS_PLAYERCHAT_GET_SHORT_REQUEST&,
                              OwnGroups& response) {
    // The kept groups have only ids, so each one is described with its present members before it
    // is sent.
    for (const auto& group : player.Kept<OwnGroups>().groups)
        response.groups.push_back(DescribeGroup(player.GetServer(), group->u64GroupId));
    // Only ids are listed. The client can then ask TellThreadMessages for the contents by a range
    // of them.
    for (const auto& message : player.Kept<ThreadMessages>().playerChats)
        response.playerChatIds.push_back(message->u64PlayerChatId);
    return EErrorCode::eEC_Success;
}

EErrorCode TellThreadMessages(Player& player, const Wire::MSG_CL2GS_PLAYERCHAT_GET_DETAIL_REQUEST& request,
                              ThreadMessages& response) {
    CopyRange(player.Kept<ThreadMessages>().playerChats, request.minPlayerChatId, request.maxPlayerChatId,
              response.playerChats);
    return EErrorCode::eEC_Success;
}

// Mail.

EErrorCode ListMails(Player& player, const Wire::MSG_CL2GS_MAIL_GET_SHORT_REQUEST&,
                     Wire::MSG_GS2CL_MAIL_GET_SHORT_RESPONSE& response) {
    // As with threads, the list has ids alone, and TellMails gives the contents for a range.
    for (const auto& mail : player.Kept<MailBox>().mails) response.mailIds.push_back(mail->u64MailId);
    return EErrorCode::eEC_Success;
}

EErrorCode TellMails(Player& player, const Wire::MSG_CL2GS_MAIL_GET_DETAIL_REQUEST& request, MailBox& response) {
    CopyRange(player.Kept<MailBox>().mails, request.minMailId, request.maxMailId, response.mails);
    return EErrorCode::eEC_Success;
}

EErrorCode WriteToAlliance(Player& sender, std::uint64_t allianceId, const std::string& text) {
    const Alliance* const alliance = AllianceOf(sender);
    // The id in the request chooses nothing. It must match the alliance that the sender is in, so
    // nobody can write to another one.
    if (!alliance || std::uint64_t(alliance->Id()) != allianceId) return EErrorCode::eEC_Guild_NotJoinGuild;
    if (!HasRight(sender, EGuildAuthority::eGA_GuildMail)) return EErrorCode::eEC_Guild_NoAuthority;
    Wire::MailContent mail;
    mail.nMailType = EMailType::eMailType_Guild;
    mail.u64GroupId = allianceId;
    mail.u64SenderId = sender.Id();
    mail.strSenderName = ProfileOf(sender).Name;
    mail.contentParameter = std::make_shared<Wire::ContentParameter>();
    // The text goes into the parameters alone, unlike in WriteText, which also sets the content of
    // the mail.
    mail.contentParameter->strContent = text;
    AddPortrait(mail, sender);
    // One mail serves for all members, because SendMail copies it and gives each copy its own id
    // and receiver.
    for (Player* const member : alliance->Members()) SendMail(*member, mail);
    return EErrorCode::eEC_Success;
}

// A player without a capital has an empty position rather than a made-up one.
std::vector<std::int32_t> PlaceOf(Player& player) {
    const auto capital = Target::CapitalOf(player);
    return capital ? capital->Position() : std::vector<std::int32_t>();
}

// The winner is always camp 0 and the report is written from his side, so it should go to him. The
// figures fit together: the loser has 500 ships lost and none left, and the winner has those 500
// as destroyed, with 900 intact and 100 damaged.
Wire::BattleReport MadeUpBattle(Player& winner, Player& loser) {
    Wire::BattleReport report;
    report.campType = 0;
    report.winCamp = 0;
    report.battlePosition = PlaceOf(loser);
    for (Player* const player : {&winner, &loser}) {
        Wire::BattleReportDetail& detail = AddTo(report.battleReportDetail);
        detail.campType = player == &winner ? 0 : 1;
        detail.playerName = ProfileOf(*player).Name;
        detail.playerPhoto = PhotoOf(ProfileOf(*player));
        detail.playerPosition = PlaceOf(*player);
        Wire::BattleReportFleetDetail& ships = AddTo(detail.fleetDetail);
        ships.shipId = 201;
        ships.survivalFleet = player == &winner ? 900 : 0;
        ships.damagedFleet = player == &winner ? 100 : 0;
        ships.lossFleet = player == &winner ? 0 : 500;
        ships.destroyFleet = player == &winner ? 500 : 0;
    }
    return report;
}

/// A developer's mail brings something, so that each kind can be seen.
void SendForDeveloper(Player& sender, Player& receiver, EMailType type, const std::string& title,
                      const std::string& text) {
    const Goods gift{{21, 1000}, {22, 1000}};
    switch (type) {
        case EMailType::eMailType_System:
            // The goods are handed over here because the mail merely shows them. Both use the same
            // list, so what is shown is what was given.
            Give(receiver, gift);
            return SendSystemMail(receiver, title, {text}, gift);
        case EMailType::eMailType_SendGift: {
            Give(receiver, gift);
            Wire::ResourceTransportReport report;
            report.playerName = ProfileOf(sender).Name;
            report.playerPhoto = PhotoOf(ProfileOf(sender));
            report.cargoes = ListOf(gift);
            return SendReport(receiver, report, type);
        }
        case EMailType::eMailType_PowerTowerReport: {
            // Takes the first tower of the table, which needs at least one row.
            const auto& tower = *TableManager::PowerTowerSettings::GetAll().begin();
            Wire::PowerTowerInfo report;
            report.powerTowerId = tower.PowerTowerID;
            report.effectIndex = tower.RandomEffect1;
            // An effect that is not in the table leaves the value of the report as it was created.
            if (const auto* const effect = TableManager::PowerTowerEffectSettings::Get(tower.RandomEffect1))
                report.effectValue = effect->ValueMax;
            return SendReport(receiver, report);
        }
        case EMailType::eMailType_NPCBattleReport:
        case EMailType::eMailType_QuickBattleReport:
            // The receiver is passed as the winner, since MadeUpBattle sets the report's camp to
            // the winner's.
            return SendReport(receiver, MadeUpBattle(receiver, sender), type);
        default:
            // Kinds without a case of their own arrive as words only, with no report attached.
            SendNotice(receiver, type, title, {text});
    }
}

/// All but alliance mail comes from developers' commands.
EErrorCode WriteMail(Player& player, const Wire::MSG_CL2GS_MAIL_NEW_REQUEST& request,
                     Wire::MSG_GS2CL_MAIL_NEW_RESPONSE&) {
    if (!request.mail) return EErrorCode::eEC_General_ProtoBufferFieldInvalid;
    const std::string& text = request.mail->strContent;
    if (const EErrorCode result = CheckWriting(player, text); result != EErrorCode::eEC_Success) return result;
    switch (const auto type = request.mail->nMailType.As<EMailType>()) {
        case EMailType::eMailType_Guild:
            return WriteToAlliance(player, request.u64GuildId, text);
        case EMailType::eMailType_Player:
            return WriteToPlayer(player, request.u64ReceiverNames, text);
        case EMailType::eMailType_Group: {
            // This answer has no use for the description, so it is dropped. The client gets the
            // group with the notice of its first message.
            std::shared_ptr<Wire::PlayerChatGroup> group;
            return OpenGroup(player, request.u64ReceiverNames, text, group);
        }
        // These lines state who came and went, so they are written only where that really happens.
        case EMailType::eMailType_JoinGroup:
        case EMailType::eMailType_LeaveGroup:
            return EErrorCode::eEC_General_ProtoBufferFieldInvalid;
        default:
            // All names are resolved before the first mail is sent, so one unknown name means that
            // nobody gets anything. A player named twice gets two.
            const std::vector<Player*> receivers = ReceiversNamed(player, request.u64ReceiverNames);
            for (Player* const receiver : receivers)
                SendForDeveloper(player, *receiver, type, request.mail->strTitle, text);
            return receivers.empty() ? EErrorCode::eEC_Mail_InvalidReceiver : EErrorCode::eEC_Success;
    }
}

// Runs when a player leaves an alliance. It goes by the kind of mail alone, so all alliance mail
// disappears, even what he has collected, while every other kind stays.
void DropAllianceMail(Player& player, Alliance&) {
    std::erase_if(player.Kept<MailBox>().mails,
                  [](const auto& mail) { return mail->nMailType == EMailType::eMailType_Guild; });
    player.GetServer().NoteChanged(player);
}

EErrorCode TellReplay(Player& player, const Wire::MSG_CL2GS_BATTLE_PLAYBACK_REQUEST& request,
                      Wire::MSG_GS2CL_BATTLE_PLAYBACK_RESPONSE& response) {
    // Older replays are dropped when there are too many, so even the id of a real battle may find
    // nothing. That is answered with an error, not with an empty success.
    response.playback = FindReplay(player.GetServer(), request.n64BattleId);
    return response.playback ? EErrorCode::eEC_Success : EErrorCode::eEC_General_FailToFindTheKey;
}

}  // namespace

// Ties each request to its handler. ChangeRecords is registered once for each pair of messages,
// with the change as its last argument; using enum allows the short names there. A new kind of
// change needs both a value in BoxChange and a line here.
SERVER_RULES(Mail) {
    using namespace Wire;
    using enum BoxChange;
    rules.On(&ListMails);
    rules.On(&TellMails);
    rules.On(&WriteMail);
    rules.On(&ChangeRecords<MSG_CL2GS_MAIL_READ_REQUEST, MSG_GS2CL_MAIL_READ_RESPONSE, Read>);
    rules.On(&ChangeRecords<MSG_CL2GS_MAIL_COLLECT_REQUEST, MSG_GS2CL_MAIL_COLLECT_RESPONSE, Collect>);
    rules.On(
        &ChangeRecords<MSG_CL2GS_MAIL_CANCEL_COLLECT_REQUEST, MSG_GS2CL_MAIL_CANCEL_COLLECT_RESPONSE, CancelCollect>);
    rules.On(&ChangeRecords<MSG_CL2GS_MAIL_DELETE_REQUEST, MSG_GS2CL_MAIL_DELETE_RESPONSE, Delete>);
    // This is no request of a client: it joins the list of what is called when somebody leaves an
    // alliance.
    rules.alliances.left.push_back(&DropAllianceMail);

    rules.On(&ListThreadMessages);
    rules.On(&TellThreadMessages);
    rules.On(&WriteInThread);
    rules.On(&ChangeRecords<MSG_CL2GS_PLAYERCHAT_READ_REQUEST, MSG_GS2CL_PLAYERCHAT_READ_RESPONSE, Read>);
    rules.On(&ChangeRecords<MSG_CL2GS_PLAYERCHAT_COLLECT_REQUEST, MSG_GS2CL_PLAYERCHAT_COLLECT_RESPONSE, Collect>);
    rules.On(&ChangeRecords<MSG_CL2GS_PLAYERCHAT_CANCEL_COLLECT_REQUEST, MSG_GS2CL_PLAYERCHAT_CANCEL_COLLECT_RESPONSE,
                            CancelCollect>);
    rules.On(&ChangeRecords<MSG_CL2GS_PLAYERCHAT_DELETE_REQUEST, MSG_GS2CL_PLAYERCHAT_DELETE_RESPONSE, Delete>);
    rules.On(&InviteIntoGroup);
    rules.On(&QuitGroup);

    rules.On(&TellReplay);
}

}  // namespace Standin
