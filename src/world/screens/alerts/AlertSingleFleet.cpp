/*
 * Shows the captains and ships of the packet's first army in a fixed number of slots. Each slot is
 * set active or inactive on every refresh, so nothing remains from an earlier packet.
 */
#include "world/screens/alerts/AlertSingleFleet.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "captains/screens/captain/CaptainIconUI.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/WorldMap.h"
#include "world/alerts/AlertSystem.h"
#include "world/screens/alerts/AlertFleetIcon.h"

ENGINE_COMPONENT(AlertSingleFleet);

void AlertSingleFleet::Refresh(const Wire::InformationCenterPacket& packet) {
    HOTFIX(Refresh, packet);
    const auto& alerts = NeedSubsystem<AlertSystem>();
    // Captains and ships are unlocked separately. Any mode but Lock shows the icons; how exact
    // level and count are is left to AlertFleetIcon.
    const bool knowsCaptains = alerts.GetAlertMode(eAlertType::FleetCaptainId) != eAlertValueMode::Lock;
    const bool knowsFleets = alerts.GetAlertMode(eAlertType::FleetType) != eAlertValueMode::Lock;
    const auto army = packet.army.empty() ? nullptr : packet.army.front();
    for (std::size_t i = 0; i < _captainIcons.Size(); ++i) {
        // The index is tested before the list is read. With two captains, slots 0 and 1 are filled
        // and the rest hidden; a null entry hides its slot too.
        const auto captain = knowsCaptains && army && i < army->captain.size() ? army->captain[i] : nullptr;
        _captainIcons[i]->GetObject().SetActive(captain != nullptr);
        if (captain)
            _captainIcons[i]->Refresh(captain->id, captain->level, captain->quality, false,
                                      CaptainIconUI::IconType::Head);
    }
    for (std::size_t i = 0; i < _fleetIcons.Size(); ++i) {
        const auto fleet = knowsFleets && army && i < army->fleets.size() ? army->fleets[i] : nullptr;
        _fleetIcons[i]->GetObject().SetActive(fleet != nullptr);
        if (fleet) _fleetIcons[i]->Refresh(fleet->shipId, fleet->fleetSize);
    }
}
