/*
 * Fills a corp's row with its number and codes, and passes on that it was selected but not that it
 * was deselected.
 */
#include "tools/simulator/editor/SimulateEditorPlayerCode.h"

#include "core/types/Format.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorPlayerCode);

void SimulateEditorPlayerCode::Init(int number, const std::string& name, const std::string& code,
                                    std::function<void()> onSelect) {
    numberText->SetText(std::to_string(number));
    // Pads to two digits: Attacker with 3 gives Attacker03.
    codeText->SetText(Core::Format("{0}{1:00}", name, number));
    UpdateCode(code);
    Initialize({this, [onSelect = std::move(onSelect)](bool isSelected) {
                    if (isSelected) onSelect();
                }});
}

void SimulateEditorPlayerCode::UpdateCode(const std::string& code) {
    usedCodeInput->SetText(code);
}

}  // namespace SimulateEditor
