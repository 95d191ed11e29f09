/*
 * Shows one kind of tower with its icon and how many the alliance has in each group of states.
 * SetTowerId looks up the table rows once and calls Refresh, which can then be repeated whenever
 * buildings change. The two clicks pass the kind on: one to the tab, which lists its towers, the
 * other to the detail view.
 */
#include "alliance/screens/buildings/AllianceTowerRow.h"

#include <algorithm>

#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/screens/buildings/AllianceTowerTab.h"
#include "alliance/screens/buildings/GuildBuildingDetailUI.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/template/Operations.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/map/GuildBuildingTileInfo.h"

ENGINE_COMPONENT(AllianceTowerRow);
ENGINE_OPERATION(AllianceTowerRow, OnListClick);
ENGINE_OPERATION(AllianceTowerRow, OnIconClick);

void AllianceTowerRow::SetTowerId(int towerId) {
    _towerId = towerId;
    _buildingSetting = TableManager::WorldBuildingSettings::Get(towerId);
    // Level 1 stands for the whole kind, both for the icon and for the details that OnIconClick
    // shows.
    _buildingLevelSetting = TableManager::WorldBuildingLevelSettings::GetByIdAndLevel(towerId, 1);
    Refresh();
}

void AllianceTowerRow::Refresh() {
    if (!_buildingSetting) return;
    titleText->SetStringKey(_buildingSetting->Name);
    if (const auto& icons = worldBuildingIconCollection.Get(); icons && _buildingLevelSetting)
        towerIcon->SetSprite(icons->GetSprite(_buildingLevelSetting->IconResource));

    std::vector<GuildBuildingSystem::Building> towers;
    if (const auto* const buildings = GetSubsystem<GuildBuildingSystem>())
        buildings->GetGuildBuildingInfos(_towerId, towers);
    int fixing = 0, burning = 0, breaking = 0, built = 0;
    for (const auto& tower : towers) {
        const GuildBuildingState state = tower->State;
        // Towers in a state not named here are in none of the four counts. For example Building,
        // Fixing, Idle and a Burning one that will break give 2 fixing, 0 burning, 1 breaking and
        // 1 built.
        if (state == GuildBuildingState::Fixing || state == GuildBuildingState::Building) ++fixing;
        if (state == GuildBuildingState::Burning) ++(tower->WillBurnToBreak() ? breaking : burning);
        if (state == GuildBuildingState::Idle) ++built;
    }
    fixingCountText->SetText(std::to_string(fixing));
    burningCountText->SetText(std::to_string(burning));
    breakingCountText->SetText(std::to_string(breaking));
    builtCountText->SetText(std::to_string(built));
    if (redFrame) redFrame->SetActive(burning + breaking > 0);
}

void AllianceTowerRow::OnListClick() {
    towerTab->OnListClick(_towerId);
}

void AllianceTowerRow::OnIconClick() {
    if (_buildingSetting && _buildingLevelSetting) detailUI->Show(*_buildingSetting, *_buildingLevelSetting);
}
