#pragma once

#include "tools/simulator/editor/SimulateEditorCampUI.h"
#include "tools/simulator/editor/SimulateEditorPage.h"

namespace SimulateEditor {

/// The two camps.
class SimulateEditorFirstPage : public SimulateEditorPage {
public:
    Engine::Field<SimulateEditorCampUI> AttackerCampUI{this, "AttackerCampUI"};
    Engine::Field<SimulateEditorCampUI> DefenderCampUI{this, "DefenderCampUI"};

    void Init() override;
};

}  // namespace SimulateEditor
