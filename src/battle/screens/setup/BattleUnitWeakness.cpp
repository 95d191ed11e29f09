/*
 * Picks the look that tells what a tapped unit is weak against. Ships choose by their type and
 * towers by the Suppress value of their table row. Either way ends in a marker number with a look,
 * or in a look alone, and the look's name is raised as an event after the objects and texts for it
 * have been set.
 */
#include "battle/screens/setup/BattleUnitWeakness.h"

#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/ShipInfo.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/TowerSettings.h"

ENGINE_COMPONENT(BattleUnitWeakness);

void BattleUnitWeakness::ShowShip(const GameLogic::ShipInfo& ship) {
    HOTFIX(ShowShip, ship);
    switch (ship.eShipType()) {
        case EShipType::ESubmarine:
            // Marker 0 turns every marker off and shows the object that stands in their place,
            // though the look is still the one for ships.
            return ShowMarker(0, UnitWeaknessType::ShowShipWeakness);
        case EShipType::EDestroyer:
            return ShowMarker(4, UnitWeaknessType::ShowShipWeakness);
        case EShipType::EAircraftCarrier:
            return ShowMarker(2, UnitWeaknessType::ShowShipWeakness);
        case EShipType::EBattleShip:
            return ShowMarker(3, UnitWeaknessType::ShowShipWeakness);
        default:
            SetType(UnitWeaknessType::NoWeakness);
    }
}

void BattleUnitWeakness::ShowBuilding(const GameLogic::BaseBuildingInfo& building) {
    HOTFIX(ShowBuilding, building);
    const auto* const tower = TableManager::TowerSettings::Get(building.TableId);
    // A building without a tower row becomes -1 and falls to the default, so the cases below may
    // use the tower without a null check.
    switch (tower ? tower->Suppress : -1) {
        case 0:
            towerBasicInfo->SetStringKey(tower->TowerBasicInfo);
            return SetType(UnitWeaknessType::Disarm);
        case 5:
            towerBasicInfo->SetStringKey("{UI_Stage_NoEffevtiveAgainst}");
            return SetType(UnitWeaknessType::Disarm);
        case 6:
        case 7:
        case 8:
            // Shifts 6, 7 and 8 to markers 2, 3 and 4, the same numbers that the ship types above
            // use.
            return ShowMarker(tower->Suppress - 4, UnitWeaknessType::ShowTowerWeakness);
        default:
            SetType(UnitWeaknessType::NoWeakness);
    }
}

void BattleUnitWeakness::ShowMarker(int marker, UnitWeaknessType type) {
    HOTFIX(ShowMarker, marker, type);
    // Markers count from 1 and the list from 0, so marker 2 switches on index 1 and switches off
    // the rest.
    for (std::size_t i = 0; i < _weaknessObjects.Size(); ++i) _weaknessObjects[i]->SetActive(int(i) + 1 == marker);
    _noWeakness->SetActive(marker == 0);
    SetType(type);
}

void BattleUnitWeakness::SetType(UnitWeaknessType type) {
    HOTFIX(SetType, type);
    _onWeaknessTypeChanged.Raise(std::string(Core::EnumName(type)));
}
