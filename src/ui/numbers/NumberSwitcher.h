#pragma once

#include "engine/template/Field.h"

/// Shows a number as so many of its objects, such as stars.
class NumberSwitcher : public Engine::Component {
public:
    void SetNumber(int num);

private:
    Engine::FieldList<Engine::SceneObject> children{this, "children"};
};
