// The channels of the world and of alliances, announcements, bans and blacklists.

#include "core/text/ParseInteger.h"
#include "core/types/Saturate.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "tables/ships/ShipSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/social/Mail.h"
#include "tools/standin/rules/social/Writing.h"

namespace Standin {

namespace {

using ChatLines = Wire::MSG_GS2CL_OFFLINE_CHAT_RESPONSE;  // oldest first
using Announcements = Wire::MSG_GS2CL_LOAD_ANNOUNCEMENT_CHAT_RESPONSE;
using BlackList = Wire::MSG_GS2CL_CHAT_BLACKLIST_INFO_RESPONSE;
using ChatBan = Wire::MSG_GS2CL_CHAT_BAN_INFO_NOTIFY;

// These numbers are compared with the channel number in requests, so they must match what the
// client sends.
constexpr int WorldChannel = 1, AllianceChannel = 3;
// The first limit is for what a channel keeps. The second is where a page may stop, not a hard
// limit: TellPage goes past it to finish a second.
constexpr std::size_t MostChatLines = 100, ChatLinesInPage = 20;
constexpr std::size_t LongestText = 1000;  // in bytes

/// Null for a channel that is not open to him.
ChatLines* ChannelOf(Player& player, int channel) {
    // The world's lines belong to the server and are the same for all players, while an alliance's
    // lines are kept with the alliance and go with membership.
    if (channel == WorldChannel) return &player.GetServer().Shared("chat").Kept<ChatLines>();
    const Alliance* const alliance = AllianceOf(player);
    return channel == AllianceChannel && alliance ? &alliance->Kept<ChatLines>() : nullptr;
}

/// The next page is asked for by time, so a page never ends within a second.
EErrorCode TellPage(Player& player, int channel, std::int32_t latest, auto& response) {
    response.nChannelType = channel;
    const ChatLines* const lines = ChannelOf(player, channel);
    if (!lines) return EErrorCode::eEC_Chat_InvalidCahnnel;
    auto& page = response.chats;
    // Goes from the newest line to the oldest, so a page holds the latest lines that fit.
    for (auto line = lines->chats.rbegin(); line != lines->chats.rend(); ++line) {
        const std::int32_t time = (*line)->n32OffsetTime;
        // With 20 lines taken, the last from second 100, further lines from second 100 still join,
        // and the first from 99 ends the page. Otherwise the rest of that second could be missed
        // when the next page starts at an earlier time.
        if (page.size() >= ChatLinesInPage && time < page.back()->n32OffsetTime) break;
        // Skipped lines don't count towards the page, so a reader who ignores many writers still
        // gets full pages. A line exactly at the latest time is included.
        if (time > latest || Ignores(player, (*line)->u64PlayerId)) continue;
        // Readers ask for a writer by his name.
        if (Player* const writer = player.GetServer().FindPlayer((*line)->u64PlayerId))
            (*line)->strPlayerName = ProfileOf(*writer).Name;
        page.push_back(*line);
    }
    // Collected newest first, but readers expect the oldest first, as in the kept list.
    std::ranges::reverse(page);
    return EErrorCode::eEC_Success;
}

// With the largest possible time as the limit, no line is too new, so this gives the end of the
// channel.
EErrorCode TellRecentLines(Player& player, const Wire::MSG_CL2GS_OFFLINE_CHAT_REQUEST& request, ChatLines& response) {
    return TellPage(player, request.nChannelType, INT32_MAX, response);
}

// The client passes the time from which to go back. Lines of that very second are included.
EErrorCode TellOlderLines(Player& player, const Wire::MSG_CL2GS_HISTORY_CHAT_REQUEST& request,
                          Wire::MSG_GS2CL_HISTORY_CHAT_RESPONSE& response) {
    return TellPage(player, request.nChannelType, request.lastUpdateTimeOffset, response);
}

// An unknown ship type gives an empty list, not an error, so a ship can be shown without parts.
std::vector<std::shared_ptr<Wire::PartInfo>> PartsFittedTo(Player& player, int shipType) {
    std::vector<std::shared_ptr<Wire::PartInfo>> fitted;
    const auto& byType = player.Kept<Wire::MSG_GS2CL_EQUIPMENT_RESPONSE>().shipEquipmentInfo;
    if (shipType < 1 || shipType > std::ssize(byType)) return fitted;
    // Slots whose id matches none of the player's parts are skipped. The parts found are copied,
    // so changing one later does not alter a line already said.
    for (const int partId : byType[std::size_t(shipType - 1)]->equipmentList)
        if (const auto* const part = FindById(player.Kept<Wire::MSG_GS2CL_PART_LOAD_PARTS_RESPONSE>().parts, partId))
            fitted.push_back(std::make_shared<Wire::PartInfo>(*part));
    return fitted;
}

// Fills in what a line shows besides its text. Just the fields of the given type are set, and a
// failure makes Say drop the whole line.
EErrorCode AttachLink(Player& player, const Wire::MSG_CL2GS_CHAT_REQUEST& request, Wire::ChatContentParameter& link) {
    link.type = request.type;
    switch (request.type.As<EChatType>()) {
        case EChatType::eNORMAL:
            return EErrorCode::eEC_Success;
        case EChatType::ePOSITION:
            link.kingdomId = request.kingdomId;
            link.positionX = request.positionX;
            link.positionY = request.positionY;
            return EErrorCode::eEC_Success;
        case EChatType::eBATTLE_REPLAY: {
            const Wire::MailContent* const mail = FindMail(player, request.mailId);
            // A replay needs a mail with a battle report in it: a missing mail and a mail without
            // a report get the same answer.
            if (!mail || !mail->battleReport) return EErrorCode::eEC_Chat_BattleReportNull;
            link.battleReport = mail->battleReport;
            link.receiverName = mail->strReceiverName;
            return EErrorCode::eEC_Success;
        }
        case EChatType::eSHIP: {
            const auto* const ship = TableManager::ShipSettings::Get(request.shipId);
            if (!ship) return EErrorCode::eEC_Chat_InvalidContent;
            link.shipId = request.shipId;
            // The parts are looked up when the line is written, so readers see the fittings of
            // that moment.
            link.equipmentLists = PartsFittedTo(player, int(ship->Type));
            return EErrorCode::eEC_Success;
        }
        // Unknown types are refused, so that no line is kept with a type these rules can't fill
        // in.
        default:
            return EErrorCode::eEC_Chat_InvalidContent;
    }
}

// Everything that can refuse a line comes before the channel is touched, so a refused line neither
// pushes out an old one nor reaches a reader. After that the line is kept first and then sent to
// those who may read the channel.
EErrorCode Say(Player& player, const Wire::MSG_CL2GS_CHAT_REQUEST& request, Wire::MSG_GS2CL_CHAT_RESPONSE& response) {
    response.nChannelType = request.nChannelType;
    ChatLines* const lines = ChannelOf(player, request.nChannelType);
    if (!lines) return EErrorCode::eEC_Chat_InvalidCahnnel;
    if (const EErrorCode result = CheckWriting(player, request.strContent); result != EErrorCode::eEC_Success)
        return result;
    const auto text = std::make_shared<Wire::ChatContentParameter>();
    text->strContent = request.strContent;
    if (const EErrorCode result = AttachLink(player, request, *text); result != EErrorCode::eEC_Success) return result;

    // Makes room before adding, so a channel stays at 100 lines: the 101st pushes out the oldest.
    if (lines->chats.size() >= MostChatLines) lines->chats.erase(lines->chats.begin());
    Wire::ChatContent& line = AddTo(lines->chats);
    // Later lookups go by this id. The name beside it is what readers see if the writer can't be
    // found any more.
    line.u64PlayerId = player.Id();
    line.strPlayerName = ProfileOf(player).Name;
    line.strSenderGShortName = AllianceTagOf(player);
    line.n32OffsetTime = player.Now();
    line.contentParameter = text;
    AddPortrait(line, player);

    Wire::MSG_GS2CL_CHAT_NOTIFY notice;
    notice.nChannelType = request.nChannelType;
    // The notice shares the kept line instead of building a second one, so those reading now and
    // those loading later get the same content.
    notice.chat = lines->chats.back();
    const auto tell = [&](Player& reader) {
        // The reader's own blacklist decides, just as in TellPage, so an ignored writer is missing
        // both live and in the history.
        if (!Ignores(reader, player.Id())) reader.NotifyOnceLoaded<ChatLines>(notice);
    };
    // In the other branch the alliance can't be null: ChannelOf gives lines for a channel other
    // than the world's only to a member of an alliance.
    if (request.nChannelType == WorldChannel)
        for (auto& [id, reader] : player.GetServer().Players()) tell(reader);
    else
        for (Player* const member : AllianceOf(player)->Members()) tell(*member);
    return EErrorCode::eEC_Success;
}

EErrorCode TellAnnouncements(Player& player, const Wire::MSG_CL2GS_LOAD_ANNOUNCEMENT_CHAT_REQUEST&,
                             Announcements& response) {
    // Announcements that have run out are left out of the answer but stay in the kept list. One is
    // still told in its very last second.
    for (const auto& announcement : player.GetServer().Shared("chat").Kept<Announcements>().chats)
        if (announcement->end_time >= player.Now()) response.chats.push_back(announcement);
    return EErrorCode::eEC_Success;
}

/// "announce 7 60 3600 Fair winds": number 7 shows each minute for an hour. The interval 0 shows it once, -1 withdraws.
EErrorCode AnnounceInChat(Player& player, std::span<const std::string> words) {
    // The text may be missing, because withdrawing needs just the number, the interval and the
    // seconds.
    if (words.size() < 3) return EErrorCode::eEC_PM_Command_General_Error;
    const auto id = Core::ParseInteger<std::uint32_t>(words[0]);
    const auto interval = Core::ParseInteger<int>(words[1]), seconds = Core::ParseInteger<int>(words[2]);
    if (!id || !interval || !seconds) return EErrorCode::eEC_PM_Command_General_Error;
    Wire::MSG_GS2CL_ANNOUNCEMENT_CHAT_NOTIFY notice;
    notice.chat = std::make_shared<Wire::Announcement>();
    notice.chat->sessionId = *id;
    notice.chat->interval_time = *interval;
    notice.chat->start_time = player.Now();
    // Added in 64 bits and then limited to what the field holds, so a huge duration gives the
    // latest possible end and not one in the past.
    notice.chat->end_time = Core::Saturate(std::int64_t(player.Now()) + *seconds);
    // The first word is recognised by its address, not its content, so a repeated word still gets
    // its space. With no text the loop doesn't run, and the fourth word is never touched.
    for (const std::string& word : words.subspan(3)) notice.chat->content += (&word == &words[3] ? "" : " ") + word;

    auto& kept = player.GetServer().Shared("chat").Kept<Announcements>().chats;
    // A number stands for one announcement: announcing 7 again replaces the old 7, and withdrawing
    // leaves none.
    std::erase_if(kept, [&](const auto& announcement) { return announcement->sessionId == *id; });
    if (*interval >= 0) kept.push_back(notice.chat);
    // Sent for a withdrawal too, since clients that already show the announcement learn from the
    // interval -1 that it is over.
    for (auto& [readerId, reader] : player.GetServer().Players()) reader.NotifyOnceLoaded<Announcements>(notice);
    return EErrorCode::eEC_Success;
}

/// "banchat 600": for so many seconds. The client learns of it when it next writes.
EErrorCode BanFromChat(Player& player, std::span<const std::string> words) {
    // Anything but exactly one word counts as a bad command.
    const auto seconds = words.size() == 1 ? Core::ParseInteger<int>(words[0]) : std::nullopt;
    if (!seconds) return EErrorCode::eEC_PM_Command_General_Error;
    player.Kept<ChatBan>().bBanTalk = true;
    // Stores the moment when the ban ends, not its length: at time 1000, "banchat 600" stores
    // 1600. With 0 or less the ban ends the next time EndChatBan runs.
    player.Kept<ChatBan>().nBanTime = Core::Saturate(std::int64_t(player.Now()) + *seconds);
    return EErrorCode::eEC_Success;
}

// Runs as time passes. CheckWriting looks at the flag alone and not at the time, so a ban lasts
// until this has cleared it.
void EndChatBan(Player& player) {
    if (!player.Kept<ChatBan>().bBanTalk || player.Kept<ChatBan>().nBanTime > player.Now()) return;
    // A fresh record clears the flag and the time together, and the same empty record tells the
    // client that the ban is over.
    player.Keep(ChatBan());
    player.NotifyOnceLoaded<ChatBan>(ChatBan());
}

EErrorCode PutOnBlackList(Player& player, const Wire::MSG_CL2GS_CHAT_BLACKLIST_ADD_REQUEST& request,
                          Wire::MSG_GS2CL_CHAT_BLACKLIST_ADD_RESPONSE&) {
    Player* const other = FindByName(player, request.strPlayerName);
    // A player can't ignore himself, and trying to gets the same answer as an unknown name.
    if (!other || other == &player) return EErrorCode::eEC_Mini_NoSuchPlayer;
    // Already ignored counts as done, which keeps the list to one entry per player.
    if (Ignores(player, other->Id())) return EErrorCode::eEC_Success;
    Wire::BlackListInfo& entry = AddTo(player.Kept<BlackList>().blackListInfo);
    entry.playerName = request.strPlayerName;
    entry.playerPhoto = PhotoOf(ProfileOf(*other));
    // Lines are matched by this id, so the other player stays ignored after changing his name.
    entry.u64PlayerId = other->Id();
    return EErrorCode::eEC_Success;
}

EErrorCode TakeOffBlackList(Player& player, const Wire::MSG_CL2GS_CHAT_BLACKLIST_REMOVE_REQUEST& request,
                            Wire::MSG_GS2CL_CHAT_BLACKLIST_REMOVE_RESPONSE&) {
    // Compares with the name stored when the entry was made, which is the one in the player's
    // list, even if the other has since been renamed.
    const auto removed = std::erase_if(player.Kept<BlackList>().blackListInfo,
                                       [&](const auto& entry) { return entry->playerName == request.strPlayerName; });
    return removed > 0 ? EErrorCode::eEC_Success : EErrorCode::eEC_Mini_NoSuchPlayer;
}

}  // namespace

// The gate for what a player writes. The ban comes first, so a banned player hears of the ban even
// when his text is too long.
EErrorCode CheckWriting(Player& writer, const std::string& text) {
    if (writer.Kept<ChatBan>().bBanTalk) return EErrorCode::eEC_Chat_BanTalk;
    // Counts bytes, not letters: 1000 plain Latin letters pass, while 600 letters of two bytes
    // each make 1200 and are refused.
    return text.empty() || text.size() > LongestText ? EErrorCode::eEC_Chat_InvalidLength : EErrorCode::eEC_Success;
}

// One-sided: it asks whether the reader ignores the writer, and says nothing of the reverse.
bool Ignores(Player& reader, std::uint64_t writerId) {
    return std::ranges::any_of(reader.Kept<BlackList>().blackListInfo,
                               [writerId](const auto& entry) { return entry->u64PlayerId == writerId; });
}

// Empty for a player without an alliance, so callers need no check of their own.
std::string AllianceTagOf(Player& player) {
    const Alliance* const alliance = AllianceOf(player);
    return alliance ? alliance->ShortName() : std::string();
}

SERVER_RULES(Chat) {
    rules.On(&TellRecentLines);
    rules.On(&TellOlderLines);
    rules.On(&Say);
    rules.On(&TellAnnouncements);
    rules.Load<Wire::MSG_CL2GS_CHAT_BAN_INFO_REQUEST, ChatBan>();
    rules.Load<Wire::MSG_CL2GS_CHAT_BLACKLIST_INFO_REQUEST, BlackList>();
    rules.On(&PutOnBlackList);
    rules.On(&TakeOffBlackList);
    // Without this entry the flag set by "banchat" would never be cleared, and the ban would have
    // no end.
    rules.passTime.push_back(&EndChatBan);
    rules.commands["announce"] = &AnnounceInChat;
    rules.commands["banchat"] = &BanFromChat;
}

}  // namespace Standin
