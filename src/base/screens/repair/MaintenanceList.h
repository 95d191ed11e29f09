#pragma once

#include <vector>

#include "base/repair/RepairPlan.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "tables/ships/ShipTypes.h"
#include "ui/lists/IContentFiller.h"

class ListScrollRect;
class MaintenanceListItem;
class MaintenancePlantUI;

/// The rows of the repair plant: one for each kind of ship that is damaged or under repair.
class MaintenanceList : public BaseComponent, public IContentFiller {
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

    int GetItemCount() override { return int(_currentShipOrder.size()); }
    int GetItemType(int) override { return 0; }
    Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* obj) override;

    void OnCreated() override;

private:
    struct TempShipInfo {
        EShipType type = EShipType::EAll;
        int level = 0;
        int totalAmount = 0;  ///< damaged or under repair
    };

    void AddStacks(const ShipSet& ships);
    void RefreshRows();
    int Remainder() const;

    Engine::Field<MaintenanceListItem> itemTemplate{this, "itemTemplate"};
    Engine::Field<ListScrollRect> listScrollRect{this, "listScrollRect"};
    Engine::Field<Engine::SceneObject> nothingHint{this, "nothingHint"};

    RepairPlan::Selection _shipIdToSelectedAmountDic;
    std::vector<int> _currentShipOrder;
    std::map<int, TempShipInfo> _shipIdToShipInfo;
    std::vector<Engine::Ref<MaintenanceListItem>> _uiItemList;
    int _sortOrder = 1;
    int _fixMaxAmount = 0;
};
