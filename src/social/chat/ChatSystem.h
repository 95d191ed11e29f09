#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <utility>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "app/subsystems/RequestMark.h"
#include "core/types/Stopwatch.h"
#include "social/WrittenTexts.h"
#include "social/chat/ChatModel.h"

class BlackListModel;
class ChatRelatedContent;
struct BanState;

/// The world's and the alliance's chat channel, the announcements, the player's ban and blacklist, and the boards of
/// alliances. Windows ask through ChatEvents.h. Nothing is filtered or limited here: that is the server's work.
class ChatSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::ChatSystem;

    /// As in messages.
    enum class ChannelType { World = 1, Guild = 3 };

    /// Whether the chat window has its large size.
    static inline bool s_chatScaleMax = true;

    ChatSystem();
    ~ChatSystem() override;

    /// Where messages go; none before the first initialisation.
    ChannelType CurChannelType() const { return _curChannelType; }
    ChatModel& ChatModelInst() { return _chatModel; }
    const BlackListModel& BlackListModelInst() const { return *_blackListModel; }
    const ::BanState& BanState() const { return *_banState; }
    /// Of the posts on the own alliance's board.
    int UnReadCount() const { return _unReadCount; }
    std::string GuildShortName();

    // What the player is writing there.
    WrittenTexts::Draft& DraftFor(ChannelType channel) { return _lines.DraftFor(PlaceOf(channel)); }
    WrittenTexts::Draft& DraftForBoard(int guildID) { return _posts.DraftFor(std::to_string(guildID)); }

    void ChangeChannelType(ChannelType channel);
    /// The link may be null; its label takes the place of the message. The line shows once the server tells of it.
    void SendChat(const std::string& message, const ChatRelatedContent* related);
    /// Appends a line, unless the channel is unknown.
    void OnReceiveChat(ChannelType channel, const std::shared_ptr<ChatData>& data);

    /// The channel is empty until the answer comes.
    void LoadChat(ChannelType channel);
    void LoadAnnouncement();
    void LoadBlackList();
    void LoadBanState();

    // The list changes at once, and stays so when the server refuses.
    void AddBlackList(const std::shared_ptr<Wire::BlackListInfo>& info);
    void RemoveBlackList(const std::string& playerName);

    void LoadGuildBoardUnreadCount();
    void GetGuildBoard(int guildID);
    void SendGuildBoard(int guildID, const std::string& message);
    void DeleteGuildBoard(int boardID);
    /// The player has seen the posts up to this one.
    void ReadGuildBoard(int boardID);

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnUpdate() override;
    void OnConnected() override;
    void OnDisconnected(NetSystem::DisconnectReason reason) override;
    void OnReceiveMessage(NetSystem::Message& message) override;

    int _unReadCount = 0;

private:
    struct Channel {
        bool isLoaded = false;                  ///< on this connection
        std::optional<Core::DateTime> preTime;  ///< announcements are merged up to here
        bool isNotify = false;                  ///< it has changed since the last notice
        /// The player's own lines that were shown before the channel was emptied, with their time.
        std::set<std::pair<std::int32_t, std::string>> ownBefore;
    };

    void ListenToEvents();
    void LoadHistory();
    void GiveUpHistory();
    void LoseTexts();
    /// Each alliance has a place of its own.
    std::string PlaceOf(ChannelType channel);
    void OnJoinGuild();
    void ClearChat(ChannelType channel);
    void MergeAnnouncements(ChannelType channel, const Core::DateTime& now);
    /// Null for an unknown one.
    Channel* FindChannel(ChannelType channel);

    void OnOfflineChat(const Wire::MSG_GS2CL_OFFLINE_CHAT_RESPONSE& response);
    void OnHistoryChat(const Wire::MSG_GS2CL_HISTORY_CHAT_RESPONSE& response);
    void OnChatResponse(const Wire::MSG_GS2CL_CHAT_RESPONSE& response);
    void OnChatNotify(const Wire::MSG_GS2CL_CHAT_NOTIFY& notify);
    void OnBanInfo(const Wire::MSG_GS2CL_CHAT_BAN_INFO_NOTIFY& notify);
    void OnBlackList(const Wire::MSG_GS2CL_CHAT_BLACKLIST_INFO_RESPONSE& response);
    void OnBlackListAdded(const Wire::MSG_GS2CL_CHAT_BLACKLIST_ADD_RESPONSE& response);
    void OnBlackListRemoved(const Wire::MSG_GS2CL_CHAT_BLACKLIST_REMOVE_RESPONSE& response);
    void OnAnnouncements(const Wire::MSG_GS2CL_LOAD_ANNOUNCEMENT_CHAT_RESPONSE& response);
    void OnAnnouncementNotify(const Wire::MSG_GS2CL_ANNOUNCEMENT_CHAT_NOTIFY& notify);
    void OnGuildBoard(const Wire::MSG_GS2CL_GUILD_GET_BOARD_RESPONSE& response);
    void OnGuildBoardWritten(const Wire::MSG_GS2CL_GUILD_WRITE_BOARD_RESPONSE& response);
    void OnGuildBoardDeleted(const Wire::MSG_GS2CL_GUILD_DELETE_BOARD_RESPONSE& response);
    void OnGuildBoardUnread(const Wire::MSG_GS2CL_GUILD_GET_UNREAD_BOARD_RESPONSE& response);
    void OnGuildBoardUnreadNotify(const Wire::MSG_GS2CL_GUILD_UPDATE_UNREAD_BOARD_NOTIFY& notify);
    void OnGuildBoardRead(const Wire::MSG_GS2CL_GUILD_SET_BOARD_READ_RESPONSE& response);
    void FindPosts(int guildID, const std::vector<std::shared_ptr<Wire::DiplomacyBoard>>& posts);
    void SetUnReadCount(int count);

    ChannelType _curChannelType{};
    ChatModel _chatModel;
    const std::unique_ptr<BlackListModel> _blackListModel;
    const std::unique_ptr<::BanState> _banState;
    Channel _world, _guild;
    Core::Stopwatch _annoTimer, _notifyTimer;
    bool _loadedBlackList = false;  ///< on any connection
    // Of this connection.
    bool _initialized = false;
    bool _isAnnouncementLoaded = false;
    bool _isHistoryAwaited = false;
    struct BoardQuestion {
        int guildId;
        Subsystems::RequestMark isOpen;
    };
    std::deque<BoardQuestion> _boardsAskedFor;  ///< the oldest first
    WrittenTexts _lines, _posts;
    std::map<int, int> _newestPosts;  ///< that are known, by the alliance
};
