#pragma once

#include "engine/input/Finger.h"
#include "engine/template/Field.h"
#include "engine/view/Layers.h"

/// Tells of each tap into the scene with an OnAerialViewUnitClicked, which names the first unit under the finger, or
/// none.
class AerialViewInputModule : public Engine::Component {
public:
    Engine::Field<Engine::LayerMask> _layerMask{this, "_layerMask", Engine::RayCastLayers};

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnFingerTap(const Engine::FingerPtr& finger);
};
