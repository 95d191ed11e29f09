#pragma once

#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"

class AlertFleetIcon;
class CaptainIconUI;

/// The captains and ships of an approaching fleet, as far as the Information Centre knows them.
class AlertSingleFleet : public Engine::Component {
public:
    /// Of the first army.
    void Refresh(const Wire::InformationCenterPacket& packet);

private:
    Engine::FieldList<CaptainIconUI> _captainIcons{this, "_captainIcons"};
    Engine::FieldList<AlertFleetIcon> _fleetIcons{this, "_fleetIcons"};
};
