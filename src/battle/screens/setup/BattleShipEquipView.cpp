/*
 * Fills one slot view for each part of a ship and remembers those parts, so that a click can open
 * the details of the right one. ShowShip rebuilds both together, and the view hides itself when no
 * slot has a part or the unit is not a ship.
 */
#include "battle/screens/setup/BattleShipEquipView.h"

#include "app/CommonNames.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/ShipInfo.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "ships/parts/PartInfoBind.h"
#include "ships/screens/parts/PartInfoDetail.h"
#include "ships/screens/parts/PartSettingView.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipGroupSettings.h"

ENGINE_COMPONENT(BattleShipEquipView);

void BattleShipEquipView::OnCreated() {
    HOTFIX(OnCreated);
    for (auto& part : _partViewArray) part->onClick = {this, &BattleShipEquipView::OnEquipClick};
}

void BattleShipEquipView::ShowShip(const GameLogic::ShipInfo& ship) {
    HOTFIX(ShowShip, ship);
    // Otherwise parts of the previous ship would keep the view visible.
    _dicPartInfo.clear();
    const auto* const group = TableManager::ShipGroupSettings::GetSetting(ship.TableId, ship.FleetSize);
    for (std::size_t slot = 0; slot < _partViewArray.Size(); ++slot) {
        PartViewInitData part;
        // A part of quality 0 counts as an error in the table: it is logged and its slot is
        // treated as empty.
        if (group && group->GetPartInfo(int(slot), part) && part.quality == 0) {
            Debug::LogError("表錯了");
            part = {};
        }
        // Empty slots are initialized too, which replaces what the previous ship left there.
        _partViewArray[slot]->InitView(part);
        if (part.setting)
            _dicPartInfo[part.setting->PartID] =
                std::make_shared<PartInfoBind>(*part.setting, part.quality, part.level);
    }
    GetObject().SetActive(!_dicPartInfo.empty());
}

void BattleShipEquipView::ShowBuilding(const GameLogic::BaseBuildingInfo& building) {
    HOTFIX(ShowBuilding, building);
    GetObject().SetActive(false);
}

void BattleShipEquipView::ShowOther() {
    HOTFIX(ShowOther);
    GetObject().SetActive(false);
}

void BattleShipEquipView::OnEquipClick(int partId, [[maybe_unused]] Engine::RectTransform* target) {
    HOTFIX(OnEquipClick, partId, target);
    if (const auto part = _dicPartInfo.find(partId); part != _dicPartInfo.end()) _partInfoDetail->Show(part->second);
}
