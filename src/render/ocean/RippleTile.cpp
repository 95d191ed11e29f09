// Textures that end in ".ripples" are painted from a few numbers: {"size": 256, "cells": 12, "seed": 1}. They repeat.
// Red and green are the slopes of the ripples along x and z, blue is a net of cells (0 on their borders), and alpha the
// height of the ripples.

#include <complex>
#include <nlohmann/json.hpp>
#include <random>

#include "engine/assets/AssetReaders.h"
#include "engine/render/Texture.h"

namespace {

// Draws its random numbers in the constructor alone, so At can be asked for pixels in any order,
// and the same size, cells and seed give the same tile.
class RipplePainter {
public:
    RipplePainter(int size, int cells, std::uint32_t seed) : _size(size), _cells(cells), _random(seed) {
        for (int i = 0; i < cells * cells; ++i) _cellMiddles.push_back({Chance(), Chance()});
        for (int i = 0; i <= 2 * size; ++i) _turns.push_back(std::polar(1.0f, 2 * Engine::Pi * float(i) / float(size)));
        for (int i = 0; i < RippleCount; ++i) {
            // The crests grow by an even factor from 3 to just under 18, and the height falls as
            // they grow: ripple 24 has about 7.3 crests and a height of 0.41.
            const float crests = FewestCrests * std::pow(MostCrests / FewestCrests, float(i) / RippleCount);
            const float angle = 2 * Engine::Pi * Chance();
            const Engine::Vector2 way{std::sin(angle), std::cos(angle)};
            // Whole numbers of crests along both sides let the ripple meet itself at the tile's
            // edge, though it then runs slightly off its way.
            _ripples.push_back({int(std::lround(way.x * crests)), int(std::lround(way.y * crests)),
                                int(Chance() * float(size)), way, FewestCrests / crests});
        }
    }

    Engine::Pixel At(int x, int y) const {
        Engine::Vector2 slope;
        float height = 0;
        for (const Ripple& ripple : _ripples) {
            // The remainder can be negative, so _size is added and _turns holds two full turns:
            // with a size of 256, a sum of -300 leaves -44 and reads entry 212, the same angle.
            const std::complex<float> turn =
                _turns[std::size_t((ripple.crestsX * x + ripple.crestsY * y + ripple.phase) % _size + _size)];
            // The cosine is the slope of the sine used for the height. The root lets low ripples
            // count for more here: 0.25 becomes 0.5.
            slope += ripple.way * (turn.real() * std::sqrt(ripple.height));
            height += turn.imag() * ripple.height;
        }
        return Engine::ToPixel(
            {0.5f + slope.x * 0.06f, 0.5f + slope.y * 0.06f, FromBorder(x, y), 0.5f + height * 0.06f});
    }

private:
    static constexpr int RippleCount = 48;
    static constexpr float FewestCrests = 3, MostCrests = 18;

    struct Ripple {
        int crestsX, crestsY, phase;
        Engine::Vector2 way;
        float height;
    };

    float Chance() { return float(_random()) / float(_random.max()); }

    /// Low where the two nearest middles of cells are equally far, and in the corners between cells.
    float FromBorder(int x, int y) const {
        const Engine::Vector2 place = Engine::Vector2{float(x), float(y)} * (float(_cells) / float(_size));
        float nearest = 2, second = 2;
        for (int row = int(place.y) - 1; row <= int(place.y) + 1; ++row)
            for (int column = int(place.x) - 1; column <= int(place.x) + 1; ++column) {
                // The cells wrap around but column and row do not, so distances run on across the
                // tile's edge: with 12 cells, row -1 takes its middles from row 11.
                const auto cell = std::size_t((row + _cells) % _cells * _cells + (column + _cells) % _cells);
                const float distance = Distance(Engine::Vector2{float(column), float(row)} + _cellMiddles[cell], place);
                // Has to come before nearest changes: with 0.5 and 0.9 so far, a distance of 0.3
                // must move 0.5 into second, not 0.3.
                second = std::min(second, std::max(nearest, distance));
                nearest = std::min(nearest, distance);
            }
        return 0.6f * (second - nearest) + 0.5f * (0.9f - nearest);
    }

    int _size, _cells;
    std::mt19937 _random;
    std::vector<Engine::Vector2> _cellMiddles;
    std::vector<std::complex<float>> _turns;
    std::vector<Ripple> _ripples;
};

std::shared_ptr<Engine::Asset> ReadRippleTile(const Engine::AssetFile& file) {
    const auto json = nlohmann::json::parse(file.content);
    const int size = json.at("size"), cells = json.at("cells");
    // Keeps zeros out of the painter's divisions and remainders.
    if (size < 1 || size > 1024 || cells < 1 || cells > size)
        throw std::invalid_argument("the size must be from 1 to 1024, and the cells from 1 to the size");
    const RipplePainter painter(size, cells, json.at("seed"));
    auto tile = std::make_shared<Engine::Texture>(size, size);
    tile->filter = Engine::Texture::Filter::Trilinear;
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) tile->pixels.push_back(painter.At(x, y));
    return tile;
}

// Its initialisation registers the reader; the value itself is not read.
[[maybe_unused]] const bool readsRipples = Engine::AssetReaders::Add<Engine::Texture>({".ripples"}, &ReadRippleTile);

}  // namespace
