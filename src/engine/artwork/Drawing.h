#pragma once

#include <utility>
#include <vector>

#include "engine/artwork/PaintedSprite.h"
#include "engine/text/Fonts.h"

namespace Engine {

/// A picture made of polygons, symbols and emoji, which can be painted at any size.
struct Drawing {
    /// Of an icon, and of a symbol or an emoji that is not scaled.
    static constexpr Rect IconBounds{{-50, -50}, {100, 100}};

    struct Layer {
        std::vector<Vector2> corners;  ///< of a polygon, or two opposite ones of a glyph's square
        std::optional<Glyph> glyph;
        Gradient color{Color::White()};  ///< over the layer's own height; multiplied with the colours of an emoji
    };

    Rect bounds = IconBounds;
    std::vector<Layer> layers;  ///< from back to front

    /// Premultiplied; the bounds fill it.
    Texture Paint(int width, int height) const;
};

class DrawingSprite : public PaintedSprite {
public:
    /// The size is the one that it wishes for, in units of a canvas.
    DrawingSprite(Drawing drawing, Vector2 size) : _drawing(std::move(drawing)) { rect.size = size; }

    const Drawing& GetDrawing() const { return _drawing; }
    const Picture& Paint(Vector2 size, float pixelsPerUnit, Slices slices) const override;

private:
    Drawing _drawing;
    mutable AtlasEntries<std::pair<int, int>, Picture> _pictures;
};

}  // namespace Engine
