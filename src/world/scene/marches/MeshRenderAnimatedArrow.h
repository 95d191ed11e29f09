#pragma once

#include "engine/maths/Vector.h"
#include "engine/object/Component.h"

/// The line of a march: arrows that run along a flat strip, the same size on one of any length. It is not built yet.
class MeshRenderAnimatedArrow : public Engine::Component {
public:
    /// The colour is a LineRenderAnimatedArrow::ColorIndex.
    void SetAnimate(Engine::Vector3, Engine::Vector3, float, int) {}
};
