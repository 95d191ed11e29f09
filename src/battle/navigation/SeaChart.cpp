/*
 * Builds a grid of water bits from the bytes of a navigation file or from a text picture, and
 * writes it back as bytes. Both readers go through the constructor, which checks the measures and
 * makes the grid all land; then FromBytes copies the bits in one block, while FromPicture floods
 * cell by cell. A failed check throws through RequireOfChart before a chart is returned.
 */
#include "battle/navigation/SeaChart.h"

#include <bit>
#include <charconv>
#include <cmath>
#include <cstring>
#include <stdexcept>

#include "core/types/Format.h"

namespace {

// Copied to and from the file as raw memory, so the order and width of the fields are the format.
// The defaults are also what FromBytes compares the magic and version with.
struct ChartHeader {
    char magic[4] = {'B', 'N', 'A', 'V'};
    std::uint32_t version = 1;
    float cellSize = 0, originX = 0, originZ = 0;
    std::uint32_t width = 0, height = 0;
};
// Seven fields of four bytes without padding make 28.
static_assert(sizeof(ChartHeader) == 28 && std::endian::native == std::endian::little);

// type_identity_t keeps the format out of deduction, so Args come from the values alone. These are
// evaluated even when the check holds.
template <class... Args>
void RequireOfChart(bool holds, Core::FormatText<std::type_identity_t<Args>...> format, const Args&... args) {
    if (!holds) throw std::invalid_argument(Core::Format<Args...>(format, args...));
}

// Blank lines are dropped and "\r\n" counts as one break. The views point into the text, which
// must outlive them.
std::vector<std::string_view> FilledLines(std::string_view text) {
    std::vector<std::string_view> lines;
    for (std::size_t begin = 0; (begin = text.find_first_not_of("\r\n", begin)) != text.npos;
         begin += lines.back().size())
        lines.push_back(text.substr(begin, text.find_first_of("\r\n", begin) - begin));
    return lines;
}

/// 0 for any other line.
int SquareSide(std::string_view line) {
    constexpr std::string_view word = "square ";
    if (!line.starts_with(word)) return 0;
    // Stays 0 when the number is too large for an int. 'square 4' gives 4 and 'square 4x' gives 0.
    int side = 0;
    const char* const end = line.data() + line.size();
    return std::from_chars(line.data() + word.size(), end, side).ptr == end ? side : 0;
}

}  // namespace

SeaChart::SeaChart(float cellSize, float originX, float originZ, std::int64_t width, std::int64_t height)
    : _cellSize(cellSize), _originX(originX), _originZ(originZ), _width(int(width)), _height(int(height)) {
    // NaN fails these comparisons, and those of the origin, so it is refused as well.
    RequireOfChart(cellSize >= 0.125f && cellSize <= 4, "The cell size of a sea must be from 0.125 to 4, not {0}",
                   cellSize);
    RequireOfChart(std::abs(originX) <= 4096 && std::abs(originZ) <= 4096,
                   "A sea must begin within 4096 units of the origin, not at {0}, {1}", originX, originZ);
    // Tests the 64-bit arguments and not the members, whose casts to int may have wrapped.
    RequireOfChart(width >= 1 && width <= MostCellsPerSide && height >= 1 && height <= MostCellsPerSide,
                   "A sea must have from 1 to {0} cells a side, not {1} by {2}", MostCellsPerSide, width, height);
    // Rounds up to whole bytes: 10 by 5 cells are 50 bits and take 7 bytes.
    _water.resize(std::size_t(_width * _height + 7) / 8);
}

SeaChart SeaChart::FromBytes(std::string_view bytes) {
    const ChartHeader expected;
    ChartHeader header;
    RequireOfChart(bytes.size() >= sizeof header, "A navigation file of {0} bytes is too short for its header",
                   bytes.size());
    std::memcpy(&header, bytes.data(), sizeof header);
    RequireOfChart(std::memcmp(header.magic, expected.magic, sizeof header.magic) == 0, "This is no navigation file");
    RequireOfChart(header.version == expected.version, "The navigation file has the unknown version {0}",
                   header.version);

    SeaChart chart(header.cellSize, header.originX, header.originZ, header.width, header.height);
    // The size must match exactly, which keeps the copy below inside the bytes: 10 by 5 cells need
    // 28 + 7 = 35.
    const std::size_t size = sizeof header + chart._water.size();
    RequireOfChart(bytes.size() == size, "The navigation file has {0} bytes instead of {1}", bytes.size(), size);
    std::memcpy(chart._water.data(), bytes.data() + sizeof header, chart._water.size());
    return chart;
}

SeaChart SeaChart::FromPicture(std::string_view picture) {
    constexpr int cellsPerUnit = 2;
    const std::vector<std::string_view> lines = FilledLines(picture);
    const int side = lines.empty() ? 0 : SquareSide(lines[0]);
    // The upper limit on the side also keeps side * cellsPerUnit within an int.
    RequireOfChart(side > 0 && side <= MostCellsPerSide, "The picture of a sea must begin with a line like 'square 2'");
    RequireOfChart(lines.size() > 1, "The picture of a sea has no rows");
    for (std::size_t row = 1; row < lines.size(); ++row) {
        RequireOfChart(lines[row].size() == lines[1].size(), "Row {0} of the picture is not as long as the first", row);
        RequireOfChart(lines[row].find_first_not_of(".#") == picture.npos,
                       "Row {0} of the picture has more than '.' and '#'", row);
    }

    const int cells = side * cellsPerUnit;
    // With 'square 4' and rows of 6 characters, a character is 8 cells wide, the sea 48 cells or
    // 24 units, and its origin x is -12. The products are 64-bit so that the constructor sees a
    // picture that is too large as it is.
    const std::int64_t columns = std::ssize(lines[1]), rows = std::ssize(lines) - 1;
    SeaChart chart(1.0f / cellsPerUnit, float(columns * side) / -2, float(rows * side) / -2, columns * cells,
                   rows * cells);
    // z grows upwards while the lines run down. With 2 rows of 8 cells, z from 0 to 7 reads
    // lines[2] and from 8 to 15 lines[1]; the line with the side is never reached.
    for (int z = 0; z < chart._height; ++z)
        for (int x = 0; x < chart._width; ++x)
            if (lines[rows - z / cells][x / cells] == '.') chart.Flood(x, z);
    return chart;
}

std::string SeaChart::ToBytes() const {
    const ChartHeader header{.cellSize = _cellSize,
                             .originX = _originX,
                             .originZ = _originZ,
                             .width = std::uint32_t(_width),
                             .height = std::uint32_t(_height)};
    std::string bytes(reinterpret_cast<const char*>(&header), sizeof header);
    return bytes.append(_water.begin(), _water.end());
}
