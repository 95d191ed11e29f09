#pragma once

#include <vector>

#include "battle/Forward.h"
#include "battle/memory/Pooled.h"
#include "engine/template/Field.h"
#include "ui/lists/RecordRows.h"

class ListScrollRect;

/// The scout's report before a stage: the ships and the buildings that wait there, those of one kind on one row.
class StageReport : public Engine::Component {
public:
    struct UnitReportInfo {
        bool isBuilding = false;
        int tableId = 0;    ///< of the ship's or the tower's row
        int fleetSize = 0;  ///< of the first such ship; 0 for a building
        int count = 0;
    };

    void RefreshView(const std::vector<GameLogic::Handle<GameLogic::IUnit>>& units);

private:
    static bool IsReportedBuilding(GameLogic::IUnit& unit);

    Engine::Field<Engine::SceneObject> _shipTitleGo{this, "_shipTitleGo"};
    Engine::Field<Engine::SceneObject> _buildingTitleGo{this, "_buildingTitleGo"};
    // Both carry a StageReportItem.
    Engine::Field<Engine::SceneObject> _shipItemGo{this, "_shipItemGo"};
    Engine::Field<Engine::SceneObject> _buildingItemGo{this, "_buildingItemGo"};
    Engine::Field<ListScrollRect> _listScrollRect{this, "_listScrollRect"};

    RecordRows _rows{_listScrollRect};
};
