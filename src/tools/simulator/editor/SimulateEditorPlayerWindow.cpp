/*
 * Spreads one player over the ship, equipment, captain and tower pages, and tells the opener when
 * the window closes. Init must run before OnClose, which calls the callback stored there.
 */
#include "tools/simulator/editor/SimulateEditorPlayerWindow.h"

#include "battle/simulator/SimulatePlayerData.h"
#include "engine/template/Operations.h"
#include "tools/simulator/editor/SimulateEditorShipPage.h"
#include "tools/simulator/pages/SimulateEditorCaptainPage.h"
#include "tools/simulator/pages/SimulateEditorEquipmentPage.h"
#include "tools/simulator/pages/SimulateEditorTowerPage.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorPlayerWindow);
ENGINE_OPERATION(SimulateEditorPlayerWindow, OnClose);

void SimulateEditorPlayerWindow::Init(const std::string& code, const std::shared_ptr<SimulatePlayerData>& playerData,
                                      bool mainDefender, Engine::Callback<void()> onClose) {
    // Each page keeps the player alive whose records it edits.
    const auto part = [&playerData](auto& record) {
        // Points to a member but shares the reference count of the whole player, so nothing is
        // copied and edits land in the player itself.
        return std::shared_ptr<std::decay_t<decltype(record)>>(playerData, &record);
    };
    _onClose = std::move(onClose);
    CodeLabel->SetText(code);
    ShipPage->Init(playerData, mainDefender);
    EquipmentPage->Init(part(playerData->ShipEquipment));
    CaptainPage->Init(part(playerData->CaptainGroup));
    TowerPage->Init(part(playerData->DoorTower));
}

void SimulateEditorPlayerWindow::OnClose() {
    _onClose();
}

}  // namespace SimulateEditor
