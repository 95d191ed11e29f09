#include "social/mail/MailInfo.h"

#include "protocol/messages/Mail.h"
#include "social/mail/MailData.h"

MailInfo::MailInfo(const std::string& playerName, const Wire::MailContent& mail)
    : Data(std::make_shared<MailData>(mail, mail.strSenderName == playerName)) {
    const bool isMemberNotice =
        Data->DataType == MailData::SystemType::EnterGroup || Data->DataType == MailData::SystemType::LeaveGroup;
    if (Data->Type == EMailType::eMailType_Guild || mail.u64GroupId != 0 || isMemberNotice)
        GroupID = std::to_string(mail.u64GroupId.Value());
    else if (Data->Type == EMailType::eMailType_Player)
        GroupID = Data->Name;
}

MailInfo::MailInfo(const std::string& playerName, const Wire::PlayerChatContent& chat)
    : Data(std::make_shared<MailData>(chat, chat.strSenderName == playerName)) {
    GroupID = Data->Type == EMailType::eMailType_Player ? Data->Name : std::to_string(chat.u64GroupId.Value());
}
