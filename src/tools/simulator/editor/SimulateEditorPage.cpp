/*
 * Stores the editor, the save data and the camp callback for a page, replacing those of an earlier
 * call; building the page is left to Init.
 */
#include "tools/simulator/editor/SimulateEditorPage.h"

#include "engine/object/ComponentClass.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorPage);

void SimulateEditorPage::InitData(SimulateEditor& mainEditor, std::shared_ptr<SimulateSaveData> saveData,
                                  ChangeCamp onChanged) {
    MainEditor = &mainEditor;
    SaveData = std::move(saveData);
    OnChangeSelectCampType = std::move(onChanged);
}

}  // namespace SimulateEditor
