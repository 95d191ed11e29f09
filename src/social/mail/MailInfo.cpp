/*
 * Wraps a record from the wire and works out the thread it belongs to. Data is built first, as the
 * choice of the GroupID rests on its type and name.
 */
#include "social/mail/MailInfo.h"

#include "protocol/messages/Mail.h"
#include "social/SocialUtility.h"
#include "social/mail/MailData.h"

namespace {

bool IsOwn(const auto& record, const std::string& playerName, std::uint64_t playerId) {
    const std::uint64_t sender = record.u64SenderId;
    // Neither 0, which is also the default playerId, nor the system's id can match as the
    // player's.
    const bool isPlayer = sender != 0 && sender != SocialUtility::SystemSenderId;
    return (!playerName.empty() && record.strSenderName == playerName) || (isPlayer && sender == playerId);
}

}  // namespace

MailInfo::MailInfo(const std::string& playerName, const Wire::MailContent& mail, std::uint64_t playerId)
    : Data(std::make_shared<MailData>(mail, IsOwn(mail, playerName, playerId))) {
    const bool isMemberNotice =
        Data->DataType == MailData::SystemType::EnterGroup || Data->DataType == MailData::SystemType::LeaveGroup;
    // A number wins over the type: group 12 gives "12" even for a player's mail.
    if (Data->Type == EMailType::eMailType_Guild || mail.u64GroupId != 0 || isMemberNotice)
        GroupID = std::to_string(mail.u64GroupId.Value());
    else if (Data->Type == EMailType::eMailType_Player)
        GroupID = Data->Name;
}

MailInfo::MailInfo(const std::string& playerName, const Wire::PlayerChatContent& chat, std::uint64_t playerId)
    : Data(std::make_shared<MailData>(chat, IsOwn(chat, playerName, playerId))) {
    GroupID = Data->Type == EMailType::eMailType_Player ? Data->Name : std::to_string(chat.u64GroupId.Value());
}
