/*
 * Makes the alliance events that need more than plain field copies. Lists and the failure flag are
 * reset here, so the sender always starts filling from empty.
 */
#include "events/catalogue/GuildEvents.h"

using CommonUtility::EventSystem::Counted;

Counted<AppliedApplicationNotifyEvent> AppliedApplicationNotifyEvent::Allocate(bool isAccepted, int guildId) {
    auto event = EventBase::Allocate();
    event->IsAccepted = isAccepted;
    // The number becomes a tag whose hash is the number itself, so 42 matches listeners registered
    // with 42.
    event->SetEventTag(guildId);
    return event;
}

Counted<RandomGuildResponseEvent> RandomGuildResponseEvent::Allocate(EGuildResultSearch searchResult) {
    auto event = EventBase::Allocate();
    event->SearchResult = searchResult;
    event->GuildList.clear();
    return event;
}

Counted<SearchNoGuildPlayerEvent> SearchNoGuildPlayerEvent::Allocate(std::string keyword, std::string mark) {
    auto event = EventBase::Allocate();
    event->Keyword = std::move(keyword);
    event->Mark = std::move(mark);
    event->PlayerList.clear();
    event->HasFailed = false;
    return event;
}
