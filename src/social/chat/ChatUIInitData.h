#pragma once

#include <memory>

#include "engine/object/Data.h"

class ChatModel;
class ChatRelatedContent;
class MailGroupInfo;

/// What the chat window shows. The alliance's channel has another number here than in ChatSystem and in messages.
enum class ChatUIType { None = 0, World = 1, Guild = 2, Mail = 3 };

/// Opens the chat window.
struct ChatUIInitData : Engine::Data {
    ChatUIInitData(ChatUIType type, ChatModel& chatModel) : Type(type), ChatModelRef(&chatModel) {}
    explicit ChatUIInitData(std::shared_ptr<MailGroupInfo> groupInfo)
        : Type(ChatUIType::Mail), GroupInfo(std::move(groupInfo)) {}

    ChatUIType Type;
    std::shared_ptr<MailGroupInfo> GroupInfo;  ///< the thread, for Mail
    ChatModel* ChatModelRef = nullptr;         ///< for the two channels
    /// What the player is about to share there.
    std::shared_ptr<ChatRelatedContent> RelatedContent;
    bool IsScale = false;  ///< may take half the screen; most other windows close it then
};
