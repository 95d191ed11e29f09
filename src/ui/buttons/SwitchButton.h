#pragma once

#include "engine/template/Field.h"

/// A button with two icons, one of which is seen.
class SwitchButton : public Engine::Component {
public:
    /// Turns it over.
    void OnClick();
    void SetEnable(bool enable);

private:
    Engine::Field<Engine::SceneObject> positiveIcon{this, "positiveIcon"};
    Engine::Field<Engine::SceneObject> negativeIcon{this, "negativeIcon"};
};
