// Finding, founding, joining and leaving alliances, and their settings.

#include "core/config/ConstantDefine.h"
#include "core/text/Blanks.h"
#include "core/text/ParseInteger.h"
#include "engine/ui/Utf8.h"
#include "protocol/codec/TakeIfPresent.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "tables/growth/GuildSettings.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/player/Search.h"
#include "tools/standin/rules/social/Mail.h"

namespace Standin::AllianceAffairs {

namespace {

using enum EGuildAuthority;

int LengthOf(const std::string& text) {
    return int(Engine::FromUtf8(text).size());
}

/// What is wrong with the names and the bulletin that an alliance is to have, in the words of any kind of result.
template <class Result>
struct TextFaults {
    Result none, nameLength, shortNameLength, bulletinLength, nameTaken, shortNameTaken;

    Result In(Player& player, const std::string& name, const std::string& shortName,
              const std::string& bulletin) const {
        const auto& constants = Constants();
        const auto fits = [&](const std::string& text, int most) {
            return LengthOf(std::string(Core::CutBlanks(text))) >= constants.GuildNameWordMinCount &&
                   LengthOf(text) <= most;
        };
        const Alliance* const own = AllianceOf(player);
        // What it is called already may stay.
        if (!(own && own->Name() == name) && !fits(name, constants.GuildNameWordMaxCount)) return nameLength;
        if (!(own && own->ShortName() == shortName) && !fits(shortName, constants.GuildAbbreviationWordMaxCount))
            return shortNameLength;
        if (LengthOf(bulletin) > constants.GuildPostWordMaxCount) return bulletinLength;
        for (const Alliance* const other : AllAlliances(player.GetServer())) {
            if (other == own) continue;
            if (other->Name() == name) return nameTaken;
            if (other->ShortName() == shortName) return shortNameTaken;
        }
        return none;
    }
};

bool IsFull(const Alliance& alliance) {
    return std::ssize(alliance.Members()) >= alliance.Data().baseGuildData->maxMemberCount;
}

bool Speaks(std::uint32_t language, std::uint32_t wanted) {
    const auto isAny = [](std::uint32_t one) { return one == 0 || one == AllLanguages; };
    return language == wanted || isAny(language) || isAny(wanted);
}

// Finding.

EErrorCode TellData(Player& player, const Wire::MSG_CL2GS_GUILD_GET_DATA_REQUEST& request,
                    Wire::MSG_GS2CL_GUILD_GET_DATA_RESPONSE& response) {
    const auto end = EndIn(response.nGetDataResult);
    const bool isOwn = !request.packGuildId.Specified();
    const Alliance* const alliance = isOwn ? AllianceOf(player) : FindAlliance(player.GetServer(), request.packGuildId);
    if (!alliance) return end(EGuildResultGetData::eGRG_GuildNotExist);
    if (isOwn) NoteDataLoaded(player);
    response.guildData = std::make_shared<Wire::GuildData>(alliance->Data());
    response.guildData->baseGuildData = SummaryOf(*alliance, player);
    response.guildData->rank = RankOf(*alliance);
    return end(EGuildResultGetData::eGRG_Success);
}

/// Only those with room, from a random one on.
EErrorCode Suggest(Player& player, const Wire::MSG_CL2GS_GUILD_GET_RANDOM_LIST_REQUEST&,
                   Wire::MSG_GS2CL_GUILD_GET_RANDOM_LIST_RESPONSE& response) {
    std::vector<Alliance*> all = AllAlliances(player.GetServer());
    std::ranges::rotate(all, all.begin() + player.Roll(int(all.size())));
    for (const Alliance* const alliance : all)
        if (!IsFull(*alliance) && std::ssize(response.baseGuildData) < Constants().GuildToPlayerListCount)
            response.baseGuildData.push_back(SummaryOf(*alliance, player));
    return EErrorCode::eEC_Success;
}

EErrorCode SearchAlliances(Player& player, const Wire::MSG_CL2GS_GUILD_SEARCH_REQUEST& request,
                           Wire::MSG_GS2CL_GUILD_SEARCH_RESPONSE& response) {
    const auto end = EndIn(response.nSearchResult);
    response.language = request.language;
    response.keyword = request.keyword;
    if (LengthOf(request.keyword) > Constants().GuildNameWordMaxCount)
        return end(EGuildResultSearch::eGRS_StringLengthError);
    for (const Alliance* const alliance : AllAlliances(player.GetServer())) {
        const bool isNamed = IsFoundBy(request.keyword, alliance->Name()) ||
                             Engine::LowerCase(alliance->ShortName()) == Engine::LowerCase(request.keyword);
        if (isNamed && Speaks(alliance->Data().baseGuildData->language, request.language) &&
            std::ssize(response.baseGuildData) < Constants().MaxGuildToPlayerListCount)
            response.baseGuildData.push_back(SummaryOf(*alliance, player));
    }
    return end(EGuildResultSearch::eGRS_Success);
}

EErrorCode Rank(Player& player, const Wire::MSG_CL2GS_LOAD_GUILD_RANK_BOARD_REQUEST& request,
                Wire::MSG_GS2CL_LOAD_GUILD_RANK_BOARD_RESPONSE& response) {
    using enum ENormalRankBoardType;
    constexpr std::size_t LongestBoard = 100;
    response.type = request.type;
    response.kingdomId = request.kingdomId;
    for (const Alliance* const alliance : AllAlliances(player.GetServer())) {
        const auto summary = SummaryOf(*alliance, player);
        auto& row = AddTo(response.rankBoard);
        row.packGuildId = summary->packGuildId;
        row.flag = summary->guildFlag;
        row.guildName = summary->name;
        row.guildShortName = summary->shortName;
        row.kingdomId = summary->nKingdomId;
        row.score = summary->totalPower;
        if (request.type == eNORMAL_RNAK_BOARD_TYPE_GUILD_AREA) row.score = summary->area.Value();
        if (request.type == eNORMAL_RNAK_BOARD_TYPE_GUILD_KILLED_SHIP) row.score = summary->totalKilled.Value();
    }
    std::ranges::stable_sort(response.rankBoard, std::greater(), [](const auto& row) { return row->score.Value(); });
    for (int rank = 1; const auto& row : response.rankBoard) {
        if (row->packGuildId == AllianceIdOf(player)) {
            response.selfRank = rank;
            response.selfScore = row->score;
        }
        ++rank;
    }
    response.rankBoard.resize(std::min(response.rankBoard.size(), LongestBoard));
    return EErrorCode::eEC_Success;
}

// Founding, joining and leaving.

void Welcome(Alliance& alliance, Player& newcomer) {
    if (!std::exchange(newcomer.Number("was in an alliance"), true))
        GiveReward(newcomer, Constants().FirstTimeJoinGuildReward);
    GiveAllianceGift(alliance, UsualGift);
}

void Admit(Alliance& alliance, Player& player) {
    AdmitToAlliance(alliance, player);
    Welcome(alliance, player);
}

EErrorCode Found(Player& player, const Wire::MSG_CL2GS_GUILD_CREATE_REQUEST& request,
                 Wire::MSG_GS2CL_GUILD_CREATE_RESPONSE& response) {
    using enum EGuildResultCreate;
    const auto end = EndIn(response.nCreateResult);
    if (AllianceOf(player)) return end(eGRC_AlreadyJoinGuild);
    constexpr TextFaults<EGuildResultCreate> faults{
        eGRC_Success,       eGRC_NameLengthError,   eGRC_ShortNameLengthError, eGRC_BulletinLengthError,
        eGRC_NameDuplicate, eGRC_ShortNameDuplicate};
    if (const auto fault = faults.In(player, request.name, request.shortName, request.bulletin); fault != faults.none)
        return end(fault);
    if (Pay(player, {{GoldItem, Constants().CreatGuildRequirement}}) != EErrorCode::eEC_Success)
        return end(eGRC_DiamondNotEnough);
    Alliance& alliance = FoundAlliance(player, request.name, request.shortName);
    alliance.Data().bulletin = request.bulletin;
    Welcome(alliance, player);
    response.packGuildId = alliance.Id();
    return end(eGRC_Success);
}

EGuildResultJoin Apply(const Alliance& alliance, Player& player) {
    auto& applicants = alliance.Kept<Applications>().verifyPlayerData;
    if (FindBy(applicants, &Wire::VerifyPlayerData::u64PlayerId, player.Id()))
        return EGuildResultJoin::eGRJ_AlreadyAskJoin;
    if (std::ssize(applicants) >= Constants().MaxGuildApplicant) return EGuildResultJoin::eGRJ_VerifyFull;
    Wire::VerifyPlayerData& applicant = AddTo(applicants);
    applicant.u64PlayerId = player.Id();
    applicant.playerName = ProfileOf(player).Name;
    applicant.playerPhoto = PhotoOf(ProfileOf(player));
    applicant.power = ProfileOf(player).TotalPower;
    applicant.killedShipCount = int(KillsOf(player));
    applicant.language = LanguageOf(player);
    Wire::MSG_GS2CL_GUILD_ADD_VERIFY_NOTIFY notice;
    notice.verifyPlayerData = applicants.back();
    alliance.NotifyOnceLoaded<Applications>(notice);
    return EGuildResultJoin::eGRJ_AskSuccess;
}

EErrorCode Join(Player& player, const Wire::MSG_CL2GS_GUILD_JOIN_REQUEST& request,
                Wire::MSG_GS2CL_GUILD_JOIN_RESPONSE& response) {
    using enum EGuildResultJoin;
    const auto end = EndIn(response.nJoinResult);
    response.packGuildId = request.packGuildId;
    Alliance* const alliance = FindAlliance(player.GetServer(), request.packGuildId);
    if (AllianceOf(player)) return end(eGRJ_AlreadyJoinGuild);
    if (!alliance) return end(eGRJ_GuildNotExist);
    const Wire::BaseGuildData& base = *alliance->Data().baseGuildData;
    response.limitLevel = base.limitLevel;
    response.limitPower = base.limitPower;
    const bool lacksPower = ProfileOf(player).TotalPower < base.limitPower;
    if (BuildingLevel(player, ConstantDefine::HeadquarterId) < base.limitLevel)
        return end(lacksPower ? eGRJ_JoinLevelPowerNotEnough : eGRJ_JoinLevelNotEnough);
    if (lacksPower) return end(eGRJ_JoinPowerNotEnough);
    if (IsFull(*alliance)) return end(eGRJ_MemberFull);
    if (base.needVerify) return end(Apply(*alliance, player));
    Admit(*alliance, player);
    return end(eGRJ_Success);
}

EErrorCode DecideOnApplicant(Player& player, const Wire::MSG_CL2GS_GUILD_VERIFY_REQUEST& request,
                             Wire::MSG_GS2CL_GUILD_VERIFY_RESPONSE& response) {
    using enum EGuildResultVerify;
    const auto end = EndIn(response.nVerifyResult);
    response.u64PlayerId = request.u64PlayerId;
    Alliance* const alliance = AllianceOf(player);
    if (!alliance) return end(eGRV_NotJoinGuild);
    if (!HasRight(player, eGA_VerifyApplication)) return end(eGRV_NoAuthority);
    if (request.isAccepted && IsFull(*alliance)) return end(eGRV_MemberFull);
    if (!WithdrawApplication(*alliance, request.u64PlayerId)) return end(eGRV_VerifyNotExist);

    Player& applicant = *player.GetServer().FindPlayer(request.u64PlayerId);
    response.playerName = ProfileOf(applicant).Name;
    if (request.isAccepted) Admit(*alliance, applicant);
    Wire::MSG_GS2CL_GUILD_VERIFY_RESULT_NOTIFY notice;
    notice.packGuildId = alliance->Id();
    notice.isAccepted = request.isAccepted;
    applicant.NotifyOnceLoaded<Wire::MSG_GS2CL_GUILD_GET_DATA_RESPONSE>(notice);
    return end(request.isAccepted ? eGRV_Success : eGRV_SuccessReject);
}

EErrorCode Leave(Player& player, const Wire::MSG_CL2GS_GUILD_LEAVE_REQUEST&,
                 Wire::MSG_GS2CL_GUILD_LEAVE_RESPONSE& response) {
    using enum EGuildResultLeave;
    const auto end = EndIn(response.nLeaveResult);
    Alliance* const alliance = AllianceOf(player);
    if (!alliance) return end(eGRL_NotJoinGuild);
    if (&alliance->Leader() == &player && alliance->Members().size() > 1) return end(eGRL_HasMember);
    for (const auto hasTroopsInvolved : Rules::All().alliances.hasTroopsInvolved)
        if (hasTroopsInvolved(player)) return end(eGRL_TroopActive);
    Dismiss(*alliance, player);
    return end(eGRL_Success);
}

// Invitations.

/// Until he answers, deletes the mail or joins any alliance.
bool IsInvited(const Alliance& alliance, Player& player) {
    return InvitationMark(alliance, player) && std::ranges::any_of(player.Kept<MailBox>().mails, [&](const auto& mail) {
               return mail->invateGuildData && mail->invateGuildData->packGuildId == alliance.Id();
           });
}

/// One page of those after this id. Answers the id to go on from, or 0 at the end.
std::uint64_t ListFreePlayers(Player& asker, const std::string& keyword, std::uint32_t language, std::uint64_t after,
                              std::vector<std::shared_ptr<Wire::NoGuildPlayerData>>& page) {
    const Alliance* const alliance = AllianceOf(asker);
    for (auto& [id, player] : asker.GetServer().Players()) {
        const Wire::PlayerBaseAttribute& profile = ProfileOf(player);
        if (id <= after || AllianceOf(player) || !Speaks(LanguageOf(player), language) ||
            !IsFoundBy(keyword, profile.Name))
            continue;
        if (std::ssize(page) >= Constants().MaxGuildToPlayerListCount) return id - 1;
        Wire::NoGuildPlayerData& found = AddTo(page);
        found.playerName = profile.Name;
        found.playerPhoto = PhotoOf(ProfileOf(player));
        found.power = profile.TotalPower;
        found.language = LanguageOf(player);
        found.isInvited = alliance && IsInvited(*alliance, player);
        found.killedShip = KillsOf(player);
        found.playerLevel = profile.Level;
    }
    return 0;
}

EErrorCode SuggestPlayers(Player& player, const Wire::MSG_CL2GS_NO_GUILD_PLAYER_REQUEST& request,
                          Wire::MSG_GS2CL_NO_GUILD_PLAYER_RESPONSE& response) {
    response.nLanguage = request.nLanguage;
    ListFreePlayers(player, {}, request.nLanguage, 0, response.noGuildPlayerData);
    return EErrorCode::eEC_Success;
}

EErrorCode SearchPlayers(Player& player, const Wire::MSG_CL2GS_SEARCH_NO_GUILD_PLAYER_REQUEST& request,
                         Wire::MSG_GS2CL_SEARCH_NO_GUILD_PLAYER_RESPONSE& response) {
    response.keyword = request.keyword;
    response.nLanguage = request.nLanguage;
    const std::uint64_t after = Core::ParseInteger<std::uint64_t>(request.mark).value_or(0);
    if (const auto next =
            ListFreePlayers(player, request.keyword, request.nLanguage, after, response.noGuildPlayerData))
        response.mark = std::to_string(next);
    return EErrorCode::eEC_Success;
}

EErrorCode Invite(Player& player, const Wire::MSG_CL2GS_GUILD_INVITE_PLAYER_REQUEST& request,
                  Wire::MSG_GS2CL_GUILD_INVITE_PLAYER_RESPONSE& response) {
    using enum EGuildResultInvite;
    const auto end = EndIn(response.nInviteResult);
    response.playerName = request.playerName;
    const Alliance* const alliance = AllianceOf(player);
    Player* const guest = FindByName(player, request.playerName);
    if (!alliance) return end(eGRI_NotJoinGuild);
    if (!HasRight(player, eGA_InviteToGuild)) return end(eGRI_NoAuthority);
    if (!guest || AllianceOf(*guest)) return end(eGRI_Unknown);
    if (IsInvited(*alliance, *guest)) return end(eGRI_Invited);
    InvitationMark(*alliance, *guest) = true;

    Wire::InviteGuildData invitation;
    Introduce(*SummaryOf(*alliance, *guest), invitation);
    const Wire::PlayerBaseAttribute& host = ProfileOf(player);
    invitation.playerName = host.Name;
    invitation.playerPhoto = PhotoOf(ProfileOf(player));
    invitation.kingdomId = host.KingdomId;
    invitation.positionX = host.CaptialPositionX;
    invitation.positionY = host.CaptialPositionY;
    SendReport(*guest, invitation);
    return end(eGRI_Success);
}

EErrorCode AnswerInvitation(Player& player, const Wire::MSG_CL2GS_GUILD_REPLY_INVITATION_REQUEST& request,
                            Wire::MSG_GS2CL_GUILD_REPLY_INVITATION_RESPONSE& response) {
    using enum EGuildResultReplyInvitation;
    const auto end = EndIn(response.nReplyInviteResult);
    response.packGuildId = request.packGuildId;
    response.isAccepted = request.isAccepted;
    Alliance* const alliance = FindAlliance(player.GetServer(), request.packGuildId);
    if (!alliance) return end(eGRRI_GuildNotExist);
    if (!IsInvited(*alliance, player)) return end(eGRRI_Unknown);
    InvitationMark(*alliance, player) = false;
    if (request.isAccepted && AllianceOf(player)) return end(eGRRI_AlreadyJoinGuild);
    if (request.isAccepted && IsFull(*alliance)) return end(eGRRI_MemberFull);
    if (request.isAccepted) Admit(*alliance, player);
    return end(eGRRI_Success);
}

// Settings.

void NotifyLooksChanged(Alliance& alliance) {
    for (const auto changed : Rules::All().alliances.changed) changed(alliance);
}

void NotifySettings(const Alliance& alliance) {
    Wire::MSG_GS2CL_GUILD_SET_DATA_NOTIFY notice;
    notice.guildData = std::make_shared<Wire::GuildData>(alliance.Data());
    NotifyThoseWithData(alliance, notice);
}

EErrorCode ChangeSettings(Player& player, const Wire::MSG_CL2GS_GUILD_SET_DATA_REQUEST& request,
                          Wire::MSG_GS2CL_GUILD_SET_DATA_RESPONSE& response) {
    using enum EGuildResultSetData;
    const auto end = EndIn(response.nSetDataResult);
    Alliance* const alliance = AllianceOf(player);
    if (!alliance) return end(eGRSD_NotJoinGuild);
    const bool renames = request.name.Specified() || request.shortName.Specified();
    const bool limits =
        request.isVerify.Specified() || request.minRequiredPower.Specified() || request.minRequiredLevel.Specified();
    if (renames && !HasRight(player, eGA_ChangeName)) return end(eGRSD_NoAuthorityName);
    if (request.bulletin.Specified() && !HasRight(player, eGA_ChangePublicInfo)) return end(eGRSD_NoAuthorityBulletin);
    if (request.language.Specified() && !HasRight(player, eGA_ChangeLanguage)) return end(eGRSD_NoAuthorityLanguage);
    if (limits && !HasRight(player, eGA_ChangeLimitApplication)) return end(eGRSD_NoAuthorityJoinLimit);

    Wire::GuildData data = alliance->Data();
    Wire::BaseGuildData& base = *(data.baseGuildData = std::make_shared<Wire::BaseGuildData>(*data.baseGuildData));
    TakeIfPresent(base.name, request.name);
    TakeIfPresent(base.shortName, request.shortName);
    TakeIfPresent(data.bulletin, request.bulletin);
    TakeIfPresent(base.language, request.language);
    TakeIfPresent(base.needVerify, request.isVerify);
    TakeIfPresent(base.limitPower, request.minRequiredPower);
    TakeIfPresent(base.limitLevel, request.minRequiredLevel);
    constexpr TextFaults<EGuildResultSetData> faults{
        eGRSD_Success,       eGRSD_NameLengthError,   eGRSD_ShortNameLengthError, eGRSD_BulletinLengthError,
        eGRSD_NameDuplicate, eGRSD_ShortNameDuplicate};
    if (const auto fault = faults.In(player, base.name, base.shortName, data.bulletin); fault != faults.none)
        return end(fault);
    if (renames && Pay(player, {{GoldItem, Constants().GuildRenameRequirement}}) != EErrorCode::eEC_Success)
        return end(eGRSD_DiamondNotEnough);

    alliance->Store().Keep(data);
    NotifySettings(*alliance);
    if (renames) NotifyLooksChanged(*alliance);
    return end(eGRSD_Success);
}

/// There is nowhere to put a ready-made picture, so only composed flags are taken.
EErrorCode ChangeFlag(Player& player, const Wire::MSG_CL2GS_GUILD_SET_FLAG_REQUEST& request,
                      Wire::MSG_GS2CL_GUILD_SET_FLAG_RESPONSE& response) {
    using enum EGuildResultFlag;
    using TableManager::GuildFlagSettings;
    constexpr int FlagPrice = 200;
    const auto end = EndIn(response.nFlagResult);
    Alliance* const alliance = AllianceOf(player);
    const auto& flag = request.guildFlag;
    if (!alliance) return end(eGRF_NotJoinGuild);
    if (!HasRight(player, eGA_ChangeFlag)) return end(eGRF_NoAuthority);
    if (!flag || flag->flagType != EGuildFlagType::eNormal || !GuildFlagSettings::Has(flag->flagShape) ||
        !GuildFlagSettings::Has(flag->flagPattern) || flag->flagColor < 0 || flag->flagColor > 100)
        return end(eGRF_TypeError);
    if (Pay(player, {{GoldItem, FlagPrice}}) != EErrorCode::eEC_Success) return end(eGRF_GoldNotEnough);
    flag->packGuildId = alliance->Id();
    Wire::MSG_GS2CL_GUILD_SET_FLAG_NOTIFY notice;
    notice.guildFlag = response.guildFlag = alliance->Data().baseGuildData->guildFlag = flag;
    for (auto& [id, other] : player.GetServer().Players())
        if (&other != &player) other.NotifyOnceLoaded<Wire::MSG_GS2CL_GUILD_GET_DATA_RESPONSE>(notice);
    NotifyLooksChanged(*alliance);
    return end(eGRF_Success);
}

}  // namespace

}  // namespace Standin::AllianceAffairs

