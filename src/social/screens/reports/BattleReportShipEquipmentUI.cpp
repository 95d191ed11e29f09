/*
 * Shows the parts of one equipment unit in a fixed row of slots. Init hides the whole object
 * without a unit, and otherwise each slot that has nothing to show.
 */
#include "social/screens/reports/BattleReportShipEquipmentUI.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/Records.h"
#include "social/screens/reports/BattleReportEquipmentItemUI.h"

ENGINE_COMPONENT(BattleReportShipEquipmentUI);

void BattleReportShipEquipmentUI::Init(const Wire::ArmyEquipmentUnit* unit) {
    HOTFIX(Init, unit);
    GetObject().SetActive(unit != nullptr);
    if (!unit) return;
    for (std::size_t slot = 0; slot < ItemUIs.Size(); ++slot) {
        const auto part = slot < unit->equipmentLists.size() ? unit->equipmentLists[slot] : nullptr;
        // A part with id 0 counts as an empty slot, just like a null entry or a list that is too
        // short.
        const bool isFitted = part && part->id != 0;
        ItemUIs[slot]->GetObject().SetActive(isFitted);
        if (isFitted) ItemUIs[slot]->Init(part->id, part->quality, part->enhancementLevel);
    }
}
