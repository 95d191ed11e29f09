#pragma once

#include <memory>
#include <string>

#include "engine/object/Callback.h"
#include "engine/template/Field.h"
#include "engine/ui/Text.h"

namespace SimulateEditor {

class SimulateEditorCaptainPage;
class SimulateEditorEquipmentPage;
class SimulateEditorShipPage;
class SimulateEditorTowerPage;
class SimulatePlayerData;

/// Edits all that one player brings into the battle. Its pages write into his data at once, and each reads it again
/// when it is shown (OnEnabled).
class SimulateEditorPlayerWindow : public Engine::Component {
public:
    Engine::Field<Engine::Text> CodeLabel{this, "CodeLabel"};
    Engine::Field<SimulateEditorShipPage> ShipPage{this, "ShipPage"};
    Engine::Field<SimulateEditorEquipmentPage> EquipmentPage{this, "EquipmentPage"};
    Engine::Field<SimulateEditorCaptainPage> CaptainPage{this, "CaptainPage"};
    Engine::Field<SimulateEditorTowerPage> TowerPage{this, "TowerPage"};

    /// The main defender is the first player of the defending camp.
    void Init(const std::string& code, const std::shared_ptr<SimulatePlayerData>& playerData, bool mainDefender,
              Engine::Callback<void()> onClose);
    /// For whatever hides the window.
    void OnClose();

private:
    Engine::Callback<void()> _onClose;
};

}  // namespace SimulateEditor
