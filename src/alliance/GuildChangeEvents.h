#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "events/bus/DeclareEvent.h"
#include "protocol/messages/Forward.h"

enum class EGuildResultGetData : std::int32_t;
class GuildInfo;

/// The player joined or founded an alliance, and its data arrived.
EVENT(GuildJoinInfoResponseEvent, (EGuildResultGetData)Result, (std::shared_ptr<const ::GuildInfo>)GuildInfo);

/// The player left the alliance or was expelled.
EVENT(LevelGuildEvent);

/// The alliance's data changed.
EVENT(GuildDataModifyEvent);

/// The members of an alliance were loaded.
EVENT(GuildMemberListEvent, (EGuildResultGetData)Result, (int)GuildId);

/// Members joined, left or changed. Without a list all of them must be read again.
EVENT(MemberDataModifyEvent, (std::vector<std::shared_ptr<Wire::GuildMemberData>>)ModifyMemberList);

/// A player wants to join.
EVENT(PlayerApplicationEvent, (std::shared_ptr<const Wire::VerifyPlayerData>)verifyPlayerData);

/// A player no longer waits for an answer.
EVENT(PlayerCancelApplicationEvent, (std::uint64_t)PlayerId);

/// The player helped other members, which earned coins today.
EVENT(DoHelpResponseEvent, (int)DailyGuildCoin);

/// Gifts came or expired.
EVENT(GiftInfoNotifyEvent);

/// The player took gifts.
EVENT(GuildRewardResponseEvent, (std::vector<std::shared_ptr<Wire::GuildGift>>)Gifts);
