/*
 * Turns the discs, hills and basins of an island line into a height for each place, and those
 * heights into coloured triangles. The constructor works out the area that needs ground,
 * DistanceInland and HillsAt feed HeightAt, and Build samples HeightAt on a jittered grid, then
 * paints the facets by height and slope. A Terrain keeps a reference to its line and views of its
 * numbers, so the line must outlive it.
 */
#include "engine/models/Terrain.h"

#include <algorithm>

namespace Engine::Models {

namespace {

constexpr float BeachWidth = 3.6f, ShelfWidth = 11, UsualDepth = 4;
constexpr float MostCells = 400'000;

std::span<const float> NumbersOf(const Clause* clause) {
    return clause ? clause->numbers : std::span<const float>();
}

/// The larger one, with the crease between them filled in.
float RoundedMax(float a, float b) {
    // Values 4 or more apart give the plain maximum; equal ones are raised by 1. For 3 and 1 the
    // closeness is 0.5, which adds 0.25 and gives 3.25.
    constexpr float Reach = 4;
    const float closeness = std::max(Reach - std::abs(a - b), 0.f) / Reach;
    return std::max(a, b) + closeness * closeness * Reach / 4;
}

/// Chooses the paint of the ground by height and slope.
class GroundPaints {
public:
    explicit GroundPaints(const Palette& palette)
        : _wet(palette.Get("wet")),
          _sand(palette.Get("sand")),
          _grass(palette.Get("grass")),
          _moss(palette.Get("moss")),
          _rock(palette.Get("rock")),
          _stone(palette.Get("stone")) {}

    PaintId SeaBed() const { return _wet; }
    /// `upright` is the y of the face's normal; `patch` and `chance` run from 0 to 1, the first slowly.
    PaintId For(float height, float upright, float patch, float chance) const {
        // The order matters: ground under water is wet however steep it is, and steep faces turn
        // to rock or stone before the beach is considered.
        if (height < 0.05f) return _wet;
        if (upright < 0.8f - 0.24f * patch || height > 3.8f + 3.2f * patch) return chance < 0.45f ? _rock : _stone;
        if (height < 0.84f) return _sand;
        return height > 1.1f + 1.3f * patch + 0.5f * chance ? _moss : _grass;
    }

private:
    PaintId _wet, _sand, _grass, _moss, _rock, _stone;
};

}  // namespace

Terrain::Terrain(const Statement& line)
    : _line(line),
      _hills(NumbersOf(line.Option("hills"))),
      _basins(NumbersOf(line.Option("basins"))),
      _seaBedDepth(line.Number("depth", UsualDepth)),
      _noise(int(line.Number("seed", 1))) {
    Bounds bounds{{line.numbers[0], line.numbers[1]}, {}};
    for (std::size_t i = 0; i < line.numbers.size(); i += 3) {
        // Past the shelf, 3 more units leave room for the noise in DistanceInland, which moves the
        // shore by up to 1.8.
        const float reach = line.numbers[i + 2] + ShelfWidth + 3;
        for (const float side : {-reach, reach}) bounds.Include({line.numbers[i] + side, line.numbers[i + 1] + side});
    }
    _area = {Vector2(bounds.Min()), Vector2(bounds.size)};
}

float Terrain::DistanceInland(Vector2 place) const {
    const std::vector<float>& discs = _line.numbers;
    float inland = -std::numeric_limits<float>::max();
    for (std::size_t i = 0; i < discs.size(); i += 3)
        inland = RoundedMax(inland, discs[i + 2] - Distance(place, Vector2{discs[i], discs[i + 1]}));
    return inland + 2.6f * (_noise.Smooth(place, 6.5f) - 0.5f) + (_noise.Smooth(place, 2.3f) - 0.5f);
}

float Terrain::HillsAt(Vector2 place) const {
    float height = 0;
    for (std::size_t i = 0; i < _hills.size(); i += 4) {
        // Nearness is 1 at the centre and 0 at the radius. Halfway out, a hill of 8 gives 8 * 0.5
        // * 0.625 = 2.5 before noise.
        const float nearness = 1 - Distance(place, Vector2{_hills[i], _hills[i + 1]}) / _hills[i + 2];
        if (nearness > 0) height += _hills[i + 3] * nearness * (0.25f + 0.75f * nearness);
    }
    return height == 0 ? 0 : height * (0.72f + 0.42f * _noise.Smooth(place, 3.4f) + 0.16f * _noise.Smooth(place, 1.3f));
}

float Terrain::HeightAt(Vector2 place) const {
    const float inland = DistanceInland(place);
    // At most one of the two is above 0. Halfway up the beach ashore is 0.5 and land without hills
    // 0.75; halfway down the shelf a depth of 4 gives -1.55.
    const float ashore = std::clamp(inland / BeachWidth, 0.f, 1.f),
                offshore = std::clamp(-inland / ShelfWidth, 0.f, 1.f);
    float height =
        ashore * (2 - ashore) + HillsAt(place) * ashore - _seaBedDepth * offshore * (0.55f + 0.45f * offshore);
    for (std::size_t i = 0; i < _basins.size(); i += 4) {
        constexpr float Depth = 0.9f, Steepness = 3, Fall = 0.14f;
        // Negative inside the rectangle, which is given by its centre and full sizes. The floor is
        // -0.9 at the edge and sinks by 0.14 per unit inward; outside, the wall climbs by 3 per
        // unit. The minimum lets a basin only lower the ground.
        const float outside = std::max(std::abs(place.x - _basins[i]) - _basins[i + 2] / 2,
                                       std::abs(place.y - _basins[i + 1]) - _basins[i + 3] / 2);
        height = std::min(height, std::max(outside * (outside > 0 ? Steepness : Fall) - Depth, -_seaBedDepth));
    }
    return height;
}

Facets Terrain::Build(const Palette& palette) const {
    const float cell = _line.Number("cell", 1);
    // Multiplying by the cell's area instead of dividing lets a cell of 0 fail here as well,
    // before the divisions below.
    if (_area.size.x * _area.size.y > MostCells * cell * cell) _line.source.Fail("the island needs larger cells");
    const int columns = int(_area.size.x / cell) + 2, rows = int(_area.size.y / cell) + 2;
    std::vector<Vector3> points;
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const Vector2 stray{_noise.At(column, row, 1) - 0.5f, _noise.At(column, row, 2) - 0.5f};
            const Vector2 place = _area.min + (Vector2{float(column), float(row)} + stray * 0.45f) * cell;
            points.emplace_back(place.x, HeightAt(place), place.y);
        }

