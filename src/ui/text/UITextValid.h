#pragma once

#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"

/// Keeps the number in a text or an input field within its limits while somebody edits the window. What is no number
/// stays as it is.
class UITextValid : public Engine::Component {
public:
    Engine::Field<Engine::Text> cached{this, "cached", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::InputField> input{this, "input", Engine::Unset::StaysEmpty};
    Engine::Field<float> minValue{this, "minValue"};
    Engine::Field<float> maxValue{this, "maxValue"};

    void OnFieldSet(std::string_view) override;
};
