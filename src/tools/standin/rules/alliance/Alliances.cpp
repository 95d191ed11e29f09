/*
 * Runs the life of an alliance: founding, joining, moving between positions, leaving and ending,
 * with notices to members along the way. Membership is held twice, as the player's "alliance"
 * number and as a record in the alliance's roster, and Enrol and Dismiss change both together
 * because lookups go from the one to the other. An Alliance object holds just its id and store
 * name; its data is fetched from the server's shared store on each call. Rules registered
 * elsewhere are called when a member is described, joins or leaves, and when an alliance ends.
 */
#include "tools/standin/rules/alliance/Alliances.h"

#include "alliance/model/GuildAuthority.h"
#include "core/types/Saturate.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Session.h"
#include "tables/growth/GuildSettings.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

namespace AllianceAffairs {

namespace {

/// Every alliance has a member, so the players tell which there are.
struct Register {
    // Number 0 means no alliance and is skipped. Several members share one id, and try_emplace
    // keeps the entry made for the first of them.
    explicit Register(Server& server) {
        for (auto& [playerId, player] : server.Players())
            if (const int id = AllianceIdOf(player)) alliances.try_emplace(id, server, id);
    }
    // Pointers and references to these alliances are handed out widely. A std::map keeps them
    // valid while others are added or erased, which a vector would not.
    std::map<int, Alliance> alliances;
};

// Dismiss forgets the store by this same name, so the constructor and Dismiss must both take it
// from here.
std::string StoreNameOf(int id) {
    return "alliance " + std::to_string(id);
}

/// One of the table's shapes and logos, in a hue of its own.
std::shared_ptr<Wire::GuildFlag> FirstFlagOf(int id) {
    // HueStep shares no factor with 100, so ids 0 to 99 each get a different colour: 1 gives 37, 2
    // gives 74, 3 gives 111 % 100 = 11. Id 101 starts over with 37.
    constexpr int Shape = 2, Logo = 3, HueStep = 37;
    const auto pick = [](int type, int number) {
        std::vector<int> rows;
        for (const auto& row : TableManager::GuildFlagSettings::GetAll())
            if (row.Type == type) rows.push_back(row.GuildFlagID);
        // The number wraps round the matching rows: with 4 rows, number 6 takes row 2. An empty
        // selection must return first, as the remainder by zero is undefined.
        return rows.empty() ? 0 : rows[std::size_t(number) % rows.size()];
    };
    const auto flag = std::make_shared<Wire::GuildFlag>();
    flag->packGuildId = id;
    flag->flagShape = pick(Shape, id);
    // Halving the id lets neighbours such as 4 and 5 share a logo while their shape numbers still
    // differ.
    flag->flagPattern = pick(Logo, id / 2);
    flag->flagColor = id % 100 * HueStep % 100;
    return flag;
}

/// All but his power and kills, which change too often to be told.
void Describe(Player& player, Wire::GuildMemberData& member) {
    const Wire::PlayerBaseAttribute& profile = ProfileOf(player);
    // A player without a connection still counts as online until his "visits until" time has
    // passed.
    const bool isOnline = player.IsConnected() || player.Now() < player.Number("visits until");
    // This compares the old state with the new, so it must come before isOnline is overwritten.
    // The time is stamped only on going offline; later calls leave it alone.
    if (member.isOnline && !isOnline) member.offlineTimeOffset = player.Now();
    member.isOnline = isOnline;
    member.u64PlayerId = player.Id();
    member.playerName = profile.Name;
    member.level = profile.Level;
    member.playerPhoto = PhotoOf(ProfileOf(player));
    member.nKingdomId = profile.KingdomId;
    member.positionX = profile.CaptialPositionX;
    member.positionY = profile.CaptialPositionY;
    // The rules come last, so they see the fields filled in above and may replace them.
    for (const auto describe : Rules::All().alliances.describeMember) describe(player, member);
}

// Besides sending the record, this keeps the leader's name in the base data right, both when a
// member gets the leader's position and when the leader changes his name. The record's positionId
// must exist in the roster, since the position found is used unchecked.
void NotifyMember(const Alliance& alliance, const std::shared_ptr<Wire::GuildMemberData>& member) {
    Wire::MSG_GS2CL_GUILD_UPDATE_MEMBER_NOTIFY notice;
    notice.guildMemberData = {member};
    alliance.NotifyOnceLoaded<Roster>(notice);
    Wire::BaseGuildData& base = *alliance.Data().baseGuildData;
    if (FindPosition(alliance, member->positionId)->level != LeaderLevel || base.leader == member->playerName) return;
    base.leader = member->playerName;
    NotifyData(alliance);
}

void Enrol(Alliance& alliance, Player& player, int positionId) {
    // Joining one alliance ends his dealings with all of them, this one included: open
    // applications are withdrawn and invitations cleared.
    for (const Alliance* const other : AllAlliances(alliance.GetServer())) {
        WithdrawApplication(*other, player.Id());
        InvitationMark(*other, player) = false;
    }
    const auto member = std::make_shared<Wire::GuildMemberData>();
    member->positionId = positionId;
    // Describe sets this time only when a record turns from online to offline, so a new record
    // needs a starting value.
    member->offlineTimeOffset = player.Now();
    Describe(player, *member);
    Wire::MSG_GS2CL_GUILD_ADD_MEMBER_NOTIFY notice;
    // Power and kills go into a copy made for the notice. The kept record stays without them, so
    // they play no part when NotifyMemberChanged compares records.
    notice.guildMemberData = std::make_shared<Wire::GuildMemberData>(*member);
    notice.guildMemberData->power = ProfileOf(player).TotalPower;
    notice.guildMemberData->nKilledShip = KillsOf(player);
    // Sent before the record enters the roster, so Members() does not list the newcomer yet.
    alliance.NotifyOnceLoaded<Roster>(notice);

    // Record and number must both be set before NotifyData, which asks for the leader and so looks
    // up the position of each member.
    alliance.Kept<Roster>().guildMemberData.push_back(member);
    player.Number("alliance") = alliance.Id();
    // Cleared so that NotifyData passes over the newcomer until NoteDataLoaded marks him.
    player.Number("has alliance data") = false;
    alliance.GetServer().NoteChanged(player);
    NotifyData(alliance);
    for (const auto joined : Rules::All().alliances.joined) joined(player, alliance);
}

}  // namespace

std::shared_ptr<Wire::GuildMemberData> FindMember(const Alliance& alliance, std::uint64_t playerId) {
    return FindBy(alliance.Kept<Roster>().guildMemberData, &Wire::GuildMemberData::u64PlayerId, playerId);
}

std::shared_ptr<Wire::GuildPosition> FindPosition(const Alliance& alliance, int positionId) {
    return FindBy(alliance.Kept<Roster>().guildPosition, &Wire::GuildPosition::positionId, positionId);
}

std::shared_ptr<Wire::GuildRelation> FindRelation(const Alliance& alliance, int otherId) {
    return FindBy(alliance.Kept<Relations>().guildRelation, &Wire::GuildRelation::packGuildId, otherId);
}

std::uint32_t KillsOf(Player& player) {
    return std::uint32_t(player.Kept<Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE>().killedShipCount);
}

std::uint32_t LanguageOf(Player& player) {
    return std::uint32_t(player.Number("language"));
}

// Counts the alliances ahead and adds one. Equal power is decided by the lower id, so ranks are
// not shared: with powers 500, 300 and 300 for ids 1, 2 and 3, the ranks are 1, 2 and 3.
int RankOf(const Alliance& alliance) {
    const auto powerOf = [](const Alliance& one) {
        std::int64_t power = 0;
        for (Player* const member : one.Members()) power += ProfileOf(*member).TotalPower;
        return power;
    };
    const std::int64_t power = powerOf(alliance);
    const auto isAhead = [&](const Alliance* other) {
        const std::int64_t others = powerOf(*other);
        return others > power || (others == power && other->Id() < alliance.Id());
    };
    return 1 + int(std::ranges::count_if(AllAlliances(alliance.GetServer()), isAhead));
}

std::shared_ptr<Wire::BaseGuildData> SummaryOf(const Alliance& alliance, Player& viewer) {
    // A copy, so that the counts and the viewer's join state do not reach the kept data.
    const auto summary = std::make_shared<Wire::BaseGuildData>(*alliance.Data().baseGuildData);
    summary->memberCount = 0;
    for (Player* const member : alliance.Members()) {
        summary->memberCount += 1;
        summary->totalPower += ProfileOf(*member).TotalPower;
        summary->totalKilled += KillsOf(*member);
    }
    using enum EGuildJoinState;
    const bool hasApplied = FindBy(alliance.Kept<Applications>().verifyPlayerData, &Wire::VerifyPlayerData::u64PlayerId,
                                   viewer.Id()) != nullptr;
    // Membership is tested first and wins over an application.
    summary->joinState = AllianceOf(viewer) == &alliance ? eGuildJoined
                         : hasApplied                    ? eGuildAskedVerify
                                                         : eGuildNotJoin;
    return summary;
}

void NoteDataLoaded(Player& member) {
    // Opens the way for NotifyThoseWithData, which skips members without this mark. Enrol takes it
    // away again on joining another alliance.
    member.Number("has alliance data") = true;
}

void NotifyThoseWithData(const Alliance& alliance, const Protocol::Object& notice) {
    for (Player* const member : alliance.Members())
        if (member->Number("has alliance data"))
            member->NotifyOnceLoaded<Wire::MSG_GS2CL_GUILD_GET_DATA_RESPONSE>(notice);
}

void NotifyData(const Alliance& alliance) {
    Wire::GuildData data = alliance.Data();
    // The leader stands in as viewer because the summary's join state depends on one. Only members
    // receive this notice, and "joined" is true for each of them.
    data.baseGuildData = SummaryOf(alliance, alliance.Leader());
    data.rank = RankOf(alliance);
    NotifyAlliance(alliance, data);
}

void AddNews(const Alliance& alliance, const std::string& key, std::vector<std::string> parameters) {
    constexpr std::size_t MostNews = 50;
    auto& list = alliance.Kept<News>().guildNews;
    // New entries go to the end, so the first is the oldest. At 50 entries one is dropped and one
    // added, which leaves 50.
    if (list.size() == MostNews) list.erase(list.begin());
    Wire::GuildNews& news = AddTo(list);
    news.newsId = alliance.Store().NewId();
    news.stringKey = key;
    news.parameterText = std::move(parameters);
    news.createdTimeOffset = alliance.GetServer().WireTime();
    Wire::MSG_GS2CL_GUILD_UPDATE_NEWS_NOTIFY notice;
    notice.guildNews = list.back();
    alliance.NotifyOnceLoaded<News>(notice);
}

// The player must already be in the roster, as his record is used unchecked. Only his own record
// moves; whoever held the position before keeps it until moved himself.
void MoveToPosition(Alliance& alliance, Player& member, int positionId) {
    const auto record = FindMember(alliance, member.Id());
    record->positionId = positionId;
    NotifyMember(alliance, record);
}

// Tells whether there was an application. Without one no notice goes out, which lets Enrol call
// this for every alliance.
bool WithdrawApplication(const Alliance& alliance, std::uint64_t playerId) {
    const auto isHis = [playerId](const auto& applicant) { return applicant->u64PlayerId == playerId; };
    if (std::erase_if(alliance.Kept<Applications>().verifyPlayerData, isHis) == 0) return false;
    Wire::MSG_GS2CL_GUILD_DELETE_VERIFY_NOTIFY notice;
    notice.u64PlayerId = playerId;
    alliance.NotifyOnceLoaded<Applications>(notice);
    return true;
}

// Returns a reference into the alliance's store, so callers both read and set the mark through it.
std::int64_t& InvitationMark(const Alliance& alliance, const Player& player) {
    return alliance.Store().Number("invited " + std::to_string(player.Id()));
}

void Dismiss(Alliance& alliance, Player& member) {
    Server& server = alliance.GetServer();
    // The record goes first, so that the rules and notices below find only the remaining members
    // through Members().
    std::erase(alliance.Kept<Roster>().guildMemberData, FindMember(alliance, member.Id()));
    member.Number("alliance") = 0;
    server.NoteChanged(member);
    for (const auto left : Rules::All().alliances.left) left(member, alliance);
    if (alliance.Members().empty()) {
        // The ending rules run while the alliance and its store still exist.
        for (const auto ending : Rules::All().alliances.ending) ending(alliance);
        // The id is copied because erasing destroys the alliance that the reference names. After
        // the last member is dismissed, callers must not use their reference either.
        const int id = alliance.Id();
        server.Service<Register>().alliances.erase(id);
        return server.ForgetShared(StoreNameOf(id));
    }
    Wire::MSG_GS2CL_GUILD_DELETE_MEMBER_NOTIFY notice;
    notice.u64PlayerId = member.Id();
    alliance.NotifyOnceLoaded<Roster>(notice);
    NotifyData(alliance);
    AddNews(alliance, "GuildNews_Left", {ProfileOf(member).Name});
}

}  // namespace AllianceAffairs

