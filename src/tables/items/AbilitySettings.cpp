/*
 * Turns ability rows and loose ability values into display text. The public text functions all end
 * in GetValueStringByType, which chooses the number format; the others pick the value or the row,
 * or put the attribute's name in front. The attribute that supplies name and format is found by a
 * key made of ability type and target type.
 */
#include "tables/items/AbilitySettings.h"

#include <algorithm>

#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "tables/items/AttributeTypeSettings.h"

namespace TableManager {

namespace {

/// The types whose values are shown in hundredths, as whole numbers without a percent sign.
constexpr int ShowHundredTimesAbility[] = {7, 8, 9, 51, 52, 53, 54, 65, 89};

// Type 1001 with target 2 gives 100102. Targets must stay below 100, or two pairs could share a
// key: 10 with 100 and 11 with 0 both give 1100.
int AttributeTypeOf(int abilityType, int targetType) {
    return abilityType * 100 + targetType;
}

}  // namespace

// The check on Type takes the whole row because the key needs TargetType too. It spells out the
// formula of AttributeTypeOf, so change both together.
AbilitySettings::AbilitySettings()
    : Table("Ability.bytes",
            {{"AbilityID", &Row::AbilityID},
             {"TargetType", &Row::TargetType},
             {"Type", &Row::Type,
              [](const Row& row) { return AttributeTypeSettings::Has(row.Type * 100 + row.TargetType); }},
             {"ValueQuality1", &Row::ValueQuality1},
             {"ValueQuality2", &Row::ValueQuality2},
             {"ValueQuality3", &Row::ValueQuality3},
             {"ValueQuality4", &Row::ValueQuality4},
             {"ValueQuality5", &Row::ValueQuality5}}) {}

const AttributeTypeSetting* AbilitySetting::TypeSetting() const {
    return _typeSetting.Find(AttributeTypeSettings::Get, AttributeTypeOf(Type, TargetType),
                             "ability Type: {0} is not is AttributeType.xlsx !!");
}

std::string AbilitySetting::Name() const {
    const AttributeTypeSetting* attribute = TypeSetting();
    return attribute ? attribute->Name : std::string();
}

// Gathers the five fields so that a quality can be used as an index; index 0 is quality 1.
const std::array<float, 5>& AbilitySetting::ValueList() const {
    return _valueList.Get([this] {
        return std::array{ValueQuality1, ValueQuality2, ValueQuality3, ValueQuality4, ValueQuality5};
    });
}

// A quality outside 1 to 5 is logged and gives an empty text, which keeps the index below within
// the array.
std::string AbilitySetting::ValueString(int quality, bool signal) const {
    if (quality < 1 || quality > int(ValueList().size())) {
        LogMissing("An ability has no quality {0}", quality, CommonUtility::LogTag::Designer);
        return {};
    }
    return GetValueStringByType(Type, ValueList()[std::size_t(quality - 1)], TargetType, signal);
}

// For a quality out of range the result is the attribute's name alone, as ValueString then adds
// nothing.
std::string AbilitySetting::AbilityValueString(int quality) const {
    const AttributeTypeSetting* attribute = TypeSetting();
    return attribute ? attribute->Name + ValueString(quality, true) : std::string();
}

std::string AbilitySetting::GetValueStringByType(int abilityType, float value, int targetType, bool signal) {
    // Zero gets a plus sign as well. Negative values bring their own minus from the number
    // formatting.
    const std::string sign = signal && value >= 0 ? "+" : "";
    // This test comes before the display type, so a listed type has no percent sign even if its
    // attribute is a percentage.
    if (std::ranges::count(ShowHundredTimesAbility, abilityType) != 0)
        return sign + ORVUtility::ConvertIntToStringWithCommas(std::int64_t(InHundredths(value, 2)));
    const AttributeTypeSetting* attribute = AttributeTypeSettings::Get(AttributeTypeOf(abilityType, targetType));
    if (attribute && attribute->DisplayType == AttributeTypeSetting::Percentage)
        return sign + Core::FormatValue(InHundredths(value, 2)) + "%";
    // Also reached when no attribute row exists. The cast cuts toward zero, so 0.9 is shown as 0.
    return sign + ORVUtility::ConvertIntToStringWithCommas(std::int64_t(value));
}

std::string AbilitySetting::GetAbilityValueString(int abilityType, float value, int targetType) {
    const AttributeTypeSetting* attribute = AttributeTypeSettings::Get(AttributeTypeOf(abilityType, targetType));
    return attribute ? attribute->Name + GetValueStringByType(abilityType, value, targetType, true) : std::string();
}

// Only type and target come from the row; the value is the caller's, and the row's own five values
// play no part.
std::string AbilitySetting::GetValueString(int ability, float value) {
    if (const AbilitySetting* row = AbilitySettings::Get(ability))
        return GetValueStringByType(row->Type, value, row->TargetType, false);
    LogMissing("Ability id: {0}, not exist in Ability.xlsx", ability, CommonUtility::LogTag::Designer);
    return {};
}

}  // namespace TableManager
