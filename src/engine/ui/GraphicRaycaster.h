#pragma once

#include "engine/ui/Canvas.h"

namespace Engine {

/// Lets pointers meet the graphics of its canvas, and of the canvases inside that have no ray caster of their own.
class GraphicRaycaster final : public Component {
public:
    using Requires = Companions<Canvas>;

    void OnEnabled() override { GetTransform().AsRect()->parts.raycaster = this; }
    void OnDisabled() override { GetTransform().AsRect()->parts.raycaster = nullptr; }
};

}  // namespace Engine
