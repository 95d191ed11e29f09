#pragma once

#include <functional>
#include <optional>

#include "battle/formulas/BattleAbility.h"
#include "battle/units/records/BaseUnitInfo.h"

namespace GameLogic {

/// One building in a battle, or a unit that strikes once. TableId names its tower row.
class BaseBuildingInfo final : public BaseUnitInfo, public IPlacementInfo, public IUnitHpInfo {
public:
    BaseBuildingInfo() : IUnitHpInfo(Memory()) {}

    int SerialIdx = 0;
    ETowerSuppressType eTowerSuppressType{};
    std::optional<BuildingAbility> BuildingBattleAbility;

    /// What GetAmmoCount says, or without it selfAmmoCount.
    int AmmoCount() const { return GetAmmoCount ? GetAmmoCount() : selfAmmoCount; }
    int selfAmmoCount = 0;
    std::function<int()> GetAmmoCount;
    /// Hears of every shot, with the hit points of one ship of the target.
    std::function<void(int damage, float amount)> UseAmmo;

    /// Whether its fall brings the player tactics points.
    bool CanGetTacticsPoint() const;

    IUnitHpInfo* HpInfo() override { return this; }
    int UIDisplayValue() const override;
    int UIDisplayMaxValue() const override;
    /// Hit points may fall below 0. Shields are the business of the main target itself.
    void CauseDamage(int damage, bool, bool) override { NowHp -= damage; }
};

}  // namespace GameLogic
