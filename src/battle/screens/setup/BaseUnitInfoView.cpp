/*
 * Sorts a tapped unit by the kind of info it carries and passes that info to the hook of the
 * derived view.
 */
#include "battle/screens/setup/BaseUnitInfoView.h"

#include "app/CommonNames.h"
#include "battle/units/base/BaseUnit.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/ShipInfo.h"
#include "core/log/Debug.h"
#include "core/types/TypeName.h"
#include "engine/script/Hotfix.h"

void BaseUnitInfoView::SetVisibleUnit(const IVisibleUnitViewRoot& root, GameLogic::IVisibleUnit& visibleUnit) {
    HOTFIX(SetVisibleUnit, root, visibleUnit);
    const GameLogic::IUnit* const unit = visibleUnit.Unit();
    if (!unit) return;
    if (const auto* const ship = unit->GetUnitInfo<GameLogic::ShipInfo>()) return ShowShip(*ship);
    if (const auto* const building = unit->GetUnitInfo<GameLogic::BaseBuildingInfo>()) return ShowBuilding(*building);
    // Dereferencing the unit makes typeid name its actual class. ShowOther still runs, so that a
    // view can drop what it showed for the previous unit.
    Debug::LogError(Core::Format("{0} is not implement", Core::SimpleName(typeid(*unit))));
    ShowOther();
}
