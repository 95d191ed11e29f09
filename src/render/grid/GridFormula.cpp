/*
 * Converts between cell indices and positions, and tests or fills footprints in an array with one
 * byte per cell. It holds only the size of the map; the caller owns the cells. Conversions clamp
 * to the map, whereas a footprint that leaves it is refused.
 */
#include "render/grid/GridFormula.h"

#include <algorithm>

#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"

namespace GridMap {

GridFormula::GridFormula(int rows, int columns) : _row(std::max(rows, 1)), _column(std::max(columns, 1)) {}

Engine::Vector3 GridFormula::ToPosition(int grid) const {
    HOTFIX(ToPosition, grid);
    const int cell = std::clamp(grid, 0, _row * _column - 1);
    // With 4 rows, cell 6 lies at x = 2, z = 1, and ToGrid leads back with 2 + 1 × 4.
    return {float(cell % _row), 0, float(cell / _row)};
}

int GridFormula::ToGrid(Engine::Vector3 position) const {
    HOTFIX(ToGrid, position);
    return std::clamp(Core::Truncate(position.x), 0, _row - 1) +
           std::clamp(Core::Truncate(position.z), 0, _column - 1) * _row;
}

bool GridFormula::HasOtherData(std::span<const std::uint8_t> cells, int grid, int width, int height) const {
    for (int i = 0; i < width; ++i) {
        // Without this check a footprint would run on into the next column: with 4 rows, the cell
        // after 3 is (0, 1).
        if (grid % _row + i >= _row) return true;
        for (int j = 0; j < height; ++j) {
            const auto index = std::size_t(grid + i + j * _row);
            if (grid / _row + j >= _column || index >= cells.size() || cells[index] != 0) return true;
        }
    }
    return false;
}

bool GridFormula::Write(std::span<std::uint8_t> cells, int grid, int width, int height, std::uint8_t type) const {
    // The whole footprint is tested before the first write, so a refusal leaves the cells
    // unchanged.
    if (HasOtherData(cells, grid, width, height)) return false;
    for (int j = 0; j < height; ++j)
        for (int i = 0; i < width; ++i) cells[std::size_t(grid + i + j * _row)] = type;
    return true;
}

}  // namespace GridMap
