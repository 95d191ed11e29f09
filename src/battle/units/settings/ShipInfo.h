#pragma once

#include <cstdint>

#include "battle/units/records/BaseUnitInfo.h"
#include "tables/ships/ShipTypes.h"

class FleetBindAbility;

namespace GameLogic {

class BattlePartInfo;

/// One stack of like ships in a battle. It outlives its unit, so the result and the views read it.
class ShipInfo final : public BaseUnitInfo, public IPlacementInfo, public IUnitHpInfo {
public:
    ShipInfo();
    ~ShipInfo() override;

    std::uint64_t u64PlayerId = 0;  ///< the owner as the result counts it
    int SerialIdx = 0;              ///< by which input, arrivals and the result name the stack
    int ShipLevel = 0;
    int FleetSize = 0;  ///< the ships that are left
    int OriFleetSize = 0;
    double LastShield = 0;  ///< as it was when the views were last asked to draw the hit points

    bool hasPatrolPoint = false;
    Vector3 patrolRefPoint;  ///< its place in the patrol group, seen from the first ship

    Handle<FleetBindAbility> ShipBattleAbility;
    Handle<BattlePartInfo> PartModule;
    int WeaponIdx = 0;    ///< what the army's parts give
    int UseWeaponId = 0;  ///< what it fires, or for a carrier its planes; 0 is none
    Handle<GameLogic::WeaponSetting> WeaponSetting;

    /// ESubmarine for whatever is no ship.
    EShipType eShipType() const;

    IUnitHpInfo* HpInfo() override { return this; }
    void SetNeedUpdateHp(bool need) override;
    // The bar of a stack counts ships.
    int UIDisplayValue() const override { return FleetSize; }
    int UIDisplayMaxValue() const override { return OriFleetSize; }
    /// The shield takes its share, the hit points become a whole number of at least 0, and the stack keeps as many
    /// ships as they reach into.
    void CauseDamage(int damage, bool ignoreShield, bool isLowBound) override;
};

}  // namespace GameLogic
