/*
 * Builds the simulator's screen from its template and lets a test decide what it shows. The
 * editor's own start is switched off, so a test fills the set-up, calls Open and then works the
 * camps, rows and windows through the helpers. The set-up is the editor's own object, so what the
 * pages change can be read there at once.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ObjectNamed.h"
#include "engine/TestWorld.h"
#include "engine/template/Template.h"
#include "engine/ui/Toggle.h"
#include "tables/ContentTables.h"
#include "tools/simulator/editor/SimulateEditor.h"
#include "tools/simulator/editor/SimulateEditorPlayerWindow.h"
#include "tools/simulator/editor/SimulateEditorShipPage.h"
#include "tools/simulator/editor/SimulateEditorShipUI.h"
#include "tools/simulator/launch/SimulateEditorFirstPage.h"

namespace SimulateEditor {

using GameLogic::CampType;

/// The simulator's screen with a set-up of the test's own.
class SimulatorScreen : public testing::Test {
protected:
    SimulatorScreen() { editor.SetEnabled(false); }  // its start would load tables and set-up anew

    /// Builds the pages.
    void Open() {
        editor.Initialize();
        world.Step();
    }
    SimulateEditorCampUI& Camp(CampType camp) {
        // Inactive objects are searched as well, so the page is found even while it is hidden.
        auto& page = *editor.GetObject().GetInChildren<SimulateEditorFirstPage>(Engine::Inactive::Include);
        return camp == CampType::Attacker ? *page.AttackerCampUI : *page.DefenderCampUI;
    }
    /// As the designer does: selects the corp and presses the button.
    SimulateEditorPlayerWindow& Edit(CampType camp, int corp) {
        // The corp's row must be visible. The window returned is shared by the players of the
        // camp, so a later call changes what an earlier reference shows.
        SelectRow(Camp(camp), corp);
        Camp(camp).EditButton->Press();
        return *Camp(camp).PlayerUI;
    }
    static std::vector<SimulateEditorContentBase*> Rows(SimulateEditorManagerBase& list) {
        // Only active rows are returned, so the size is the number of rows in use.
        return list.GetObject().GetAllInChildren<SimulateEditorContentBase>();
    }
    static void SelectRow(SimulateEditorManagerBase& list, int number) {
        // Numbers count from 1 as on the screen; one without a row throws.
        Rows(list).at(std::size_t(number - 1))->SelectToggle->SetOn(true);
    }
    static std::string Text(const Engine::Component& component, std::string_view name) {
        return Engine::ObjectNamed(component.GetObject(), name).GetInChildren<Engine::Text>()->GetText();
    }

    // The order matters: the editor is created from an asset once tables and world exist, and the
    // set-up is taken from the editor.
    TableManager::ContentTables tables;
    Engine::TestWorld world;
    SimulateEditor& editor =
        *Engine::AssetAt<Engine::Template>("Editors/SimulateEditor")->Instantiate().Get<SimulateEditor>();
    SimulateSaveData& data = *editor.SaveData;
};

}  // namespace SimulateEditor
