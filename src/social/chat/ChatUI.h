#pragma once

#include <memory>

#include "engine/object/Data.h"

class ChatModel;
class ChatRelatedContent;
class MailGroupInfo;

/// The chat window is not built yet; this is what it is opened with.
struct ChatUI {
    enum class ChatType { None = 0, World = 1, Guild = 2, Mail = 3 };

    struct ChatUIInitData : Engine::Data {
        ChatUIInitData(ChatType type, ChatModel& chatModel) : Type(type), ChatModelRef(&chatModel) {}
        explicit ChatUIInitData(std::shared_ptr<MailGroupInfo> groupInfo)
            : Type(ChatType::Mail), GroupInfo(std::move(groupInfo)) {}

        ChatType Type;
        std::shared_ptr<MailGroupInfo> GroupInfo;  ///< the thread, for Mail
        ChatModel* ChatModelRef = nullptr;         ///< for the two channels
        /// What the player is about to share there.
        std::shared_ptr<ChatRelatedContent> RelatedContent;
        bool IsScale = false;  ///< may take half the screen; most other windows close it then
    };
};
