#pragma once

#include <string>
#include <vector>

#include "engine/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/render/Graphics.h"
#include "opengl/Offscreen.h"

namespace Engine {

/// A world whose frames are really drawn, on a screen so small that a test can spell its pixels.
struct DrawnWorld : TestWorld {
    DrawnWorld(int width, int height) {
        Service<Device>().screen.Resize(width, height);
        DrawOffscreen(*this);
    }

    /// The rows from the top, with a letter for each pixel: Red, Green, Blue, Yellow, Magenta, Cyan, White, in lower
    /// case at half the strength; '.' for black and '?' for anything else.
    static std::vector<std::string> Spell(const Texture& picture) {
        std::vector<std::string> rows(std::size_t(picture.height));
        for (std::size_t i = 0; i < picture.pixels.size(); ++i)
            rows[rows.size() - 1 - i / std::size_t(picture.width)] += LetterOf(picture.pixels[i]);
        return rows;
    }
    std::vector<std::string> SpellScreen() { return Spell(graphics.ReadScreen()); }

    Graphics& graphics = Service<Graphics>();

private:
    static char LetterOf(Pixel pixel) {
        for (const auto& [strength, letters] : {std::pair(255, ".RGYBMCW"), std::pair(128, ".rgybmcw")})
            for (int mix = 0; mix < 8; ++mix) {
                const auto has = [&, full = strength](int part, int bit) {
                    return std::abs(part - (mix & bit ? full : 0)) <= 3;
                };
                if (has(pixel.r, 1) && has(pixel.g, 2) && has(pixel.b, 4)) return letters[mix];
            }
        return '?';
    }
};

}  // namespace Engine
