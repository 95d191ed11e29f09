/*
 * Keeps the client's chat in step with the server: public methods and bus events send requests,
 * the handlers bound in OnAttached take in answers and notices, and changes go out as events for
 * the windows. Loaded and pushed lines both pass through OnReceiveChat into the model; only older
 * pages of the guild's channel take another way. What the player sends is also reported to _lines
 * or _posts, which then hear of answers, of the player's own text coming back and of a lost
 * connection. Each connection starts with OnConnected, which resets the state and loads the
 * world's channel; DoInitProcess then chooses the channel and loads the guild's if needed.
 * OnUpdate paces the notices and the merging of announcements.
 */
#include "social/chat/ChatSystem.h"

#include <algorithm>

#include "alliance/GuildChangeEvents.h"
#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "core/log/Debug.h"
#include "core/text/AsWritten.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/GuildEvents.h"
#include "net/ConnectionInfo.h"
#include "net/messages/Message.h"
#include "player/filter/BlackListModel.h"
#include "player/system/PlayerRecords.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/HomeBase.h"
#include "services/time/TimeManager.h"
#include "social/SocialUtility.h"
#include "social/chat/ChatData.h"
#include "social/chat/ChatEvents.h"
#include "social/chat/ChatRelatedContent.h"
#include "ui/hints/HintManager.h"

REGISTER_SUBSYSTEM(ChatSystem);

namespace {

// A burst of lines within the notify interval ends in a single ChatNotifyEvent for its channel,
// since OnUpdate looks at the flags only once the interval has passed.
constexpr std::chrono::milliseconds AnnouncementInterval{1000}, NotifyInterval{1500};

void HintBanned() {
    HintManager::PushHintMessage(HintType::System, "{UI_Chat_Banned}");
}

/// A refusal by the board itself is shown to the player.
bool AcceptBoardAnswer(const auto& response) {
    // A general failure is passed over without a hint. The board's own result is read only once
    // the message as a whole has succeeded.
    if (response.nResult != EErrorCode::eEC_Success) return false;
    const auto result = EGuildResultDiplomacyBoard(response.nDiplomacyBoardResult.Value());
    if (result == EGuildResultDiplomacyBoard::eGRDB_Success) return true;
    HintManager::PushHintMessage(Core::Format("{0}", result));
    return false;
}

// Fills in only the fields that belong to the type of link, and replaces the text that SendChat
// has already put into the request. A place with K 1, X 20 and Y 30 goes out as kingdomId 1,
// positionX 20 and positionY 30, with no ship or mail.
void WriteLink(const ChatRelatedContent& link, Wire::MSG_CL2GS_CHAT_REQUEST& request) {
    request.type = link.ChatType;
    request.strContent = Core::AsTyped(link.DisplayContent());
    if (link.ChatType == EChatType::eSHIP) request.shipId = link.ShipID;
    if (link.ChatType == EChatType::eBATTLE_REPLAY) request.mailId = link.MailID;
    if (link.ChatType == EChatType::ePOSITION) {
        request.kingdomId = link.K;
        request.positionX = link.X;
        request.positionY = link.Y;
    }
}

}  // namespace

// Both trackers raise the same TextReturnedEvent, which carries no arguments, so a listener must
// look at the drafts to learn which text has come back.
ChatSystem::ChatSystem()
    : NetworkSubsystemBase(SystemId),
      _blackListModel(std::make_unique<BlackListModel>()),
      _banState(std::make_unique<::BanState>()),
      _lines([this] { usedEventSystem().SendEvent(TextReturnedEvent::Allocate(), EventSystem::ForceNow); },
             "MSG_GS2CL_CHAT_RESPONSE"),
      _posts([this] { usedEventSystem().SendEvent(TextReturnedEvent::Allocate(), EventSystem::ForceNow); },
             "MSG_GS2CL_GUILD_WRITE_BOARD_RESPONSE") {
    // FindPosts takes the player's name from PlayerSystem to recognise the player's own posts.
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
    AddDependencySubsystemId(SubsystemType::GuildSystem);
}

// Defined here because the header only declares BlackListModel and BanState, and unique_ptr needs
// the complete types to delete them.
ChatSystem::~ChatSystem() = default;

// Life.

void ChatSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&ChatSystem::OnOfflineChat);
    Handle(&ChatSystem::OnChatResponse);
    Handle(&ChatSystem::OnChatNotify);
    Handle(&ChatSystem::OnBlackList);
    Handle(&ChatSystem::OnBlackListAdded);
    Handle(&ChatSystem::OnBlackListRemoved);
    Handle(&ChatSystem::OnAnnouncements);
    Handle(&ChatSystem::OnAnnouncementNotify);
    Handle(&ChatSystem::OnHistoryChat);
    Handle(&ChatSystem::OnGuildBoard);
    Handle(&ChatSystem::OnGuildBoardWritten);
    Handle(&ChatSystem::OnGuildBoardDeleted);
    Handle(&ChatSystem::OnGuildBoardUnread);
    Handle(&ChatSystem::OnGuildBoardUnreadNotify);
    Handle(&ChatSystem::OnGuildBoardRead);
    Handle(&ChatSystem::OnBanInfo);
    ListenToEvents();
}

// Every listener is registered with this object as its owner, so the single UnregisterAll in
// OnDetached removes them all. One registered without the owner would keep a dangling pointer
// after the subsystem is gone.
void ChatSystem::ListenToEvents() {
    HOTFIX(ListenToEvents);
    EventSystem& bus = usedEventSystem();
    bus.RegisterListenerWithObject<ChatChangeChannelEvent>(
        [this](const ChatChangeChannelEvent& event) { ChangeChannelType(event.ChannelType); }, this);
    // The link is lent for the duration of the call only. SendChat copies what it needs into the
    // request and does not keep the pointer.
    bus.RegisterListenerWithObject<ChatMessageEvent>(
        [this](const ChatMessageEvent& event) { SendChat(event.Message, event.RelatedContent.get()); }, this);
    bus.RegisterListenerWithObject<ChatBlackListEvent>(
        [this](const ChatBlackListEvent& event) {
            // AddBlackList checks for null itself, but removal reads the name from the record here
            // and so needs its own check.
            if (event.Add)
                AddBlackList(event.BlackInfo);
            else if (event.BlackInfo)
                RemoveBlackList(event.BlackInfo->playerName);
        },
        this);
    bus.RegisterListenerWithObject<ChatLoadHistoryEvent>(&ChatSystem::LoadHistory, this);
    bus.RegisterListenerWithObject<GuildJoinInfoResponseEvent>(&ChatSystem::OnJoinGuild, this);
    // Without this, SendChat would go on addressing the channel of a guild that the player has
    // left.
    bus.RegisterListenerWithObject<LevelGuildEvent>([this] { ChangeChannelType(ChannelType::World); }, this);
}

void ChatSystem::OnDetached() {
    HOTFIX(OnDetached);
    usedEventSystem().UnregisterAll(this);
}

void ChatSystem::OnConnected() {
    HOTFIX(OnConnected);
    // Clearing _initialized lets DoInitProcess choose the channel again. _loadedBlackList is left
    // alone, so a reconnect need not wait for the blacklist a second time.
    _initialized = _isAnnouncementLoaded = false;
    GiveUpHistory();  // it may have been asked for without a connection
    LoseTexts();
    for (Channel* const channel : {&_world, &_guild}) {
        channel->isLoaded = false;
        channel->preTime.reset();
    }
    // Only the world's channel is asked for here; the guild's follows in DoInitProcess, once
    // membership is looked up. OnOfflineChat relies on this order to notice that the world's
    // answer was lost.
    LoadChat(ChannelType::World);
    LoadAnnouncement();
    LoadBlackList();
    LoadBanState();
    usedEventSystem().SendEvent(ChatReconnectEvent::Allocate());
}

void ChatSystem::OnDisconnected(NetSystem::DisconnectReason reason) {
    HOTFIX(OnDisconnected, reason);
    GiveUpHistory();
    LoseTexts();
}

// Runs both when a connection ends and when one begins, so texts sent in between are covered as
// well.
void ChatSystem::LoseTexts() {
    HOTFIX(LoseTexts);
    _lines.Lose();
    _posts.Lose();
}

void ChatSystem::GiveUpHistory() {
    HOTFIX(GiveUpHistory);
    // The flag is cleared before the event goes out, so each request is given up at most once, and
    // a listener that asks again at once does not have its new request wiped. The count 0 tells
    // the waiting window that no lines came.
    if (std::exchange(_isHistoryAwaited, false)) usedEventSystem().SendEvent(ChatHistoryEvent::Allocate(0));
}

