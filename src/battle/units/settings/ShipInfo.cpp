/*
 * Keeps the shield, the hit points and the number of ships of a stack in step as damage comes in.
 */
#include "battle/units/settings/ShipInfo.h"

#include <algorithm>

#include "battle/driver/armies/BattlePartInfo.h"
#include "battle/formulas/FleetBind.h"
#include "battle/module/BattleContext.h"
#include "battle/units/base/Weapon.h"
#include "core/types/ToInteger.h"

namespace GameLogic {

ShipInfo::ShipInfo() : IUnitHpInfo(Memory()) {}
ShipInfo::~ShipInfo() = default;

EShipType ShipInfo::eShipType() const {
    switch (UnitType) {
        case UnitType::Battleship:
            return EShipType::EBattleShip;
        case UnitType::Destroyer:
            return EShipType::EDestroyer;
        case UnitType::AircraftCarrier:
            return EShipType::EAircraftCarrier;
        case UnitType::Worker:
            return EShipType::EWorker;
        default:
            return EShipType::ESubmarine;
    }
}

void ShipInfo::SetNeedUpdateHp(bool need) {
    IUnitHpInfo::SetNeedUpdateHp(need);
    // Only a request to draw takes the snapshot; withdrawing one leaves the old value.
    if (need) LastShield = NowShield;
}

void ShipInfo::CauseDamage(int damage, bool ignoreShield, bool isLowBound) {
    const ShipConstants& constants = Context().shipConstants;
    if (!ignoreShield && NowShield > 0) {
        const double share = isLowBound ? constants.LBDamageResultToBT_1 : constants.DamageResultToBT_1;
        // The shield takes no more than it has: of 100 damage at a share of 0.5, a shield of 30
        // absorbs 30 and 70 go on. The remainder is cut, so 7 damage with 3.5 absorbed leaves 3.
        const double absorbed = std::min(damage * share, NowShield);
        damage = Core::Truncate(damage - absorbed);
        NowShield -= absorbed;
    }
    NowHp = std::max(Core::Truncate(NowHp - damage), 0);
    // Rounded up, so a damaged ship still counts: at 10 hit points a ship, 21 keep 3 ships and 0
    // keep none.
    FleetSize = Core::RoundUp(NowHp / (ShipBattleAbility->Durable * double(constants.DurableParameter)));
}

}  // namespace GameLogic
