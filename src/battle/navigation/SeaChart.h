#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Where a battlefield has water, as a grid of square cells on the x-z plane.
///
/// A navigation file holds one, little-endian: the magic "BNAV", the version (32 bits), the cell size and the x and z
/// of the lowest corner (floats), the width and height in cells (32 bits each), then one bit a cell, 1 for water, row
/// after row, the lowest bit of each byte first.
class SeaChart {
public:
    static constexpr int MostCellsPerSide = 1024;

    /// All land. This and the two readers throw std::invalid_argument, which says what is wrong.
    SeaChart(float cellSize, float originX, float originZ, std::int64_t width, std::int64_t height);
    static SeaChart FromBytes(std::string_view bytes);
    /// A picture whose middle is the origin and whose top is +z. The first line gives the side of a character in whole
    /// units; then '.' is water and '#' land:
    ///
    ///     square 4
    ///     ......
    ///     ..##..
    static SeaChart FromPicture(std::string_view picture);

    std::string ToBytes() const;

    float CellSize() const { return _cellSize; }
    float OriginX() const { return _originX; }
    float OriginZ() const { return _originZ; }
    int Width() const { return _width; }
    int Height() const { return _height; }
    /// Everything beyond the edges is land.
    bool IsWater(int x, int z) const {
        if (x < 0 || z < 0 || x >= _width || z >= _height) return false;
        const int cell = z * _width + x;
        return _water[cell / 8] >> cell % 8 & 1;
    }
    void Flood(int x, int z) {
        const int cell = z * _width + x;
        _water[cell / 8] |= std::uint8_t(1 << cell % 8);
    }

private:
    float _cellSize, _originX, _originZ;
    int _width, _height;
    std::vector<std::uint8_t> _water;
};
