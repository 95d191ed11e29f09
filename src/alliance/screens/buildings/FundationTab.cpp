/*
 * Shows the basic buildings in a fixed set of slots, one kind to a slot in table order. Refresh
 * runs when the tab is enabled and on each building event, but leaves at once while the tab is
 * inactive.
 */
#include "alliance/screens/buildings/FundationTab.h"

#include "alliance/buildings/GuildBuildingEvents.h"
#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/screens/buildings/GuildBuildingItem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/WorldSceneUtility.h"

ENGINE_COMPONENT(FundationTab);

void FundationTab::OnCreated() {
    HOTFIX(OnCreated);
    RegisterListener<GuildBuildingInfoChangeEvent>(&FundationTab::Refresh);
}

void FundationTab::OnEnabled() {
    HOTFIX(OnEnabled);
    Refresh();
}

void FundationTab::Refresh() {
    HOTFIX(Refresh);
    if (!GetObject().IsActive()) return;
    const auto* const rows = TableManager::WorldBuildingSettings::GetByType(int(EWorldBuildingType::eBASIC));
    // A missing table list counts as 0 kinds, so every slot is hidden and the null pointer is
    // never followed.
    const std::size_t count = rows ? rows->size() : 0;
    if (count > buildingItems.Size()) Debug::LogWarning("fundation building amount is over ui item count");
    for (std::size_t slot = 0; slot < buildingItems.Size(); ++slot) {
        GuildBuildingItem& item = *buildingItems[slot];
        // With 4 kinds and 6 slots, slots 4 and 5 are hidden. With more kinds than slots, those
        // past the last slot are not shown.
        if (slot >= count) {
            item.GetObject().SetActive(false);
            continue;
        }
        const auto& setting = *(*rows)[slot];
        item.SetWorldBuildingSetting(
            setting, NeedSubsystem<GuildBuildingSystem>().GetGuildBuildingInfo(setting.WorldBuildingID));
    }
}

void FundationTab::OnBuildClick() {
    HOTFIX(OnBuildClick);
    WorldSceneUtility::ShowBuildingList(EWorldBuildingType::eBASIC, {}, false);
}
