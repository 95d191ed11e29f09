#pragma once

#include "engine/template/Field.h"

/// Shows some objects while a toggle is on and others while it is off.
class ToggleMenu : public Engine::Component {
public:
    Engine::FieldList<Engine::SceneObject> OnList{this, "OnList"};
    Engine::FieldList<Engine::SceneObject> OffList{this, "OffList"};

    void OnValueChange(bool isOn);
};
