#pragma once

#include <cstdint>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/maths/Geometry.h"
#include "engine/render/Revision.h"

namespace Engine {

struct Pixel {
    std::uint8_t r = 0, g = 0, b = 0, a = 255;
    friend constexpr bool operator==(Pixel, Pixel) = default;
};

/// Rounded; what lies beyond 0 and 1 is cut off.
constexpr Pixel ToPixel(const Color& color) {
    const auto byte = [](float part) { return std::uint8_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

/// A picture. Its pixels exist only where a picture was decoded, drawn by code or read back; a render target has none.
class Texture : public Asset {
public:
    enum class Filter { Point, Bilinear, Trilinear };
    enum class Wrap { Repeat, Clamp };

    Texture() = default;
    Texture(int width_, int height_) : width(width_), height(height_) {}

    int width = 0, height = 0;
    std::vector<Pixel> pixels;  ///< row by row from the bottom left, or empty
    Filter filter = Filter::Bilinear;
    Wrap wrap = Wrap::Repeat;
    int anisoLevel = 1;  ///< the most samples for a pixel that shows the texture at a slant; sharper, but slower
    Revision revision;   ///< advance it when the pixels change

    void Unload() override {
        pixels = {};
        revision.Advance();
    }
};

/// A picture that is drawn into instead of the screen; see Graphics for where they come from.
class RenderTexture final : public Texture {
public:
    enum class Format {
        Color,      ///< four times 8 bits
        HalfFloat,  ///< four times 16 bits, for colours beyond white
        Depth,      ///< nothing but a depth buffer
    };

    RenderTexture(int width_, int height_, int depthBits_ = 0, Format format_ = Format::Color)
        : Texture(width_, height_), depthBits(depthBits_), format(format_) {}

    int depthBits;
    Format format;
    Pixel fill{0, 0, 0, 0};  ///< the colour of the whole texture while it has no pixels

private:
    friend class Graphics;

    bool _lent = false;
};

/// A part of a texture that widgets draw.
class Sprite : public Asset {
public:
    std::shared_ptr<Texture> texture;
    Rect rect;       ///< in pixels of the texture
    Vector4 border;  ///< left, bottom, right and top margins that keep their size when the sprite is stretched
    float pixelsPerUnit = 100;
};

}  // namespace Engine
