#include "engine/kit/NearestNames.h"

#include <algorithm>

#include "engine/assets/AssetNames.h"

namespace Engine::Kit {

namespace {

/// How many letters must be added, dropped, changed or swapped with a neighbour to turn one into the other.
int EditDistance(std::string_view from, std::string_view to) {
    std::vector ways(from.size() + 1, std::vector<int>(to.size() + 1));  // between the beginnings of both
    for (std::size_t i = 0; i <= from.size(); ++i)
        for (std::size_t j = 0; j <= to.size(); ++j) {
            int& way = ways[i][j] = int(std::max(i, j));
            if (i == 0 || j == 0) continue;
            way = std::min({ways[i - 1][j] + 1, ways[i][j - 1] + 1, ways[i - 1][j - 1] + (from[i - 1] != to[j - 1])});
            if (i > 1 && j > 1 && from[i - 1] == to[j - 2] && from[i - 2] == to[j - 1])
                way = std::min(way, ways[i - 2][j - 2] + 1);
        }
    return ways.back().back();
}

}  // namespace

std::vector<std::string> NearestNames(std::string_view name, std::vector<std::string> known) {
    std::ranges::stable_sort(known, {}, [wanted = LowerCase(name)](const std::string& one) {
        const std::string present = LowerCase(one);
        return std::pair(present.find(wanted) == present.npos, EditDistance(wanted, present));
    });
    return known;
}

}  // namespace Engine::Kit
