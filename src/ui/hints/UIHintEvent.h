#pragma once

#include "engine/template/Field.h"
#include "ui/hints/HintManager.h"

/// Shows a floating hint when its widget is tapped; the widget's click calls OnClick.
class UIHintEvent : public Engine::Component {
public:
    Engine::Field<::HintType> HintType{this, "HintType"};
    Engine::Field<std::string> HintContent{this, "HintContent"};  ///< a text or a key
    Engine::FieldList<std::string> HintParam{this, "HintParam"};  ///< for its placeholders

    void OnClick();
};
