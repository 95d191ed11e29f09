/*
 * Refuses to make an ability, and holds the one throw behind this and the module's other refusals.
 */
#include "battle/driver/core/BattleModuleLight.h"

#include <stdexcept>

#include "battle/formulas/BattleAbility.h"

namespace GameLogic {

std::unique_ptr<BattleAbility> BattleModuleLight::CreateBattleAbility(IUnit&) {
    NotImplemented();
}

void BattleModuleLight::NotImplemented() {
    throw std::logic_error("Not implemented: the light module is no battle");
}

}  // namespace GameLogic