// May be called repeatedly: the channel is chosen once per connection, while the result stays
// false until a blacklist answer has arrived.
bool ChatSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    if (!std::exchange(_initialized, true)) {
        ChangeChannelType(SocialUtility::IsInGuild(*this) ? ChannelType::Guild : ChannelType::World);
        if (_curChannelType == ChannelType::Guild) {
            LoadChat(ChannelType::Guild);
            LoadGuildBoardUnreadCount();
        }
    }
    return _loadedBlackList;
}

void ChatSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

void ChatSystem::OnUpdate() {
    HOTFIX(OnUpdate);
    if (_annoTimer.Elapsed() > AnnouncementInterval) {
        if (_isAnnouncementLoaded) {
            const Core::DateTime now = Utility::Time::TimeManager::Instance()->ServerDateTime();
            MergeAnnouncements(ChannelType::World, now);
            MergeAnnouncements(ChannelType::Guild, now);
        }
        _annoTimer.Restart();
    }
    // Each flag is reset before its event is sent, so a change made by a listener is kept for the
    // next round. Both trackers get their EndSilence call at this same pace, not on every update.
    if (_notifyTimer.Elapsed() > NotifyInterval) {
        for (const ChannelType channel : {ChannelType::World, ChannelType::Guild})
            if (std::exchange(FindChannel(channel)->isNotify, false))
                usedEventSystem().SendEvent(ChatNotifyEvent::Allocate(channel));
        _lines.EndSilence();
        _posts.EndSilence();
        _notifyTimer.Restart();
    }
}

void ChatSystem::OnJoinGuild() {
    HOTFIX(OnJoinGuild);
    // Loading comes before the switch, because LoadChat empties the channel at once and listeners
    // to the switch should not find lines of an earlier guild.
    LoadChat(ChannelType::Guild);
    ChangeChannelType(ChannelType::Guild);
    LoadGuildBoardUnreadCount();
}

std::string ChatSystem::GuildShortName() {
    HOTFIX(GuildShortName);
    return SocialUtility::GuildShortNameOf(*this);
}

// The channels.

ChatSystem::Channel* ChatSystem::FindChannel(ChannelType channel) {
    // The number may come straight from a message, so one such as 2 has to be expected and gives
    // null. Handlers of messages check for that.
    HOTFIX(FindChannel, channel);
    if (channel == ChannelType::World) return &_world;
    return channel == ChannelType::Guild ? &_guild : nullptr;
}

// The key under which _lines keeps drafts and sent texts, such as "world" or "42" for guild 42.
// Boards use the same form of key, but in _posts, so a line and a post for one guild do not mix.
std::string ChatSystem::PlaceOf(ChannelType channel) {
    HOTFIX(PlaceOf, channel);
    return channel == ChannelType::World ? "world" : std::to_string(SocialUtility::GuildIdOf(*this));
}

// Switches and announces only; loading the channel is up to the caller. The event goes out even if
// the channel stays the same.
void ChatSystem::ChangeChannelType(ChannelType channel) {
    HOTFIX(ChangeChannelType, channel);
    _curChannelType = channel;
    usedEventSystem().SendEvent(ChatChangeChannelNotifyEvent::Allocate(channel));
}

void ChatSystem::ClearChat(ChannelType channel) {
    HOTFIX(ClearChat, channel);
    // The player's own lines are noted before they go, so that OnReceiveChat does not take them
    // for newly sent ones when a load brings them back. If "hi" was shown with time 100 and sent
    // again before a reconnect, the reloaded line of 100 is passed over and one of 160 counts as
    // the new text.
    for (const auto& line : channel == ChannelType::World ? _chatModel.WorldChatList : _chatModel.GuildChatList)
        if (line->DataType == ChatData::ChatDataType::Self)
            FindChannel(channel)->ownBefore.emplace(line->ServerTimeStamp, line->Content);
    if (channel == ChannelType::World) _chatModel.ClearWorldChat();
    if (channel == ChannelType::Guild) _chatModel.ClearGuildChat();
}

void ChatSystem::LoadChat(ChannelType channel) {
    HOTFIX(LoadChat, channel);
    // The channel must be World or Guild, as the state is used without a null check. Clearing
    // isLoaded is what makes OnOfflineChat accept the next answer.
    ClearChat(channel);
    FindChannel(channel)->isLoaded = false;
    const auto request = std::make_shared<Wire::MSG_CL2GS_OFFLINE_CHAT_REQUEST>();
    request->nChannelType = channel;
    Load(request, false);
}