Alliance::Alliance(Server& server, int id) : _server(server), _id(id), _storeName(AllianceAffairs::StoreNameOf(id)) {}

Keeper& Alliance::Store() const {
    return _server.Shared(_storeName);
}

Wire::GuildData& Alliance::Data() const {
    // Hands out the kept data itself, open to change even through a const Alliance.
    return Kept<Wire::GuildData>();
}

const std::string& Alliance::Name() const {
    return Data().baseGuildData->name;
}

const std::string& Alliance::ShortName() const {
    return Data().baseGuildData->shortName;
}

const std::shared_ptr<Wire::GuildFlag>& Alliance::Flag() const {
    return Data().baseGuildData->guildFlag;
}

std::vector<Player*> Alliance::Members() const {
    std::vector<Player*> members;
    for (const auto& member : Kept<AllianceAffairs::Roster>().guildMemberData)
        members.push_back(_server.FindPlayer(member->u64PlayerId));
    return members;
}

Player& Alliance::Leader() const {
    // Goes by the highest position level, not by the leader's name in the base data; between
    // equals the first in the roster wins. The roster must not be empty, since the maximum of
    // nothing is undefined.
    return *std::ranges::max(Members(), {}, [](Player* member) { return PositionOf(*member)->level.Value(); });
}

void Alliance::Notify(const Protocol::Object& notice, const Player* except) const {
    for (Player* const member : Members())
        if (member != except) member->Notify(notice);
}

