/*
 * Reads map files line by line into a MapData and looks up templates by name. A line's first word
 * chooses its reader, and a word that is no keyword is tried as the name of a GridType. Each line
 * works on what earlier ones left: footprints need a size first, and "like" replaces all that was
 * read before it. A runtime error from a line leaves ReadMap with the line's number in front.
 */
#include "render/grid/MapData.h"

#include <sstream>

#include "engine/assets/AssetReaders.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "render/grid/GridFormula.h"
#include "render/grid/GridType.h"

namespace GridMap {

namespace {

// The largest map has 4096 × 4096 = 16777216 cells, so cell counts and indices fit an int. A
// footprint's side fits the byte in which DynamicMapObject keeps its length.
constexpr int LongestMapSide = 4096, LongestFootprint = 255;

int NumberBetween(std::istream& words, int least, int most) {
    int number = 0;
    // Text that is no number and a number too large for an int fail the same way as one out of
    // range.
    if (!(words >> number) || number < least || number > most)
        throw std::runtime_error("a number from " + std::to_string(least) + " to " + std::to_string(most) +
                                 " is missing");
    return number;
}

/// How far apart a line's things are, if it says "every"; else so far that there is only one. Reads the next word too.
std::pair<int, int> ReadSteps(std::istream& words, const MapData& map, std::string& next) {
    // For a footprint, one step of the map's full size already passes the edge: on 1200 cells, 40
    // is followed by 1240, which ends the loop.
    std::pair steps(map.rowCount, map.columnCount);
    words >> next;
    if (next != "every") return steps;
    steps.first = NumberBetween(words, 1, LongestMapSide);
    steps.second = NumberBetween(words, 1, LongestMapSide);
    // At the end of the line the next read fails without touching the word, which would otherwise
    // still be "every" and be rejected by the caller.
    next.clear();
    words >> next;
    return steps;
}

[[noreturn]] void Reject(const std::string& word) {
    throw std::runtime_error("\"" + word + "\" is not understood");
}

void ReadFootprints(MapData& map, const std::string& typeName, std::istream& words) {
    const auto type = Core::EnumFromName<GridType>(typeName);
    if (!type) Reject(typeName);
    if (map.grid.empty()) throw std::runtime_error("the size must come first");
    const int left = NumberBetween(words, 0, map.rowCount - 1), bottom = NumberBetween(words, 0, map.columnCount - 1);
    const int width = NumberBetween(words, 1, LongestFootprint), height = NumberBetween(words, 1, LongestFootprint);
    std::string word;
    const auto [stepX, stepZ] = ReadSteps(words, map, word);
    std::vector<std::string> scenery;
    if (word == "as")
        while (words >> word) scenery.push_back(word);
    else if (!word.empty())
        Reject(word);

    const GridFormula formula(map.rowCount, map.columnCount);
    std::size_t count = 0;
    // On a map of 1200 by 1200, a start at 25 25 with "every 100 80" tries 12 places along x and
    // 15 along z.
    for (int z = bottom; z < map.columnCount; z += stepZ) {
        for (int x = left; x < map.rowCount; x += stepX) {
            const int cell = x + z * map.rowCount;
            // When nothing is written, the place gets no entry and no scenery, and the turn does
            // not advance. Names therefore alternate over the placed footprints only.
            if (!formula.Write(map.grid, cell, width, height, std::uint8_t(*type))) continue;
            // Unwalkable cells are marked in the grid alone; other types are also listed as
            // reserved places.
            if (type != GridType::Unwalkable) map.dynamicMapObject.push_back({typeName, cell, std::uint8_t(width)});
            if (!scenery.empty())
                map.staticMapObject.push_back({scenery[count++ % scenery.size()],
                                               {float(x) + float(width) / 2, 0, float(z) + float(height) / 2}});
        }
    }
}

void ReadScenery(MapData& map, std::istream& words) {
    std::string name;
    float left = 0, bottom = 0, turn = 0, scale = 0;
    if (!(words >> name >> left >> bottom >> turn >> scale))
        throw std::runtime_error("a name and four numbers are needed");
    std::string word;
    const auto [stepX, stepZ] = ReadSteps(words, map, word);
    // Scenery has no "as" part, so a word left over here is an error.
    if (!word.empty()) Reject(word);
    const auto rotation = Engine::Quaternion::Euler({0, turn, 0});
    // At least once, also beside the map.
    float z = bottom;
    do {
        float x = left;
        do map.staticMapObject.push_back({name, {x, 0, z}, rotation, {scale, scale, scale}});
        while ((x += float(stepX)) < float(map.rowCount));
    } while ((z += float(stepZ)) < float(map.columnCount));
}

void ReadMapLine(MapData& map, const Engine::AssetFile& file, std::istream& words) {
    std::string first, name;
    if (!(words >> first) || first.starts_with('#')) return;
    if (first == "size") {
        map.rowCount = NumberBetween(words, 1, LongestMapSide);
        map.columnCount = NumberBetween(words, 1, LongestMapSide);
        map.grid.assign(std::size_t(map.rowCount * map.columnCount), 0);
    } else if (first == "template") {
        words >> name;
        // The entry is added before it is tested. A null one does not survive, since the throw
        // discards the whole map.
        if (!map.templates.emplace_back(file.Load<Engine::Template>(name)))
            throw std::runtime_error("there is no template " + name);
    } else if (first == "like") {
        words >> name;
        const auto other = file.Load<MapData>(name);
        if (!other) throw std::runtime_error("there is no map " + name);
        map.rowCount = other->rowCount;
        map.columnCount = other->columnCount;
        // The lists and cells are copies, so later lines leave the other map as it is; the
        // templates themselves are shared.
        map.staticMapObject = other->staticMapObject;
        map.dynamicMapObject = other->dynamicMapObject;
        map.templates = other->templates;
        map.grid = other->grid;
    } else if (first == "scenery") {
        ReadScenery(map, words);
    } else {
        ReadFootprints(map, first, words);
    }
}

std::shared_ptr<Engine::Asset> ReadMap(const Engine::AssetFile& file) {
    auto map = std::make_shared<MapData>();
    std::istringstream lines{std::string(file.content)};
    // Is declared outside the try block because the handler needs it.
    int number = 1;
    try {
        for (std::string line; std::getline(lines, line); ++number) {
            std::istringstream words(line);
            ReadMapLine(*map, file, words);
        }
    } catch (const std::runtime_error& error) {
        throw std::runtime_error("line " + std::to_string(number) + ": " + error.what());
    }
    return map;
}

// Initialising this variable is what registers the reader; its value is not needed.
[[maybe_unused]] const bool readsMaps = Engine::AssetReaders::Add<MapData>({".map"}, &ReadMap);

}  // namespace

std::shared_ptr<Engine::Template> MapData::GetTemplate(const std::string& templateName) const {
    HOTFIX(GetTemplate, templateName);
    // The dictionary is filled on first use. While the list is empty it stays empty too, and the
    // next call tries again.
    if (_templateDic.empty())
        for (const auto& entry : templates) _templateDic[entry->name] = entry;
    const auto found = _templateDic.find(templateName);
    return found == _templateDic.end() ? nullptr : found->second;
}

}  // namespace GridMap
