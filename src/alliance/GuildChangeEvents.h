#pragma once

// What has changed in the player's alliance. The answers to his own requests are in GuildAnswerEvents.h.

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "events/bus/DeclareEvent.h"
#include "protocol/messages/Forward.h"

enum class EGuildResultGetData : std::int32_t;
class GuildInfo;
class GuildMemberInfo;

/// The player joined or founded an alliance and its data arrived, or they arrived after the wait for them had ended.
/// The record is not the one that the subsystem keeps.
EVENT(GuildJoinInfoResponseEvent, (EGuildResultGetData)Result, (std::shared_ptr<const ::GuildInfo>)GuildInfo);

/// The player left the alliance or was expelled.
EVENT(LevelGuildEvent);
/// Before that, when he was expelled.
EVENT(KickByGuildNotifyEvent, (std::string)KickerName);

/// The player has no alliance, or the server has not said so in time. The fields stay empty.
class CloseGuildRelatedUIEvent : public CommonUtility::EventSystem::EventBase<CloseGuildRelatedUIEvent> {
public:
    std::shared_ptr<const ::GuildInfo> GuildInfo;
    EGuildResultGetData Result{};

    EVENT_FIELDS(Allocate, CloseGuildRelatedUIEvent)
};

/// The alliance's data changed.
EVENT(GuildDataModifyEvent);
/// Its settings changed.
EVENT(GuildSettingModifyEvent, (bool)IsSuccess);

/// The members of any alliance were loaded.
class GuildMemberListEvent : public CommonUtility::EventSystem::EventBase<GuildMemberListEvent> {
public:
    EGuildResultGetData Result{};
    int GuildId = 0;
    std::shared_ptr<GuildMemberInfo> MemberInfo;  ///< the event's own, which the sender fills

    static CommonUtility::EventSystem::Counted<GuildMemberListEvent> Allocate(EGuildResultGetData result, int guildId);
};

/// Members joined, left or changed. Without a list all of them must be read again.
class MemberDataModifyEvent : public CommonUtility::EventSystem::EventBase<MemberDataModifyEvent> {
public:
    EVENT_FIELDS(Allocate, MemberDataModifyEvent, (std::vector<std::shared_ptr<Wire::GuildMemberData>>)ModifyMemberList)
    static CommonUtility::EventSystem::Counted<MemberDataModifyEvent> Allocate() { return Allocate({}); }
};

/// A player wants to join.
EVENT(PlayerApplicationEvent, (std::shared_ptr<const Wire::VerifyPlayerData>)verifyPlayerData);

/// A player no longer waits for an answer.
EVENT(PlayerCancelApplicationEvent, (std::uint64_t)PlayerId);

/// The news were loaded, or there is one more.
EVENT(GetNewsResponse);

/// A post was taken off the board.
EVENT(DeleteGuildBoardEvent, (int)BoardID);

/// The flag of any alliance may have changed.
EVENT(DoCheckGuildFlagEvent, (int)GuildId);

/// The player helped other members, which earned coins today.
EVENT(DoHelpResponseEvent, (int)DailyGuildCoin);

/// Gifts came or expired.
EVENT(GiftInfoNotifyEvent);
/// The player took gifts.
EVENT(GuildRewardResponseEvent, (std::vector<std::shared_ptr<Wire::GuildGift>>)Gifts);
/// Opened gifts were cleared, on the server or only in the view.
EVENT(ClearGuildGiftResponseEvent);
/// The countdown of a gift in the view has ended.
EVENT(GuildGiftTimeOutEvent, (std::uint64_t)GiftIndex);

/// The stock of the warehouse or its switch changed.
EVENT(WareHouseInfoModifyEvent);

enum class GuildRankingEventType { OnGetList = 0, OnNotify = 1 };
/// The members' contributions were loaded, or have grown.
EVENT(GuildRankingEvent, (GuildRankingEventType)RankingEventType);
