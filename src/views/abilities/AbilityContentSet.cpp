/*
 * Collects the lines that describe an ability: plain texts, skills with a current and a next
 * figure, and attributes with their value before and after the next level. Each method appends to
 * ContentList, so the order of calls is the order of the lines.
 */
#include "views/abilities/AbilityContentSet.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "player/system/AttributeType.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/SkillSettings.h"

namespace {

using ContentFormat = AbilityContent::ContentFormat;

/// The first figure of the skill's first effect. Without any, value and format stay.
void ReadSkillFigure(const TableManager::SkillSetting& skill, float& value, ContentFormat& format) {
    // The row's ID is built from the skill's effect ID: 12 leads to row 1201.
    const auto* const effect = TableManager::BattleEffectSettings::Get(skill.BattleEffectID * 100 + 1);
    if (!effect) return;
    for (const auto& figure :
         {std::pair(effect->Value1, ContentFormat::Comma), std::pair(effect->Value2, ContentFormat::Percent),
          std::pair(effect->Duration, ContentFormat::Comma)}) {
        // The first figure that is not zero wins and brings its format along. With Value1 = 0 and
        // Value2 = 5 the result is 5 as Percent; Duration counts only when both values are 0.
        if (figure.first == 0) continue;
        std::tie(value, format) = figure;
        return;
    }
}

}  // namespace

void AbilityContentSet::AddContent(const AbilityContent& content) {
    HOTFIX(AddContent, content);
    ContentList.push_back(content);
}

void AbilityContentSet::AddUnlockContent(const std::string& text) {
    HOTFIX(AddUnlockContent, text);
    ContentList.emplace_back(text, ContentFormat::OnlyInfo);
}

void AbilityContentSet::AddSkillContent(const TableManager::SkillSetting* current,
                                        const TableManager::SkillSetting* next) {
    HOTFIX(AddSkillContent, current, next);
    // The text of the next level goes before the current one; without either skill the line is
    // empty.
    AbilityContent content(next ? next->Info : current ? current->Info : "", ContentFormat::OnlyInfo);
    if (current) ReadSkillFigure(*current, content.CurValue, content.Format);
    // Read last, so the next level's format replaces the current one if both have a figure.
    if (next) ReadSkillFigure(*next, content.NextValue, content.Format);
    AddContent(content);
}

void AbilityContentSet::AddAbility(Values values, Abilities nextLevel) {
    HOTFIX(AddAbility, values, nextLevel);
    const auto attributeOf = [](const auto* ability) { return AttributeType::Of(ability->Type, ability->TargetType); };
    // Attributes that only the next level brings join with a current value of 0, so that they get
    // a line as well. Each added entry is seen by the following checks, so two abilities with the
    // same attribute add it once.
    for (const auto* const ability : nextLevel)
        if (ability && std::ranges::count(values, attributeOf(ability), &Values::value_type::first) == 0)
            values.emplace_back(attributeOf(ability), 0);

    for (const auto& [id, value] : values) {
        const auto* const attribute = TableManager::AttributeTypeSettings::Get(id);
        if (!attribute)
            return Debug::LogError(Core::Format("attribute Id: {0} is not is AttributeType.xslx", id),
                                   LogTag::Designer);
        constexpr int InHundreds = 3, WholeNumber = 1;
        // Both the current value and the gain are scaled. For a type in hundreds, 0.05 with a gain
        // of 0.02 shows as 5 now and 7 next.
        const float scale = attribute->Type == InHundreds ? 100 : 1;
        float gain = 0;
        // Several abilities may raise the same attribute, so their gains are summed.
        for (const auto* const ability : nextLevel)
            if (ability && attributeOf(ability) == id) gain += ability->ValueQuality1 * scale;
        // An empty nextLevel gives 0 as the next value, whereas a next level that leaves this
        // attribute alone repeats the current value.
        ContentList.emplace_back(attribute->Name, value * scale, nextLevel.empty() ? 0 : value * scale + gain,
                                 attribute->DisplayType == WholeNumber ? ContentFormat::Comma : ContentFormat::Percent,
                                 true);
    }
}
