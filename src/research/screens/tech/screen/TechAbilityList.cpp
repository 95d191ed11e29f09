/*
 * Gathers the power and the abilities of a tech at its present level, set against those of the
 * next one. ShowAbilityList stores the three inputs and then calls Refresh; the two DoUpdate
 * methods read them from there. A null next level means the highest has been reached and turns the
 * comparison into a plain list.
 */
#include "research/screens/tech/screen/TechAbilityList.h"

#include "engine/script/Hotfix.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/ships/SkillSettings.h"
#include "views/abilities/AbilityContentSet.h"

using TableManager::TacticSkillSettings;
using TableManager::TechLevelSetting;
using TableManager::TechLevelSettings;

ENGINE_COMPONENT(TechAbilityList);

void TechAbilityList::ShowAbilityList(int techId, int level, const TechLevelSetting* next) {
    HOTFIX(ShowAbilityList, techId, level, next);
    _techID = techId;
    _level = level;
    _nextLevelSetting = next;
    Refresh();
}

void TechAbilityList::DoUpdatePowerValue(std::optional<std::int64_t>& current, std::optional<std::int64_t>& next) {
    HOTFIX(DoUpdatePowerValue, current, next);
    const auto powerOf = [](const TechLevelSetting* level) {
        // A level without a row gives no value at all, which differs from a power of zero.
        return level ? std::optional<std::int64_t>(level->BasePower) : std::nullopt;
    };
    current = powerOf(TechLevelSettings::GetTechLevelSetting(_techID, _level));
    next = powerOf(_nextLevelSetting);
}

void TechAbilityList::DoUpdateAbilityValue(std::shared_ptr<AbilityContentSet>& contents) {
    HOTFIX(DoUpdateAbilityValue, contents);
    // The set is made before the tech is looked up, so an unknown tech yields an empty set and not
    // a null one.
    contents = std::make_shared<AbilityContentSet>();
    const auto* const tech = TableManager::TechSettings::Get(_techID);
    if (!tech) return;

    Core::OrderedMap<int, float> sums;
    // A row holds only what its own level adds, so the present value is the sum from level 1 on:
    // gains of 2, 3 and 5 make 10 at level 3. At level 0 the sums stay empty.
    for (int level = 1; level <= _level; ++level)
        if (const auto* const row = TechLevelSettings::GetTechLevelSetting(_techID, level))
            for (const TableManager::AbilitySetting* const ability : row->GetAbilitySettingList())
                if (const auto* const attribute = ability->TypeSetting())
                    sums[attribute->AttributeTypeID] += ability->ValueQuality1;
    _nextLevelSetting ? contents->AddAbility(sums, _nextLevelSetting->GetAbilitySettingList())
                      : contents->AddAbility(sums);

    // What has no values is told by the next level, or at the highest by that one.
    const TechLevelSetting* const told =
        _nextLevelSetting ? _nextLevelSetting : TechLevelSettings::GetTechLevelSetting(_techID, _level);
    if (!told) return;
    if (const auto* const skill = TacticSkillSettings::GetTechRelationSkill(_techID, told->Level)) {
        contents->AddContent({tech->TechInfo, AbilityContent::ContentFormat::Description});
        // With a next level, the skill of the present level goes first and the coming one second;
        // at the highest, the present skill stands alone.
        _nextLevelSetting ? contents->AddSkillContent(TacticSkillSettings::GetTechRelationSkill(_techID, _level), skill)
                          : contents->AddSkillContent(skill, nullptr);
    } else if (told->IsShowInfo()) {
        contents->AddUnlockContent(tech->TechInfo);
    }
}
