/*
 * Turns the parts mounted on each kind of warship into sums of abilities. RefreshAbility reads the
 * slots and the part tables and fills two dictionaries, one for the parts themselves and one for
 * the bonus of a complete set. Both hold the state of the last refresh, so whoever changes a slot
 * has to refresh before reading them. The skills of the parts go through GetSkillAbility, which
 * maps a passive effect to an ability type by a fixed table.
 */
#include "battle/simulator/SimulatePlayerShipEquipment.h"

#include <algorithm>
#include <limits>

#include "battle/UnitType.h"
#include "ships/ShipAbilities.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/SkillSettings.h"

namespace SimulateEditor {

using GameLogic::UnitType;

namespace {

/// The ability that a passive effect changes: by its first value, and by its second, a share of the ship's own.
struct PassiveEffect {
    int checkType;
    int ability;
    // Stays 0 for an effect without a share, and GetSkillAbility then ignores its second value.
    int bonus = 0;
};

constexpr PassiveEffect PassiveEffects[] = {
    {1, EAbilityType::eAttack, EAbilityType::eAttack + EAbilityType::BONUS_SHIFT},
    {2, EAbilityType::eAccuracy},
    {3, EAbilityType::eCritical},
    {4, EAbilityType::eDodge},
    {5, EAbilityType::eDefense, EAbilityType::eDefense + EAbilityType::BONUS_SHIFT},
    {6, EAbilityType::eDamageReduceRate},
    {7, EAbilityType::eDamageAddRate},
    {8, EAbilityType::eCriticalDamageRate},
    {9, EAbilityType::eAntiCritical},
    {10, EAbilityType::ePenetrationRate},
    {11, EAbilityType::eMaxHP, EAbilityType::eMaxHP + EAbilityType::BONUS_SHIFT},
    {12, EAbilityType::eSpeed},
    {13, EAbilityType::eDetect},
    {14, EAbilityType::eAntidetect},
};

}  // namespace

// Quality 3 takes values[2], while 0 or 6 takes values[0]. The sum starts from 0 if the type is
// not in the dictionary yet.
void GetAbility(int abilityID, int quality, AbilityDict& abilityDict) {
    const auto* const ability = TableManager::AbilitySettings::Get(abilityID);
    if (!ability) return;
    const std::array<float, 5>& values = ability->ValueList();
    abilityDict[ability->Type] +=
        quality > 1 && quality <= int(values.size()) ? values[std::size_t(quality - 1)] : values[0];
}

SimulatePlayerShipEquipment::SimulatePlayerShipEquipment() {
    for (const UnitType kind :
         {UnitType::Submarine, UnitType::Battleship, UnitType::Destroyer, UnitType::AircraftCarrier})
        EquipmentDict[int(kind)].resize(MAX_EQUIPMENT);
}

void SimulatePlayerShipEquipment::RefreshAbility() {
    EquipmentAbilityDict.clear();
    EquipmentSetAbilityDict.clear();
    for (const auto& [kind, slots] : EquipmentDict) {
        // Created before any slot is read, so a kind with nothing mounted still has an entry,
        // though an empty one.
        AbilityDict& abilities = EquipmentAbilityDict[kind];
        // The maximum gives way to the first known part. A slot without one is skipped below: it
        // does not lower the minimum, but it is missing from the count.
        int lowestLevel = std::numeric_limits<int>::max(), lowestQuality = lowestLevel, parts = 0;
        for (const SimulateEquipment& slot : slots) {
            const auto* const part = TableManager::PartBaseSettings::Get(slot.ItemID);
            if (!part) continue;
            ++parts;
            lowestLevel = std::min(lowestLevel, slot.Level);
            lowestQuality = std::min(lowestQuality, slot.Quality);
            // The limit applies to the table rows alone. A level of 120 is looked up as 99, yet
            // the set's minimum above has taken it as 120.
            const int qualityOfPart = WithinPart(slot.Quality);
            // The list was already chosen by level and quality, so each ability is read at quality
            // 1. The full name is needed because the member GetAbility hides the free function.
            for (const int ability : part->GetAbilityIDList(WithinPart(slot.Level), qualityOfPart))
                ::SimulateEditor::GetAbility(ability, 1, abilities);
            if (const auto* const quality = part->PartQualitySetting(qualityOfPart)) {
                GetSkillAbility(quality->Skill1, abilities);
                GetSkillAbility(quality->Skill2, abilities);
            }
        }
        if (parts != MAX_EQUIPMENT) continue;
        AbilityDict& ofSet = EquipmentSetAbilityDict[kind];
        // The weakest part decides, and each row that it reaches adds its bonus. With levels 30,
        // 25, 40, 22 and 28 the lowest is 22, so level rows of 10 and 20 both count and one of 25
        // does not.
        for (const TableManager::PartSetSetting& bonus : TableManager::PartSetSettings::GetAll())
            if ((bonus.Type == 1 && bonus.Value <= lowestLevel) || (bonus.Type == 2 && bonus.Value <= lowestQuality))
                for (const int ability : {bonus.Ability1, bonus.Ability2, bonus.Ability3})
                    ::SimulateEditor::GetAbility(ability, 1, ofSet);
    }
}

// Looks up with find, since operator[] would insert missing entries and cannot be used in a const
// method.
float SimulatePlayerShipEquipment::GetAbility(int shipType, int abilityType) const {
    const auto kind = EquipmentAbilityDict.find(shipType);
    if (kind == EquipmentAbilityDict.end()) return 0;
    const auto ability = kind->second.find(abilityType);
    return ability == kind->second.end() ? 0 : ability->second;
}

// The first effect of the skill decides alone: if it is not passive, later ones are not looked at.
void SimulatePlayerShipEquipment::GetSkillAbility(int skillID, AbilityDict& abilityDict) {
    constexpr int passive = 2;
    const auto* const skill = TableManager::SkillSettings::Get(skillID);
    const auto effects = skill ? skill->BattleEffects() : nullptr;
    if (!effects || effects->empty() || effects->front()->Type != passive) return;
    const TableManager::BattleEffectSetting& effect = *effects->front();
    const auto* const found = std::ranges::find(PassiveEffects, effect.CheckType, &PassiveEffect::checkType);
    if (found == std::end(PassiveEffects)) return;
    // The two values exclude each other. A positive first value wins, and the share counts only
    // without it.
    if (effect.Value1 > 0)
        abilityDict[found->ability] += effect.Value1;
    else if (effect.Value2 > 0 && found->bonus != 0)
        abilityDict[found->bonus] += effect.Value2;
}

}  // namespace SimulateEditor
