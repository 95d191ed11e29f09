/*
 * Gives a row its single listener for toggle changes, and lets code change the selection silently,
 * touching the toggle only when its state differs.
 */
#include "tools/simulator/editor/SimulateEditorContentBase.h"

#include "ui/toggles/ToggleExtensionMethods.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorContentBase);

void SimulateEditorContentBase::Initialize(Engine::Callback<void(bool)> onToggleChanged) {
    SelectToggle->onValueChanged.Clear();
    SelectToggle->onValueChanged.Add(std::move(onToggleChanged));
}

void SimulateEditorContentBase::SetSelect(bool select) {
    if (IsSelect() != select) ToggleExtensionMethods::SelectWithoutEvent(*SelectToggle, select);
}

}  // namespace SimulateEditor
