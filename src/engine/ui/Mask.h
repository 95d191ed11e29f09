#pragma once

#include "engine/ui/RectTransform.h"

namespace Engine {

/// Cuts off what lies below its object: outside the shape of its graphic, or outside its rectangle when it has none.
/// Pointers meet nothing outside the rectangle. A canvas that overrides the sorting is free of the masks around it.
class Mask final : public Component {
public:
    using Requires = Companions<RectTransform>;

    /// Whether the graphic on the same object, whose shape the mask has, is itself seen.
    Field<bool> showMaskGraphic{this, "showMaskGraphic", true};

    void OnEnabled() override { GetTransform().AsRect()->parts.mask = this; }
    void OnDisabled() override { GetTransform().AsRect()->parts.mask = nullptr; }
};

}  // namespace Engine
