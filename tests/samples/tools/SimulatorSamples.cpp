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
using SimulateEditor::SimulateEditorFirstPage;

/// Without its start, which would load the tables anew.
SimulateEditorFirstPage& OpenCamps(Stage& stage) {
    Engine::SceneObject& screen = stage.OpenTemplate("Editors/SimulateEditor");
    auto& editor = *screen.Get<SimulateEditor::SimulateEditor>();
    editor.SetEnabled(false);
    editor.SaveData->Load(
        Tavrin::ReadFile((Engine::Folders().content / "Assets/PublicAssets/SimulateEditorData/Harbour.txt").string()));
    editor.Initialize();
    return *screen.GetInChildren<SimulateEditorFirstPage>();
}

/// The first toggles of the screen and of its windows are their tabs.
void ShowTab(Engine::SceneObject& window, std::size_t tab) {
    window.GetAllInChildren<Engine::Toggle>().at(tab)->Press();
}

Engine::SceneObject& EditPlayer(Stage& stage, SimulateEditorCampUI& camp, std::size_t tab) {
    camp.EditButton->Press();
    Engine::SceneObject& window =
        stage.Window().GetInChildren<SimulateEditor::SimulateEditorPlayerWindow>()->GetObject();
    if (tab > 0) ShowTab(window, tab);
    return window;
}

void SelectFirstRow(Engine::SceneObject& window) {
    window.GetInChildren<SimulateEditor::SimulateEditorContentBase>()->SelectToggle->Press();
}

}  // namespace

WINDOW_SAMPLE(SimulateEditor, camps) {
    OpenCamps(stage);
}

WINDOW_SAMPLE(SimulateEditor, gate) {
    OpenCamps(stage);
    ShowTab(stage.Window(), 1);
}

WINDOW_SAMPLE(SimulateEditor, fleets) {
    SelectFirstRow(EditPlayer(stage, *OpenCamps(stage).DefenderCampUI, 0));
}

WINDOW_SAMPLE(SimulateEditor, parts) {
    SelectFirstRow(EditPlayer(stage, *OpenCamps(stage).DefenderCampUI, 1));
}

WINDOW_SAMPLE(SimulateEditor, captains) {
    SelectFirstRow(EditPlayer(stage, *OpenCamps(stage).AttackerCampUI, 2));
}

WINDOW_SAMPLE(SimulateEditor, towers) {
    SelectFirstRow(EditPlayer(stage, *OpenCamps(stage).DefenderCampUI, 3));
}

}  // namespace Samples
