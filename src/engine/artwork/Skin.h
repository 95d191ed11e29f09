#pragma once

#include <array>

#include "engine/artwork/PaintedSprite.h"

namespace Engine {

/// The look of a panel, a button or a bar. Lengths are units of the canvas.
struct Skin {
    Gradient fill, edge;
    bool across = false;  ///< the gradients run from left to right
    float line = 1;       ///< the width of the edge, which lies inside and over the fill
    float radius = 0;     ///< of round corners
    float cut = 0;        ///< how much of each side a cut corner takes
    float shadow = 0;     ///< how far it reaches beyond the rectangle
};

/// A skin for images of any size. Corners that have no room shrink.
class SkinSprite final : public PaintedSprite {
public:
    explicit SkinSprite(const Skin& skin) : _skin(skin) {}

    const Skin& GetSkin() const { return _skin; }

    const Picture& Paint(Vector2 size, float pixelsPerUnit, Slices slices) const override;
    bool Stretches() const override { return true; }
    bool HasSquareCorners() const override { return _skin.radius <= 0 && _skin.cut <= 0; }

private:
    Skin _skin;
    mutable AtlasEntries<std::array<float, 5>, Picture> _pictures;
};

}  // namespace Engine
