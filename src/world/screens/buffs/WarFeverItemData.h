#pragma once

#include <string>
#include <vector>

/// How long the war fever lasts for players of some levels.
struct WarFeverItemData {
    std::string levelRange;
    std::string content;
};

struct WarFeverTable {
    std::string ability;  ///< what the fever does
    std::string introduction;
    std::vector<WarFeverItemData> rows;

    /// In the player's language. Without rows where the tables have none.
    static WarFeverTable Make();
};
