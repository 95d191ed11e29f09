#pragma once

#include <cmath>
#include <cstdint>
#include <initializer_list>

#include "engine/maths/Vector.h"

namespace Engine::Models {

/// Chance that depends on its arguments alone, so that a model is the same wherever and whenever it is built.
class Noise {
public:
    explicit Noise(int seed) : _seed(std::uint32_t(seed)) {}

    /// From 0 up to 1.
    float At(int x, int y = 0, int z = 0) const {
        std::uint32_t bits = _seed * 0x9E3779B9u + 1;
        for (const int part : {x, y, z}) {
            bits = (bits ^ std::uint32_t(part)) * 0x85EBCA6Bu;
            bits = (bits ^ bits >> 15) * 0xC2B2AE35u;
            bits ^= bits >> 13;
        }
        return float(bits >> 8) / (1 << 24);
    }

    /// From 0 up to 1, with hills and dales about this far apart.
    float Smooth(Vector2 place, float wavelength) const {
        const Vector2 scaled = place / wavelength;
        const int x = int(std::floor(scaled.x)), y = int(std::floor(scaled.y));
        const float across = Eased(scaled.x - float(x)), along = Eased(scaled.y - float(y));
        return Mix(Mix(At(x, y), At(x + 1, y), across), Mix(At(x, y + 1), At(x + 1, y + 1), across), along);
    }

    /// Takes 0 to 1 onto itself, flat at both ends.
    static float Eased(float t) { return t * t * (3 - 2 * t); }

private:
    std::uint32_t _seed;
};

}  // namespace Engine::Models
