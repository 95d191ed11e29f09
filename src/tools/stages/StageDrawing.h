#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "battle/units/records/StageDataInfo.h"

/// The two files of a stage's battlefield, and where the player may put his ships.
struct StageFiles {
    int chapter = 0;
    int unit = 0;
    std::string description;
    std::string sea;
    std::vector<GameLogic::Region> spawnRegions;
};

/// From the designers' short form, which content/Battlefields/Stages.txt explains. Throws std::invalid_argument with
/// the line that is wrong.
std::vector<StageFiles> DrawStages(std::string_view text);
