/*
 * Fills a heading and a body text for one talent, choosing by whether it is unlocked. A locked
 * talent shows the heading and its list of prerequisites; an unlocked one hides the heading and
 * shows its summed effect and the next level's. Both texts are built anew from the tables and the
 * talent system at each Init, so it has to be called again when talents change.
 */
#include "research/screens/talents/TalentConditionText.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "research/talents/TalentSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/growth/TalentSettings.h"
#include "tables/items/AbilitySettings.h"

using TableManager::AbilitySetting;
using TableManager::TalentSetting;

ENGINE_COMPONENT(TalentConditionText);

void TalentConditionText::Init(const TalentSetting& talent) {
    HOTFIX(Init, talent);
    const TalentSystem& talents = NeedSubsystem<TalentSystem>();
    const bool isUnlocked = talents.IsTalentUnlock(talent.TalentID);
    // An unlocked weapon talent hides the whole object; a locked one still shows what it requires.
    GetObject().SetActive(!isUnlocked || !talents.IsWeapon(talent.TalentID));
    ConditionLimitText->GetObject().SetActive(!isUnlocked);
    if (isUnlocked) return ConditionText->SetStringKey(EffectString(talent.TalentID));
    if (talent.MultipleCondition != 0)
        ConditionLimitText->SetStringKey("{UI_UITalent_10}", {talent.MultipleCondition});
    else
        ConditionLimitText->SetStringKey("{UI_UITalent_09}");
    ConditionText->SetStringKey(LimitString(talent.TalentID));
}

std::string TalentConditionText::EffectString(int talentId) {
    HOTFIX_STATIC(TalentConditionText, EffectString, talentId);
    // Only the first ability of a level counts. The row id is the talent's × 100 + the level, so
    // level 3 of talent 7 is row 703. Null covers both a missing row and one without abilities.
    const auto abilityOf = [talentId](int level) -> const AbilitySetting* {
        const auto* const row = TableManager::TalentLevelSettings::Get(talentId * 100 + level);
        return row && !row->GetAbilitySettingList().empty() ? row->GetAbilitySettingList().front() : nullptr;
    };
    const int reached = NeedSubsystem<TalentSystem>().ReachedLevel(talentId);
    float sum = 0;
    const AbilitySetting* kind = nullptr;
    for (int level = 1; level <= reached; ++level) {
        const AbilitySetting* const ability = abilityOf(level);
        if (!ability) continue;
        // Values of all reached levels add up: 2, 2 and 3 show as 7. The first ability with a type
        // decides how the sum is written.
        sum += ability->ValueQuality1;
        if (!kind && ability->Type != 0) kind = ability;
    }
    std::string text;
    // The doubled braces come out as single ones, leaving a text key in the string.
    if (sum != 0 && kind)
        text = Core::Format("{{UI_UITalent_04}} {0}\n",
                            AbilitySetting::GetAbilityValueString(kind->Type, sum, kind->TargetType));
    // At the last level there is no further row, so this line drops out; at level 0 it is the only
    // one.
    if (const AbilitySetting* const next = abilityOf(reached + 1))
        text += "{UI_UITalent_05} " + next->AbilityValueString(1);
    return text;
}

std::string TalentConditionText::LimitString(int talentId) {
    HOTFIX_STATIC(TalentConditionText, LimitString, talentId);
    std::string text;
    for (const auto* const condition : TableManager::TalentConditionSettings::GetPrerequisites(talentId)) {
        const TalentSetting* const required = TableManager::TalentSettings::Get(condition->TalentID);
        // A prerequisite whose talent is not in the table gets no line.
        if (!required) continue;
        const bool isMet = NeedSubsystem<TalentSystem>().IsMet(*condition);
        text += Core::Format("<color={0}>{1}    {2}</color>\n", isMet ? "#FFFFFFFF" : "#F99898FF", required->Name,
                             LocalizationManager::LevelString(condition->Value1));
    }
    return text;
}
