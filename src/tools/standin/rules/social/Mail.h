#pragma once

// How all families write to a player's mail box. The mail is kept for him, and his client hears of it at once. Ids,
// names and times of the envelope are filled in here.

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "protocol/messages/Mail.h"
#include "tools/standin/rules/items/Stock.h"

namespace Standin {

// What is kept of each player, oldest first.
using MailBox = Wire::MSG_GS2CL_MAIL_GET_DETAIL_RESPONSE;
using ThreadMessages = Wire::MSG_GS2CL_PLAYERCHAT_GET_DETAIL_RESPONSE;

/// A text with keys in braces, and what fills its places.
struct MailText {
    std::string text;
    std::vector<std::string> parameters;
};

/// Any mail whose sender and content are filled in.
void SendMail(Player& receiver, const Wire::MailContent& mail);
/// The same for a message of a thread, and the group, if any, that it belongs to.
void SendThreadMessage(Player& receiver, const Wire::PlayerChatContent& message,
                       const std::shared_ptr<Wire::PlayerChatGroup>& group);

/// For the types that are only words, such as GuildNews, AlienResult, BattleFailedReport and ResourceFailedReport.
void SendNotice(Player& receiver, EMailType type, const std::string& title, const MailText& text);
/// The mail only lists the reward: whoever sends it gives it.
void SendSystemMail(Player& receiver, const std::string& title, const MailText& text, const Goods& reward = {});

// Reports are copied. A time that is left out of one is the present.
/// The type may also be NPCBattleReport or QuickBattleReport. State the receiver's `campType`; KeepReplay fills in
/// where the replay is.
void SendReport(Player& receiver, const Wire::BattleReport& report, EMailType type = EMailType::eMailType_BattleReport);
/// The type may also be BeScoutReport, where the report is about the scout, or ScoutFailedReport.
void SendReport(Player& receiver, const Wire::ScoutReport& report, EMailType type = EMailType::eMailType_ScoutReport);
/// The type may also be SendGift.
void SendReport(Player& receiver, const Wire::ResourceTransportReport& report,
                EMailType type = EMailType::eMailType_ResourceTransportReport);
void SendReport(Player& receiver, const Wire::ResourceGatheringReport& report);
void SendReport(Player& receiver, const Wire::AlienReport& report);
void SendReport(Player& receiver, const Wire::WeaponReport& report);
void SendReport(Player& receiver, const Wire::ActivityReport& report);
void SendReport(Player& receiver, const Wire::CashReward& report);
void SendReport(Player& receiver, const Wire::InviteGuildData& invitation);
void SendReport(Player& receiver, const Wire::PowerTowerInfo& tower);

/// Null when the mail is not, or no longer, in his box.
const Wire::MailContent* FindMail(Player& owner, std::uint64_t mailId);

}  // namespace Standin
