/*
 * Writes the text of models for the islands and the buoys of a battlefield. For islands, Land
 * numbers the connected patches of land cells, its Cover replaces each patch by a few overlapping
 * discs, and DrawIsland turns these discs into lines for ground, hills, yards and trees. DrawBuoys
 * needs no chart and works from the regions alone. Both compute in units of the battlefield and
 * pass lengths through Number, which converts them to those of the model.
 */
#include "tools/stages/IslandDrawing.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "battle/navigation/SeaChart.h"
#include "battle/units/records/StageDataInfo.h"
#include "core/types/Format.h"

namespace {

/// A ship of the battlefield is about so large beside one of the models.
constexpr double Scale = 0.35;
constexpr double BehindEdge = 16;      ///< how far land goes on there, in units of the battlefield
constexpr std::size_t MostDiscs = 60;  ///< of one island

// In cells while Cover chooses the discs, in units of the battlefield once it returns them.
struct Disc {
    double x, z, radius;
};

/// The land of a sea in cells, with that behind its edges.
class Land {
public:
    // The grid is the sea with a margin on all four sides. With cells of 0.5 the margin is 32
    // cells, so a sea of 100 by 100 cells gets a grid of 164 by 164.
    explicit Land(const SeaChart& sea)
        : _sea(sea),
          _margin(int(BehindEdge / sea.CellSize())),
          _width(sea.Width() + 2 * _margin),
          _height(sea.Height() + 2 * _margin),
          _island(std::size_t(_width * _height)) {
        // A land cell without a number belongs to an island not met before, which is then filled
        // as a whole. So islands are numbered by their first cell, row by row.
        for (int z = 0; z < _height; ++z)
            for (int x = 0; x < _width; ++x)
                if (IsLand(x, z) && _island[Index(x, z)] == 0) FillIsland(x, z, ++_islands);
    }

    /// Round pieces that cover an island, the largest first.
    std::vector<Disc> Cover(int island) const {
        // Greedy: the cell farthest from water becomes a disc, the cells well inside it are
        // dropped, and the rest compete again.
        std::vector<Disc> free;
        for (int z = 0; z < _height; ++z)
            for (int x = 0; x < _width; ++x)
                if (_island[Index(x, z)] == island) free.push_back({double(x), double(z), DistanceToWater(x, z)});
        std::vector<Disc> discs;
        while (!free.empty() && discs.size() < MostDiscs) {
            const Disc largest = *std::ranges::max_element(free, {}, &Disc::radius);
            // Small remains at the shore are not worth a disc: after a first radius of 15 cells,
            // those below 3 are left out. The first disc is exempt, so even an island of one cell
            // gets one.
            if (!discs.empty() && largest.radius < std::max(2.0, discs.front().radius * 0.2)) break;
            discs.push_back(largest);
            // Only cells within 0.8 of the radius go, so the next disc can begin inside this one
            // and overlap it. The disc's own cell is at distance 0 and goes too, so the list
            // shrinks with every round.
            std::erase_if(free, [&](const Disc& cell) {
                return std::hypot(cell.x - largest.x, cell.z - largest.z) < largest.radius * 0.8;
            });
        }
        for (Disc& disc : discs) {
            // From cells to the battlefield, measured at the middle of a cell. With a margin of
            // 32, cells of 0.5 and an origin of -25, cell 32 lies at -24.75.
            const double cell = _sea.CellSize();
            disc = {_sea.OriginX() + (disc.x - _margin + 0.5) * cell, _sea.OriginZ() + (disc.z - _margin + 0.5) * cell,
                    disc.radius * cell};
        }
        return discs;
    }

    int Islands() const { return _islands; }
    /// The number of the one at this place, or 0.
    int IslandAt(const Engine::Vector2& place) const {
        // The y of the place is its z on the battlefield. Cells count from the corner of the
        // margin, hence the shift.
        const int x = int((place.x - _sea.OriginX()) / _sea.CellSize()) + _margin,
                  z = int((place.y - _sea.OriginZ()) / _sea.CellSize()) + _margin;
        return x < 0 || z < 0 || x >= _width || z >= _height ? 0 : _island[Index(x, z)];
    }

private:
    std::size_t Index(int x, int z) const { return std::size_t(z * _width + x); }

    bool IsLand(int x, int z) const {
        // A cell in the margin takes the value of the nearest cell at the sea's edge. That is how
        // land goes on behind the edge, while open water stays open.
        return !_sea.IsWater(std::clamp(x - _margin, 0, _sea.Width() - 1),
                             std::clamp(z - _margin, 0, _sea.Height() - 1));
    }

    // Spreads over the four direct neighbours, so patches that touch only at a corner become two
    // islands. The list of open cells replaces recursion, which could go very deep on a large
    // island.
    void FillIsland(int x, int z, int island) {
        std::vector<std::pair<int, int>> open{{x, z}};
        while (!open.empty()) {
            const auto [column, row] = open.back();
            open.pop_back();
            if (column < 0 || row < 0 || column >= _width || row >= _height || !IsLand(column, row)) continue;
            // A cell can be put on the list by several neighbours; only the first visit goes on
            // from it.
            if (std::exchange(_island[Index(column, row)], island) == island) continue;
            for (const auto& [dx, dz] : {std::pair(1, 0), std::pair(-1, 0), std::pair(0, 1), std::pair(0, -1)})
                open.emplace_back(column + dx, row + dz);
        }
    }

