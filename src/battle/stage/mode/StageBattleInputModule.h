#pragma once

#include <vector>

#include "battle/units/records/StageDataInfo.h"
#include "events/component/BaseComponent.h"

/// Tells of the taps on the battlefield of a stage, and whether ships may be placed there.
class StageBattleInputModule : public BaseComponent {
public:
    void SetSpawnRegions(std::vector<GameLogic::Region> spawnRegions);

private:
    std::vector<GameLogic::Region> _spawnRegions;
};