int AllianceIdOf(Player& player) {
    return int(player.Number("alliance"));
}

Alliance* AllianceOf(Player& player) {
    return FindAlliance(player.GetServer(), AllianceIdOf(player));
}

Alliance* FindAlliance(Server& server, int id) {
    auto& alliances = server.Service<AllianceAffairs::Register>().alliances;
    const auto found = alliances.find(id);
    return found == alliances.end() ? nullptr : &found->second;
}

std::vector<Alliance*> AllAlliances(Server& server) {
    std::vector<Alliance*> all;
    // The pointers lead into the register, in order of rising id, and hold until Dismiss erases
    // that alliance.
    for (auto& [id, alliance] : server.Service<AllianceAffairs::Register>().alliances) all.push_back(&alliance);
    return all;
}

const Wire::GuildPosition* PositionOf(Player& player) {
    using namespace AllianceAffairs;
    const Alliance* const alliance = AllianceOf(player);
    // A player whose number names an alliance must have a record in its roster, as the record is
    // used unchecked. The position returned belongs to the roster.
    return alliance ? FindPosition(*alliance, FindMember(*alliance, player.Id())->positionId).get() : nullptr;
}

bool InSameAlliance(Player& one, Player& other) {
    // Two players without an alliance both have 0, which must not count as the same one.
    return AllianceIdOf(one) != 0 && AllianceIdOf(one) == AllianceIdOf(other);
}

