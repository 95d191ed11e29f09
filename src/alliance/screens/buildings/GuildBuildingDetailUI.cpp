/*
 * Fills the detail view for a kind of building from its setting and one level setting. The level
 * supplies only the icon; title, abilities and description come from the kind.
 */
#include "alliance/screens/buildings/GuildBuildingDetailUI.h"

#include <algorithm>

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/items/AbilitySettings.h"
#include "tables/world/WorldBuildingSettings.h"

ENGINE_COMPONENT(GuildBuildingDetailUI);

void GuildBuildingDetailUI::Show(const TableManager::WorldBuildingSetting& setting,
                                 const TableManager::WorldBuildingLevelSetting& levelSetting) {
    HOTFIX(Show, setting, levelSetting);
    // Filled before it is made active, so the view does not come up with the building shown last.
    InitView(setting, levelSetting);
    GetObject().SetActive(true);
}

void GuildBuildingDetailUI::InitView(const TableManager::WorldBuildingSetting& setting,
                                     const TableManager::WorldBuildingLevelSetting& levelSetting) {
    HOTFIX(InitView, setting, levelSetting);
    titleText->SetStringKey(setting.Name);
    if (const auto& icons = worldBuildingIconCollection.Get())
        buildingIcon->SetSprite(icons->GetSprite(levelSetting.IconResource));
    const auto& abilities = setting.AbilityList();
    // Names and values sit in two separate lists, so the shortest of the three sizes sets the
    // limit: 4 abilities with 3 names and 3 values fill 3 rows.
    const std::size_t rows = std::min({abilities.size(), abilityNameTexts.Size(), abilityValueTexts.Size()});
    for (std::size_t row = 0; row < rows; ++row) {
        const auto* const ability = abilities[row];
        constexpr bool Signed = true;
        // A null ability keeps its row but clears both texts.
        abilityNameTexts[row]->SetStringKey(ability ? ability->Name() : "");
        abilityValueTexts[row]->SetText(ability ? ability->ValueString(1, !Signed) : "");
    }
    infoText->SetStringKey(setting.Info);
}
