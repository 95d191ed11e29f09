#pragma once

#include "engine/ui/InputField.h"
#include "tools/simulator/editor/ChoiceList.h"
#include "tools/simulator/editor/SimulateEditorContentBase.h"

namespace SimulateEditor {

/// Towers of one kind and their count. A row may lack any of its widgets.
class SimulateEditorTowerUI : public SimulateEditorContentBase {
public:
    Engine::Field<Engine::Text> TowerIndexText{this, "TowerIndexText", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Dropdown> TowerNameDropdown{this, "TowerNameDropdown", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::InputField> TowerCountInput{this, "TowerCountInput", Engine::Unset::StaysEmpty};

    using TowerChanged = std::function<void(int towerID, int count, bool select)>;
    /// The two lists belong together and outlast the row. Every change is reported.
    void Init(int index, std::span<const std::string> nameList, std::span<const int> idList,
              TowerChanged onUpdateTower);
    /// While the input is locked, a tower that the designer chooses brings the count that the table has for it.
    void UpdateTower(int towerID, int count, bool lockInput);

private:
    void Report();
    void ChooseTower(int towerID);

    std::span<const int> IDList;
    TowerChanged _onUpdateTower;
    ChoiceList _towers;
    int _towerID = 0;
    int _count = 0;
    bool _select = false;
};

}  // namespace SimulateEditor
