#pragma once

#include <cstdint>
#include <optional>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "app/subsystems/RequestMark.h"
#include "events/properties/SubscribableField.h"
#include "social/WrittenTexts.h"
#include "social/mail/MailModel.h"

class LocalPmCmdEvent;

/// Keeps the mail box in step with the server: mails, reports and the threads between players. It is ready at once, and
/// after each connection fetches what it lacks in batches. Windows read the model and ask through MailEvents.h.
class MailSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::MailSystem;
    using PlayBackCallback = Engine::Callback<void(const Wire::MSG_GS2CL_BATTLE_PLAYBACK_RESPONSE&)>;

    /// A developer's switch for replays.
    static inline bool TEST_FULL_BATTLE = false;

    MailSystem();

    MailModel& MailModelInst() { return _mailModel; }
    /// Nothing that the server has listed on this connection is still to be fetched.
    bool IsLoaded() const { return _isMailReady && _isChatReady; }
    /// The first line of a new group is on its way, or may have arrived with a connection that was lost.
    bool IsFoundingGroup() const { return _founding || _messages.HasLost(); }
    /// What the player is writing there.
    WrittenTexts::Draft& DraftFor(const MailGroupInfo& thread) { return _messages.DraftFor(thread.Place()); }
    std::string GuildShortName();
    /// Publishes the model's count as MailUnreadCount.
    void RefreshUnreadCount();

    /// Asks for the replay of a battle. Only the last callback is kept, and hears of every replay that comes.
    void BattlePlayBack(std::int64_t battleID, PlayBackCallback callback);

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnDisconnected(NetSystem::DisconnectReason reason) override;
    void OnUpdate() override { _messages.EndSilence(); }
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    using Group = MailModel::Group;
    using Groups = MailModel::Groups;
    using Names = MailGroupInfo::Names;
    using Ids = MailGroupInfo::Ids;

    static constexpr int s_GET_MAIL_COUNT = 20;  ///< in a batch

    enum class Arrival { Single, InBatch };
    struct IdRange {
        std::uint64_t min = 0, max = 0;
    };
    /// Each of the two kinds of records has requests of its own.
    struct IdsByKind {
        Ids mails, chats;

        Ids& Of(bool isChat) { return isChat ? chats : mails; }
    };

    std::string PlayerName();

    // What comes.
    void OnMailShort(const Wire::MSG_GS2CL_MAIL_GET_SHORT_RESPONSE& response);
    void OnChatShort(const Wire::MSG_GS2CL_PLAYERCHAT_GET_SHORT_RESPONSE& response);
    void OnMailDetail(const Wire::MSG_GS2CL_MAIL_GET_DETAIL_RESPONSE& response);
    void OnChatDetail(const Wire::MSG_GS2CL_PLAYERCHAT_GET_DETAIL_RESPONSE& response);
    void RequestMailBatch();
    void RequestChatBatch();
    /// Of one kind.
    void EndLoading(std::optional<IdRange>& asked);
    static std::uint64_t LastToGiveUp(const IdRange& asked, const auto& records, int& emptyBatches);
    MailInfo InfoOf(const auto& record);
    void EndBatch();
    /// Notes that the server has a message of the player's.
    void FindMessage(const Group& group, const std::string& message);
    /// What the player has written since his first message, in the place of that, goes to the new thread.
    void AnnounceNewGroup(const Group& group, const std::string& place);
    void OnReceiveMail(const MailInfo& info, Arrival arrival);
    void OnMailNotify(const Wire::MSG_GS2CL_MAIL_NEW_NOTIFY& notify);
    void OnChatNotify(const Wire::MSG_GS2CL_PLAYERCHAT_NEW_NOTIFY& notify);
    void OnMailSent(const Wire::MSG_GS2CL_MAIL_NEW_RESPONSE& response);
    void OnChatSent(const Wire::MSG_GS2CL_PLAYERCHAT_NEW_RESPONSE& response);
    template <class Response>
    void RecountAfter(const Response& response);
    void OnMemberEnter(const Wire::MSG_GS2CL_PLAYERCHAT_GROUP_MEMBER_ENTER_NOTIFY& notify);
    void OnMemberLeave(const Wire::MSG_GS2CL_PLAYERCHAT_GROUP_MEMBER_LEAVE_NOTIFY& notify);
    void OnGroupLeft(const Wire::MSG_GS2CL_PLAYERCHAT_GROUP_MEMBER_LEAVE_RESPONSE& response);
    void AnnounceMembers(const MailGroupInfo& group);
    void OnPlayBack(const Wire::MSG_GS2CL_BATTLE_PLAYBACK_RESPONSE& response);

    // What windows and developers ask for, in MailSystemActions.cpp.
    template <class Event, class Handler>
    void On(Handler handler);
    void ListenToEvents();
    /// Without ids of a kind there is no request.
    template <class MailRequest, class ChatRequest>
    void SendIds(const IdsByKind& ids);
    void ReadGroups(const Groups& groups);
    /// False when all of their records were collected already.
    bool CollectGroups(const Groups& groups);
    void CancelCollectGroups(const Groups& groups);
    void DeleteGroups(const Groups& groups);
    void DeleteMail(const std::shared_ptr<MailData>& data);
    void InviteToGroup(const std::string& groupID, const Names& names);
    void LeaveGroup(const std::string& groupID);
    void OnLeaveGuild();
    void DropThread(const Group& group);
    void SendMessage(const Group& group, const std::string& message);
    /// Null, and a hint, for one who has left it.
    std::shared_ptr<Protocol::Object> GuildMail(const MailGroupInfo& group, const std::string& message);
    std::shared_ptr<Protocol::Object> GroupMessage(const MailGroupInfo& group, const std::string& message);
    std::shared_ptr<Protocol::Object> PrivateMessage(const MailGroupInfo& group, const std::string& message);
    void OnLocalPmCommand(const LocalPmCmdEvent& event);

    // The tables on the device, in MailSystemTables.cpp. Nothing is ever read back from them.
    void CreateTable();
    void LoadAll();
    void DeleteTable();
    void SaveMailGroup(const MailGroupInfo& group);
    void DeleteMailData(std::uint64_t id);
    void DeleteMailDatas(const Ids& ids);

    MailModel _mailModel{0};
    CommonUtility::EventSystem::SubscribableField<int> _unreadCount;
    PlayBackCallback _onPlayBackResponse;
    bool _sqliteLoaded = false;
    // Of this connection.
    bool _isMailReady = false, _isChatReady = false;
    std::optional<IdRange> _askedMails, _askedChats;
    int _emptyMailBatches = 0, _emptyChatBatches = 0;  ///< one after another
    Subsystems::RequestMark _founding, _leaving;
    std::uint64_t _groupLeft = 0;  ///< whose lines may still come while `_leaving`
    WrittenTexts _messages;
};
