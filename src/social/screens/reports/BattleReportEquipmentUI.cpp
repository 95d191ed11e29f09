/*
 * Goes through the ship slots of the panel and hands each the unit of its own ship type, or null
 * if there is none.
 */
#include "social/screens/reports/BattleReportEquipmentUI.h"

#include <algorithm>

#include "engine/script/Hotfix.h"
#include "protocol/messages/Records.h"
#include "social/screens/reports/BattleReportShipEquipmentUI.h"

ENGINE_COMPONENT(BattleReportEquipmentUI);

void BattleReportEquipmentUI::Init(const std::vector<std::shared_ptr<Wire::ArmyEquipmentUnit>>& units) {
    HOTFIX(Init, units);
    NoItemObj->SetActive(units.empty());
    for (std::size_t i = 0; i < ShipUIs.Size(); ++i) {
        const int type = int(ShipUIs[i]->ShipType.Get());
        // Null entries are skipped, and of two units with one type the first is taken.
        const auto unit = std::ranges::find_if(units, [type](const auto& u) { return u && u->shipType == type; });
        ShipUIs[i]->Init(unit == units.end() ? nullptr : unit->get());
    }
}
