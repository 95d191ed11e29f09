#pragma once

#include <cstdint>
#include <span>

#include "engine/maths/Vector.h"

namespace GridMap {

/// The cells of a map, one unit wide each, with rows along x and columns along z. Cell (x, z) has the index
/// x + z × rows.
class GridFormula {
public:
    /// Less than 1 counts as 1.
    GridFormula(int rows, int columns);

    int RowCount() const { return _row; }
    int ColumnCount() const { return _column; }

    // What lies outside the map gives the nearest cell.
    /// Its lowest corner.
    Engine::Vector3 ToPosition(int grid) const;
    int ToGrid(Engine::Vector3 position) const;

    /// A footprint from this cell on leaves the map or meets a cell that is not 0.
    bool HasOtherData(std::span<const std::uint8_t> cells, int grid, int width, int height) const;
    /// Writes a footprint unless it has other data, and answers whether it has.
    bool Write(std::span<std::uint8_t> cells, int grid, int width, int height, std::uint8_t type) const;

private:
    int _row, _column;
};

}  // namespace GridMap
