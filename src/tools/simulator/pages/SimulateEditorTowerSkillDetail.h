#pragma once

#include "tools/simulator/editor/SimulateEditorDetailBase.h"

namespace SimulateEditor {

/// What a tower's skill does.
class SimulateEditorTowerSkillDetail : public SimulateEditorDetailBase {
public:
    /// Without a tower of this id the panel is empty.
    void ShowTowerSkillDetail(int towerID);
};

}  // namespace SimulateEditor
