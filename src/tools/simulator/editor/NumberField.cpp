/*
 * Passes the numbers typed into an input field on to a single listener.
 */
#include "tools/simulator/editor/NumberField.h"

#include "core/text/ParseInteger.h"

namespace SimulateEditor {

void FollowNumber(Engine::InputField& field, const Engine::Tracked* owner, std::function<void(int)> onNumber,
                  std::optional<int> whenEmpty) {
    field.onValueChanged.Clear();
    field.onValueChanged.Add(owner, [onNumber = std::move(onNumber), whenEmpty](const std::string& text) {
        // "12" gives 12, while "-3" is parsed but held back by the check below.
        const std::optional<int> number = text.empty() ? whenEmpty : Core::ParseInteger<int>(text);
        if (number && *number >= 0) onNumber(*number);
    });
}

}  // namespace SimulateEditor
