#pragma once

#include "battle/formulas/SuppressRateBind.h"
#include "tools/simulator/editor/SimulateEditorDetailBase.h"

namespace SimulateEditor {

/// With what a tower fights.
class SimulateEditorTowerFormulaDetail : public SimulateEditorDetailBase {
public:
    /// Without a tower of this id the panel is empty.
    void ShowTowerDetail(int towerID);

private:
    const SuppressRates _emptyBinds;
};

}  // namespace SimulateEditor
