#pragma once

// How the player's requests to and about alliances have ended.

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "events/bus/DeclareEvent.h"
#include "protocol/messages/Alliance.h"

class GuildInfo;

// Finding, founding, joining and leaving.

class SearchGuildEvent : public CommonUtility::EventSystem::EventBase<SearchGuildEvent> {
public:
    std::vector<std::shared_ptr<GuildInfo>> GuildList;
    EGuildResultSearch SearchResult{};
    std::string Keyword;

    static CommonUtility::EventSystem::Counted<SearchGuildEvent> Allocate(
        EGuildResultSearch result, std::string keyword, const std::vector<std::shared_ptr<Wire::BaseGuildData>>& found);
};

/// An alliance was looked up. It is null when there is none of this id, or no answer came in time.
EVENT(GuildInfoResponseEvent, (EGuildResultGetData)Result, (std::shared_ptr<const ::GuildInfo>)GuildInfo, (int)GuildId);

EVENT(CreateGuildEvent, (EGuildResultCreate)Result);

/// The alliance's id is the tag, so only listeners with that tag hear of it.
class JoinGuildEvent : public CommonUtility::EventSystem::EventBase<JoinGuildEvent> {
public:
    EGuildResultJoin JoinResult{};
    int GuildId = 0;
    int LimitLevel = 0;
    std::int64_t LimitPower = 0;

    static CommonUtility::EventSystem::Counted<JoinGuildEvent> Allocate(
        const Wire::MSG_GS2CL_GUILD_JOIN_RESPONSE& response);
};

EVENT(LevelGuildResponseEvent, (EGuildResultLeave)LevelResult);

// Members and positions.

EVENT(InvitePlayerResponseEvent, (EGuildResultInvite)InviteResult, (std::string)PlayerName);
EVENT(VerifyPlayerEvent, (EGuildResultVerify)VerifyResult, (std::uint64_t)PlayerId, (std::string)PlayerName);
EVENT(KickMemberResponseEvent, (EGuildResultSetMember)KickResult, (std::uint64_t)PlayerId);
EVENT(AbdicateResponseEvent, (EGuildResultSetMember)result);
EVENT(ModifyMemberPositionEvent, (EGuildResultSetMember)ModifyResult, (std::uint64_t)PlayerId, (int)Position);
EVENT(AddPositionResponseEvent, (EGuildResultPosition)Result, (int)PositionId);
EVENT(ModifyPositionResponseEvent, (EGuildResultPosition)Result, (int)PositionId);
EVENT(DeletePositionResponseEvent, (EGuildResultPosition)Result, (int)PositionId);

// Settings, relations and the warehouse.

EVENT(ModifyGuildSettingResponseEvent, (EGuildResultSetData)ModifyResult);
EVENT(ModifyRelationResponseEvent, (EGuildResultRelation)Result,
      (std::shared_ptr<const Wire::GuildRelation>)GuildRelation);
EVENT(CancelApplicationAlliesResponseEvent, (int)GuildId, (EGuildResultCancelAlliance)Result);
EVENT(ConvertWareHouseResponseEvent, (EGuildWarehouseResult)Result);
/// A request for a page of the log has ended. A refused one has added nothing, and may be sent again.
EVENT(WarehouseLogResponseEvent);
