#pragma once

#include "engine/template/Field.h"

/// Explains its widget in a bubble when it is tapped; the widget's click calls OnClick.
class BaseHintComponent : public Engine::Component {
public:
    Engine::Field<std::string> Content{this, "Content"};  ///< a key or a text with keys in braces

    void OnClick();
    void OnClick(const std::string& content);
};
