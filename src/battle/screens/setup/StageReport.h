#pragma once

#include <vector>

#include "battle/Forward.h"
#include "battle/memory/Pooled.h"
#include "engine/template/Field.h"
#include "ui/lists/IContentFiller.h"

class ListScrollRect;

/// The scout's report before a stage: the ships and the buildings that wait there, those of one kind on one row.
class StageReport : public Engine::Component, public IContentFiller {
public:
    struct UnitReportInfo {
        bool isBuilding = false;
        int tableId = 0;    ///< of the ship's or the tower's row
        int fleetSize = 0;  ///< of the first such ship; 0 for a building
        int count = 0;
    };

    void RefreshView(const std::vector<GameLogic::Handle<GameLogic::IUnit>>& units);

    int GetItemCount() override;
    int GetItemType(int index) override;
    Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* obj) override;

private:
    enum ItemType { ShipTitle, Ship, BuildingTitle, Building };

    static bool IsReportedBuilding(GameLogic::IUnit& unit);

    Engine::Field<Engine::SceneObject> _shipTitleGo{this, "_shipTitleGo"};
    Engine::Field<Engine::SceneObject> _buildingTitleGo{this, "_buildingTitleGo"};
    // Both carry a StageReportItem.
    Engine::Field<Engine::SceneObject> _shipItemGo{this, "_shipItemGo"};
    Engine::Field<Engine::SceneObject> _buildingItemGo{this, "_buildingItemGo"};
    Engine::Field<ListScrollRect> _listScrollRect{this, "_listScrollRect"};

    // In the order in which their first units came.
    std::vector<UnitReportInfo> _listShips, _listBuildings;
};
