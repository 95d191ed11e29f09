/*
 * Builds a flag picture on the processor by stretching shape and logo to one size and choosing
 * each pixel from one of them, without blending.
 */
#include "alliance/flags/TextureTool.h"

#include "engine/render/Picture.h"
#include "engine/script/Hotfix.h"

namespace Utility::Texture {

std::shared_ptr<Engine::Texture> TextureTool::Combine(const Engine::Texture& shape, Engine::Color color,
                                                      const Engine::Texture& logo) {
    HOTFIX_STATIC(TextureTool, Combine, shape, color, logo);
    constexpr int Side = 128;
    auto result = std::make_shared<Engine::Texture>(Engine::Resize(shape, Side, Side));
    const Engine::Texture above = Engine::Resize(logo, Side, Side);
    for (std::size_t i = 0; i < result->pixels.size(); ++i) {
        Engine::Pixel& pixel = result->pixels[i];
        const auto below = Engine::Color{float(pixel.r), float(pixel.g), float(pixel.b), float(pixel.a)} * (1.0f / 255);
        // The order matters: a logo pixel with any alpha wins outright. Otherwise, shape alphas
        // from 64 to 191 are tinted and doubled, so 100 becomes about 200, and other visible
        // pixels stay.
        if (above.pixels[i].a != 0)
            pixel = above.pixels[i];
        else if (pixel.a == 0)
            pixel = {0, 0, 0, 0};
        else if (below.a >= 0.25f && below.a <= 0.75f)
            pixel = Engine::ToPixel(below * Engine::Color{color.r, color.g, color.b, 2});
    }
    return result;
}

}  // namespace Utility::Texture
