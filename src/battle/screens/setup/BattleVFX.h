#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"

namespace Engine {
class RectTransform;
}

/// Keeps an effect on the front of a bar that the defender fills from the right.
class BattleVFX : public Engine::Component {
public:
    /// From 0 to 1; 0.5 is the middle.
    void OnDefnederValueChanged(float value);

private:
    Engine::Field<Engine::RectTransform> MainObj{this, "MainObj"};  ///< as wide as the bar
};
