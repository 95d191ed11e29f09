#pragma once

#include "engine/ui/Canvas.h"

namespace Engine {

/// Chooses the scale factor of the canvas on its object, so that widgets keep their share of screens of all sizes.
class CanvasScaler final : public Component {
public:
    using Requires = Companions<Canvas>;
    enum class Mode { ConstantPixelSize, ScaleWithScreenSize };
    /// Which side of the reference resolution the screen is compared with.
    enum class Match {
        WidthOrHeight,  ///< a mixture of both, see matchWidthOrHeight
        Expand,         ///< the canvas is at least as large as the reference
        Shrink,         ///< at most as large
    };

    Field<Mode> uiScaleMode{this, "uiScaleMode"};
    Field<float> scaleFactor{this, "scaleFactor", 1};  ///< for a constant pixel size
    Field<Vector2> referenceResolution{this, "referenceResolution", {800, 600}};
    Field<Match> screenMatchMode{this, "screenMatchMode"};
    Field<float> matchWidthOrHeight{this, "matchWidthOrHeight"};  ///< from 0, only the width, to 1, only the height

    float FactorFor(Vector2 screen) const;

    void OnEnabled() override;
};

}  // namespace Engine
