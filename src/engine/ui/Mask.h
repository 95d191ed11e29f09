#pragma once

#include "engine/ui/RectTransform.h"

namespace Engine {

/// Cuts off what lies below its object outside its rectangle; pointers do not meet it there either.
class Mask final : public Component {
public:
    using Requires = Companions<RectTransform>;

    /// Whether the graphic on the same object, whose shape the mask has, is itself seen.
    Field<bool> showMaskGraphic{this, "showMaskGraphic", true};

    void OnEnabled() override { GetTransform().AsRect()->parts.mask = this; }
    void OnDisabled() override { GetTransform().AsRect()->parts.mask = nullptr; }
};

}  // namespace Engine
