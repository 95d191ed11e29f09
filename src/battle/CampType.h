#pragma once

#include "core/types/EnumNames.h"

namespace GameLogic {

/// The sides of a battle.
NAMED_ENUM(CampType, Attacker = 0, Defender = 1);

}  // namespace GameLogic
