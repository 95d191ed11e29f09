#pragma once

#include <string>

#include "battle/units/base/UnitRoles.h"

namespace BattleField {

/// Who shoots and who is hit in a close-up.
struct CutsceneBattleData {
    GameLogic::Handle<GameLogic::IAttackableUnit> ActiveTarget;
    GameLogic::Handle<GameLogic::ITargetableUnit> PassiveTarget;
    int PassiveTargetID = 0;
};

struct CutsceneInfo {
    std::string Path;  ///< the name of the cutscene
    float DelaySecond = 0;
};

}  // namespace BattleField