    const GroundPaints paints(palette);
    Facets facets;
    int count = 0;
    const auto add = [&](const Vector3& a, const Vector3& b, const Vector3& c) {
        const Vector3 middle = (a + b + c) / 3;
        const float chance = _noise.At(++count), shade = 0.975f + 0.05f * _noise.At(count, 1);
        const float patch = _noise.Smooth({middle.z, middle.x}, 4);
        // The corners must come in this winding, for it makes the normal of flat ground point up;
        // turned round, upright would be negative and all dry land rock or stone.
        facets.Add(paints.For(middle.y, Normalized(Cross(b - a, c - a)).y, patch, chance),
                   {{a, shade}, {b, shade}, {c, shade}});
    };
    for (int row = 0; row + 1 < rows; ++row)
        for (int column = 0; column + 1 < columns; ++column) {
            const Vector3 *const near = &points[std::size_t(row * columns + column)], *const far = near + columns;
            const float highest = std::max({near[0].y, near[1].y, far[0].y, far[1].y});
            // The sea bed is seen too dimly to need facets, and the deep sea is left out.
            if (highest < -0.5f) {
                if (highest > -_seaBedDepth) facets.Add(paints.SeaBed(), {{near[0]}, {far[0]}, {far[1]}, {near[1]}});
                continue;
            }
            // Neighbouring cells are split along opposite diagonals, and both triangles of a cell
            // have to use the same one.
            const bool leansRight = (row + column) % 2 == 0;
            add(near[0], far[0], leansRight ? far[1] : near[1]);
            add(leansRight ? near[0] : far[0], far[1], near[1]);
        }
    return facets;
}

}  // namespace Engine::Models
