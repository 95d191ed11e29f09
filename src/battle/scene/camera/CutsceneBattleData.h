#pragma once

#include <string>

#include "battle/units/base/UnitRoles.h"

namespace BattleField {

/// The places of a close-up's rig that its two main figures take, by their names.
NAMED_ENUM(CutsceneReplaceType, ActiveTarget = 0, ActiveTargetChild1 = 1, ActiveTargetChild2 = 2, PassiveTarget = 3);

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
