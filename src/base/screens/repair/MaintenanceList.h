#pragma once

#include <vector>

#include "base/repair/RepairPlan.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "tables/ships/ShipTypes.h"
#include "ui/lists/RecordRows.h"

class ListScrollRect;
class MaintenanceListItem;
class MaintenancePlantUI;

/// The rows of the repair plant: one for each kind of ship that is damaged or under repair.
class MaintenanceList : public BaseComponent {
public:
    Engine::Field<MaintenancePlantUI> maintenancePlantUi{this, "maintenancePlantUi"};

    /// So many ships can be chosen in all. The rows learn it with the next change.
    void SetFixMaxAmount(int amount) { _fixMaxAmount = amount; }
    /// Makes the rows anew. The selection is cut to the ships that there are, and the window hears when it was.
    void SetSelectedShipCount(const RepairPlan::Selection& selection);
    /// Fills the map anew, without the counts of 0.
    void GetSelectedShipAmount(RepairPlan::Selection& selection) const;
    /// From a row.
    void OnSelectedShipAmountChanged(int id, int amount);
    /// Reverses the order of the levels.
    void OnShipOrderChanged();

private:
    struct TempShipInfo {
        EShipType type = EShipType::EAll;
        int level = 0;
        int totalAmount = 0;  ///< damaged or under repair
    };
    using Stack = std::pair<const int, TempShipInfo>;  ///< by the ship's id

    void AddStacks(const ShipSet& ships);
    void RefreshRows();
    void ShowShip(MaintenanceListItem& row, const Stack& stack);
    int Remainder() const;

    Engine::Field<MaintenanceListItem> itemTemplate{this, "itemTemplate"};
    Engine::Field<ListScrollRect> listScrollRect{this, "listScrollRect"};
    Engine::Field<Engine::SceneObject> nothingHint{this, "nothingHint"};

    RepairPlan::Selection _shipIdToSelectedAmountDic;
    std::vector<int> _currentShipOrder;
    std::map<int, TempShipInfo> _shipIdToShipInfo;
    RecordRows _rows{listScrollRect};
    int _sortOrder = 1;
    int _fixMaxAmount = 0;
};
