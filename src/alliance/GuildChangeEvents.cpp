/*
 * Builds the member list event with a new, empty GuildMemberInfo each time, so the sender fills a
 * record that no earlier event shares.
 */
#include "alliance/GuildChangeEvents.h"

#include "alliance/model/GuildMemberInfo.h"

CommonUtility::EventSystem::Counted<GuildMemberListEvent> GuildMemberListEvent::Allocate(EGuildResultGetData result,
                                                                                         int guildId) {
    auto event = EventBase::Allocate();
    event->Result = result;
    event->GuildId = guildId;
    event->MemberInfo = std::make_shared<GuildMemberInfo>();
    return event;
}