void ChatSystem::OnOfflineChat(const Wire::MSG_GS2CL_OFFLINE_CHAT_RESPONSE& response) {
    HOTFIX(OnOfflineChat, response);
    const auto channel = response.nChannelType.As<ChannelType>();
    Channel* const state = FindChannel(channel);
    // After a refusal isLoaded stays false, so MergeAnnouncements goes on passing over this
    // channel.
    if (response.nResult != EErrorCode::eEC_Success) return _lines.EndSearch();
    // What was asked for twice is answered twice, and the second answer would take the announcements away.
    if (!state || state->isLoaded) return;
    // The answer holds the lines that were pushed since the request, too.
    ClearChat(channel);
    // Sorted in a copy, as the response is const. The stable sort keeps the server's order for
    // lines of equal time: offsets 5, 3, 5 become 3, then the first 5, then the second.
    auto chats = response.chats;
    std::ranges::stable_sort(chats, {}, [](const auto& chat) { return chat->n32OffsetTime.Value(); });
    const std::uint64_t selfID = ConnectionInfo().PlayerId;
    for (const auto& chat : chats) OnReceiveChat(channel, std::make_shared<ChatData>(*chat, selfID));

    // The order matters: every loaded line has been compared with the sent texts before the search
    // for this place ends. The noted lines have then done their work, and whatever is pushed later
    // is new.
    state->ownBefore.clear();
    _lines.EndSearch(PlaceOf(channel));
    state->isLoaded = true;
    if (channel == ChannelType::World) return _chatModel.WorldReadAll();
    // Answers come in order, so the world's, which was asked for first, is lost.
    if (!_world.isLoaded) LoadChat(ChannelType::World);
    _chatModel.GuildReadAll();
    _chatModel.GuildMessageEnd = false;
}

void ChatSystem::OnChatNotify(const Wire::MSG_GS2CL_CHAT_NOTIFY& notify) {
    HOTFIX(OnChatNotify, notify);
    if (!notify.chat) return Debug::LogWarning("A chat notice lacks its line");
    OnReceiveChat(notify.nChannelType.As<ChannelType>(),
                  std::make_shared<ChatData>(*notify.chat, ConnectionInfo().PlayerId));
}

// The line is stored first and the channel merely flagged, leaving the event to OnUpdate. An own
// line not noted by ClearChat is reported to _lines as a sent text that has arrived; time and
// content are compared together, so repeating a text later still counts as new.
void ChatSystem::OnReceiveChat(ChannelType channel, const std::shared_ptr<ChatData>& data) {
    HOTFIX(OnReceiveChat, channel, data);
    if (channel == ChannelType::World) _chatModel.AddWorldChat(data);
    if (channel == ChannelType::Guild) _chatModel.AddGuildChat(data);
    Channel* const state = FindChannel(channel);
    if (!state) return;
    state->isNotify = true;
    if (data->DataType == ChatData::ChatDataType::Self &&
        !state->ownBefore.contains({data->ServerTimeStamp, data->Content}))
        _lines.Find(PlaceOf(channel), data->Content);
}

void ChatSystem::LoadHistory() {
    HOTFIX(LoadHistory);
    // A negative stamp means that there is nothing older to ask for. The event is sent all the
    // same, so the window that asked is not left waiting.
    if (_chatModel.GuildTimeStamp < 0) {
        _chatModel.GuildMessageEnd = true;
        return usedEventSystem().SendEvent(ChatHistoryEvent::Allocate(0));
    }
    const auto request = std::make_shared<Wire::MSG_CL2GS_HISTORY_CHAT_REQUEST>();
    request->nChannelType = ChannelType::Guild;
    // Asks from just before the stamp kept in the model: a stamp of 500 sends 499, and 0 sends -1.
    request->lastUpdateTimeOffset = std::int32_t(_chatModel.GuildTimeStamp - 1);
    _isHistoryAwaited = true;
    Send(request, {}, false);
}

void ChatSystem::OnHistoryChat(const Wire::MSG_GS2CL_HISTORY_CHAT_RESPONSE& response) {
    HOTFIX(OnHistoryChat, response);
    // After a time-out the player may have asked again: the page must not come twice.
    if (!std::exchange(_isHistoryAwaited, false)) return;
    // A refusal also ends in an event, with the count 0, so each awaited answer releases the
    // window.
    const bool isAccepted = response.nResult == EErrorCode::eEC_Success;
    const int count = isAccepted ? _chatModel.AddOldGuildChat(response.chats, ConnectionInfo().PlayerId) : 0;
    usedEventSystem().SendEvent(ChatHistoryEvent::Allocate(count));
}

