/*
 * Collects the army states that one ship refresh touched in a list without duplicates, which
 * listeners query by linear search.
 */
#include "events/catalogue/ShipEvents.h"

#include <algorithm>

using CommonUtility::EventSystem::Counted;

Counted<NotifyShipRefreshEvent> NotifyShipRefreshEvent::Allocate() {
    auto event = EventBase::Allocate();
    // A new event must start without states, since AddAmryStateChange can only append.
    event->_changeArmyStates.clear();
    return event;
}

void NotifyShipRefreshEvent::AddAmryStateChange(EArmyState changedState) {
    if (!IsArmyChanged(changedState)) _changeArmyStates.push_back(changedState);
}

bool NotifyShipRefreshEvent::IsArmyChanged(EArmyState changedState) const {
    return std::ranges::find(_changeArmyStates, changedState) != _changeArmyStates.end();
}
