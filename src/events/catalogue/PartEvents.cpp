/*
 * Makes the event for the three public factories, which differ only in the behaviour passed.
 */
#include "events/catalogue/PartEvents.h"

ShipyardEquipEvent::Made ShipyardEquipEvent::Allocate(ShipyardEquipBehaviourType behaviourType, Part part) {
    auto event = EventBase::Allocate();
    event->BehaviourType = behaviourType;
    event->PartInfo = std::move(part);
    return event;
}
