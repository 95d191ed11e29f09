#pragma once

#include <memory>

#include "engine/render/Texture.h"

namespace Utility::Texture {

class TextureTool {
public:
    TextureTool() = delete;

    /// A flag of 128 pixels each way, made on the processor: the logo over the shape, whose half transparent parts take
    /// the colour. Sources of other sizes are stretched.
    static std::shared_ptr<Engine::Texture> Combine(const Engine::Texture& shape, Engine::Color color,
                                                    const Engine::Texture& logo);
};

}  // namespace Utility::Texture
