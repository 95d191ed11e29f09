/*
 * Keeps one group for each building type of a tab and draws the groups as a folding list. The
 * constructor fixes the types and their order, OnCreated fills in the kinds from the tables, and
 * RefreshList turns both into rows. Building events and OnEnabled go to the Refresh of the derived
 * class.
 */
#include "alliance/screens/buildings/BuildingLevelsTab.h"

#include "alliance/buildings/GuildBuildingEvents.h"
#include "alliance/screens/buildings/FoldingGroups.h"
#include "alliance/screens/buildings/WonderLevelTitleItem.h"
#include "alliance/screens/buildings/WonderRow.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "tables/world/WorldBuildingSettings.h"

BuildingLevelsTab::BuildingLevelsTab(std::initializer_list<EWorldBuildingType> types) {
    // Groups start unfolded and without kinds, so KindCount is 0 until OnCreated has run.
    for (const EWorldBuildingType type : types) _levelSettings.push_back({type});
}

void BuildingLevelsTab::OnCreated() {
    HOTFIX(OnCreated);
    for (LevelSettings& level : _levelSettings)
        if (const auto* const rows = TableManager::WorldBuildingSettings::GetByType(int(level.buildingType)))
            level.buildingSettings = *rows;
    // Refresh is virtual, so the call through this member pointer reaches the derived class.
    RegisterListener<GuildBuildingInfoChangeEvent>(&BuildingLevelsTab::Refresh);
}

void BuildingLevelsTab::OnEnabled() {
    HOTFIX(OnEnabled);
    Refresh();
}

int BuildingLevelsTab::KindCount() const {
    HOTFIX(KindCount);
    std::size_t count = 0;
    for (const LevelSettings& level : _levelSettings) count += level.buildingSettings.size();
    return int(count);
}

int BuildingLevelsTab::BuiltCount() const {
    HOTFIX(BuiltCount);
    std::size_t count = 0;
    std::vector<GuildBuildingSystem::Building> built;
    for (const LevelSettings& level : _levelSettings) {
        NeedSubsystem<GuildBuildingSystem>().GetGuildBuildingInfoByType(int(level.buildingType), built);
        count += built.size();
    }
    return int(count);
}

void BuildingLevelsTab::RefreshList() {
    HOTFIX(RefreshList);
    // A folded group adds its title alone. The rows are only gathered in this loop; the Update
    // after it puts them to use.
    for (const LevelSettings& level : _levelSettings)
        AddFoldingGroup(
            _rows, *levelTitleTemplate,
            [type = level.buildingType, isShown = level.isShown](WonderLevelTitleItem& title) {
                title.SetBuildingType(type, isShown);
            },
            *rowTemplate, level.isShown, level.buildingSettings,
            [](GuildBuildingItem& item, const TableManager::WorldBuildingSetting* setting) {
                item.SetWorldBuildingSetting(
                    *setting, NeedSubsystem<GuildBuildingSystem>().GetGuildBuildingInfo(setting->WorldBuildingID));
            });
    _rows.Update();
}

void BuildingLevelsTab::OnSwitchClick(int buildingType) {
    HOTFIX(OnSwitchClick, buildingType);
    // The fold is kept in the group even when the tab is inactive, and the next RefreshList draws
    // it.
    for (LevelSettings& level : _levelSettings)
        if (int(level.buildingType) == buildingType) level.isShown = !level.isShown;
    if (GetObject().IsActive()) RefreshList();
}
