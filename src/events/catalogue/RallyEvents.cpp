/*
 * Fills the notice of one changed reinforcement, each overload leaving the other's payload empty.
 */
#include "events/catalogue/RallyEvents.h"

ReinforceNotifyEvent::Made ReinforceNotifyEvent::Allocate(NotifyType type, Packet updateData) {
    auto event = EventBase::Allocate();
    event->type = type;
    event->updateData = std::move(updateData);
    event->playerName.clear();
    return event;
}

ReinforceNotifyEvent::Made ReinforceNotifyEvent::Allocate(NotifyType type, std::string playerName) {
    // The empty Packet selects the other overload and leaves updateData null.
    auto event = Allocate(type, Packet());
    event->playerName = std::move(playerName);
    return event;
}
