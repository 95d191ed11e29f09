/*
 * Turns ship parts into ability sums and applies them to a fleet. Abilities of the single parts
 * and of reached sets are gathered as ids, summed in ShipAbilities and then read by TryGetValue,
 * through which every raised value passes. The fleet's fields are both input and output, so
 * applying the same parts twice raises them twice.
 */
#include "ships/BattleParameter.h"

#include <algorithm>

#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Battles.h"
#include "ships/parts/PartInfoBind.h"
#include "tables/ships/PartSettings.h"

namespace {

void AppendSetBonuses(const BattleParameter::Parts& parts, std::vector<int>& abilityIds) {
    constexpr std::size_t WholeSet = 5;
    constexpr int ByLevel = 1, ByQuality = 2;
    if (parts.size() != WholeSet) return;
    // The weakest part decides: levels 10, 12, 9, 15 and 11 count as 9. Level and quality are
    // judged apart, so their minimum may come from different parts.
    const int level = std::ranges::min(parts, {}, &PartInfoBind::Level)->Level();
    const int quality = std::ranges::min(parts, {}, &PartInfoBind::Quality)->Quality();
    // Bonuses add up: level 9 brings the sets for 3, 6 and 9 if the table has them, not just the
    // highest.
    for (const auto& set : TableManager::PartSetSettings::GetAll())
        if ((set.Type == ByLevel && level >= set.Value) || (set.Type == ByQuality && quality >= set.Value))
            abilityIds.insert(abilityIds.end(), {set.Ability1, set.Ability2, set.Ability3});
}

}  // namespace

void BattleParameter::UpdateParts(const Parts& allParts, ShipAbilities& dicPartsAbility) {
    HOTFIX_STATIC(BattleParameter, UpdateParts, allParts, dicPartsAbility);
    std::vector<int> abilityIds;
    for (const auto& part : allParts) part->GetAbilityList(abilityIds);
    AppendSetBonuses(allParts, abilityIds);
    // Cleared before adding, so parts that were taken off leave nothing behind.
    dicPartsAbility = {};
    for (const int id : abilityIds) dicPartsAbility.AddAbility(id);
}

void BattleParameter::UpdateParts(const Wire::ArmyEquipmentUnit& allParts, const std::shared_ptr<Wire::Fleet>& fleet) {
    HOTFIX_STATIC(BattleParameter, UpdateParts, allParts, fleet);
    Parts parts;
    for (const auto& part : allParts.equipmentLists)
        if (part->id != 0) parts.push_back(std::make_shared<PartInfoBind>(*part));
    ShipAbilities abilities;
    UpdateParts(parts, abilities);
    RaiseShips(fleet, abilities);
    fleet->fleetSize = TryGetIntValue(abilities, EAbilityType::eMaxFleetSize, float(fleet->fleetSize.Value()));
    // Takes the raised size, so it has to follow the line above.
    fleet->originalFleetSize = fleet->fleetSize;
}

void BattleParameter::RaiseShips(const std::shared_ptr<Wire::Fleet>& fleet, const ShipAbilities& abilities) {
    HOTFIX_STATIC(BattleParameter, RaiseShips, fleet, abilities);
    using namespace EAbilityType;
    // These fields hold whole numbers and are rounded; the rates in the second list keep their
    // fractions. The first entry names std::pair because the braced ones take their type from it.
    for (const auto& [field, type] : {std::pair(&fleet->accuracy, eAccuracy),
                                      {&fleet->antiCritical, eAntiCritical},
                                      {&fleet->attack, eAttack},
                                      {&fleet->critical, eCritical},
                                      {&fleet->defense, eDefense},
                                      {&fleet->dodge, eDodge},
                                      {&fleet->hp, eMaxHP}})
        *field = TryGetIntValue(abilities, type, float(field->Value()));
    for (const auto& [field, type] : {std::pair(&fleet->antidetect, eAntidetect),
                                      {&fleet->battleSpeed, eSpeed},
                                      {&fleet->criticalDamageRate, eCriticalDamageRate},
                                      {&fleet->damageAddRate, eDamageAddRate},
                                      {&fleet->damageReduceRate, eDamageReduceRate},
                                      {&fleet->detect, eDetect},
                                      {&fleet->penetrationRate, ePenetrationRate}})
        *field = TryGetValue(abilities, type, *field);
}

float BattleParameter::TryGetValue(const ShipAbilities& abilities, int abilityType, float original) {
    HOTFIX_STATIC(BattleParameter, TryGetValue, abilities, abilityType, original);
    const float value = original + abilities[abilityType];
    // The fraction also applies to the flat amount: 100 with 20 flat and 0.1 gives 120 + 12 = 132.
    // It is stored BONUS_SHIFT places after the flat one.
    return value + value * abilities[abilityType + EAbilityType::BONUS_SHIFT];
}

int BattleParameter::TryGetIntValue(const ShipAbilities& abilities, int abilityType, float original) {
    HOTFIX_STATIC(BattleParameter, TryGetIntValue, abilities, abilityType, original);
    // 2.5 becomes 2 and 3.5 becomes 4.
    return Core::RoundHalfToEven(TryGetValue(abilities, abilityType, original));
}
