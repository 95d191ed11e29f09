/*
 * Builds a panel's text by appending each line in its own format, label first and value second,
 * and empties both columns on request.
 */
#include "tools/simulator/editor/SimulateEditorDetailBase.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorDetailBase);

std::string DetailText(std::initializer_list<DetailLine> lines) {
    std::string text;
    for (const DetailLine& line : lines)
        Core::AppendFormat(text, line.format, std::initializer_list<Core::Argument>{line.label, line.value});
    return text;
}

void SimulateEditorDetailBase::ClearDetail() {
    LeftText->SetText({});
    RightText->SetText({});
}

}  // namespace SimulateEditor
