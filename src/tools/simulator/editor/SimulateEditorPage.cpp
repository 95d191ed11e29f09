#include "tools/simulator/editor/SimulateEditorPage.h"

namespace SimulateEditor {

void SimulateEditorPage::InitData(SimulateEditor& mainEditor, std::shared_ptr<SimulateSaveData> saveData,
                                  ChangeCamp onChanged) {
    MainEditor = &mainEditor;
    SaveData = std::move(saveData);
    OnChangeSelectCampType = std::move(onChanged);
}

}  // namespace SimulateEditor
