#include "engine/ui/CanvasScaler.h"

#include <cmath>

#include "engine/loop/Runtime.h"

namespace Engine {

ENGINE_COMPONENT(CanvasScaler);

float CanvasScaler::FactorFor(Vector2 screen) const {
    if (uiScaleMode == Mode::ConstantPixelSize) return std::max(scaleFactor.Get(), 0.001f);
    const Vector2 reference = referenceResolution;
    if (reference.x <= 0 || reference.y <= 0) return 1;
    const Vector2 ratio{screen.x / reference.x, screen.y / reference.y};
    switch (screenMatchMode) {
        case Match::Expand:
            return std::min(ratio.x, ratio.y);
        case Match::Shrink:
            return std::max(ratio.x, ratio.y);
        case Match::WidthOrHeight:
            break;
    }
    // Mixed as powers: half of the way between twice and half the size is the size itself.
    return std::exp2(Mix(std::log2(ratio.x), std::log2(ratio.y), matchWidthOrHeight));
}

void CanvasScaler::OnEnabled() {
    GetRuntime().Service<Canvases>().Place();
}

}  // namespace Engine
