/*
 * Runs the tower tab: the total, the rows for the kinds and the list of one kind. OnCreated gives
 * the rows their kinds, and events about buildings or the guild then lead to Refresh, which
 * updates all three parts. A click on a row comes back through OnListClick, which stores the kind,
 * opens the panel and fills it.
 */
#include "alliance/screens/buildings/AllianceTowerTab.h"

#include <algorithm>
#include <array>

#include "alliance/buildings/EWorldBuildingID.h"
#include "alliance/buildings/GuildBuildingEvents.h"
#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/screens/buildings/AllianceTowerItem.h"
#include "alliance/screens/buildings/AllianceTowerRow.h"
#include "alliance/screens/widgets/Proportion.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/template/Operations.h"
#include "engine/ui/Text.h"
#include "events/catalogue/GuildEvents.h"
#include "player/system/AttributeType.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"
#include "world/WorldSceneUtility.h"
#include "world/map/GuildBuildingTileInfo.h"

ENGINE_COMPONENT(AllianceTowerTab);
ENGINE_OPERATION(AllianceTowerTab, OnBuildClick);

namespace {

// The order decides which row shows which kind, as OnCreated pairs them by index.
constexpr std::array TowerKinds{eALLIANCE_TOWER_ATTACK, eALLIANCE_TOWER_DEFEND, eALLIANCE_TOWER_PRODUCE};

std::vector<GuildBuildingSystem::Building> AllTowers() {
    std::vector<GuildBuildingSystem::Building> towers;
    if (const auto* const buildings = GetSubsystem<GuildBuildingSystem>())
        buildings->GetGuildBuildingInfoByType(int(EWorldBuildingType::eTOWER), towers);
    return towers;
}

// Stays 0 without a player system, and OnBuildClick then refuses to build.
int MostTowers() {
    int most = 0;
    if (const auto* const player = GetSubsystem<PlayerSystem>())
        player->GetAttributeValue(AttributeType::MaxGuildTowerAdd, most);
    return most;
}

}  // namespace

void AllianceTowerTab::OnCreated() {
    RegisterListener<GuildBuildingInfoChangeEvent>(&AllianceTowerTab::Refresh);
    RegisterListener<RecountGuildEventCount>(&AllianceTowerTab::Refresh);  // research allows for more
    if (rows.Size() != TowerKinds.size())
        Debug::LogError("tower row count error count: " + std::to_string(rows.Size()));
    // Stops at the shorter of the two, so a wrong number of rows is logged but does not run past
    // either end.
    for (std::size_t row = 0; row < std::min(rows.Size(), TowerKinds.size()); ++row)
        rows[row]->SetTowerId(TowerKinds[row]);
    towerListPanel->SetActive(false);
}

void AllianceTowerTab::OnEnabled() {
    Refresh();
}

void AllianceTowerTab::Refresh() {
    // Events that arrive while the tab is inactive are dropped here; OnEnabled makes up for them.
    if (!GetObject().IsActive()) return;
    // Only idle towers count as built here, while OnBuildClick compares towers of every state with
    // the limit. With 3 idle, 1 under construction and a limit of 4, the text is made from 3 and
    // 4, yet no further tower can be started.
    const auto built = std::ranges::count(AllTowers(), GuildBuildingState::Idle, &GuildBuildingInfo::State);
    builtTowerCount->SetText(Proportion{int(built), MostTowers()}.Text());
    for (const auto& row : rows) row->Refresh();
    RefreshList();
}

void AllianceTowerTab::RefreshList() {
    if (!towerListPanel->IsActive()) return;
    const auto* const setting = TableManager::WorldBuildingSettings::Get(_towerId);
    if (towerListTitleText && setting) towerListTitleText->SetStringKey(setting->Name);
    std::vector<GuildBuildingSystem::Building> towers;
    if (const auto* const buildings = GetSubsystem<GuildBuildingSystem>())
        buildings->GetGuildBuildingInfos(_towerId, towers);
    NothingObj->SetActive(towers.empty());
    _towers.Update(*templateItem, towers,
                   [](AllianceTowerItem& row, const auto& tower, int index) { row.SetTowerInfo(index, tower); });
}

void AllianceTowerTab::OnBuildClick() {
    if (int(AllTowers().size()) < MostTowers())
        WorldSceneUtility::ShowBuildingList(EWorldBuildingType::eTOWER, {}, false);
    else
        HintManager::PushHintMessage("{UI_GuildBuilding_TowerNoGuildTech}");
}

void AllianceTowerTab::OnListClick(int towerId) {
    _towerId = towerId;
    // The panel must be active before RefreshList, which returns at once for a closed one.
    towerListPanel->SetActive(true);
    RefreshList();
}
