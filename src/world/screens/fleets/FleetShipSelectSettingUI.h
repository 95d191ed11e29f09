#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

namespace Engine {
class Toggle;
}

/// The panel on which the player says which ships a fleet takes first. It tells a FleetShipSelectSettingResultEvent.
class FleetShipSelectSettingUI : public BaseComponent {
public:
    void Init(int index);
    /// A toggle has changed.
    void OnClickToggle(int index);

private:
    Engine::FieldList<Engine::Toggle> SettingToggle{this, "SettingToggle"};  ///< by FleetUI::SortSetting

    bool _sendEvent = false;  ///< false while code sets the toggles
};
