/*
 * Puts the battle simulator's screens into fixed states. The editor samples start from OpenCamps,
 * which fills the editor from a stored text file, and then go deeper by pressing what a user would
 * press: a camp's edit button, a tab, a row. The log sample sends made-up battle events to its
 * window, and the multi-battle sample sets fields on its window and lets a frame act on them.
 */
#include "battle/samples/SimulatorLogEvent.h"
#include "engine/device/Folders.h"
#include "engine/ui/Toggle.h"
#include "samples/Sample.h"
#include "tables/ReadFile.h"
#include "tables/TableLoader.h"
#include "tools/simulator/editor/SimulateEditor.h"
#include "tools/simulator/editor/SimulateEditorPlayerWindow.h"
#include "tools/simulator/launch/SimulateEditorFirstPage.h"
#include "tools/simulator/launch/SimulateMultiBattleResult.h"
#include "tools/simulator/launch/SimulatorContentFilter.h"
#include "tools/simulator/pages/SimulateEditorEquipmentPage.h"
#include "tools/simulator/pages/SimulateEditorTowerSetting.h"

namespace Samples {

namespace {

using SimulateEditor::SimulateEditorCampUI;
using SimulateEditor::SimulateEditorFirstPage;

/// Without its start, which would load the tables anew.
SimulateEditorFirstPage& OpenCamps(Stage& stage) {
    // The editor is switched off before any frame passes, so its own start doesn't run. The load
    // and the call to Initialize then do by hand what this sample needs, with the data in place
    // first.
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
    // Tabs count from zero. The index is checked, so a window with too few toggles throws here
    // instead of pressing something else.
    window.GetAllInChildren<Engine::Toggle>().at(tab)->Press();
}

// Opens the player window of one camp and returns its object, so that callers can go on to press
// rows or set dropdowns in it. The window is looked up after the press, because the press is what
// brings it up.
Engine::SceneObject& EditPlayer(Stage& stage, SimulateEditorCampUI& camp, std::size_t tab) {
    camp.EditButton->Press();
    Engine::SceneObject& window =
        stage.Window().GetInChildren<SimulateEditor::SimulateEditorPlayerWindow>()->GetObject();
    // Tab 0 counts as already showing and gets no press.
    if (tab > 0) ShowTab(window, tab);
    return window;
}

// Takes whichever content the search meets first, so callers switch to their tab before calling
// this.
void SelectFirstRow(Engine::SceneObject& window) {
    window.GetInChildren<SimulateEditor::SimulateEditorContentBase>()->SelectToggle->Press();
}

}  // namespace

WINDOW_SAMPLE(SimulateEditor, camps) {
    OpenCamps(stage);
}

WINDOW_SAMPLE(SimulateEditor, gate) {
    OpenCamps(stage);
    // The current window here is the editor itself, so this presses one of its own tabs, not one
    // of a player window.
    ShowTab(stage.Window(), 1);
}

WINDOW_SAMPLE(SimulateEditor, fleets) {
    SelectFirstRow(EditPlayer(stage, *OpenCamps(stage).DefenderCampUI, 0));
}

WINDOW_SAMPLE(SimulateEditor, parts) {
    Engine::SceneObject& window = EditPlayer(stage, *OpenCamps(stage).AttackerCampUI, 1);
    SelectFirstRow(window);
    constexpr int withSkill = 2;
    // The row is selected first and its quality changed afterwards.
    window.GetInChildren<SimulateEditor::SimulateEquipmentUI>()->QualityDropdown->SetValue(withSkill);
}

WINDOW_SAMPLE(SimulateEditor, partsOfAllKinds) {
    EditPlayer(stage, *OpenCamps(stage).AttackerCampUI, 1)
        .GetInChildren<SimulateEditor::SimulateEditorEquipmentPage>()
        ->SelectAllToggle->Press();
}

WINDOW_SAMPLE(SimulateEditor, captains) {
    SelectFirstRow(EditPlayer(stage, *OpenCamps(stage).AttackerCampUI, 2));
}

WINDOW_SAMPLE(SimulateEditor, towers) {
    SelectFirstRow(EditPlayer(stage, *OpenCamps(stage).DefenderCampUI, 3));
}

WINDOW_SAMPLE(SimulateEditor, towerOfStage) {
    Engine::SceneObject& window = EditPlayer(stage, *OpenCamps(stage).DefenderCampUI, 3);
    SelectFirstRow(window);
    // The dropdown takes a plain number, so the values of DoorMode have to match the order of its
    // entries.
    window.GetInChildren<SimulateEditor::SimulateEditorTowerSetting>()->ModeDropdown->SetValue(
        int(SimulateEditor::DoorMode::PVE));
}

WINDOW_SAMPLE(SimulateEditor, computed) {
    SimulateEditorFirstPage& page = OpenCamps(stage);
    // The lowest 32-bit integer is also the longest text such a seed can have, eleven characters
    // with its sign. Both inputs are filled before the button is pressed, as the press starts the
    // work with what they hold.
    page.RandomSeedInput->SetText("-2147483648");
    page.BattleCountInput->SetText("3");
    page.LogButton->Press();
}

WINDOW_SAMPLE(SimulatorContentFilter, log) {
    auto& log = *stage.OpenTemplate("Editors/SimulatorWindow").Get<SimulateEditor::SimulatorContentFilter>();
    // A frame passes before the first event is sent, so that the window's components get the
    // chance to start.
    stage.Step();
    using namespace GameLogic::Simulator;
    // Completes a record and sends it off as an event named after its type. It takes the base
    // type, so attack records and plain ones go the same way.
    const auto report = [](int frame, EventType type, std::shared_ptr<EventLog> record, LogList entries) {
        record->type = type;
        record->logList = std::move(entries);
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(
            SimulatorLogEvent::Allocate(frame, Core::EnumText(type), std::move(record)), true);
    };
    // Ten frames with an attack and a death each make twenty records.
    for (int frame = 310; frame < 320; ++frame) {
        const auto attack = std::make_shared<AttackEventLog>();
        // Frames 312, 315 and 318 divide by three, so those attacks carry both marks and the other
        // seven carry neither.
        attack->isCritical = attack->isLowbound = frame % 3 == 0;
        report(frame, EventType::Attack, attack,
               {{"ActiveID", "1001"},
                {"ActivePosition", "(-12.25, 0.00, -38.50)"},
                {"PassiveID", "2003"},
                {"PassiveName", "Bastion"},
                {"PassivePosition", "(14.75, 0.00, 22.25)"},
                {"Damage", "12845"},
                {"AHP", "1250000"},
                {"AFleet", "125"},
                {"DHP", "980000"},
                {"DFleet", "98"}});
        report(frame, EventType::Dead, std::make_shared<NormalEventLog>(),
               {{"ActiveID", "2004"}, {"ActivePosition", "(14.75, 0.00, 22.25)"}});
    }
    // Comes after the loop, so that the records have been sent by the time the window is told to
    // show.
    log.OnLogWindowShow();
}

WINDOW_SAMPLE(SimulateMultiBattleResult, seeds) {
    using Tavrin::Modules::CustomLoadSetting;
    // A named local, so it stays alive through the opening of the window and both steps. A
    // temporary would be gone before the window opens.
    const CustomLoadSetting loader(
        GameLogic::TableLoader::ReadsFrom(stage.Service<Engine::Folders>().content / "TableSetting/"),
        CustomLoadSetting::Place::InsteadOfOthers);
    auto& batch =
        *stage.OpenTemplate("Editors/SimulateMultiBattleResult").Get<SimulateEditor::SimulateMultiBattleResult>();
    stage.Step();
    batch.randomSeeds = "7";  // averages would be logged as an error
    // Raised only once the seed is set; the step that follows lets the window act on it.
    batch.doNext = true;
    stage.Step();
}

}  // namespace Samples
