/*
 * Ties the wave field to the player's data and hands the same data on to the fleet setting, which
 * does the rest.
 */
#include "tools/simulator/editor/SimulateEditorShipPage.h"

#include "tools/simulator/editor/NumberField.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorShipPage);

void SimulateEditorShipPage::Init(std::shared_ptr<SimulatePlayerData> playerData, bool mainDefender) {
    _playerData = std::move(playerData);
    // The number that an empty field stands for.
    constexpr int atOnce = 0;
    FollowNumber(
        *WaveInput, this, [this](int wave) { _playerData->Wave = wave; }, atOnce);
    WaveInput->SetText(std::to_string(_playerData->Wave));
    UIFleetSetting->Init(_playerData, mainDefender);
}

void SimulateEditorShipPage::Refresh() {
    if (_playerData) UIFleetSetting->Refresh();
}

}  // namespace SimulateEditor
