#pragma once

#include "engine/artwork/Atlas.h"

namespace Engine {

/// From top to bottom, or from left to right.
struct Gradient {
    Color from = Color::Clear(), to = from;

    /// Premultiplied, so that a clear end adds no tinge.
    constexpr Color At(float share) const { return Mix(Premultiplied(from), Premultiplied(to), share); }
    friend constexpr bool operator==(const Gradient&, const Gradient&) = default;

private:
    static constexpr Color Premultiplied(const Color& c) { return {c.r * c.a, c.g * c.a, c.b * c.a, c.a}; }
};

/// A sprite without a texture, which code paints with as many pixels as it covers on the screen. Its `rect` is the size
/// that it wishes for.
class PaintedSprite : public Sprite {
public:
    /// Of a picture, in pixels; larger ones are stretched.
    static constexpr float LargestSide = 2048;

    /// What lies in the atlas; lengths are pixels.
    struct Picture {
        AtlasPlace place;
        Vector2 border;    ///< at both ends of each direction; only what lies between is stretched
        float margin = 0;  ///< how far it reaches beyond the size that was asked for, all round
    };
    enum class Slices { Allowed, None };

    /// Good until the atlas has a new edition. The size is in whole pixels.
    virtual const Picture& Paint(Vector2 size, float pixelsPerUnit, Slices slices) const = 0;
    /// Whether it takes any shape; else it keeps the aspect of its `rect`.
    virtual bool Stretches() const { return false; }
    virtual bool HasSquareCorners() const { return false; }
};

}  // namespace Engine
