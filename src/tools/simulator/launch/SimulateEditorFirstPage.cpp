#include "tools/simulator/launch/SimulateEditorFirstPage.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorFirstPage);

void SimulateEditorFirstPage::Init() {
    AttackerCampUI->Init("Attacker", {SaveData, &SaveData->Attacker});
    DefenderCampUI->Init("Defender", {SaveData, &SaveData->Defender});
}

}  // namespace SimulateEditor
