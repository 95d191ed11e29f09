/*
 * Condenses the units of a stage into rows, one for each table id, with a count. Ships and
 * buildings are gathered in separate lists during one pass, then laid out as a ship title, the
 * ship rows, a building title and the building rows. Units that are neither ships nor one of the
 * reported building kinds are dropped.
 */
#include "battle/screens/setup/StageReport.h"

#include <algorithm>

#include "battle/screens/setup/StageReportItem.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/ShipInfo.h"
#include "battle/units/ships/BaseShip.h"
#include "battle/units/stage/AttackableBuilding.h"
#include "battle/units/stage/MainTargetBuilding.h"
#include "battle/units/stage/TargetableBuilding.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(StageReport);

void StageReport::RefreshView(const std::vector<GameLogic::Handle<GameLogic::IUnit>>& units) {
    HOTFIX(RefreshView, units);
    // In the order in which their first units came.
    std::vector<UnitReportInfo> ships, buildings;
    for (const auto& unit : units) {
        const bool isShip = unit->AsShip() != nullptr;
        if (!isShip && !IsReportedBuilding(*unit)) continue;
        // Ids are compared only within one list, so a ship and a tower with the same number stay
        // apart.
        auto& rows = isShip ? ships : buildings;
        const int tableId = unit->UnitInfo()->TableId;
        auto row = std::ranges::find(rows, tableId, &UnitReportInfo::tableId);
        if (row == rows.end()) {
            const auto* const ship = unit->GetUnitInfo<GameLogic::ShipInfo>();
            // Insertion returns a valid iterator even if the vector has moved its storage. The new
            // row's count starts at 0.
            row = rows.insert(row, {!isShip, tableId, ship ? ship->FleetSize : 0});
        }
        // Counts new and known rows alike: ids 5, 9, 5 give a row for 5 with 2 and a row for 9
        // with 1.
        ++row->count;
    }
    const auto asItIs = [](Engine::SceneObject&) {};
    const auto fill = [](Engine::SceneObject& row, const UnitReportInfo& info) {
        row.Get<StageReportItem>()->Init(info);
    };
    // The titles are added even if the list under them is empty.
    _rows.Add(*_shipTitleGo, asItIs);
    _rows.Add(*_shipItemGo, ships, fill);
    _rows.Add(*_buildingTitleGo, asItIs);
    _rows.Add(*_buildingItemGo, buildings, fill);
    _rows.Show();
}

bool StageReport::IsReportedBuilding(GameLogic::IUnit& unit) {
    HOTFIX_STATIC(StageReport, IsReportedBuilding, unit);
    using namespace GameLogic;
    // Being any one of the three kinds is enough.
    return As<AttackableBuilding>(&unit) || As<TargetableBuilding>(&unit) || As<MainTargetBuilding>(&unit);
}