bool HasRight(Player& player, EGuildAuthority rights) {
    const Wire::GuildPosition* const position = PositionOf(player);
    // Every requested bit must be set: asking for 6 of a flag of 2 leaves 2, which is not 6, so
    // the answer is no.
    return position && (position->flag & std::uint32_t(rights)) == std::uint32_t(rights);
}

EGuildRelation RelationBetween(const Alliance& alliance, int otherId) {
    if (otherId == alliance.Id()) return EGuildRelation::eOwn;
    const auto relation = AllianceAffairs::FindRelation(alliance, otherId);
    // Alliances with no recorded relation are neutral.
    return relation ? relation->relationType.As<EGuildRelation>() : EGuildRelation::eNeutral;
}

Alliance& FoundAlliance(Player& leader, const std::string& name, const std::string& shortName) {
    using namespace AllianceAffairs;
    Server& server = leader.GetServer();
    const int id = server.Shared("alliances").NewId();
    Alliance& alliance = server.Service<Register>().alliances.try_emplace(id, server, id).first->second;
    // The base data must be made before anything else, since Name, Flag, SummaryOf and others use
    // it unchecked.
    Wire::BaseGuildData& base = *(alliance.Data().baseGuildData = std::make_shared<Wire::BaseGuildData>());
    base.packGuildId = id;
    base.guildFlag = FirstFlagOf(id);
    base.name = name;
    base.shortName = shortName;
    base.leader = ProfileOf(leader).Name;
    base.maxMemberCount = Constants().MaxGuildMember;
    base.giftLevel = 1;
    base.language = LanguageOf(leader) != 0 ? LanguageOf(leader) : AllLanguages;
    base.nKingdomId = ProfileOf(leader).KingdomId;
    // Levels are added in rising order, so the last position is the leader's, which Enrol is given
    // below. AdmitToAlliance relies on level 1 being there for newcomers.
    for (int level = 1; level <= LeaderLevel; ++level) {
        Wire::GuildPosition& position = AddTo(alliance.Kept<Roster>().guildPosition);
        position.positionId = alliance.Store().NewId();
        position.level = level;
        position.flag = GuildAuthorityInfo::GetDefaultFlag(level);
    }
    Enrol(alliance, leader, alliance.Kept<Roster>().guildPosition.back()->positionId);
    AddNews(alliance, "GuildNews_Founded", {base.leader});
    return alliance;
}

