#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "events/bus/DeclareEvent.h"

enum class EGuildResultReplyInvitation : std::int32_t;
enum class EGuildResultSearch : std::int32_t;
class GuildInfo;
class NoGuildPlayerInfo;

/// A position of the alliance was added, deleted or edited.
class AuthorityModifyNotifyEvent : public CommonUtility::EventSystem::EventBase<AuthorityModifyNotifyEvent> {
public:
    enum class AuthorityEventType { Add = 0, Delete = 1, Edit = 2 };

    EVENT_FIELDS(Allocate, AuthorityModifyNotifyEvent, (bool)IsSuccess, (int)PositionId, (AuthorityEventType)EventType)
};

/// The applications to join the alliance were loaded.
EVENT(ApplicationListResponseEvent);

/// An alliance accepted or rejected the player's application. The alliance's id is the tag, so only listeners with that
/// tag hear of it.
class AppliedApplicationNotifyEvent : public CommonUtility::EventSystem::EventBase<AppliedApplicationNotifyEvent> {
public:
    bool IsAccepted = false;

    static CommonUtility::EventSystem::Counted<AppliedApplicationNotifyEvent> Allocate(bool isAccepted, int guildId);
};

/// Alliances to join arrived. The sender fills the list, which is empty at first.
class RandomGuildResponseEvent : public CommonUtility::EventSystem::EventBase<RandomGuildResponseEvent> {
public:
    EGuildResultSearch SearchResult{};
    std::vector<std::shared_ptr<GuildInfo>> GuildList;

    static CommonUtility::EventSystem::Counted<RandomGuildResponseEvent> Allocate(EGuildResultSearch searchResult);
};

/// Players without an alliance arrived: all of them, or those that a search found, unless it failed. The sender fills
/// the list, which is empty at first.
class SearchNoGuildPlayerEvent : public CommonUtility::EventSystem::EventBase<SearchNoGuildPlayerEvent> {
public:
    std::string Keyword;  ///< empty, like the mark, without a search
    std::string Mark;
    std::vector<std::shared_ptr<NoGuildPlayerInfo>> PlayerList;
    bool HasFailed = false;

    static CommonUtility::EventSystem::Counted<SearchNoGuildPlayerEvent> Allocate(std::string keyword,
                                                                                  std::string mark);
};

/// The player joined an alliance that had invited him.
EVENT(ReplyInvitePlayerResponseEvent, (EGuildResultReplyInvitation)ReplyInviteResult);

// Counts behind the badges of the alliance that must be taken anew.

/// The gifts were loaded.
EVENT(RefreshGiftCountEvent);
/// The relations to other alliances were loaded.
EVENT(RefreshAuthorityCountEvent);
/// Unread posts, battles or the research changed.
EVENT_MADE_BY(Generate, RecountGuildEventCount);
