/*
 * Puts mails, thread messages and reports into the boxes kept for a player and tells his client of
 * them. Mails pass through SendMail and thread messages through SendThreadMessage: both copy the
 * content, give it an id from the receiver's own counter, store the copy with PutInto and then
 * send that same record as a notice. The SendReport overloads go through SendIn, which puts a
 * report into its slot of a mail, while SendNotice and SendSystemMail fill in text. Both boxes
 * draw their ids from one counter, yet each has a limit of its own.
 */
#include "tools/standin/rules/social/Mail.h"

#include "protocol/messages/Battles.h"
#include "protocol/messages/Session.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

namespace {

constexpr std::uint64_t GameSenderId = 1000;
/// Far above the numbers that a client gives to lines of its own.
constexpr std::uint64_t FirstMailId = 1'000'000;
// Counted for each box, so a player may hold this many mails and as many thread messages besides.
constexpr std::size_t MostMails = 100;

// The caller's record stays free of the id and the receiver that SendMail writes into the copy, so
// one mail can be sent to several players in turn.
template <class Record>
std::shared_ptr<Record> OwnCopyOf(const Record& record) {
    auto copy = std::make_shared<Record>();
    Rules::CopyInto(*copy, record);
    return copy;
}

// The counter is raised before it is used: at 4 it gives the id 1'000'005. It belongs to one
// player, so two players can hold the same id for different records.
std::uint64_t NewMailId(Player& owner) {
    return FirstMailId + std::uint64_t(++owner.Number("mails"));
}

/// A full box loses its oldest record, and a collected one only when it has no other.
template <class Record>
void PutInto(std::vector<std::shared_ptr<Record>>& box, Player& owner, const std::shared_ptr<Record>& record) {
    if (box.size() >= MostMails) {
        // New records go to the end, so the first match is the oldest. When all 100 are collected
        // the search gives end(), which must not be erased, and the front one goes instead.
        const auto oldest = std::ranges::find_if(box, [](const auto& kept) { return kept->nCollect == 0; });
        box.erase(oldest != box.end() ? oldest : box.begin());
    }
    record->n32SendOffsetTime = owner.Now();
    box.push_back(record);
    owner.GetServer().NoteChanged(owner);
}

Wire::MailContent FromTheGame(EMailType type, const std::string& title = {}) {
    Wire::MailContent mail;
    mail.nMailType = type;
    mail.u64SenderId = GameSenderId;
    mail.strTitle = title;
    return mail;
}

// The text is written both to the mail and to its parameters; what fills the places of the text is
// only in the latter.
void WriteText(Wire::MailContent& mail, const MailText& text) {
    mail.strContent = text.text;
    mail.contentParameter = std::make_shared<Wire::ContentParameter>();
    mail.contentParameter->strContent = text.text;
    mail.contentParameter->parameterText = text.parameters;
}

// The member pointer says which report field of the mail is set, so one template serves all kinds.
// The report comes by value because its time may be filled in here.
template <class Report>
void SendIn(std::shared_ptr<Report> Wire::MailContent::*slot, Player& receiver, Report report, EMailType type,
            const std::string& title = {}) {
    // Compiled only for reports that have such a field. A time of 0 counts as left out.
    if constexpr (requires { report.battleOffsetTime; })
        if (report.battleOffsetTime == 0) report.battleOffsetTime = receiver.Now();
    if constexpr (requires { report.scoutOffsetTime; })
        if (report.scoutOffsetTime == 0) report.scoutOffsetTime = receiver.Now();
    Wire::MailContent mail = FromTheGame(type, title);
    mail.*slot = std::make_shared<Report>(report);
    SendMail(receiver, mail);
}

}  // namespace

void SendMail(Player& receiver, const Wire::MailContent& mail) {
    Wire::MSG_GS2CL_MAIL_NEW_NOTIFY notice;
    notice.nResult = EErrorCode::eEC_Success;
    notice.mail = OwnCopyOf(mail);
    notice.mail->u64MailId = NewMailId(receiver);
    notice.mail->u64ReceiverId = receiver.Id();
    notice.mail->strReceiverName = ProfileOf(receiver).Name;
    // This has to come before the notice is sent: it stamps the time into the record that the
    // notice shares.
    PutInto(receiver.Kept<MailBox>().mails, receiver, notice.mail);
    receiver.NotifyOnceLoaded<Wire::MSG_GS2CL_MAIL_GET_SHORT_RESPONSE>(notice);
}