EErrorCode Standin::RenameAlliance(Player& player, AllianceName which, const std::string& text) {
    using namespace AllianceAffairs;
    using enum EErrorCode;
    Alliance* const alliance = AllianceOf(player);
    if (!alliance) return eEC_Guild_NotJoinGuild;
    if (!HasRight(player, eGA_ChangeName)) return eEC_Guild_SetNamePermissionDeny;
    Wire::BaseGuildData& base = *alliance->Data().baseGuildData;
    const bool isShort = which == AllianceName::Short;
    constexpr TextFaults<EErrorCode> faults{eEC_Success,
                                            eEC_Guild_SetNameLengthError,
                                            eEC_Guild_SetNameLengthError,
                                            eEC_Guild_InvaildTextLength,
                                            eEC_Guild_SetNameDuplicate,
                                            eEC_Guild_SetShortNameDuplicate};
    const EErrorCode fault =
        isShort ? faults.In(player, base.name, text, {}) : faults.In(player, text, base.shortName, {});
    if (fault != faults.none) return fault;
    (isShort ? base.shortName : base.name) = text;
    NotifySettings(*alliance);
    NotifyLooksChanged(*alliance);
    return eEC_Success;
}

namespace Standin {

SERVER_RULES(Alliance) {
    using namespace AllianceAffairs;
    rules.On(&TellData);
    rules.On(&Suggest);
    rules.On(&SearchAlliances);
    rules.On(&AllianceAffairs::Rank);
    rules.On(&AllianceAffairs::Found);
    rules.On(&AllianceAffairs::Join);
    rules.On(&DecideOnApplicant);
    rules.On(&AllianceAffairs::Leave);
    rules.On(&SuggestPlayers);
    rules.On(&SearchPlayers);
    rules.On(&AllianceAffairs::Invite);
    rules.On(&AnswerInvitation);
    rules.On(&ChangeSettings);
    rules.On(&ChangeFlag);
    rules.On(&LoadOfAlliance<Wire::MSG_CL2GS_GUILD_GET_VERIFY_LIST_REQUEST, Applications>);
    rules.On(&LoadOfAlliance<Wire::MSG_CL2GS_GUILD_GET_NEWS_REQUEST, News>);
}

}  // namespace Standin
