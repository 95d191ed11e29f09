#pragma once

#include "engine/template/Field.h"
#include "engine/ui/Toggle.h"

namespace SimulateEditor {

/// A row of a list, which can be selected.
class SimulateEditorContentBase : public Engine::Component {
public:
    Engine::Field<Engine::Toggle> SelectToggle{this, "SelectToggle"};

    /// In place of everybody who was told of the selection before.
    void Initialize(Engine::Callback<void(bool)> onToggleChanged);
    /// Without a word to anybody.
    void SetSelect(bool select);
    bool IsSelect() const { return SelectToggle->IsOn(); }
};

}  // namespace SimulateEditor
