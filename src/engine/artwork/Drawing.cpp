/*
 * Turns a drawing into pixels at the size that is asked for. Drawing::Paint scales the corners of
 * each layer from the bounds to the picture and has an Easel fill a polygon or stamp a glyph, from
 * back to front. Colours stay premultiplied floats until the picture is complete.
 * DrawingSprite::Paint puts the result into the atlas and keeps its place by size until the next
 * edition.
 */
#include "engine/artwork/Drawing.h"

#include "engine/loop/Runtime.h"
#include "engine/text/FontTextures.h"

namespace Engine {

namespace {

/// A picture while its layers are painted over each other; corners are in its pixels.
class Easel {
public:
    Easel(int width, int height)
        : _width(width), _height(height), _colors(std::size_t(width) * std::size_t(height), Color::Clear()) {}

    void Fill(std::span<const Vector2> corners, const Gradient& gradient) {
        const auto [lowest, highest] = std::ranges::minmax(corners, {}, &Vector2::y);
        const float bottom = lowest.y, top = highest.y;
        Service<FreeType>().Fill(corners, _width, _height, [&](int x, int y, int length, float share) {
            const Color color = ColorOfRow(gradient, y, bottom, top) * share;
            for (int i = 0; i < length; ++i) Cover(x + i, y, color);
        });
    }

    void Stamp(const Glyph& glyph, Vector2 corner, Vector2 opposite, const Gradient& gradient) {
        // On whole pixels, for which symbols are designed.
        const float side = std::clamp(std::round(std::abs(opposite.y - corner.y)), 1.0f, PaintedSprite::LargestSide);
        // The height alone gives the side, and the square is centred between the corners: 0,0 and
        // 30,20 give a side of 20 that starts at 5,0.
        const Vector2 start = (corner + opposite - Vector2{side, side}) / 2;
        const GlyphPicture painted = FontTextures::Paint(glyph, {.size = side});
        const Texture& picture = painted.picture;
        const bool isMirrored = opposite.x < corner.x;
        // A mirrored glyph is written from right to left. With side 24, start 0 and a glyph corner
        // at 3, column 0 lands on x 20 instead of 3.
        const int left = int(std::lround(start.x + (isMirrored ? side - 1 - painted.corner.x : painted.corner.x)));
        const int bottom = int(std::lround(start.y + painted.corner.y));
        for (int row = std::max(-bottom, 0); row < std::min(picture.height, _height - bottom); ++row) {
            const Color tint = ColorOfRow(gradient, bottom + row, start.y, start.y + side) * (1.0f / 255);
            for (int column = 0; column < picture.width; ++column) {
                const int x = isMirrored ? left - column : left + column;
                const Pixel pixel = picture.pixels[std::size_t(row * picture.width + column)];
                const Color color{float(pixel.r), float(pixel.g), float(pixel.b), float(pixel.a)};
                if (x >= 0 && x < _width) Cover(x, bottom + row, color * tint);
            }
        }
    }

    Texture Picture() const {
        Texture picture(_width, _height);
        picture.pixels.resize(_colors.size());
        std::ranges::transform(_colors, picture.pixels.begin(), &ToPixel);
        return picture;
    }

private:
    // Measures from the top to the middle of the row: with bottom 0 and top 10, row 9 gives 0.05
    // and row 0 gives 0.95. The height counts as at least 1, so that a flat layer does not divide
    // by zero.
    static Color ColorOfRow(const Gradient& gradient, int row, float bottom, float top) {
        return gradient.At(std::clamp((top - float(row) - 0.5f) / std::max(top - bottom, 1.0f), 0.0f, 1.0f));
    }
    // Callers must keep x and y inside the picture. Half-clear white, 0.5 in all four channels,
    // over opaque black gives an opaque 0.5 grey.
    void Cover(int x, int y, const Color& color) {
        Color& below = _colors[std::size_t(y * _width + x)];
        below = color + below * (1 - color.a);
    }

    int _width, _height;
    std::vector<Color> _colors;
};

}  // namespace

Texture Drawing::Paint(int width, int height) const {
    Easel easel(width, height);
    // The two directions scale apart, so polygons stretch with the picture while Stamp keeps
    // glyphs square. Neither side of the bounds may be zero.
    const Vector2 scale{float(width) / bounds.size.x, float(height) / bounds.size.y};
    std::vector<Vector2> corners;
    for (const Layer& layer : layers) {
        corners.clear();
        for (const Vector2 corner : layer.corners) corners.push_back((corner - bounds.min) * scale);
        if (layer.glyph)
            easel.Stamp(*layer.glyph, corners[0], corners[1], layer.color);
        else
            easel.Fill(corners, layer.color);
    }
    return easel.Picture();
}

const PaintedSprite::Picture& DrawingSprite::Paint(Vector2 size, float, Slices) const {
    // Shrinks both sides alike, so 4096 by 1024 becomes 2048 by 512. The key is made afterwards,
    // so sizes that end up the same share one picture.
    size *= std::min(LargestSide / std::max(size.x, size.y), 1.0f);
    const int width = std::max(int(size.x), 1), height = std::max(int(size.y), 1);
    Atlas& atlas = Service<Atlas>();
    return _pictures.Find(atlas, {width, height}, [&] { return Picture{atlas.Add(_drawing.Paint(width, height))}; });
}

}  // namespace Engine
