#pragma once

#include "battle/screens/setup/BaseUnitInfoView.h"
#include "core/types/EnumNames.h"
#include "ui/binding/InvokeEvents.h"

class LanguageSwitcher;

/// Which type of ship a tapped unit is weak against.
class BattleUnitWeakness : public BaseUnitInfoView {
public:
    /// The names of the looks.
    NESTED_NAMED_ENUM(UnitWeaknessType, Disarm = 0, NoWeakness = 1, ShowShipWeakness = 2, ShowTowerWeakness = 3);

protected:
    void ShowShip(const GameLogic::ShipInfo& ship) override;
    void ShowBuilding(const GameLogic::BaseBuildingInfo& building) override;

private:
    /// Markers count from 1; 0 shows none.
    void ShowMarker(int marker, UnitWeaknessType type);
    void SetType(UnitWeaknessType type);

    Engine::FieldList<Engine::SceneObject> _weaknessObjects{this, "_weaknessObjects"};
    Engine::Field<Engine::SceneObject> _noWeakness{this, "_noWeakness"};  ///< in place of the markers
    Engine::Field<LanguageSwitcher> towerBasicInfo{this, "towerBasicInfo"};
    StringInvokeEvent _onWeaknessTypeChanged{this, "_onWeaknessTypeChanged"};
};
