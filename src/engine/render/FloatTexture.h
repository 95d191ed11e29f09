#pragma once

#include "engine/render/Texture.h"

namespace Engine {

/// A table of numbers for shaders, finer than bytes and not bound to 0 and 1: devices keep them as half floats.
class FloatTexture final : public Texture {
public:
    FloatTexture(int width_, int height_)
        : Texture(width_, height_), colors(std::size_t(width_) * std::size_t(height_), Color::Clear()) {}

    /// In place of the pixels, and as many.
    std::vector<Color> colors;
};

}  // namespace Engine