    /// In cells, to the edge of the nearest one with water or to that of the land behind the sea.
    double DistanceToWater(int x, int z) const {
        // Starts with the distance to the border of the grid and then looks at square rings around
        // the cell, as long as a ring is nearer than the best so far. A cell right beside water
        // gets 1 - 0.5 = 0.5, the next one inland 1.5.
        double nearest = std::min({x + 1, z + 1, _width - x, _height - z}) - 0.5;
        for (int reach = 1; reach < nearest; ++reach)
            for (int i = -reach; i <= reach; ++i)
                for (const auto& [dx, dz] :
                     {std::pair(i, -reach), std::pair(i, reach), std::pair(-reach, i), std::pair(reach, i)})
                    if (std::hypot(dx, dz) - 0.5 < nearest && !IsLand(x + dx, z + dz))
                        nearest = std::hypot(dx, dz) - 0.5;
        return nearest;
    }

    const SeaChart& _sea;
    // These come before _island because it is sized from them, and members are initialised in the
    // order of declaration.
    int _margin, _width, _height;
    std::vector<int> _island;  ///< by cell, from 1 on; 0 is water
    int _islands = 0;
};

// Model units with at most one decimal: 7 on the battlefield becomes 20. The size line of the
// island model names the same Scale.
std::string Number(double value) {
    return Core::Format("{0:0.#}", value / Scale);
}

/// Its largest pieces rise into hills, some more than others. Sites lie low and open, each in a yard without trees.
std::string DrawIsland(const std::vector<Disc>& discs, const std::vector<Engine::Vector2>& sites, int seed) {
    constexpr std::size_t mostHills = 14;
    constexpr double steepness[] = {0.62, 0.4, 0.5, 0.3};
    std::string line = "island", hills, yards;
    for (const Engine::Vector2& site : sites) {
        // A hill of negative height lowers the ground at the site. The figures written out here
        // and for the yard are in model units already.
        hills += Core::Format(" {0} {1} 12 -.75", Number(site.x), Number(site.y));
        yards += Core::Format("cyl 3.8 .25 stone at {0} 0 {1} sides 10\n", Number(site.x), Number(site.y));
    }
    double area = 0;
    for (std::size_t i = 0; i < discs.size(); ++i) {
        const auto& [x, z, radius] = discs[i];
        // A measure of size only: overlaps count twice and pi is left out.
        area += radius * radius;
        line += Core::Format(" {0} {1} {2}", Number(x), Number(z), Number(radius));
        // A hill reaches 1.1 times the radius, and 2 more units are kept clear: a disc of radius 5
        // gets no hill if a site is within 7.5 of its middle.
        const bool isOpen = std::ranges::any_of(
            sites, [&](const Engine::Vector2& site) { return std::hypot(site.x - x, site.y - z) < radius * 1.1 + 2; });
        // The discs come largest first, so the limit drops the smallest hills. The seed shifts the
        // steepness: on island 1 the first disc takes 0.4, so a radius of 5 rises by 2 units.
        if (i < mostHills && radius > 1 && !isOpen)
            hills += Core::Format(" {0} {1} {2} {3}", Number(x), Number(z), Number(radius * 1.1),
                                  Number(radius * steepness[(i + std::size_t(seed)) % std::size(steepness)]));
    }
    if (!hills.empty()) line += " hills" + hills;
    line += Core::Format(" depth 11 seed {0} cell {1}\n", seed, area > 150 ? "2.4" : "1.5");
    // An area of 100 gives 1800 attempts, and from about 186 on the limit of 3000 holds. Palms get
    // a third of that.
    const int attempts = std::min(400 + int(area * 14), 3000);
    return line + yards +
           Core::Format("scatter {0} {1} heights .95 5 clump .35 {2}seed {3}\n", seed % 3 == 0 ? "Tree" : "Pine",
                        attempts, seed % 3 == 0 ? "paint leaf lime " : "paint pine moss ", seed) +
           Core::Format("scatter Palm {0} heights .3 .9 clump .6 seed {1}\n", attempts / 3, seed);
}

}  // namespace

std::string DrawIslands(std::string_view modelName, const SeaChart& sea, const std::vector<Engine::Vector2>& sites) {
    const Land land(sea);
    std::string model = Core::Format("\nmodel {0}\nsize {1}\nuse Horizon\n", modelName, Scale);
    for (int island = 1; island <= land.Islands(); ++island) {
        std::vector<Engine::Vector2> own = sites;
        // A site on water or outside the grid has island 0, which matches none, so it is left out.
        std::erase_if(own, [&](const Engine::Vector2& site) { return land.IslandAt(site) != island; });
        // The island's number is also its seed, so the same sea gives the same text again.
        model += DrawIsland(land.Cover(island), own, island);
    }
    return model;
}

std::string DrawBuoys(std::string_view modelName, const std::vector<GameLogic::Region>& regions) {
    constexpr double Distance = 2;  // between two of them, or a little less
    std::string buoys = Core::Format("\nmodel {0}\n", modelName);
    for (const GameLogic::Region& region : regions) {
        const double width = region.width, height = region.height;
        const auto drawSide = [&](double x, double z, double wayX, double wayZ) {
            // One of the two ways is 0, so their sum is the length of the side with its sign. A
            // side of 7 gets 4 buoys, 1.75 apart.
            const double count = std::ceil(std::abs(wayX + wayZ) / Distance);
            buoys += Core::Format("use Buoy at {0} 0 {1} repeat {2} {3} 0 {4}\n", Number(region.x + x),
                                  Number(region.y + z), count, Number(wayX / count), Number(wayZ / count));
        };
        // Each begins with a corner and leaves the next one to its neighbour.
        drawSide(-width / 2, -height / 2, width, 0);
        drawSide(width / 2, -height / 2, 0, height);
        drawSide(width / 2, height / 2, -width, 0);
        drawSide(-width / 2, height / 2, 0, -height);
    }
    return buoys;
}
