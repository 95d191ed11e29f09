#include "engine/device/Folders.h"
#include "engine/ui/Toggle.h"
#include "samples/Sample.h"
#include "tables/ReadFile.h"
#include "tools/simulator/editor/SimulateEditor.h"
#include "tools/simulator/editor/SimulateEditorPlayerWindow.h"
#include "tools/simulator/launch/SimulateEditorFirstPage.h"

namespace Samples {

namespace {

using SimulateEditor::SimulateEditorCampUI;

/// Without its start, which would load the tables anew.
SimulateEditorCampUI& OpenCamps(Stage& stage) {
    Engine::SceneObject& screen = stage.OpenTemplate("Editors/SimulateEditor");
    auto& editor = *screen.Get<SimulateEditor::SimulateEditor>();
    editor.SetEnabled(false);
    editor.SaveData->Load(
        Tavrin::ReadFile((Engine::Folders().content / "Assets/PublicAssets/SimulateEditorData/Harbour.txt").string()));
    editor.Initialize();
    return *screen.GetInChildren<SimulateEditor::SimulateEditorFirstPage>()->DefenderCampUI;
}

}  // namespace

WINDOW_SAMPLE(SimulateEditor, camps) {
    OpenCamps(stage);
}

WINDOW_SAMPLE(SimulateEditor, fleets) {
    SimulateEditorCampUI& camp = OpenCamps(stage);
    camp.EditButton->Press();
    auto& player = *stage.Window().GetInChildren<SimulateEditor::SimulateEditorPlayerWindow>();
    player.GetObject().GetInChildren<SimulateEditor::SimulateEditorContentBase>()->SelectToggle->Press();
}

}  // namespace Samples
