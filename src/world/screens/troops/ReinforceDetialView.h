/*
 * Declares a view that shares ownership of its packet, so RefreshContent can read it after the
 * caller has let go. InitView is what sets the packet; visibility is switched separately.
 */
#pragma once

#include <memory>

#include "protocol/messages/Forward.h"
#include "ui/binding/InvokeEvents.h"

class FleetCaptainIcon;
class FleetShipIcon;

/// The captains and ships of one reinforcement.
class ReinforceDetialView : public Engine::Component {
public:
    void Show();
    void Hide();
    void InitView(std::shared_ptr<Wire::ReinforcementPacket> troop);

private:
    void RefreshContent();

    StringInvokeEvent displayNameText{this, "displayNameText"};
    Engine::FieldList<FleetShipIcon> ships{this, "ships"};
    Engine::FieldList<FleetCaptainIcon> captains{this, "captains"};

    std::shared_ptr<Wire::ReinforcementPacket> _data;
};
