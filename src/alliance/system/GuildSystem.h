#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "alliance/model/DetailGuildInfo.h"
#include "alliance/model/GuildGiftInfo.h"
#include "alliance/model/GuildRankingInfo.h"
#include "alliance/model/HelpInfo.h"
#include "app/subsystems/NetworkSubsystemBase.h"

class WareHouseInfo;

/// The player's alliance, kept in step with the server, and the one door for its affairs. Rallies, the board, buildings
/// and research have subsystems of their own.
///
/// It is ready once the server has said whether he has an alliance, or the wait for that has timed out; members, help
/// and the rest follow. Requests check nothing unless they say so, and end in an event (GuildAnswerEvents.h). Do not
/// keep the records: each connection and each joining brings new ones.
class GuildSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::GuildSystem;

    GuildSystem();

    bool IsJoinGuild() const { return _guildInfo != nullptr; }
    /// Whether the player's position has all of these rights.
    bool CheckPermission(EGuildAuthority authority) const;
    /// Null for one who is no member of the player's alliance.
    std::shared_ptr<Wire::GuildMemberData> GetMemberInfo(std::uint64_t playerId) const;

    // Null outside an alliance; all but the first also until they are loaded.
    const DetailGuildInfo* GuildInfo() const { return _guildInfo.get(); }
    const ::HelpInfo* HelpInfo() const { return _helpInfo.get(); }
    const ::WareHouseInfo* WareHouseInfo() const { return _wareHouseInfo.get(); }
    ::GuildGiftInfo* GuildGiftInfo() const { return _guildGift.get(); }
    // These outlast the membership.
    std::vector<std::shared_ptr<Wire::GuildNews>> GuildNewsList;
    GuildRankingInfo RankingInfo{*this};

    // Finding, founding, joining and leaving.
    void RequestRandomGuild();
    void RequestSearchGuilds(const std::string& name, int languageId);
    void RequestGuildInfoByGuildId(int guildId);
    /// With its name, short name and bulletin.
    void RequestCreateGuild(const ::GuildInfo& info);
    void RequestJoinGuild(int guildId);
    void RequestReplyInvitation(int guildId, bool isAccepted);
    /// Leaves.
    void RequestLevelGuild();

    // The player's own alliance.
    void RequestGuildInfo();
    /// Sends what differs; when nothing does, a hint says so.
    void RequestChangeGuildSetting(const GuildSetting& setting);
    void RequestSetFlag(std::shared_ptr<Wire::GuildFlag> flag);
    void RequestGuildNews();

    // New members. The two lists of players come without a waiting mask; language 0 is any.
    void RequestVerifyList();
    void RequestPlayerVerify(std::uint64_t playerId, bool isAccepted);
    void RequestNoGuildPlayerList(std::uint32_t language);
    /// The mark is that of the page before, or empty.
    void RequestSearchNoGuildPlayerList(const std::string& keyword, const std::string& mark, std::uint32_t language);
    void RequestInvitePlayer(const std::string& name);

    // Members and positions.
    /// Of any alliance.
    void RequestGuildMember(int guildId);
    /// Their power and kills.
    void RequestGuildMemberVariation();
    void RequestChangeMemberPosition(std::uint64_t playerId, int positionId);
    void RequestKickMember(std::uint64_t playerId);
    /// Makes him the leader.
    void RequestAbdicate(std::uint64_t playerId);
    void RequestAddGuildPosition(const GuildAuthorityInfo& info);
    void RequestModifyAuthority(const GuildAuthorityInfo& info);
    void RequestDeleteGuildPosition(int positionId);

    // Relations.
    void RequestGuildRelation();
    /// eAlliance only asks the other one.
    void RequestModifyRelation(int guildId, EGuildRelation relationType);
    void RequestCancelAlliesApplication(int guildId);
    void RequestReplyAlliesApplication(int guildId, bool isAccepted);

    // Help.
    void RequestGuildHelpList();
    /// Asks the members to help with one of the player's jobs.
    void RequestRegisterGuildHelp(int scheduleId);
    /// Without an id he helps everybody.
    void RequestDoHelp(std::optional<int> helpId = {});

    // The warehouse.
    void RequestWareHouseInfo();
    /// Only when the switch is known and differs.
    void RequestSetWareHouseAutoConvertSetting(bool value);
    void RequestConvertWarehouseItem(int itemId);
    /// The page before this time. 0 empties the log and asks for the newest.
    void RequestWarehouseLog(int timeOffset);

    // Gifts. All but the first send nothing when there is nothing to open or to clear.
    void RequestGuildGift();
    /// 0 opens all, and is sent even when there are none.
    void RequestGuildReward(std::uint64_t index);
    /// All that are opened.
    void RequestClearAllGuildGift();
    /// Those that were cleared in the view; the caller empties that list.
    void RequestClearFakeGuildGift();

    void RequestGuildDonateList();

