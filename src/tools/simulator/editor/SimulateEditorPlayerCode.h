#pragma once

#include <functional>
#include <string>

#include "engine/ui/InputField.h"
#include "tools/simulator/editor/SimulateEditorContentBase.h"

namespace SimulateEditor {

/// A corp of a camp, with its own code and that of the player whom it uses.
class SimulateEditorPlayerCode : public SimulateEditorContentBase {
public:
    void Init(int number, const std::string& name, const std::string& code, std::function<void()> onSelect);
    void UpdateCode(const std::string& code);

private:
    Engine::Field<Engine::Text> numberText{this, "numberText"}, codeText{this, "codeText"};
    Engine::Field<Engine::InputField> usedCodeInput{this, "usedCodeInput"};
};

}  // namespace SimulateEditor