void ChatSystem::SendChat(const std::string& message, const ChatRelatedContent* related) {
    HOTFIX(SendChat, message, related);
    // A ban that is already known stops the message before anything is sent. The typed message is
    // handed back only if there is no link, since a link's label would have taken its place.
    if (_banState->IsBanned) {
        HintBanned();
        return _lines.GiveBack(PlaceOf(_curChannelType), related ? "" : message);
    }
    const auto request = std::make_shared<Wire::MSG_CL2GS_CHAT_REQUEST>();
    request->nChannelType = _curChannelType;
    request->strContent = message;
    request->strSenderGShortName = GuildShortName();
    // Must follow the assignment of strContent, which the label replaces.
    if (related) WriteLink(*related, *request);
    SendAndShowLoadingMask(request);
    // For a link the tracker gets the text from the request, not the message, because that is the
    // form in which the line will come back to OnReceiveChat.
    if (related)
        _lines.SendLink(PlaceOf(_curChannelType), request->strContent);
    else
        _lines.Send(PlaceOf(_curChannelType), message);
}

void ChatSystem::OnChatResponse(const Wire::MSG_GS2CL_CHAT_RESPONSE& response) {
    HOTFIX(OnChatResponse, response);
    // The tracker hears of every answer, as a plain yes or no. A refusal because of a ban also
    // refreshes the ban state, so that the next SendChat can stop by itself.
    _lines.Answer(response.nResult == EErrorCode::eEC_Success);
    if (response.nResult != EErrorCode::eEC_Chat_BanTalk) return;
    HintBanned();
    LoadBanState();
}

// Announcements.

void ChatSystem::LoadAnnouncement() {
    HOTFIX(LoadAnnouncement);
    Load<Wire::MSG_CL2GS_LOAD_ANNOUNCEMENT_CHAT_REQUEST>(false);
}

void ChatSystem::OnAnnouncements(const Wire::MSG_GS2CL_LOAD_ANNOUNCEMENT_CHAT_RESPONSE& response) {
    HOTFIX(OnAnnouncements, response);
    // After a refusal the flag stays false, and OnUpdate merges no announcements.
    if (response.nResult != EErrorCode::eEC_Success) return;
    _isAnnouncementLoaded = true;
    _chatModel.ResetAnnouncement(response.chats);
}

void ChatSystem::OnAnnouncementNotify(const Wire::MSG_GS2CL_ANNOUNCEMENT_CHAT_NOTIFY& notify) {
    HOTFIX(OnAnnouncementNotify, notify);
    if (!notify.chat) return Debug::LogWarning("A notice lacks its announcement");
    _chatModel.UpdateAnnouncement(notify.chat);
}

// Each run covers the time from the end of the last run up to now. If the first line is from
// 10:00:00 and the first run comes at 10:05:00, that run covers those five minutes and the next
// starts at 10:05:00. In an empty channel the first run only sets the starting point.
void ChatSystem::MergeAnnouncements(ChannelType channel, const Core::DateTime& now) {
    HOTFIX(MergeAnnouncements, channel, now);
    Channel& state = *FindChannel(channel);
    if (!state.isLoaded) return;
    const bool isWorld = channel == ChannelType::World;
    const ChatModel::Lines& lines = isWorld ? _chatModel.WorldChatList : _chatModel.GuildChatList;
    if (!state.preTime && !lines.empty()) state.preTime = lines.front()->Time;
    // Added with |= because a false result must not wipe a notice that OnReceiveChat has left
    // pending.
    if (state.preTime)
        state.isNotify |= isWorld ? _chatModel.RefreshWorldData(*state.preTime, now)
                                  : _chatModel.RefreshGuildData(*state.preTime, now);
    state.preTime = now;
}

// The ban and the blacklist.

void ChatSystem::LoadBanState() {
    HOTFIX(LoadBanState);
    Load<Wire::MSG_CL2GS_CHAT_BAN_INFO_REQUEST>(false);
}

void ChatSystem::OnBanInfo(const Wire::MSG_GS2CL_CHAT_BAN_INFO_NOTIFY& notify) {
    HOTFIX(OnBanInfo, notify);
    _banState->UpdateState(notify);
}

