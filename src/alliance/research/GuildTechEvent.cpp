/*
 * Both ways of allocating set all three fields of the event; the one for an updated research
 * builds on the other and then attaches the research.
 */
#include "alliance/research/GuildTechEvent.h"

using CommonUtility::EventSystem::Counted;

Counted<GuildTechEvent> GuildTechEvent::Allocate(GuildTechEventType techEvent, bool isSender) {
    auto event = EventBase::Allocate();
    event->TechEvent = techEvent;
    event->TechInfo = nullptr;
    event->IsSender = isSender;
    return event;
}

Counted<GuildTechEvent> GuildTechEvent::Allocate(std::shared_ptr<GuildTechInfoBind> techInfo) {
    auto event = Allocate(GuildTechEventType::OnUpdateTechInfo, false);
    event->TechInfo = std::move(techInfo);
    return event;
}
