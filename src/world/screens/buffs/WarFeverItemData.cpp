/*
 * Gathers the texts about the war fever from the ability and level tables and translates them, so
 * that callers only have to display them. Each table row holds the last level of a range; the
 * first follows from the row before, which needs rows in rising order of level.
 */
#include "world/screens/buffs/WarFeverItemData.h"

#include "app/CommonNames.h"
#include "core/types/Format.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/items/AbilitySettings.h"

namespace {

std::string WithLineBreaks(std::string text) {
    constexpr std::string_view Written = "\\n";
    // Turns a written backslash and "n" into a real line break, then steps past it.
    for (std::size_t at = 0; (at = text.find(Written, at)) != std::string::npos; ++at)
        text.replace(at, Written.size(), "\n");
    return text;
}

}  // namespace

WarFeverTable WarFeverTable::Make() {
    constexpr int WarFever = 4, WarFeverAbility = 9504001;
    WarFeverTable table;
    if (const auto* const ability = TableManager::AbilitySettings::Get(WarFeverAbility))
        table.ability = LocalizationManager::GetTextValue(ability->AbilityValueString(1));
    const auto levels = TableManager::LevelFunctionSettings::GetGroupByType(WarFever);
    if (!levels) return table;
    int start = 0;
    for (const auto* const row : *levels) {
        // A Value1 of 0 gives no row but still moves the start. Levels 10, 15 and 16 with 0, 3600
        // and 7200 give "11-15" with 60 and "16" with 120, and the introduction names 11.
        if (row->Value1 != 0) {
            if (table.rows.empty())
                table.introduction =
                    WithLineBreaks(LocalizationManager::GetTextValue("{CapitalBuff_10006}", {std::to_string(start)}));
            table.rows.push_back(
                {start == row->Level ? std::to_string(start) : Core::Format("{0}-{1}", start, row->Level),
                 LocalizationManager::GetTextValue("{UI_CommandCenter_Info_40}", {std::to_string(row->Value1 / 60)})});
        }
        start = row->Level + 1;
    }
    return table;
}
