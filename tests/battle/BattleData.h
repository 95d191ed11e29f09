#pragma once

#include <string>

#include "battle/samples/SampleBattle.h"
#include "tables/Table.h"

namespace GameLogic {

/// The content's tables and battlefields, for whole battles without a runtime:
///
///     const BattleData data;
///     const BattleOutcome outcome = SampleBattle{.seed = 1, .stageID = 5}.Fight();
class BattleData {
public:
    BattleData() {
        TableManager::TableBase::DropAll();
        LoadBattleData(root);
    }
    ~BattleData() { TableManager::TableBase::DropAll(); }

    const std::string root = ContentBattleData();
};

}  // namespace GameLogic