void SendThreadMessage(Player& receiver, const Wire::PlayerChatContent& message,
                       const std::shared_ptr<Wire::PlayerChatGroup>& group) {
    Wire::MSG_GS2CL_PLAYERCHAT_NEW_NOTIFY notice;
    notice.nResult = EErrorCode::eEC_Success;
    notice.group = group;
    notice.playerChat = std::make_shared<Wire::PlayerChatContent>(message);
    // Only the message is kept. The group goes out with the notice and is not stored with it.
    notice.playerChat->u64PlayerChatId = NewMailId(receiver);
    PutInto(receiver.Kept<ThreadMessages>().playerChats, receiver, notice.playerChat);
    receiver.NotifyOnceLoaded<Wire::MSG_GS2CL_PLAYERCHAT_GET_SHORT_RESPONSE>(notice);
}

void SendNotice(Player& receiver, EMailType type, const std::string& title, const MailText& text) {
    Wire::MailContent mail = FromTheGame(type, title);
    WriteText(mail, text);
    SendMail(receiver, mail);
}

void SendSystemMail(Player& receiver, const std::string& title, const MailText& text, const Goods& reward) {
    Wire::MailContent mail = FromTheGame(EMailType::eMailType_System, title);
    WriteText(mail, text);
    // Without a reward the mail has no rewardInfo at all, not an empty list.
    if (!reward.empty()) {
        mail.rewardInfo = std::make_shared<Wire::MailRewardInfo>();
        mail.rewardInfo->rewardItem = ListOf(reward);
    }
    SendMail(receiver, mail);
}

void SendReport(Player& receiver, const Wire::BattleReport& report, EMailType type) {
    SendIn(&Wire::MailContent::battleReport, receiver, report, type);
}

void SendReport(Player& receiver, const Wire::ScoutReport& report, EMailType type) {
    const bool hasFailed = type == EMailType::eMailType_ScoutFailedReport;
    SendIn(&Wire::MailContent::scoutReport, receiver, report, type, hasFailed ? "{UI_Mail_Title_5_4}" : "");
}

void SendReport(Player& receiver, const Wire::ResourceTransportReport& report, EMailType type) {
    SendIn(&Wire::MailContent::resourceTransportReport, receiver, report, type, "UI_Mail_Title_5_3");
}

void SendReport(Player& receiver, const Wire::ResourceGatheringReport& report) {
    SendIn(&Wire::MailContent::resGatheringReport, receiver, report, EMailType::eMailType_ResourceReport);
}

void SendReport(Player& receiver, const Wire::AlienReport& report) {
    SendIn(&Wire::MailContent::alienReport, receiver, report, EMailType::eMailType_AlienReport);
}

void SendReport(Player& receiver, const Wire::WeaponReport& report) {
    SendIn(&Wire::MailContent::weaponReport, receiver, report, EMailType::eMailType_WarWeaponReport);
}

void SendReport(Player& receiver, const Wire::ActivityReport& report) {
    SendIn(&Wire::MailContent::activityReport, receiver, report, EMailType::eMailType_ActivityReward,
           "{UI_Mail_Title_8}");
}

void SendReport(Player& receiver, const Wire::CashReward& report) {
    SendIn(&Wire::MailContent::cashReward, receiver, report, EMailType::eMailType_CashReward, "{UI_Mail_Title_1}");
}

void SendReport(Player& receiver, const Wire::InviteGuildData& invitation) {
    SendIn(&Wire::MailContent::invateGuildData, receiver, invitation, EMailType::eMailType_InviteGuild);
}

void SendReport(Player& receiver, const Wire::PowerTowerInfo& tower) {
    SendIn(&Wire::MailContent::powerTowerReport, receiver, tower, EMailType::eMailType_PowerTowerReport);
}

// The pointer is borrowed from the box. It must not be held across a SendMail to the same player,
// which may drop this very mail from a full box.
const Wire::MailContent* FindMail(Player& owner, std::uint64_t mailId) {
    for (const auto& mail : owner.Kept<MailBox>().mails)
        if (mail->u64MailId == mailId) return mail.get();
    return nullptr;
}

}  // namespace Standin
