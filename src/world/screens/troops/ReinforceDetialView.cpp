/*
 * Shows one reinforcement packet in a fixed number of captain and ship icons. InitView stores the
 * packet and fills the icons at once, while Show and Hide just switch the object on and off
 * without renewing its content. Icons without an entry are set to their empty type rather than
 * hidden.
 */
#include "world/screens/troops/ReinforceDetialView.h"

#include "captains/Captain.h"
#include "core/text/AsWritten.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Records.h"
#include "world/screens/fleets/FleetCaptainIcon.h"
#include "world/screens/fleets/FleetShipIcon.h"

ENGINE_COMPONENT(ReinforceDetialView);

void ReinforceDetialView::Show() {
    HOTFIX(Show);
    GetObject().SetActive(true);
}

void ReinforceDetialView::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}

void ReinforceDetialView::InitView(std::shared_ptr<Wire::ReinforcementPacket> troop) {
    HOTFIX(InitView, troop);
    _data = std::move(troop);
    RefreshContent();
}

void ReinforceDetialView::RefreshContent() {
    HOTFIX(RefreshContent);
    // A null packet leaves the former content in place.
    if (!_data) return;
    displayNameText.Raise(Core::AsWritten(_data->playerName));
    // A default army stands in for a missing one, so the loops need no null check for it.
    const Wire::Army army = _data->army ? *_data->army : Wire::Army();
    for (std::size_t i = 0; i < captains.Size(); ++i) {
        const bool isThere = i < army.captain.size();
        // Entries inside the list are dereferenced, so they must not be null.
        captains[i]->Init(isThere ? std::make_shared<Captain>(*army.captain[i]) : nullptr,
                          isThere ? FleetCaptainIcon::Type::Normal : FleetCaptainIcon::Type::Empty);
    }
    for (std::size_t i = 0; i < ships.Size(); ++i) {
        if (i >= army.fleets.size()) {
            ships[i]->Init(0, 0, 0, FleetShipIcon::Type::Empty);
            continue;
        }
        // Nobody knows how large the stack could be: it reads as full.
        const int count = int(army.fleets[i]->fleetSize);
        // A fleet of 500 goes in as 500 of 500.
        ships[i]->Init(int(army.fleets[i]->shipId), count, count, FleetShipIcon::Type::Normal);
    }
}
