#include "battle/screens/setup/StageReport.h"

#include <algorithm>
#include <array>

#include "battle/screens/setup/StageReportItem.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/ShipInfo.h"
#include "battle/units/ships/BaseShip.h"
#include "battle/units/stage/AttackableBuilding.h"
#include "battle/units/stage/MainTargetBuilding.h"
#include "battle/units/stage/TargetableBuilding.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(StageReport);

void StageReport::RefreshView(const std::vector<GameLogic::Handle<GameLogic::IUnit>>& units) {
    HOTFIX(RefreshView, units);
    _listShips.clear();
    _listBuildings.clear();
    for (const auto& unit : units) {
        const bool isShip = unit->AsShip() != nullptr;
        if (!isShip && !IsReportedBuilding(*unit)) continue;
        auto& rows = isShip ? _listShips : _listBuildings;
        const int tableId = unit->UnitInfo()->TableId;
        auto row = std::ranges::find(rows, tableId, &UnitReportInfo::tableId);
        if (row == rows.end()) {
            const auto* const ship = unit->GetUnitInfo<GameLogic::ShipInfo>();
            row = rows.insert(row, {!isShip, tableId, ship ? ship->FleetSize : 0});
        }
        ++row->count;
    }
    _listScrollRect->RebuildContent(this);
}

bool StageReport::IsReportedBuilding(GameLogic::IUnit& unit) {
    HOTFIX_STATIC(StageReport, IsReportedBuilding, unit);
    using namespace GameLogic;
    return As<AttackableBuilding>(&unit) || As<TargetableBuilding>(&unit) || As<MainTargetBuilding>(&unit);
}

int StageReport::GetItemCount() {
    HOTFIX(GetItemCount);
    return int(_listShips.size() + _listBuildings.size()) + 2;
}

int StageReport::GetItemType(int index) {
    HOTFIX(GetItemType, index);
    const int buildingTitle = int(_listShips.size()) + 1;
    if (index == 0) return ShipTitle;
    if (index < buildingTitle) return Ship;
    return index == buildingTitle ? BuildingTitle : Building;
}

Engine::SceneObject* StageReport::GetListItem(int index, int itemType, Engine::SceneObject* obj) {
    HOTFIX(GetListItem, index, itemType, obj);
    const std::array originals{&_shipTitleGo, &_shipItemGo, &_buildingTitleGo, &_buildingItemGo};
    if (!obj) obj = &(*originals.at(std::size_t(itemType)))->Clone(&_listScrollRect->content->GetObject());
    if (itemType == Ship)
        obj->Get<StageReportItem>()->Init(_listShips.at(std::size_t(index - 1)));
    else if (itemType == Building)
        obj->Get<StageReportItem>()->Init(_listBuildings.at(std::size_t(index) - _listShips.size() - 2));
    return obj;
}
