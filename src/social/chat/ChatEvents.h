#pragma once

#include <memory>
#include <string>
#include <vector>

#include "events/bus/DeclareEvent.h"
#include "social/chat/ChatSystem.h"

// What windows ask of the chat subsystem.

/// The message goes to the current channel, whichever is named here. The link may be null.
EVENT(ChatMessageEvent, (ChatSystem::ChannelType)ChannelType, (std::string)Message,
      (std::shared_ptr<const ChatRelatedContent>)RelatedContent);

/// Selects a channel.
EVENT(ChatChangeChannelEvent, (ChatSystem::ChannelType)ChannelType);

/// Asks for older lines of the alliance's channel.
EVENT(ChatLoadHistoryEvent);

/// Puts a player on the blacklist, or takes him off it.
EVENT(ChatBlackListEvent, (std::shared_ptr<Wire::BlackListInfo>)BlackInfo, (bool)Add);

// What it tells them.

/// A channel was selected, perhaps the same again.
EVENT(ChatChangeChannelNotifyEvent, (ChatSystem::ChannelType)ChannelType);

/// The channel has new lines. Comes at most once in one and a half seconds.
EVENT(ChatNotifyEvent, (ChatSystem::ChannelType)ChannelType);

/// So many older lines came; 0 when there are no more, or the server did not tell.
EVENT(ChatHistoryEvent, (int)HistoryCount);

/// The channels are being loaded anew.
EVENT(ChatReconnectEvent);

/// The server has accepted a change of the blacklist.
EVENT(ChatBlackListRefreshEvent);

/// The posts on an alliance's board, the newest last. They were asked for, or the player has written one.
EVENT(GuildBoardEvent, (int)GuildID, (std::vector<std::shared_ptr<Wire::DiplomacyBoard>>)BoardList);

/// Something that the player wrote in a channel, a thread or on a board has come back to its draft, or left it again.
EVENT(TextReturnedEvent);

// What the view of a line asks of the chat window.

/// Appends the text to the input.
EVENT(ChatCopyInputEvent, (std::string)Message);

/// Replaces the input by the text.
EVENT(ChatSetInputEvent, (std::string)Message);
