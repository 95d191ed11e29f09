#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/types/DateTime.h"
#include "protocol/messages/Forward.h"
#include "views/language/TranslateBase.h"

class ChatRelatedContent;
class MailData;

/// One line of the chat window. What its source does not tell stays empty.
class ChatData : public TranslateBase {
public:
    enum class ChatDataType { Self = 0, Other = 1, System = 2, EnterGroup = 3, LeaveGroup = 4 };

    /// Of a channel, as the player with this id reads it.
    ChatData(const Wire::ChatContent& chatContent, std::uint64_t selfID);
    ChatData(const Wire::Announcement& anno, const Core::DateTime& time);
    /// Of a thread.
    explicit ChatData(const MailData& data);

    std::uint64_t PlayerID = 0;
    std::string GuildShortName;
    std::string Name;
    std::shared_ptr<const Wire::PlayerPhoto> Photo;
    std::string Content;                  ///< with a link, the sender's label for it
    std::vector<std::string> ParamArray;  ///< for a content that is a text key
    Core::DateTime Time;                  ///< on the server's clock
    std::int32_t ServerTimeStamp = 0;     ///< as in messages; only lines that players wrote to a channel have one
    ChatDataType DataType = ChatDataType::System;
    std::shared_ptr<ChatRelatedContent> RelatedContent;

    std::string GetOriginalContent() const override;
};
