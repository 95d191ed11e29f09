#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "tables/ships/ShipTypes.h"
#include "ui/binding/ViewContainer.h"
#include "ui/lists/RecordRows.h"

class ShipListCell;
class ShipProgressInfo;
class ShipSetInfo;
class ShipyardController;

/// Lists the ships of the chosen type that a shipyard can work on: to build, all levels, also those that are locked; to
/// upgrade, what the player has at home and can improve.
class ShipListFiller : public BaseComponent,
                       public IViewShell<std::shared_ptr<ShipProgressInfo>>,
                       public IViewShell<EShipType>,
                       public IViewShell<std::shared_ptr<ShipSetInfo>> {
public:
    void Refresh(const std::shared_ptr<ShipProgressInfo>& info) override;
    void Refresh(const EShipType& shipType) override;
    void Refresh(const std::shared_ptr<ShipSetInfo>&) override { Refresh(); }
    void Refresh();

    void OnCreated() override;
    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    void RefreshList();
    void ShowShip(ShipListCell& cell, const std::shared_ptr<ShipSetInfo>& stack) const;
    void GetProduceList();
    void GetUpgradeList();

    Engine::Field<ShipyardController> _controller{this, "_controller"};
    Engine::Field<Engine::SceneObject> _shipItemGo{this, "_shipItemGo"};  ///< what the rows are copied from
    Engine::Field<Engine::SceneObject> _nothingGo{this, "_nothingGo"};

    RecordRows _rows;
    std::shared_ptr<ShipProgressInfo> _progressInfo;
    EShipType _shipType = EShipType::EAll;  ///< until one is chosen
    std::vector<std::shared_ptr<ShipSetInfo>> _allShips;
};
