#pragma once

#include "engine/object/Transform.h"
#include "engine/template/Field.h"

/// Late in every frame its object takes the place and rotation in the world, and the local scale, of another one.
class ForceRefWorldTrans : public Engine::Component {
public:
    Engine::Field<Engine::Transform> refTransform{this, "refTransform", Engine::Unset::StaysEmpty};

    void OnLateFrame() override;
};
