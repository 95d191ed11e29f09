/*
 * Keeps the player's attributes as observable fields in three dictionaries, one each for ints,
 * floats and longs. The table rows are read first to make the fields. A reset then puts them at
 * their starting values, and later changes go through Add, which finds the kind by looking the id
 * up. Values change in place and the field objects stay, so references taken to them hold across
 * resets.
 */
#include "player/system/AttrValue.h"

#include "core/types/ToInteger.h"
#include "player/system/AttributeType.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/AttributeTypeSettings.h"

namespace {

enum class AttributeKind { Int = 1, Float = 2, Long = 3 };

/// Wraps beyond the type's range, so that a change can always be taken back.
template <class Whole>
void AddRounded(AttrValue::Field<Whole>& field, float value) {
    using Bits = std::make_unsigned_t<Whole>;
    // Halves round to the even neighbour in both directions, so +2.5 adds 2 and -2.5 takes 2 away.
    // The sum is unsigned because signed overflow is undefined: an int at 2147483647 plus 1
    // becomes -2147483648, and adding -1 brings it back.
    field.SetValue(Whole(Bits(field.Value()) + Bits(Core::RoundHalfToEven<Whole>(value))));
}

}  // namespace

void AttrValue::AddTableRows() {
    for (const TableManager::AttributeTypeSetting& row : TableManager::AttributeTypeSettings::GetAll()) {
        // A row whose type is none of the three gets no field, and Add then ignores its id.
        const auto kind = AttributeKind(row.Type);
        if (kind == AttributeKind::Int) At<std::int32_t>(row.AttributeTypeID);
        if (kind == AttributeKind::Float) At<float>(row.AttributeTypeID);
        if (kind == AttributeKind::Long) At<std::int64_t>(row.AttributeTypeID);
    }
}

void AttrValue::Reset() {
    using namespace AttributeType;
    // Zeroing comes first because many attributes, the bonuses among them, have no base value and
    // would otherwise keep what was added before the reset.
    for (const auto& [id, field] : AttibuteIdToFloatValueDic) field->SetValue(0);
    for (const auto& [id, field] : AttibuteIdToIntValueDic) field->SetValue(0);
    for (const auto& [id, field] : AttibuteIdToLongValueDic) field->SetValue(0);

    const auto& base = TableManager::ParameterSettings::SingleSetting();
    const int fleetSize = TableManager::BattleParameterSettings::SingleSetting().FormulaMaxFleetSize_1;
    for (const auto& [id, value] : {std::pair{FoodRevenueAdd, base.FoodRevenue_1},
                                    {MetalRevenueAdd, base.MetalRevenue_1},
                                    {OilRevenueAdd, base.OilRevenue_1},
                                    {UraniumRevenueAdd, base.UraniumRevenue_1},
                                    {MaxShipFixCountAdd, base.MaxShipFixCount_1},
                                    {MaxShipProduceCountAdd, base.MaxShipProduceCount_1},
                                    {MaxFleetSize, fleetSize},
                                    {MaxTravelQueueCountAdd, base.TravelQueueCount_1},
                                    {MaxEnergyAdd, base.MaxEnergy_1},
                                    {MaxStaminaAdd, base.MaxStamina_1},
                                    {MaxUnionArmySizeAdd, base.MaxUnionArmySize_1},
                                    {MaxGuildTowerAdd, base.MaxGuildOutpost_1},
                                    {MaxAntimatterAdd, base.MaxAntimatter_1}})
        At<std::int32_t>(id).SetValue(value);
    At<float>(ResourceSupplyRateAdd).SetValue(base.ResourceSupplyRate_1);
    At<float>(GuildAreaTaxRate).SetValue(base.GuildAreaTaxRate_1);
    // These are written as the table gives them. The factor of 100 in Add applies to later changes
    // alone.
    for (const auto& [id, value] : {std::pair{MaxFoodAdd, base.MaxFood_1},
                                    {MaxMetalAdd, base.MaxMetal_1},
                                    {MaxOilAdd, base.MaxOil_1},
                                    {MaxUraniumAdd, base.MaxUranium_1},
                                    {MaxResourceSupplyAdd, base.MaxResourceSupply_1},
                                    {MaxResourceProtectedAdd, base.MaxResourceProtected_1}})
        At<std::int64_t>(id).SetValue(value);
}

void AttrValue::Add(int id, float value) {
    // The id's kind is whichever dictionary holds it; an id in none of them changes nothing. For
    // the longs that count in hundreds the factor comes before the rounding, so 0.25 on MaxFoodAdd
    // adds 25 and not 0.
    if (auto* const fraction = Find<float>(id))
        fraction->SetValue(fraction->Value() + value);
    else if (auto* const count = Find<std::int32_t>(id))
        AddRounded(*count, value);
    else if (auto* const amount = Find<std::int64_t>(id))
        AddRounded(*amount, AttributeType::CountsInHundreds(id) ? value * 100 : value);
}
