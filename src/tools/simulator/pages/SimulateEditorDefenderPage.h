#pragma once

#include <string>
#include <vector>

#include "engine/template/Field.h"
#include "engine/ui/Dropdown.h"
#include "tools/simulator/editor/SimulateEditorPage.h"

namespace SimulateEditor {

/// Whose gate defends.
class SimulateEditorDefenderPage : public SimulateEditorPage {
public:
    Engine::Field<Engine::Dropdown> DoorPlayerDropDown{this, "DoorPlayerDropDown"};
    Engine::Field<Engine::Text> DoorInformation{this, "DoorInformation"};

    void Init() override;
    /// Offers the players of all corps that take part. If the gate's player is none of them, there is no gate.
    void Refresh();
    void ShowDoorDetail();

    void OnEnabled() override;

private:
    void ChooseDoor(int option);

    std::vector<std::string> _nameList;
};

}  // namespace SimulateEditor
