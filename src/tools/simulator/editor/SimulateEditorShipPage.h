/*
 * Declares a page that shares its player's data with the fleet setting, so that edits on either
 * side reach the same object.
 */
#pragma once

#include <memory>

#include "engine/ui/InputField.h"
#include "tools/simulator/editor/SimulateEditorFleetSetting.h"

namespace SimulateEditor {

/// When a player enters the battle, and with which fleets.
class SimulateEditorShipPage : public Engine::Component {
public:
    Engine::Field<Engine::InputField> WaveInput{this, "WaveInput"};
    Engine::Field<SimulateEditorFleetSetting> UIFleetSetting{this, "UIFleetSetting"};

    void Init(std::shared_ptr<SimulatePlayerData> playerData, bool mainDefender);
    void Refresh();

    // Can run before Init, which is why Refresh checks for data first.
    void OnEnabled() override { Refresh(); }

private:
    std::shared_ptr<SimulatePlayerData> _playerData;
};

}  // namespace SimulateEditor
