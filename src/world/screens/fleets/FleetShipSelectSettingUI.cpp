/*
 * Lets the player pick one of several settings by toggle, sends the index picked and closes the
 * panel.
 */
#include "world/screens/fleets/FleetShipSelectSettingUI.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"
#include "world/fleets/FleetEvents.h"

ENGINE_COMPONENT(FleetShipSelectSettingUI);

void FleetShipSelectSettingUI::Init(int index) {
    HOTFIX(Init, index);
    _sendEvent = false;
    for (int i = 0; i < int(SettingToggle.Size()); ++i) SettingToggle[std::size_t(i)]->SetOn(i == index);
    _sendEvent = true;
}

void FleetShipSelectSettingUI::OnClickToggle(int index) {
    HOTFIX(OnClickToggle, index);
    // A toggle that has just gone off is passed over, so a pick sends one event, for the toggle
    // that is now on.
    if (!_sendEvent || !SettingToggle[std::size_t(index)]->IsOn()) return;
    SendEvent(FleetShipSelectSettingResultEvent::Allocate(index));
    GetObject().SetActive(false);
}
