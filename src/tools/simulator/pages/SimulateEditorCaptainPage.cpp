#include "tools/simulator/pages/SimulateEditorCaptainPage.h"

#include "engine/object/ComponentClass.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorCaptainPage);

void SimulateEditorCaptainPage::Init(std::shared_ptr<SimulateCaptainGroup> captainGroup) {
    _captainGroup = std::move(captainGroup);
}

}  // namespace SimulateEditor
