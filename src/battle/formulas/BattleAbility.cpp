/*
 * Combines the combat values of ships with bonuses, by adding or by multiplying, and reads the
 * starting values from a warship's setting. BattleAbility lets the base class combine the whole
 * numbers and the suppression, then treats its two float values itself. Sums and products of whole
 * numbers go through the wrapping helpers.
 */
#include "battle/formulas/BattleAbility.h"

#include <algorithm>
#include <functional>

#include "battle/formulas/Wrapping.h"
#include "battle/units/base/BaseUnit.h"
#include "battle/units/settings/BaseShipSetting.h"
#include "core/types/ToInteger.h"

namespace GameLogic {
namespace {

template <class Combine>
void MergeSuppression(SuppressRates& own, const SuppressRates& others, Combine combine) {
    const std::ptrdiff_t known = std::ssize(own);  // what this merge appends is not found again
    for (const auto& other : others) {
        // Taken anew for each record, because push_back may move the list and leave older
        // iterators invalid.
        const auto end = own.begin() + known;
        const auto found = std::find_if(own.begin(), end, [&](const auto& rate) { return rate->id == other->id; });
        if (found == end)
            own.push_back(other);
        else
            (*found)->value = combine((*found)->value, other->value);
    }
}

}  // namespace

void BaseBattleAbility::PlusAbility(const BattleAbility& ability) {
    Accuracy = WrappingSum(Accuracy, ability.Accuracy);
    Attack = WrappingSum(Attack, ability.Attack);
    Defense = WrappingSum(Defense, ability.Defense);
    Dodge = WrappingSum(Dodge, ability.Dodge);
    Durable = WrappingSum(Durable, ability.Durable);
    MergeSuppression(BattleSuppressRate, ability.BattleSuppressRate, std::plus());
}

void BaseBattleAbility::MultiplyAbility(const BattleAbility& ability, float frontParams) {
    // The two ways of cutting differ for negative values: -10 with 1.5 gives -8 when cut after
    // adding, but -9 when cut before.
    const auto cutAfterAdding = [&](int value) { return Core::Truncate(float(value) + frontParams); };
    const auto cutBeforeAdding = [&](int value) { return WrappingSum(value, Core::Truncate(frontParams)); };
    Accuracy = WrappingProduct(Accuracy, cutAfterAdding(ability.Accuracy));
    Attack = WrappingProduct(Attack, cutBeforeAdding(ability.Attack));
    Defense = WrappingProduct(Defense, cutBeforeAdding(ability.Defense));
    Dodge = WrappingProduct(Dodge, cutAfterAdding(ability.Dodge));
    Durable = WrappingProduct(Durable, cutAfterAdding(ability.Durable));
    // Suppression values are multiplied as they are, without frontParams.
    MergeSuppression(BattleSuppressRate, ability.BattleSuppressRate, std::multiplies());
}

BattleAbility::BattleAbility(const BaseUnit& unit) {
    const UnitType type = unit.UnitInfo()->UnitType;
    // This relies on the four warship types lying next to each other in the enum.
    if (type < UnitType::Submarine || type > UnitType::AircraftCarrier) return;
    // A cast to a reference throws std::bad_cast when the setting is of another class.
    const BaseShipSetting& setting = dynamic_cast<const BaseShipSetting&>(*unit.UnitSetting());
    Attack = setting.Attack;
    Durable = setting.MaxHP;
    Defense = setting.Defense;
}

void BattleAbility::PlusAbility(const BattleAbility& ability) {
    BaseBattleAbility::PlusAbility(ability);
    BattleSpeed += ability.BattleSpeed;
    SpeedDodgeRate += ability.SpeedDodgeRate;
}

void BattleAbility::MultiplyAbility(const BattleAbility& ability, float frontParams) {
    BaseBattleAbility::MultiplyAbility(ability, frontParams);
    // Nothing is cut here: a speed of 20 with a bonus of 0.5 and frontParams 1 becomes 30.
    BattleSpeed *= ability.BattleSpeed + frontParams;
    SpeedDodgeRate *= ability.SpeedDodgeRate + frontParams;
}

}  // namespace GameLogic
