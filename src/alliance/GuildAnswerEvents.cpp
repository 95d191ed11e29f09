/*
 * Fills the two answer events that need more than a plain copy of their arguments: search hits
 * become GuildInfo records, and a join answer is tagged with its alliance.
 */
#include "alliance/GuildAnswerEvents.h"

#include "alliance/model/GuildInfo.h"

using CommonUtility::EventSystem::Counted;

Counted<SearchGuildEvent> SearchGuildEvent::Allocate(EGuildResultSearch result, std::string keyword,
                                                     const std::vector<std::shared_ptr<Wire::BaseGuildData>>& found) {
    auto event = EventBase::Allocate();
    event->SearchResult = result;
    event->Keyword = std::move(keyword);
    // Emptied first, so that the event holds the hits of this search alone, in the order of found.
    event->GuildList.clear();
    for (const auto& data : found) event->GuildList.emplace_back(std::make_shared<GuildInfo>())->Load(*data);
    return event;
}

Counted<JoinGuildEvent> JoinGuildEvent::Allocate(const Wire::MSG_GS2CL_GUILD_JOIN_RESPONSE& response) {
    auto event = EventBase::Allocate();
    event->JoinResult = response.nJoinResult.As<EGuildResultJoin>();
    event->GuildId = response.packGuildId;
    event->LimitLevel = response.limitLevel;
    event->LimitPower = response.limitPower;
    event->SetEventTag(event->GuildId);
    return event;
}
