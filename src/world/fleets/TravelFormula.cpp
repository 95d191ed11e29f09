/*
 * Scales a base figure by 1 + ability, so an ability of 0 leaves it unchanged and 0.5 adds half.
 * The speeds take a factor from the single ParameterSettings row, read at each call, while the
 * loads depend on their arguments alone.
 */
#include "world/fleets/TravelFormula.h"

#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"

using TableManager::ParameterSettings;

float TravelFormula::FormulaTravelSpeed(float shipSpeed, float ability) {
    HOTFIX_STATIC(TravelFormula, FormulaTravelSpeed, shipSpeed, ability);
    return (ability + 1) * (ParameterSettings::SingleSetting().TravelSpeed_1 * shipSpeed);
}

float TravelFormula::FormulaCruiseTravelSpeed(float shipSpeed, float ability) {
    HOTFIX_STATIC(TravelFormula, FormulaCruiseTravelSpeed, shipSpeed, ability);
    return (ability + 1) * (ParameterSettings::SingleSetting().TravelSpeed_2 * shipSpeed);
}

float TravelFormula::TransportSpeed(float ability) {
    HOTFIX_STATIC(TravelFormula, TransportSpeed, ability);
    // No ship's speed enters here; the setting is itself the base speed.
    return (ability + 1) * ParameterSettings::SingleSetting().SupplyTravelSpeed_1;
}

float TravelFormula::ArmyCapacity(int fleetSize, int shipCapacity, float ability) {
    HOTFIX_STATIC(TravelFormula, ArmyCapacity, fleetSize, shipCapacity, ability);
    // Multiplied in 64 bits because 3,000,000 ships with 1,000 each already exceed an int.
    return float(std::int64_t(fleetSize) * shipCapacity) * (ability + 1);
}

int TravelFormula::ShipCapacity(int shipCapacity, float ability) {
    HOTFIX_STATIC(TravelFormula, ShipCapacity, shipCapacity, ability);
    // Halves go to the even number: 3 with an ability of 0.5 gives 4.5 and so 4.
    return Core::RoundHalfToEven(float(shipCapacity) * (ability + 1));
}
