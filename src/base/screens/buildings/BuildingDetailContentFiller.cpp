/*
 * Turns the level rows of one building into a table for a list window. The constructor settles the
 * headings, and the window then asks for the number of rows, the type of each row and its content
 * by index. Index 0 is level 1 throughout.
 */
#include "base/screens/buildings/BuildingDetailContentFiller.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "base/BuildingTypes.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/BuildingSettings.h"
#include "tables/items/AbilitySettings.h"
#include "views/forms/FormUiItem.h"

using TableManager::BuildingLevelUpSettings;

BuildingDetailContentFiller::BuildingDetailContentFiller(int buildingId, int buldingLevel)
    : _buildingId(buildingId), _buldingLevel(buldingLevel) {
    // The ability names of level 1 head the columns for all levels. If that row is missing, the
    // level heading stands alone.
    if (const auto* const first = BuildingLevelUpSettings::GetByBuildingIdAndLevel(buildingId, 1))
        for (const auto* const ability : first->GetAbilitySettingList()) _titleTexts.push_back(ability->Name());
}

void BuildingDetailContentFiller::UpdateListItem(int index, int itemType, FormUiItem& row) {
    HOTFIX(UpdateListItem, index, itemType, row);
    const int level = index + 1;
    const auto* const setting = BuildingLevelUpSettings::GetByBuildingIdAndLevel(_buildingId, level);
    if (!setting)
        return Debug::LogError(
            Core::Format("building id: {0} , level: {1}, not in BuildingLevelUp.xlsx", _buildingId, level),
            LogTag::Designer);

    const auto& abilities = setting->GetAbilitySettingList();
    row.collumnTexts[0]->SetText(std::to_string(level));
    // Column 0 holds the level, so column n shows ability n - 1. With two abilities and five
    // columns, columns 1 and 2 are filled and 3 and 4 hidden. Setting the active state both ways
    // brings back a column that an earlier fill had hidden.
    for (std::size_t column = 1; column < row.collumnTexts.Size(); ++column) {
        LanguageSwitcher& text = *row.collumnTexts[column];
        const bool hasAbility = column <= abilities.size();
        if (hasAbility) text.SetText(Core::Format("{0}", abilities[column - 1]->ValueQuality1));
        text.GetObject().SetActive(hasAbility);
    }
}

int BuildingDetailContentFiller::GetItemCount() {
    HOTFIX(GetItemCount);
    // The count is the same for every building, so a building with fewer levels in the tables
    // reaches the log branch above.
    return HighestBuildingLevel;
}

int BuildingDetailContentFiller::GetItemType(int index) {
    HOTFIX(GetItemType, index);
    // Level 5 highlights index 4; level 0 would give -1 and is raised to the first row.
    return index == std::max(_buldingLevel - 1, 0) ? 1 : 0;
}

std::string BuildingDetailContentFiller::GetFormUiTitleText() {
    HOTFIX(GetFormUiTitleText);
    return "Building Detail";
}

std::vector<std::string> BuildingDetailContentFiller::GetTitleTexts() {
    HOTFIX(GetTitleTexts);
    return _titleTexts;
}
