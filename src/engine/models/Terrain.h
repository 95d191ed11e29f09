#pragma once

#include "engine/models/Facets.h"
#include "engine/models/Noise.h"
#include "engine/models/Statement.h"

namespace Engine::Models {

/// The ground of an `island` line. The sea is at y = 0 and the flat land at y = 1; places are x and z.
class Terrain {
public:
    explicit Terrain(const Statement& line);

    /// Holds all that is not deep sea.
    const Rect& Area() const { return _area; }
    float HeightAt(Vector2 place) const;
    /// Throws TemplateError when it has too many cells.
    Facets Build(const Palette& palette) const;

private:
    /// Negative at sea.
    float DistanceInland(Vector2 place) const;
    float HillsAt(Vector2 place) const;

    const Statement& _line;
    std::span<const float> _hills, _basins;
    float _seaBedDepth;
    Noise _noise;
    Rect _area;
};

}  // namespace Engine::Models