void ChatSystem::LoadBlackList() {
    HOTFIX(LoadBlackList);
    Load<Wire::MSG_CL2GS_CHAT_BLACKLIST_INFO_REQUEST>(false);
}

void ChatSystem::OnBlackList(const Wire::MSG_GS2CL_CHAT_BLACKLIST_INFO_RESPONSE& response) {
    HOTFIX(OnBlackList, response);
    // A success replaces the list, while a refusal keeps the entries already there. Either answer
    // counts as loaded, so a refusal does not hold up DoInitProcess.
    if (response.nResult == EErrorCode::eEC_Success) _blackListModel->Clear();
    for (const auto& info : response.blackListInfo) _blackListModel->AddBlackList(info);
    _loadedBlackList = true;
    usedEventSystem().SendEvent(ChatBlackListRefreshEvent::Allocate());
}

// The local list changes before the server has agreed. If it refuses, OnBlackListAdded asks for
// the whole list again, and the server's version replaces this one.
void ChatSystem::AddBlackList(const std::shared_ptr<Wire::BlackListInfo>& info) {
    HOTFIX(AddBlackList, info);
    if (!info) return;
    _blackListModel->AddBlackList(info);
    const auto request = std::make_shared<Wire::MSG_CL2GS_CHAT_BLACKLIST_ADD_REQUEST>();
    request->strPlayerName = info->playerName;
    SendAndShowLoadingMask(request);
}

void ChatSystem::OnBlackListAdded(const Wire::MSG_GS2CL_CHAT_BLACKLIST_ADD_RESPONSE& response) {
    HOTFIX(OnBlackListAdded, response);
    if (response.nResult != EErrorCode::eEC_Success) return LoadBlackList();
    HintManager::PushHintMessage("Message_100117");
    usedEventSystem().SendEvent(ChatBlackListRefreshEvent::Allocate());
}

void ChatSystem::RemoveBlackList(const std::string& playerName) {
    HOTFIX(RemoveBlackList, playerName);
    // The name may lie in the record that is about to go.
    const auto request = std::make_shared<Wire::MSG_CL2GS_CHAT_BLACKLIST_REMOVE_REQUEST>();
    request->strPlayerName = playerName;
    _blackListModel->RemoveBlackList(request->strPlayerName);
    SendAndShowLoadingMask(request);
}

void ChatSystem::OnBlackListRemoved(const Wire::MSG_GS2CL_CHAT_BLACKLIST_REMOVE_RESPONSE& response) {
    HOTFIX(OnBlackListRemoved, response);
    // The entry has already gone from the local list, so a refused removal is made good by loading
    // the server's list.
    if (response.nResult != EErrorCode::eEC_Success) return LoadBlackList();
    HintManager::PushHintMessage("Message_100118");
    usedEventSystem().SendEvent(ChatBlackListRefreshEvent::Allocate());
}

// The boards of alliances.

void ChatSystem::GetGuildBoard(int guildID) {
    HOTFIX(GetGuildBoard, guildID);
    // Queued before the request is sent, so that the answer finds its question. If boards 7 and 9
    // are asked for in turn, the first answer is taken as that of 7.
    _boardsAskedFor.push_back({guildID, {}});
    _boardsAskedFor.back().isOpen.Begin();
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_GET_BOARD_REQUEST>();
    request->packGuildId = guildID;
    SendAndShowLoadingMask(request);
}

void ChatSystem::OnGuildBoard(const Wire::MSG_GS2CL_GUILD_GET_BOARD_RESPONSE& response) {
    HOTFIX(OnGuildBoard, response);
    // An answer does not say whose board it is, but answers come in order.
    std::erase_if(_boardsAskedFor, [](const BoardQuestion& question) { return !question.isOpen; });
    if (_boardsAskedFor.empty()) return;
    // The question is taken off before the result is checked, because a refused answer uses up its
    // turn too. Otherwise the next board would be credited to the wrong guild.
    const int guildId = _boardsAskedFor.front().guildId;
    _boardsAskedFor.pop_front();
    if (!AcceptBoardAnswer(response)) return;
    FindPosts(guildId, response.diplomacyBoard);
    _posts.EndSearch(std::to_string(guildId));
    usedEventSystem().SendEvent(GuildBoardEvent::Allocate(guildId, response.diplomacyBoard));
}