protected:
    /// Never true: the answer makes it ready.
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

    std::shared_ptr<DetailGuildInfo> _guildInfo;
    std::shared_ptr<::HelpInfo> _helpInfo;
    std::shared_ptr<::WareHouseInfo> _wareHouseInfo;
    std::shared_ptr<::GuildGiftInfo> _guildGift;

private:
    /// One message answers both the question for the player's alliance and that for any other.
    struct DataRequest {
        std::optional<int> guildId{};  ///< none for his own
        bool isTimedOut = false;       ///< its answer still counts
        bool isRefused = false;        ///< it is asked again after a pause
    };

    /// The one that is answered, or else a look-up.
    DataRequest TakeDataRequest(const Wire::MSG_GS2CL_GUILD_GET_DATA_RESPONSE& response);
    /// Acts once, although the time-out comes each second.
    void StopWaitingFor(DataRequest& request);
    void LoadOwnGuild(const Wire::MSG_GS2CL_GUILD_GET_DATA_RESPONSE& response, bool isLate);
    /// Asks for all that belongs to the alliance.
    void InitGuildInfo(int guildId);
    void LoadGuildChanges(const std::shared_ptr<Wire::GuildData>& changes);
    void RemoveGuild();
    /// The player was expelled.
    void LoseGuild(const std::string& kickerName);
    static std::shared_ptr<Protocol::Object> MemberRequest(int guildId);
    void GenerateFlag(const std::shared_ptr<Wire::GuildFlag>& flag);
    void OnRecvGuildInfoResponse(const Wire::MSG_GS2CL_GUILD_GET_DATA_RESPONSE& response);
    void OnRecvGuildDataModifyNotify(const Wire::MSG_GS2CL_GUILD_UPDATE_DATA_NOTIFY& notify);
    void OnRecvModifyGuildSettingResponse(const Wire::MSG_GS2CL_GUILD_SET_DATA_RESPONSE& response);
    void OnRecvChangeGuildSettingNotify(const Wire::MSG_GS2CL_GUILD_SET_DATA_NOTIFY& notify);
    void OnRecvSetFlagResponse(const Wire::MSG_GS2CL_GUILD_SET_FLAG_RESPONSE& response);
    void OnRecvFlagNotify(const Wire::MSG_GS2CL_GUILD_SET_FLAG_NOTIFY& notify);
    void OnRecvGetNewsResponse(const Wire::MSG_GS2CL_GUILD_GET_NEWS_RESPONSE& response);
    void OnRecvUpdateNewsNotify(const Wire::MSG_GS2CL_GUILD_UPDATE_NEWS_NOTIFY& notify);

    // GuildSystemJoining.cpp
    void OnAdmitted();
    void SendSearchNoGuildEvent(const std::vector<std::shared_ptr<Wire::NoGuildPlayerData>>& list,
                                const std::string& keyword, const std::string& mark);
    void OnRecvRandomGuildResponse(const Wire::MSG_GS2CL_GUILD_GET_RANDOM_LIST_RESPONSE& response);
    void OnRecvSearchGuildsResponse(const Wire::MSG_GS2CL_GUILD_SEARCH_RESPONSE& response);
    void OnRecvCreateGuildResponse(const Wire::MSG_GS2CL_GUILD_CREATE_RESPONSE& response);
    void OnRecvJoinGuildResponse(const Wire::MSG_GS2CL_GUILD_JOIN_RESPONSE& response);
    void OnRecvGuildVerifyResultNotify(const Wire::MSG_GS2CL_GUILD_VERIFY_RESULT_NOTIFY& notify);
    void OnRecvReplyInvitationResponse(const Wire::MSG_GS2CL_GUILD_REPLY_INVITATION_RESPONSE& response);
    void OnRecvLeaveGuildResponse(const Wire::MSG_GS2CL_GUILD_LEAVE_RESPONSE& response);
    void OnRecvKickMemberNotify(const Wire::MSG_GS2CL_GUILD_KICK_NOTIFY& notify);
    void OnRecvApplicationListResponse(const Wire::MSG_GS2CL_GUILD_GET_VERIFY_LIST_RESPONSE& response);
    void OnRecvPlayerApplicationNotify(const Wire::MSG_GS2CL_GUILD_ADD_VERIFY_NOTIFY& notify);
    void OnRecvPlayerCacelApplicationNotify(const Wire::MSG_GS2CL_GUILD_DELETE_VERIFY_NOTIFY& notify);
    void OnRecvPlayerVerifyResponse(const Wire::MSG_GS2CL_GUILD_VERIFY_RESPONSE& response);
    void OnRecvNoGuildPlayerResponse(const Wire::MSG_GS2CL_NO_GUILD_PLAYER_RESPONSE& response);
    void OnRecvSearchNoGuildPlayerResponse(const Wire::MSG_GS2CL_SEARCH_NO_GUILD_PLAYER_RESPONSE& response);
    void OnRecvInvitePlayerResponse(const Wire::MSG_GS2CL_GUILD_INVITE_PLAYER_RESPONSE& response);

    // GuildSystemMembers.cpp
    void LoadPosition(const std::shared_ptr<Wire::GuildPosition>& position);
    void RemovePosition(int positionId);
    void LoadRelation(const std::shared_ptr<Wire::GuildRelation>& relation);
    void OnRecvGuildMemberResponse(const Wire::MSG_GS2CL_GUILD_GET_MEMBER_RESPONSE& response);
    void OnRecvGuildVariationResponse(const Wire::MSG_GS2CL_GUILD_VARIATION_DATA_RESPONSE& response);
    void OnRecvAddMemberNofity(const Wire::MSG_GS2CL_GUILD_ADD_MEMBER_NOTIFY& notify);
    void OnRecvReduceMemberNotify(const Wire::MSG_GS2CL_GUILD_DELETE_MEMBER_NOTIFY& notify);
    void OnRecvMemberInfoModifyNotify(const Wire::MSG_GS2CL_GUILD_UPDATE_MEMBER_NOTIFY& notify);
    void OnRecvModifyMemberPositionResponse(const Wire::MSG_GS2CL_GUILD_CHANGE_MEMBER_POSITION_RESPONSE& response);
    void OnRecvKickMemberResponse(const Wire::MSG_GS2CL_GUILD_KICK_MEMBER_RESPONSE& response);
    void OnRecvAbdicateResponse(const Wire::MSG_GS2CL_GUILD_ABDICATE_RESPONSE& response);
    void OnRecvAddPositionResponse(const Wire::MSG_GS2CL_GUILD_ADD_POSITION_RESPONSE& response);
    void OnRecvPositionAddNotify(const Wire::MSG_GS2CL_GUILD_ADD_POSITION_NOTIFY& notify);
    void OnRecvModifyPositionResponse(const Wire::MSG_GS2CL_GUILD_UPDATE_POSITION_RESPONSE& response);
    void OnRecvModifyPositionNotify(const Wire::MSG_GS2CL_GUILD_UPDATE_POSITION_NOTIFY& notify);
    void OnRecvDeletePositionResponse(const Wire::MSG_GS2CL_GUILD_DELETE_POSITION_RESPONSE& response);
    void OnRecvPositionDeleteNotify(const Wire::MSG_GS2CL_GUILD_DELETE_POSITION_NOTIFY& notify);
    void OnRecvGuildRelationResponse(const Wire::MSG_GS2CL_GUILD_GET_RELATION_RESPONSE& response);
    void OnRecvGuildRelationNotify(const Wire::MSG_GS2CL_GUILD_UPDATE_RELATION_NOTIFY& notify);
    void OnRecvModifyRelationResponse(const Wire::MSG_GS2CL_GUILD_UPDATE_RELATION_RESPONSE& response);
    void OnRecvCancelApplicationAlliesResponse(const Wire::MSG_GS2CL_GUILD_CANCEL_ALLIANCE_RESPONSE& response);
    void OnRecvReplayAlliesApplicationResponse(const Wire::MSG_GS2CL_GUILD_REPLY_ALLIANCE_RESPONSE& response);

    // GuildSystemServices.cpp
    void CheckGiftExpired();
    void OnRecvGuildHelpListResponse(const Wire::MSG_GS2CL_GUILD_GET_HELP_RESPONSE& response);
    void OnRecvRegisterHelpResponse(const Wire::MSG_GS2CL_GUILD_REGISTER_HELP_RESPONSE& response);
    void OnRecvUpdateSelfHelpNotify(const Wire::MSG_GS2CL_GUILD_HELP_OWN_UPDATE_NOTIFY& notify);
    void OnRecvDeleteSelfHelpNotify(const Wire::MSG_GS2CL_GUILD_HELP_OWN_DELETE_NOTIFY& notify);
    void OnRecvDoHelpResponse(const Wire::MSG_GS2CL_GUILD_DO_HELP_RESPONSE& response);
    void OnRecvAddHelpNotify(const Wire::MSG_GS2CL_GUILD_HELP_ADD_NOTIFY& notify);
    void OnRecvUpdateHelpNotify(const Wire::MSG_GS2CL_GUILD_HELP_UPDATE_NOTIFY& notify);
    void OnRecvDeleteHelpNotify(const Wire::MSG_GS2CL_GUILD_HELP_DELETE_NOTIFY& notify);
    void OnRecvWareHouseResponse(const Wire::MSG_GS2CL_LOAD_GUILD_WAREHOUSE_RESPONSE& response);
    void OnRecvWareHouseChangeNotify(const Wire::MSG_GS2CL_GUILD_WAREHOUSE_CHANGE_NOTIFY& notify);
    void OnRecvWareHouseAutoConvertResponse(const Wire::MSG_GS2CL_SET_GUILD_WAREHOUSE_AUTO_CONVERT_RESPONSE& response);
    void OnRecvConverWareHouseResponse(const Wire::MSG_GS2CL_CONVERT_GUILD_WAREHOUSE_ITEM_RESPONSE& response);
    void OnRecvWarehouseLog(const Wire::MSG_GS2CL_GET_GUILD_WAREHOUSE_LOG_RESPONSE& response);
    void OnRecvGiftListResponse(const Wire::MSG_GS2CL_GUILD_GIFT_LIST_RESPONSE& response);
    void OnRecvGiftListNotify(const Wire::MSG_GS2CL_GUILD_GIFT_LIST_NOTIFY& notify);
    void OnRecvGuildRewardResponse(const Wire::MSG_GS2CL_GUILD_GIFT_REWARD_RESPONSE& response);
    void OnRecvClearGuildGiftResponse(const Wire::MSG_GS2CL_GUILD_GIFT_CLEAR_RESPONSE& response);
    void OnGetDonateList(const Wire::MSG_GS2CL_GUILD_DONATE_LIST_RESPONSE& response);
    void OnDonateListNotify(const Wire::MSG_GS2CL_GUILD_DONATE_UPDATE_NOTIFY& notify);

    // The next data of his own alliance are announced.
    bool _isJoinGuildRecently = false, _isCreateGuildRecently = false;
    // Of this connection.
    bool _initialized = false, _isMemberOnThisConnection = false;
    bool _isLoaded = false;                      ///< once, on any connection
    std::vector<DataRequest> _openDataRequests;  ///< the oldest first
    std::int32_t _giftExpiredCheckScheduleId = -1;
    /// The last one, until it is answered.
    std::shared_ptr<const Wire::MSG_CL2GS_GUILD_SEARCH_REQUEST> _openSearch;
};
