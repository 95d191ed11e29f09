#pragma once

#include "tables/ships/ShipTypes.h"

class FullShipViewInfo;
namespace GameLogic {
class IVisibleUnit;
}
namespace TableManager {
class PVEStageSetting;
}

/// Whoever shows the unit views, and what they ask of him.
class IVisibleUnitViewRoot {
public:
    /// Null before there is a stage.
    virtual const TableManager::PVEStageSetting* StageSetting() const = 0;
    /// The player's own ships of this type, as he would send them out.
    virtual FullShipViewInfo GetShipViewInfo(EShipType shipType) const = 0;

protected:
    ~IVisibleUnitViewRoot() = default;
};

/// Shows something about a unit that the player has tapped. The unit may end before the next one is shown.
class IVisibleUnitView {
public:
    virtual void SetVisibleUnit(const IVisibleUnitViewRoot& root, GameLogic::IVisibleUnit& visibleUnit) = 0;

protected:
    ~IVisibleUnitView() = default;
};
