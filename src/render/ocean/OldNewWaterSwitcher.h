#pragma once

#include "engine/template/Field.h"

/// As it starts, it hides one water and shows another.
class OldNewWaterSwitcher : public Engine::Component {
public:
    Engine::Field<Engine::SceneObject> oldWater{this, "oldWater", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> newWater{this, "newWater", Engine::Unset::StaysEmpty};

    void OnStart() override;
};
