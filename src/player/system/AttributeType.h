#pragma once

/// The attributes that the player's own rules name. An id is an ability's type × 100 + its target; the table of the
/// same name lists all, and says of each whether it is an int, a float or a long.
namespace AttributeType {

// int
constexpr int MaxFleetSize = 1100, MaxUnionArmySizeAdd = 4200;
constexpr int FoodRevenueAdd = 6100, MetalRevenueAdd = 6200, OilRevenueAdd = 6300, UraniumRevenueAdd = 6400;
constexpr int MaxShipProduceCountAdd = 7100, MaxShipFixCountAdd = 7400, MaxHideArmySizeAdd = 7500;
constexpr int MaxTravelQueueCountAdd = 9700, MaxGuildTowerAdd = 30600;
constexpr int MaxEnergyAdd = 40600, MaxStaminaAdd = 45100, MaxAntimatterAdd = 46400;

// long; abilities give these in hundreds
constexpr int MaxFoodAdd = 5100, MaxMetalAdd = 5200, MaxOilAdd = 5300, MaxUraniumAdd = 5400;
constexpr int MaxResourceProtectedAdd = 6500, MaxResourceSupplyAdd = 8900;

// float; 0.25 is 25 %
constexpr int ResourceSupplyRateAdd = 8800, GuildAreaTaxRate = 31100, MaxFleetSizeBonus = 101100;
constexpr int ResourceRevenueBonus = 106000;
constexpr int FoodRevenueBonus = 106100, MetalRevenueBonus = 106200, OilRevenueBonus = 106300,
              UraniumRevenueBonus = 106400;
constexpr int MaxShipProduceCountBonus = 107100, WorkBonus = 109200, WorkBonusShipFixing = 109235;
constexpr int WorkBonusShipProducing = 109231, WorkBonusShipUpgrading = 109232, WorkBonusBuilding = 109236,
              WorkBonusRearching = 109237, WorkBonusPowerTowerProducing = 109239;
constexpr int EnergyRevenueBonus = 140700, PlayerExpBonus = 141000, StaminaRevenueBonus = 145200;

constexpr int Of(int abilityType, int targetType) {
    return abilityType * 100 + targetType;
}
constexpr bool CountsInHundreds(int id) {
    return id == MaxFoodAdd || id == MaxMetalAdd || id == MaxOilAdd || id == MaxUraniumAdd ||
           id == MaxResourceProtectedAdd || id == MaxResourceSupplyAdd;
}

}  // namespace AttributeType
