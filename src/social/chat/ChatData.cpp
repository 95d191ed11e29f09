/*
 * Builds a chat line from one of three sources: a channel message, a server announcement or a
 * message of a mail thread. Each constructor fills the fields that its source knows and leaves the
 * others at their defaults, so an announcement becomes a System line with player 0 and no
 * portrait. LinkIn and KindOfLine translate the link and the kind of line.
 */
#include "social/chat/ChatData.h"

#include "core/text/AsWritten.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/HomeBase.h"
#include "services/time/WireDate.h"
#include "social/SocialUtility.h"
#include "social/chat/ChatRelatedContent.h"
#include "social/mail/MailData.h"
#include "social/mail/MailExtraData.h"

namespace {

// Null for plain text. A type without a branch here yields a link that carries its type alone.
std::shared_ptr<ChatRelatedContent> LinkIn(const Wire::ChatContentParameter& parameter) {
    const auto type = parameter.type.As<EChatType>();
    if (type == EChatType::eNORMAL) return nullptr;
    auto link = std::make_shared<ChatRelatedContent>(type);
    if (type == EChatType::ePOSITION)
        link->SetPosition(parameter.kingdomId, parameter.positionX, parameter.positionY, 1);
    if (type == EChatType::eSHIP) link->SetShipData(parameter.shipId, parameter.equipmentLists);
    if (type == EChatType::eBATTLE_REPLAY)
        link->BattleReportData = std::make_shared<MailExtraData::BattleReportData>(parameter.receiverName, false,
                                                                                   parameter.battleReport.get());
    return link;
}

// The three system types win over Self, which is asked only for the rest.
ChatData::ChatDataType KindOfLine(const MailData& data) {
    switch (data.DataType) {
        case MailData::SystemType::EnterGroup:
            return ChatData::ChatDataType::EnterGroup;
        case MailData::SystemType::LeaveGroup:
            return ChatData::ChatDataType::LeaveGroup;
        case MailData::SystemType::System:
            return ChatData::ChatDataType::System;
        default:
            return data.Self ? ChatData::ChatDataType::Self : ChatData::ChatDataType::Other;
    }
}

}  // namespace

ChatData::ChatData(const Wire::ChatContent& chatContent, std::uint64_t selfID)
    : PlayerID(chatContent.u64PlayerId),
      GuildShortName(chatContent.strSenderGShortName),
      Name(chatContent.strPlayerName),
      Time(Utility::Time::ServerTimeOf(chatContent.n32OffsetTime)),
      ServerTimeStamp(chatContent.n32OffsetTime) {
    const auto photo = SocialUtility::PortraitIn(chatContent);
    // PortraitIn does not set the frame, so it is added before the portrait becomes const in
    // Photo.
    photo->nFrameId = chatContent.nHeadFrame;
    Photo = photo;
    // A line from the system's sender keeps the default, System, whatever selfID is.
    if (PlayerID != SocialUtility::SystemSenderId)
        DataType = PlayerID == selfID ? ChatDataType::Self : ChatDataType::Other;
    // With a parameter, its text counts and the message's own strContent is not read.
    if (const auto& parameter = chatContent.contentParameter) {
        Content = parameter->strContent;
        for (const std::string& text : parameter->parameterText)
            ParamArray.push_back(Core::AsWritten(text, Core::KeyMarks));  // it may be a player's name
        RelatedContent = LinkIn(*parameter);
    } else {
        Content = chatContent.strContent;
    }
}

// The time comes from the caller, since a repeated announcement becomes one line for each showing.
ChatData::ChatData(const Wire::Announcement& anno, const Core::DateTime& time) : Content(anno.content), Time(time) {}

// ServerTimeStamp stays 0 and RelatedContent null.
ChatData::ChatData(const MailData& data)
    : PlayerID(data.PlayerID),
      GuildShortName(data.GuildShortName),
      Name(data.Name),
      Photo(data.Photo),
      Content(data.Content),
      ParamArray(data.ParamList),
      Time(data.SendTime),
      DataType(KindOfLine(data)) {}

std::string ChatData::GetOriginalContent() const {
    HOTFIX(GetOriginalContent);
    return Content;
}
