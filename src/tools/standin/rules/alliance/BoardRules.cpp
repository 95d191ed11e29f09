// The boards of alliances, which anybody may read and write to.

#include "protocol/messages/Alliance.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/social/Writing.h"

namespace Standin {

namespace {

using AllianceBoard = Wire::MSG_GS2CL_GUILD_GET_BOARD_RESPONSE;

constexpr std::size_t MostPosts = 50;
constexpr std::string_view LastPostSeen = "last post seen";

int UnreadPosts(Player& player) {
    const Alliance* const alliance = AllianceOf(player);
    if (!alliance) return 0;
    const std::int64_t seen = player.Number(LastPostSeen);
    return int(std::ranges::count_if(alliance->Kept<AllianceBoard>().diplomacyBoard,
                                     [seen](const auto& post) { return post->boardId > seen && !post->isDelete; }));
}

void NotifyUnreadPosts(const Alliance& alliance) {
    for (Player* const member : alliance.Members()) {
        Wire::MSG_GS2CL_GUILD_UPDATE_UNREAD_BOARD_NOTIFY notice;
        notice.totalUnread = UnreadPosts(*member);
        member->Notify(notice);
    }
}

/// The request succeeds; the board's own result tells how it went.
EErrorCode AnswerForBoard(auto& response, EGuildResultDiplomacyBoard result) {
    response.nDiplomacyBoardResult = result;
    return EErrorCode::eEC_Success;
}

EErrorCode TellBoard(Player& player, const Wire::MSG_CL2GS_GUILD_GET_BOARD_REQUEST& request, AllianceBoard& response) {
    const Alliance* const alliance = FindAlliance(player.GetServer(), request.packGuildId);
    if (!alliance) return AnswerForBoard(response, EGuildResultDiplomacyBoard::eGRDB_GuildNotExist);
    response.diplomacyBoard = alliance->Kept<AllianceBoard>().diplomacyBoard;
    return AnswerForBoard(response, EGuildResultDiplomacyBoard::eGRDB_Success);
}

void SignPost(Wire::DiplomacyBoard& post, Player& author) {
    const Wire::PlayerBaseAttribute& profile = ProfileOf(author);
    post.playerName = profile.Name;
    post.playerPhoto = PhotoOf(profile);
    post.playerLevel = profile.Level;
    post.kingdomId = profile.KingdomId;
    post.vipFrame = profile.PhotoFrameId;
    const Alliance* const alliance = AllianceOf(author);
    if (!alliance) return;
    post.packGuildId = alliance->Id();
    post.name = alliance->Name();
    post.shortName = alliance->ShortName();
    post.guildFlag = alliance->Flag();
    post.positionLevel = PositionOf(author)->level;
    post.positionIconId = PositionOf(author)->iconId;
}

EErrorCode WritePost(Player& player, const Wire::MSG_CL2GS_GUILD_WRITE_BOARD_REQUEST& request,
                     Wire::MSG_GS2CL_GUILD_WRITE_BOARD_RESPONSE& response) {
    const Alliance* const alliance = FindAlliance(player.GetServer(), request.packGuildId);
    if (!alliance) return EErrorCode::eEC_Guild_NotExist;
    if (const EErrorCode result = CheckWriting(player, request.text); result != EErrorCode::eEC_Success) return result;
    auto& posts = alliance->Kept<AllianceBoard>().diplomacyBoard;
    if (posts.size() >= MostPosts) posts.erase(posts.begin());
    Wire::DiplomacyBoard& post = AddTo(posts);
    post.boardId = player.GetServer().Shared("boards").NewId();
    post.text = request.text;
    post.createTimeOffset = player.Now();
    SignPost(post, player);
    response.packGuildId = request.packGuildId;
    response.diplomacyBoard = posts;
    NotifyUnreadPosts(*alliance);
    return EErrorCode::eEC_Success;
}

EErrorCode DeletePost(Player& player, const Wire::MSG_CL2GS_GUILD_DELETE_BOARD_REQUEST& request,
                      Wire::MSG_GS2CL_GUILD_DELETE_BOARD_RESPONSE& response) {
    using enum EGuildResultDiplomacyBoard;
    response.boardId = request.boardId;
    const Alliance* const alliance = AllianceOf(player);
    if (!alliance) return AnswerForBoard(response, eGRDB_NotJoinGuild);
    if (!HasRight(player, EGuildAuthority::eGA_DeleteDiplomacyBoard))
        return AnswerForBoard(response, eGRDB_NoAuthority);
    for (const auto& post : alliance->Kept<AllianceBoard>().diplomacyBoard) {
        if (post->boardId != request.boardId) continue;
        post->isDelete = true;
        post->text = "";
        NotifyUnreadPosts(*alliance);
        return AnswerForBoard(response, eGRDB_Success);
    }
    return AnswerForBoard(response, eGRDB_Unknown);
}

EErrorCode MarkPostsSeen(Player& player, const Wire::MSG_CL2GS_GUILD_SET_BOARD_READ_REQUEST& request,
                         Wire::MSG_GS2CL_GUILD_SET_BOARD_READ_RESPONSE& response) {
    if (!AllianceOf(player)) return EErrorCode::eEC_Guild_NotJoinGuild;
    std::int64_t& seen = player.Number(LastPostSeen);
    seen = std::max<std::int64_t>(seen, request.boardId);
    response.totalUnread = UnreadPosts(player);
    return EErrorCode::eEC_Success;
}

EErrorCode TellUnreadPosts(Player& player, const Wire::MSG_CL2GS_GUILD_GET_UNREAD_BOARD_REQUEST&,
                           Wire::MSG_GS2CL_GUILD_GET_UNREAD_BOARD_RESPONSE& response) {
    response.totalUnread = UnreadPosts(player);
    return EErrorCode::eEC_Success;
}

}  // namespace

SERVER_RULES(Board) {
    rules.On(&TellBoard);
    rules.On(&WritePost);
    rules.On(&DeletePost);
    rules.On(&MarkPostsSeen);
    rules.On(&TellUnreadPosts);
    rules.alliances.joined.push_back([](Player& player, Alliance&) { player.Number(LastPostSeen) = 0; });
}

}  // namespace Standin
