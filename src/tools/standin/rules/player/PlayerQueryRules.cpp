// What players ask about each other.

#include "core/config/ConstantDefine.h"
#include "core/types/ToInteger.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/player/Search.h"

namespace Standin {

namespace {

// Limits the hits of a search and the rows of a ranking, but not the rank that a player is told of
// himself.
constexpr std::size_t LongestList = 100;

// Fills the record in place for both profile queries. The player here is the one described, who
// need not be the one who asks.
void Describe(Player& player, Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE& mini) {
    // Has to come first: the lines below replace the copied fields that have a more current
    // source.
    Rules::CopyInto(mini, player.Kept<Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE>());  // the counts of his deeds
    const Wire::PlayerBaseAttribute& profile = ProfileOf(player);
    mini.playerName = profile.Name;
    mini.level = profile.Level;
    mini.headQuarterLevel = BuildingLevel(player, ConstantDefine::HeadquarterId);
    mini.vipLevel = profile.VipLevel;
    mini.totalPower = Core::Truncate(double(profile.TotalPower));
    mini.kingdomId = profile.KingdomId;
    mini.playerPhoto = PhotoOf(profile);
    // Without battles there is nothing to divide by, and the rate stays as copied. 30 wins in
    // attack and 15 in defence out of 60 battles give 0.75.
    if (mini.battleCount > 0)
        mini.winRate = float(mini.attackWinCount + mini.defenceWinCount) / float(mini.battleCount);
    const Alliance* const alliance = AllianceOf(player);
    if (!alliance) return;
    mini.guildName = alliance->Name();
    mini.guildShortName = alliance->ShortName();
    mini.guildFlag = alliance->Flag();
    // The position is used without a check for null, so this must stay behind the return for
    // players without an alliance.
    mini.guildPositionLevel = PositionOf(player)->level;
    mini.guildPositionIcon = PositionOf(player)->iconId;
}

EErrorCode TellOwnProfile(Player& player, const Wire::MSG_CL2GS_LOAD_PLAYER_MINI_REQUEST&,
                          Wire::MSG_GS2CL_LOAD_PLAYER_MINI_RESPONSE& response) {
    // The profile is nested in this answer, so it has to be created before Describe can fill it.
    response.mini = std::make_shared<Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE>();
    Describe(player, *response.mini);
    return EErrorCode::eEC_Success;
}

EErrorCode TellProfile(Player& player, const Wire::MSG_CL2GS_QUERY_PLAYER_MINI_REQUEST& request,
                       Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE& response) {
    // Set before the search, so that the name is in the response even when nobody has it.
    response.playerName = request.playerName;
    Player* const other = FindByName(player, request.playerName);
    if (!other) return EErrorCode::eEC_Mini_NoSuchPlayer;
    Describe(*other, response);
    return EErrorCode::eEC_Success;
}

EErrorCode TellPortraits(Player& player, const Wire::MSG_CL2GS_QUERY_PLAYER_PHOTO_REQUEST& request,
                         Wire::MSG_GS2CL_QUERY_PLAYER_PHOTO_RESPONSE& response) {
    // The set drops repeated names and sorts the rest: a request for B, A, B is answered with A,
    // B. The client therefore has to match entries by name, not by place.
    for (const std::string& name : std::set(request.playerNames.begin(), request.playerNames.end())) {
        Player* const other = FindByName(player, name);
        // An unknown name is passed over and does not fail the request for the others.
        if (!other) continue;
        auto& entry = AddTo(response.phtots);
        entry.name = name;
        entry.photo = PhotoOf(ProfileOf(*other));
    }
    return EErrorCode::eEC_Success;
}

EErrorCode Search(Player& player, const Wire::MSG_CL2GS_QUERY_PLAYER_REQUEST& request,
                  Wire::MSG_GS2CL_QUERY_PLAYER_RESPONSE& response) {
    response.keyworks = request.keyworks;
    response.mark = request.mark;
    // The asker is among these players and can find himself.
    for (auto& [id, other] : player.GetServer().Players()) {
        const Wire::PlayerBaseAttribute& profile = ProfileOf(other);
        if (!IsFoundBy(request.keyworks, profile.Name)) continue;
        auto& found = AddTo(response.players);
        found.playerNames = profile.Name;
        found.level = profile.Level;
        found.photo = PhotoOf(profile);
        if (const Alliance* const alliance = AllianceOf(other)) {
            found.guildName = alliance->Name();
            found.guildShortName = alliance->ShortName();
        }
        found.totalPower = Core::Truncate(double(profile.TotalPower));
        // Checked after adding, so the list ends with exactly LongestList entries when more would
        // match.
        if (response.players.size() == LongestList) break;
    }
    return EErrorCode::eEC_Success;
}

EErrorCode RankPlayers(Player& player, const Wire::MSG_CL2GS_LOAD_PLAYER_RANK_BOARD_REQUEST& request,
                       Wire::MSG_GS2CL_LOAD_PLAYER_RANK_BOARD_RESPONSE& response) {
    const bool byPower = request.type == ENormalRankBoardType::eNORMAL_RNAK_BOARD_TYPE_PLAYER_POWER;
    // Refuses other boards here, since scoreOf below takes whatever is not power for sunk ships.
    if (!byPower && request.type != ENormalRankBoardType::eNORMAL_RNAK_BOARD_TYPE_PLAYER_KILLED_SHIP)
        return EErrorCode::eEC_General_ProtoBufferFieldInvalid;
    // The stated result type lets both branches return their field as the same 64-bit number.
    const auto scoreOf = [byPower](Player* ranked) -> std::int64_t {
        if (byPower) return ProfileOf(*ranked).TotalPower;
        return ranked->Kept<Wire::MSG_GS2CL_QUERY_STATISTICS_RESPONSE>().statisticsData->sinkShip;
    };
    std::vector<Player*> ranking;
    for (auto& [id, other] : player.GetServer().Players()) ranking.push_back(&other);
    // Highest score first. Players with equal scores keep the server's order and still get
    // different ranks: 900, 700, 700 become 1, 2 and 3.
    std::ranges::stable_sort(ranking, std::greater(), scoreOf);

    response.type = request.type;
    response.kingdomId = request.kingdomId;
    // Found by address in the whole ranking, before it is cut, so a player at index 249 learns
    // that he is 250th although he has no row.
    response.selfRank = int(std::ranges::find(ranking, &player) - ranking.begin()) + 1;
    response.selfScore = scoreOf(&player);
    // The smaller of the two numbers is needed because a span must not be asked for more elements
    // than it has.
    for (Player* const ranked : std::span(ranking).first(std::min(ranking.size(), LongestList))) {
        auto& row = AddTo(response.rankBoard);
        row.playerName = ProfileOf(*ranked).Name;
        row.kingdomId = ProfileOf(*ranked).KingdomId;
        row.score = scoreOf(ranked);
        row.photo = PhotoOf(ProfileOf(*ranked));
        if (const Alliance* const alliance = AllianceOf(*ranked)) {
            row.guildName = alliance->Name();
            row.guildShortName = alliance->ShortName();
        }
    }
    return EErrorCode::eEC_Success;
}

}  // namespace

SERVER_RULES(PlayerQuery) {
    rules.On(&TellOwnProfile);
    rules.On(&TellProfile);
    rules.On(&TellPortraits);
    rules.On(&Search);
    rules.On(&RankPlayers);
}

}  // namespace Standin