void AdmitToAlliance(Alliance& alliance, Player& player) {
    using namespace AllianceAffairs;
    Enrol(alliance, player, FindBy(alliance.Kept<Roster>().guildPosition, &Wire::GuildPosition::level, 1)->positionId);
    AddNews(alliance, "GuildNews_Joined", {ProfileOf(player).Name});
}

void NotifyAlliance(const Alliance& alliance, const Wire::GuildData& changes) {
    Wire::MSG_GS2CL_GUILD_UPDATE_DATA_NOTIFY notice;
    notice.guildData = std::make_shared<Wire::GuildData>(changes);
    AllianceAffairs::NotifyThoseWithData(alliance, notice);
}

void NotifyMemberChanged(Player& player) {
    using namespace AllianceAffairs;
    const Alliance* const alliance = AllianceOf(player);
    if (!alliance) return;
    const auto member = FindMember(*alliance, player.Id());
    // Describe changes the kept record in place, so its encoded form is taken beforehand. Equal
    // encodings mean that members would see nothing new, and no notice is sent.
    const std::string before = Protocol::Encode(*member);
    Describe(player, *member);
    if (Protocol::Encode(*member) != before) NotifyMember(*alliance, member);
}

void ChangeAllianceFunds(Alliance& alliance, int points, int diagrams) {
    // Only the two funds are set in changes, so the notice does not repeat the rest of the data.
    Wire::GuildData &data = alliance.Data(), changes;
    // Added in 64 bits because the sum may not fit an int: 2147483000 + 1000 is already past its
    // limit of 2147483647. Negative amounts take funds away.
    changes.guildPoint = data.guildPoint = Core::Saturate(std::int64_t(data.guildPoint) + points);
    changes.diagram = data.diagram = Core::Saturate(std::int64_t(data.diagram) + diagrams);
    NotifyAlliance(alliance, changes);
}

}  // namespace Standin
