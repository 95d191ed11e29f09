#pragma once

#include <memory>
#include <string>
#include <vector>

#include "events/component/BaseComponent.h"
#include "social/chat/ChatSystem.h"
#include "ui/binding/InvokeEvents.h"

class ChatChangeChannelEvent;
class ChatChangeChannelNotifyEvent;
class ChatData;
class ChatNotifyEvent;
class EmojiText;

/// The newest lines of the current channel, for screens outside the chat. A touch opens the chat window.
class ChatShortcutUI : public BaseComponent {
public:
    using Lines = std::vector<std::shared_ptr<ChatData>>;

    void OnStart() override;
    void OnClickChat();

private:
    void ShowChatList(ChatSystem& chatSystem);
    /// The newest line stands at the bottom. Null when there is no channel, which leaves the texts as they are.
    void SetChatList(const Lines* list);
    void SetChatData(const ChatData* line, EmojiText& slot) const;
    void OnRecvChatMessage(const ChatNotifyEvent& event);
    void OnRecvChatChannel(const ChatChangeChannelNotifyEvent& event);

    Engine::FieldList<EmojiText> ChatContentTexts{this, "ChatContentTexts"};      ///< from the top
    Engine::Field<std::string> PlayerNameColorText{this, "PlayerNameColorText"};  ///< such as E6C27A
    Engine::Field<bool> IsChatUIScale{this, "IsChatUIScale"};                     ///< see ChatUIInitData
    BoolInvokeEvent ChatEmptyEvent{this, "ChatEmptyEvent"};
};

/// Two tabs that choose the channel, outside the chat window.
class ChatChannelUI : public BaseComponent {
public:
    void OnStart() override;
    void OnClickWorldChannel();
    void OnClickGuildChannel();

private:
    void OnRecvChatChangeChannelEvent(const ChatChangeChannelEvent& event);
    void MarkOnly(ChatSystem::ChannelType channel);

    Engine::Field<Engine::SceneObject> WorldSelectObj{this, "WorldSelectObj"};
    Engine::Field<Engine::SceneObject> GuildSelectObj{this, "GuildSelectObj"};
};
