#pragma once

#include "engine/template/Field.h"

/// Shows a floating hint when its widget is tapped; the widget's click calls Show.
class ShowHintComponent : public Engine::Component {
public:
    Engine::Field<std::string> hintString{this, "hintString"};

    void Show();
};
