#pragma once

#include "battle/units/ships/BaseShip.h"

namespace GameLogic {

/// The plain ship. Its shield is a matter of its info.
class BattleShip : public BaseShip {};

}  // namespace GameLogic
