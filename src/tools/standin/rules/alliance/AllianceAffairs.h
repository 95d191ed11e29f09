#pragma once

// What the rules of alliances share among themselves. Other families use Alliances.h.

#include <algorithm>

#include "core/config/ConstantDefine.h"
#include "protocol/messages/Alliance.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/alliance/Alliances.h"

namespace Standin::AllianceAffairs {

/// The members as they were last described, and the positions.
using Roster = Wire::MSG_GS2CL_GUILD_GET_MEMBER_RESPONSE;
using Applications = Wire::MSG_GS2CL_GUILD_GET_VERIFY_LIST_RESPONSE;
/// Only the ids, the kinds and the open requests.
using Relations = Wire::MSG_GS2CL_GUILD_GET_RELATION_RESPONSE;
using News = Wire::MSG_GS2CL_GUILD_GET_NEWS_RESPONSE;

constexpr int LeaderLevel = 5;
constexpr std::uint32_t AllLanguages = ConstantDefine::AllLanguageId;
/// What each member gets when somebody joins, and when the members have gathered enough energy.
constexpr int UsualGift = 40202, GreatGift = 40203;

inline const auto& Constants() {
    return TableManager::ParameterSettings::SingleSetting();
}

/// The request is answered with the alliance's record of the response's type, and with nothing outside one.
template <class Request, class Response>
EErrorCode LoadOfAlliance(Player& player, const Request&, Response& response) {
    if (const Alliance* const alliance = AllianceOf(player)) Rules::CopyInto(response, alliance->Kept<Response>());
    return EErrorCode::eEC_Success;
}

/// Most answers here succeed, and tell in a field of their own how the request has ended:
///
///     const auto end = EndIn(response.nJoinResult);
///     if (!alliance) return end(eGRJ_GuildNotExist);
inline auto EndIn(Protocol::Field<std::int32_t>& field) {
    return [&field](auto result) {
        field = result;
        return EErrorCode::eEC_Success;
    };
}

/// The first record of a list with this value in the field, or null.
template <class Record, class Value>
std::shared_ptr<Record> FindBy(const std::vector<std::shared_ptr<Record>>& list, Protocol::Field<Value> Record::*field,
                               std::type_identity_t<Value> value) {
    const auto found =
        std::ranges::find_if(list, [&](const auto& record) { return ((*record).*field).Value() == value; });
    return found == list.end() ? nullptr : *found;
}

// Null when there is none.
std::shared_ptr<Wire::GuildMemberData> FindMember(const Alliance& alliance, std::uint64_t playerId);
std::shared_ptr<Wire::GuildPosition> FindPosition(const Alliance& alliance, int positionId);
std::shared_ptr<Wire::GuildRelation> FindRelation(const Alliance& alliance, int otherId);

/// Among all alliances by power, as on their board.
int RankOf(const Alliance& alliance);
/// With its present power, and how this player stands to it.
std::shared_ptr<Wire::BaseGuildData> SummaryOf(const Alliance& alliance, Player& viewer);
/// For the records that show another alliance.
template <class Record>
void Introduce(const Wire::BaseGuildData& summary, Record& record) {
    record.packGuildId = summary.packGuildId;
    record.guildFlag = summary.guildFlag;
    record.shortName = summary.shortName;
    record.name = summary.name;
    record.leader = summary.leader;
    record.memberCount = summary.memberCount;
    record.maxMemberCount = summary.maxMemberCount;
    record.totalPower = summary.totalPower;
    record.giftLevel = summary.giftLevel;
    record.language = summary.language;
}
std::uint32_t KillsOf(Player& player);
std::uint32_t LanguageOf(Player& player);

/// He has his alliance's data from now on.
void NoteDataLoaded(Player& member);
/// For changes of the data, out of which a client without them would make up an alliance.
void NotifyThoseWithData(const Alliance& alliance, const Protocol::Object& notice);
/// Tells the members of all its data, after a change of what was kept.
void NotifyData(const Alliance& alliance);
void AddNews(const Alliance& alliance, const std::string& key, std::vector<std::string> parameters);

// These tell the members.
void MoveToPosition(Alliance& alliance, Player& member, int positionId);
/// False when he has not applied.
bool WithdrawApplication(const Alliance& alliance, std::uint64_t playerId);
/// Whether it has invited him and nothing has ended that yet.
std::int64_t& InvitationMark(const Alliance& alliance, const Player& player);
/// The alliance ends with its last member.
void Dismiss(Alliance& alliance, Player& member);

}  // namespace Standin::AllianceAffairs
