/*
 * Shows the facilities of five ranks with the number built out of all kinds, and opens the list of
 * bases over them. Refresh updates the count and then the list, and does nothing while the tab is
 * hidden.
 */
#include "alliance/screens/buildings/WonderTab.h"

#include "alliance/screens/widgets/Proportion.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(WonderTab);

WonderTab::WonderTab()
    : BuildingLevelsTab({EWorldBuildingType::eFACILITIES_RANK_1, EWorldBuildingType::eFACILITIES_RANK_2,
                         EWorldBuildingType::eFACILITIES_RANK_3, EWorldBuildingType::eFACILITIES_RANK_4,
                         EWorldBuildingType::eFACILITIES_RANK_5}) {}

void WonderTab::Refresh() {
    HOTFIX(Refresh);
    if (!GetObject().IsActive()) return;
    builtCount->SetText(Proportion{BuiltCount(), KindCount()}.Text());
    RefreshList();
}

void WonderTab::OnBuildClick() {
    HOTFIX(OnBuildClick);
    titleText->SetStringKey("{UI_GuildBuilding_AllianceBuilding}");
    listPanel->SetActive(true);
}
