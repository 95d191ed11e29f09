/*
 * Resolves the ids it was opened with to table rows, shows them in a fixed set of slots and then
 * finishes the tutorial flags that belong to them. Without ids it closes itself at once.
 */
#include "base/screens/buildings/BuildingUnlockHintUI.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "base/scene/buildings/BuildingIdToNewbieFlagConverter.h"
#include "engine/motion/Animator.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/BuildingSettings.h"
#include "tutorial/NewbieSystem.h"

ENGINE_COMPONENT(BuildingUnlockHintUI);

void BuildingUnlockHintUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    animator->Play("VFX_Building Unlock ST");
    const auto* const ids = Engine::DataAs<BuildingIds>(InitData());
    if (!ids || ids->empty()) return DestroyUI();

    std::vector<const TableManager::BuildingSetting*> rows;
    // Ids without a row are dropped here, so the slots fill up without gaps.
    for (const int id : *ids)
        if (const auto* const row = TableManager::BuildingSettings::Get(id)) rows.push_back(row);
    for (std::size_t i = 0; i < items.Size(); ++i) {
        const BuildingItem& item = *items[i];
        // With four slots and two rows, slots 0 and 1 are shown and 2 and 3 hidden; rows beyond
        // the last slot are not displayed.
        item.root->SetActive(i < rows.size());
        if (i >= rows.size()) continue;
        item.icon->SetSprite(iconCollection.Get()->GetSprite(rows[i]->IconResources));
        item.name->SetStringKey(rows[i]->Name);
    }

    auto* const tutorial = GetSubsystem<NewbieSystem>();
    if (!tutorial) return;
    // This runs over the rows and not the slots, and buildings without a flag are passed over.
    for (const auto* const row : rows)
        if (const auto flag = BuildingIdToNewbieFlagConverter::Convert(row->BuildingID))
            tutorial->RequestFinishNewbie(int(*flag));
}

void BuildingUnlockHintUI::OnBackgroundClick() {
    HOTFIX(OnBackgroundClick);
    DestroyUI();
}