// Reports the player's own new posts to _posts, recognising them by name. The highest id seen is
// kept for each guild and starts at 0: with 10 known, posts 9, 11 and 12 lead to the last two
// being looked at and 12 being kept. Posts of others raise the mark as well.
void ChatSystem::FindPosts(int guildID, const std::vector<std::shared_ptr<Wire::DiplomacyBoard>>& posts) {
    HOTFIX(FindPosts, guildID, posts);
    const auto* const player = GetOtherSystem<PlayerSystem>();
    int& newest = _newestPosts[guildID];
    for (const auto& post : posts) {
        if (post->boardId <= newest) continue;
        newest = post->boardId;
        if (player && post->playerName == player->PlayerName().Value())
            _posts.Find(std::to_string(guildID), post->text);
    }
}

void ChatSystem::SendGuildBoard(int guildID, const std::string& message) {
    HOTFIX(SendGuildBoard, guildID, message);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_WRITE_BOARD_REQUEST>();
    request->packGuildId = guildID;
    request->text = message;
    SendAndShowLoadingMask(request);
    // Kept under the id of the board's guild, which need not be the player's own.
    _posts.Send(std::to_string(guildID), message);
}

void ChatSystem::OnGuildBoardWritten(const Wire::MSG_GS2CL_GUILD_WRITE_BOARD_RESPONSE& response) {
    HOTFIX(OnGuildBoardWritten, response);
    const bool isAccepted = response.nResult == EErrorCode::eEC_Success;
    // The answer brings the board with it, so the new post is looked for before the tracker is
    // told of the success, and again before windows get the board.
    if (isAccepted) FindPosts(response.packGuildId, response.diplomacyBoard);
    _posts.Answer(isAccepted);
    if (!isAccepted) return;
    usedEventSystem().SendEvent(GuildBoardEvent::Allocate(response.packGuildId, response.diplomacyBoard));
}

void ChatSystem::DeleteGuildBoard(int boardID) {
    HOTFIX(DeleteGuildBoard, boardID);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_DELETE_BOARD_REQUEST>();
    request->boardId = boardID;
    SendAndShowLoadingMask(request);
}

void ChatSystem::OnGuildBoardDeleted(const Wire::MSG_GS2CL_GUILD_DELETE_BOARD_RESPONSE& response) {
    HOTFIX(OnGuildBoardDeleted, response);
    // Nothing is removed ahead of the answer; windows drop the post only on this event.
    if (AcceptBoardAnswer(response)) usedEventSystem().SendEvent(DeleteGuildBoardEvent::Allocate(response.boardId));
}

void ChatSystem::ReadGuildBoard(int boardID) {
    HOTFIX(ReadGuildBoard, boardID);
    const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_SET_BOARD_READ_REQUEST>();
    request->boardId = boardID;
    // The unread count is not lowered here. OnGuildBoardRead takes the new total from the server's
    // answer.
    SendAndShowLoadingMask(request);
}

void ChatSystem::OnGuildBoardRead(const Wire::MSG_GS2CL_GUILD_SET_BOARD_READ_RESPONSE& response) {
    HOTFIX(OnGuildBoardRead, response);
    if (response.nResult == EErrorCode::eEC_Success) SetUnReadCount(response.totalUnread);
}

void ChatSystem::LoadGuildBoardUnreadCount() {
    HOTFIX(LoadGuildBoardUnreadCount);
    Load<Wire::MSG_CL2GS_GUILD_GET_UNREAD_BOARD_REQUEST>();
}

void ChatSystem::OnGuildBoardUnread(const Wire::MSG_GS2CL_GUILD_GET_UNREAD_BOARD_RESPONSE& response) {
    HOTFIX(OnGuildBoardUnread, response);
    if (response.nResult == EErrorCode::eEC_Success) SetUnReadCount(response.totalUnread);
}

void ChatSystem::OnGuildBoardUnreadNotify(const Wire::MSG_GS2CL_GUILD_UPDATE_UNREAD_BOARD_NOTIFY& notify) {
    HOTFIX(OnGuildBoardUnreadNotify, notify);
    SetUnReadCount(notify.totalUnread);
}

// The server sends totals, so the count is replaced and not added to: 5 followed by 3 leaves 3. It
// is stored before the event goes out, so listeners that ask for it get the new value.
void ChatSystem::SetUnReadCount(int count) {
    HOTFIX(SetUnReadCount, count);
    _unReadCount = count;
    usedEventSystem().SendEvent(RecountGuildEventCount::Generate());
}
